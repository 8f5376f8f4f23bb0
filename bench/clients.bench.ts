/*
 * Fills the client and contact tables with 20,000 rows each, then times how the client list is
 * loaded and how it is searched. The search works on a list that is loaded once beforehand, so its
 * time holds no reading from the database.
 */
import { crm } from '../src/api/crm';
import { promiseExecuteQuery } from '../src/api/db/connection';
import { myNS } from '../src/namespace';
import { sampleClients } from '../src/previews/sample-rows';
import { recordsWith } from '../src/shell/list-popup/search-records';
import { storeClientTables } from '../src/testing/client-tables';
import { freshDevice } from '../src/testing/device';
import { row, time } from './row';

freshDevice();
myNS.session.companyID = 5;

const clients = sampleClients(20_000);
// Client, contact and primaryContact share one id, so each client finds exactly one contact. The
// cached data goes in as JSON text.
await storeClientTables({
  client: clients.map(({ id, companyName, name, primaryAddress }) => ({
    id,
    companyName,
    primaryAddress,
    status: 'Active',
    billingTerms: '14 Days',
    primaryContact: id,
    primaryContactName: name,
  })),
  contact: clients.map(({ id, name, cacheData }) => ({
    id,
    clientID: id,
    name,
    cacheData: JSON.stringify(cacheData),
  })),
});

row({
  name: '20,000 clients and their contacts read',
  unit: 'ms',
  measure: () => time(() => crm.loadClientList()),
  floor: {
    name: 'the names alone',
    // The table's name begins with the company ID of the session, so the two have to change
    // together.
    measure: () => time(() => promiseExecuteQuery('SELECT "companyname" FROM "5_crm_client"')),
  },
});

const listed = await crm.loadClientList();

row({
  name: 'A search through 20,000 clients',
  unit: 'ms',
  measure: () => time(async () => listed.filter(recordsWith('harbour road 19'))),
  floor: {
    name: 'a look at one field of each',
    measure: () =>
      time(async () => listed.filter(({ primaryAddress }) => primaryAddress.includes('Road 19'))),
  },
});
