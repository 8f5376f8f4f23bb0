import { promiseExecuteQuery } from '../src/api/db/connection';
import { job } from '../src/api/db/job';
import { myNS } from '../src/namespace';
import { sampleClients } from '../src/previews/sample-rows';
import { currentSession } from '../src/records/session';
import { storeClientTables } from '../src/testing/client-tables';
import { freshDevice } from '../src/testing/device';
import { row, time } from './row';

const JOBS = 5000;
const CLIENTS = 20_000;

freshDevice();
Object.assign(myNS.session, { companyID: 5, userID: 31 });

const clients = sampleClients(CLIENTS);
await storeClientTables({
  client: clients.map(({ id, companyName, name }) => ({
    ...{ id, companyName, primaryContactName: name, billingTerms: '14 Days' },
  })),
  contact: clients.map(({ id, name, cacheData }) => ({
    ...{ id, clientID: id, name, cacheData: JSON.stringify(cacheData) },
  })),
});

const jobs = Array.from({ length: JOBS }, (_none, place) => ({
  id: place + 1,
  deleted: '0',
  title: `Service visit ${place}`,
  description: 'The gate code changes every month. Ring the office for it. '.repeat(4),
  assignedTo: 31,
  dueDate: 1_800_000_000 + ((place * 7919) % JOBS),
  forms: '{"513":513}',
  crmid: place * 4,
  contactid: place * 4,
}));
await job.update.all(currentSession(), jobs);

row({
  name: '5,000 jobs listed with their clients, out of 20,000',
  unit: 'ms',
  measure: () => time(() => job.list.promise(0)),
  floor: {
    name: 'the titles alone',
    measure: () => time(() => promiseExecuteQuery('SELECT "title" FROM "job"')),
  },
});

row({
  name: '5,000 jobs counted for the main menu',
  unit: 'ms',
  measure: () => time(() => job.count.promise()),
  floor: {
    name: 'a question that reads nothing',
    measure: () => time(() => promiseExecuteQuery('SELECT 1')),
  },
});
