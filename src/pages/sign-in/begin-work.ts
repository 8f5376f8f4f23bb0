import { log_error } from '../../api/base/log-error';
import {
  beginContiniousSync,
  continiousSyncMethod,
  endContiniousSync,
} from '../../api/continuous-send-back';
import { FileStorage } from '../../api/file-storage';
import { timestamp } from '../../api/timestamp';
import { isOn } from '../../core/values';
import { myNS, quillavenState } from '../../namespace';
import { isSignedIn } from '../../records/session';
import { OFFLINE_MODE_SWITCHED } from '../../shell/offline-mode';
import { qvNotifications } from '../../shell/push-messages';

/** Begins what goes on while somebody is signed in, and opens the main menu. */
export function beginWork(): void {
  FileStorage.updateFormSavedList().catch(log_error);
  if (isOn(quillavenState.offlineMode)) endContiniousSync();
  else beginContiniousSync();
  void timestamp.init();
  qvNotifications.register();
  window.dashboardPage?.open();
}

/** Whoever has signed in off line tells the office of their work, and of this phone, once they leave that mode. */
window.addEventListener(OFFLINE_MODE_SWITCHED, () => {
  if (!isSignedIn() || isOn(quillavenState.offlineMode)) return;
  void continiousSyncMethod();
  const { pushID } = myNS.session;
  if (pushID) qvNotifications.successToken(pushID);
});
