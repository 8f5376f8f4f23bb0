/*
 * Fills a device with 20,000 clients and 5,000 jobs, then times the ways in which the jobs are
 * read: listed with their clients, counted, shown on the job list page and searched there. The
 * first two rows call the database functions alone, while the last two go through the page and
 * wait until it is painted. The tables are filled once and serve every row.
 */
import { promiseExecuteQuery } from '../src/api/db/connection';
import { job } from '../src/api/db/job';
import { myNS, quillavenState } from '../src/namespace';
import { activePage, pages } from '../src/page-kit';
import { joblistPage } from '../src/pages/job-list/joblistPage';
import { sampleClients } from '../src/previews/sample-rows';
import { currentSession } from '../src/records/session';
import { storeClientTables } from '../src/testing/client-tables';
import { freshDevice } from '../src/testing/device';
import { painted, row, time } from './row';

const JOBS = 5000;
const CLIENTS = 20_000;

freshDevice();
Object.assign(myNS.session, { companyID: 5, userID: 31 });

const clients = sampleClients(CLIENTS);
await storeClientTables({
  client: clients.map(({ id, companyName, name }) => ({
    id,
    companyName,
    primaryContactName: name,
    billingTerms: '14 Days',
  })),
  contact: clients.map(({ id, name, cacheData }) => ({
    id,
    clientID: id,
    name,
    cacheData: JSON.stringify(cacheData),
  })),
});

/**
 * 7919 shares no factor with 5000, so every job has its own due date and they are stored out of
 * order: jobs 0, 1 and 2 are due 0, 2919 and 838 seconds after the base. The client numbers go up
 * in fours to 19,996, which spreads the jobs over the whole client table.
 */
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

// Set before the rows that open the job list page.
quillavenState.offlineMode = true;

row({
  name: 'The list of 5,000 jobs opened',
  unit: 'ms',
  measure: () =>
    time(async () => {
      await joblistPage.open();
      await painted();
      // A page that stayed empty would look fast, so it counts as a failure.
      if (!activePage()?.element.querySelector('.job-row')) throw new Error('No jobs.');
    }),
  floor: {
    name: 'their titles as a bare list',
    measure: () =>
      time(async () => {
        const titles = await promiseExecuteQuery<{ title: string }>('SELECT "title" FROM "job"');
        // Every title becomes an element, and reading them from the database is part of the time,
        // as it is for the page.
        const items = titles.map(({ title }) => `<li>${title}</li>`);
        pages.open('bare', `<div class="page"><ul>${items.join('')}</ul></div>`);
        await painted();
      }),
  },
});

row({
  name: 'One of 5,000 jobs found by a typed word',
  unit: 'ms',
  measure: async () => {
    // Opening the page is left out of the time, which starts with the typing.
    await joblistPage.open();
    const input = activePage()?.element.querySelector('input') as HTMLInputElement;
    return time(async () => {
      // The numbers end at 4999, so just one title contains these words. Setting the value from a
      // script fires no event, so the page only hears of it through the one sent next.
      input.value = 'visit 4711';
      input.dispatchEvent(new Event('input', { bubbles: true }));
      await painted();
    });
  },
  floor: {
    name: 'by its title',
    measure: () =>
      time(async () => {
        Object.values(joblistPage.list).filter(({ title }) => title.includes('visit 4711'));
        await painted();
      }),
  },
});
