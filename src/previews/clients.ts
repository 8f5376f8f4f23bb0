/*
 * Puts the sample company's clients, contacts, locations and zones into this device's storage and
 * offers examples that pick from them or list them. storeSampleClients has to finish before the
 * examples have rows to show. The pickers report through a toast, while the client list is read
 * back from storage and drawn as a page.
 */
import { sampleData } from '../../company-server/sample';
import { zoneEntry } from '../../company-server/zone-entry';
import { crm } from '../api/crm';
import type { ContactDetail } from '../api/db/crm/contact-details';
import { list } from '../api/db/form/list-data';
import type { ColumnValues } from '../api/db/rows/change-rows';
import { myNS } from '../namespace';
import { GLOBAL_TOAST, pages } from '../page-kit';
import { setStorageRoot } from '../platform/storage-root';
import { contactRows } from '../shell/contacts/contact-rows';
import tClientList from '../shell/contacts/tClientList.hbs';
import { recordPickers } from '../shell/record-pickers';
import { storeClientTables } from '../testing/client-tables';
import { pageBar } from './page-markup';

/**
 * Read once as the module loads, so the stored tables and companyID come from the same data.
 */
const { clients, company, contacts, locations, zones } = sampleData(false);

export const companyID = company.id;

/** Makes this a device of the sample company, with its clients on it. */
export async function storeSampleClients(): Promise<void> {
  // The storage root and the company of the session are set before the first table is written.
  setStorageRoot('previews');
  Object.assign(myNS.session, { companyID });
  await storeClientTables({
    client: clients as ColumnValues[],
    contact: contacts as ColumnValues[],
    location: locations as ColumnValues[],
  });
  // Zones take another way than the three tables: each is turned into a list entry for this
  // company first.
  await list.update(zones.map((zone) => zoneEntry(zone, company.id)));
}

/**
 * Shows at most the first 120 characters of the picked record as JSON; a rejected pick says so
 * instead.
 */
const tell = (picked: Promise<object>): void => {
  picked.then(
    (record) => GLOBAL_TOAST.show(JSON.stringify(record).slice(0, 120)),
    () => GLOBAL_TOAST.show('Nothing picked'),
  );
};

export const clientExamples = {
  'Clients/Pick a client': () => tell(recordPickers.openModal()),
  'Clients/Pick a location': () => tell(recordPickers.openLocationModal()),
  'Clients/Pick a zone': () => tell(recordPickers.openZoneModal(902, true)),
  'Clients/With their contacts': showClients,
};

/** Swipe a row for what can be done. */
async function showClients(): Promise<void> {
  const stored = await crm.loadClientList();
  const rows = stored.map((client) => tClientList(client));
  // The default steps in when no client is stored. Then id is 0 and cacheData an empty array, so
  // the spread below still works and the page shows just the office number.
  const [{ id, primaryContact, cacheData } = { id: 0, primaryContact: 0, cacheData: [] }] = stored;
  const office: ContactDetail = {
    id: 1,
    type: 'Work Phone',
    datatype: 'Phone',
    value: '02 9000 1234',
    extra: '',
  };
  const subject = { callType: 'lead', callID: 8, leadID: 8, clientid: id } as const;
  // The first client's contact details and the made-up office phone become one list, drawn above
  // the list of clients.
  const ways = contactRows([...cacheData, office], { ...subject, contactid: primaryContact });
  pages.open(
    'clients',
    `<div class="page">
      ${pageBar('CRM')}
      <div class="page-content">
        <div class="list"><ul>${ways}</ul></div>
        <div class="list"><ul>${rows.join('')}</ul></div>
      </div>
    </div>`,
  );
}
