import { crm } from '../../api/crm';
import { tableNames } from '../../api/db/crm/table-names';
import { table } from '../../api/db/table-structure';
import { sync } from '../../api/sync';
import { dialogs } from '../../platform/dialogs';
import { whyNotHere } from '../not-here-yet';

/** Whether the company's clients are on the device; tells people when not. A new phone gets them first. */
export const hasClients = async (): Promise<boolean> => (await crm.exists()) || tellWhyNot();

/** The same for the places of the clients. */
export const hasPlaces = async (): Promise<boolean> =>
  Boolean(await table.exists.promise(tableNames.location())) || tellWhyNot();

async function tellWhyNot(): Promise<false> {
  const reason = sync.inSync ? 'Please wait for sync to complete.' : await whyNotHere('tables');
  void dialogs.alert(reason ?? 'CRM has not been setup yet.', 'CRM');
  return false;
}
