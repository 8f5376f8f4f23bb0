import { myNS } from '../../namespace';
import { dialogs } from '../../platform/dialogs';
import { appFlags } from '../../records/permissions';

/** Whether the worker may see the company's clients; tells them when not. */
export function mayViewContacts(): boolean {
  if (appFlags(myNS.flags.PHONE_CONTACTS)) return true;
  void dialogs.alert('You do not have the required permission to view Contacts.', 'Error');
  return false;
}
