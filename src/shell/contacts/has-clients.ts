import { crm } from '../../api/crm';
import { sync } from '../../api/sync';
import { dialogs } from '../../platform/dialogs';
import { whyNotHere } from '../not-here-yet';

/** Whether the company's clients are on the device; tells people when not. A new phone gets them first. */
export async function hasClients(): Promise<boolean> {
  if (await crm.exists()) return true;
  const reason = sync.inSync ? 'Please wait for sync to complete.' : await whyNotHere('tables');
  void dialogs.alert(reason ?? 'CRM has not been setup yet.', 'CRM');
  return false;
}
