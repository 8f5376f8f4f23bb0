import { beginContiniousSync, endContiniousSync } from '../../api/continuous-send-back';
import { FileStorage } from '../../api/file-storage';
import { log_error } from '../../api/log-error';
import { isOn } from '../../core/values';
import { quillaven, quillavenState } from '../../namespace';

/** Leads from a completed sign-in to the main menu, whichever screen signed in. */
export function doLogin(): void {
  FileStorage.updateFormSavedList().catch(log_error);
  if (isOn(quillavenState.offlineMode)) endContiniousSync();
  else beginContiniousSync();
  quillaven.api.timestamp.init();
  window.qvNotifications?.register();
  window.dashboardPage?.open();
}
