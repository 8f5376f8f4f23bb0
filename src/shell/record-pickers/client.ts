/*
 * Shows the clients in a list popup and resolves with the one tapped or newly added. Both ways end
 * in `pickNamed`, which puts a name on the client before the list closes. It rejects without a
 * reason when there are no clients to show or the list is closed first.
 */
import { crm } from '../../api/crm';
import { type ClientRecord, clientName } from '../../api/db/crm/client';
import { withReport } from '../../api/db/error-report';
import { on, toShow } from '../../page-kit';
import { hasClients } from '../contacts/has-clients';
import { VLISTRENDER } from '../list-popup/virtual-list-popup';
import { addClient } from './add-client';
import { pickFromList } from './pick-from-list';

/** Lets people pick a client or add one. A person without a company goes by their own name. */
export async function pickClient(): Promise<ClientRecord> {
  if (!(await toShow(hasClients()))) return Promise.reject();
  return pickFromList<ClientRecord>(
    {
      id: 'quillaven-client-list-modal',
      title: 'Clients',
      records: await toShow(withReport(crm.loadClientList())),
      renderRow: VLISTRENDER.renderClientListNoSwipe,
      newLink: 'vlist-new-client',
    },
    (list, pick) => {
      const pickNamed = (client: ClientRecord): void => pick(withName(client));
      on(list, 'click', '.vlist-client-select', async (_event, { dataset }) => {
        // A row carries just the client's key, so the full record is loaded before the pick.
        pickNamed(await withReport(crm.loadClient(String(dataset.key))));
      });
      on(list, 'click', '.vlist-new-client', () => {
        // Giving up the form for a new client is no failure: the list stays open for another
        // choice.
        addClient().then(pickNamed, () => {});
      });
    },
  );
}

/**
 * Works on copies, so the loaded record keeps its own `companyName`.
 */
const withName = (client: ClientRecord): ClientRecord => ({
  ...client,
  details: { ...client.details, companyName: clientName(client.details) },
});
