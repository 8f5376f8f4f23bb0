import { log_error } from '../../api/base/log-error';
import { beginContiniousSync, endContiniousSync } from '../../api/continuous-send-back';
import { FileStorage } from '../../api/file-storage';
import { timestamp } from '../../api/timestamp';
import { isOn } from '../../core/values';
import { quillavenState } from '../../namespace';
import { qvNotifications } from '../../shell/push-messages';

/** Begins what goes on while somebody is signed in, and opens the main menu. */
export function beginWork(): void {
  FileStorage.updateFormSavedList().catch(log_error);
  if (isOn(quillavenState.offlineMode)) endContiniousSync();
  else beginContiniousSync();
  timestamp.init();
  qvNotifications.register();
  window.dashboardPage?.open();
}
