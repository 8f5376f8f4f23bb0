import { isOn } from '../../core/values';
import { quillavenState } from '../../namespace';
import { dialogs } from '../../platform/dialogs';

/** Off line nobody is to write an e-mail first and then hear that it can't go. */
export function canEmail(): boolean {
  const isOffLine = isOn(quillavenState.offlineMode);
  if (isOffLine) void dialogs.alert('You are in offline mode, you cannot send emails.');
  return !isOffLine;
}
