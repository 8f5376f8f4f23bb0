import { crm } from '../../api/crm';
import { sync } from '../../api/sync';
import { dialogs } from '../../platform/dialogs';

/** Whether the company's clients are on the device; tells people when not. A new phone gets them first. */
export async function hasClients(): Promise<boolean> {
  if (await crm.exists()) return true;
  const isComing = sync.inSync;
  void dialogs.alert(
    isComing ? 'Please wait for sync to complete.' : 'CRM has not been setup yet.',
    'CRM',
  );
  return false;
}
