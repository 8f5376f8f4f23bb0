/*
 * Measures the longest freeze while people type into the app's searches on a slowed processor, and
 * at the end how long the big client list takes to open. Clients, jobs and parts are stored once,
 * before the first round; the assets come as replies of the sample company, and the users are set
 * on diary. Each call of typing passes a function that opens a screen and gives its input, and
 * longestFreeze types into that letter by letter. The floor does the same with a bare input.
 */
import { commands } from 'vitest/browser';
import { job } from '../src/api/db/job';
import { table } from '../src/api/db/table-structure';
import { lookupTables } from '../src/api/lookup-tables';
import { storeRows } from '../src/api/lookup-tables/row-download';
import { wait } from '../src/core/wait';
import { myNS } from '../src/namespace';
import { activePage, openPopups, pages } from '../src/page-kit';
import { assetDetailListPage } from '../src/pages/assets/list/assetDetailListPage';
import { clientlistPage } from '../src/pages/client/list/clientlistPage';
import { diary } from '../src/pages/diary/state';
import { letChooseUsers } from '../src/pages/diary/user-filter';
import { joblistPage } from '../src/pages/job-list/joblistPage';
import { sampleClients } from '../src/previews/sample-rows';
import { currentSession } from '../src/records/session';
import { storeClientTables } from '../src/testing/client-tables';
import { sampleCompany } from '../src/testing/company';
import { freshDevice } from '../src/testing/device';
import { section, showForm, text } from '../src/testing/open-form';
import { onSlowPhone } from './on-slow-phone';
import { painted, row, time } from './row';

const CLIENTS = 20_000;
const JOBS = 5000;
const PARTS = 20_000;
const USERS = 500;
const ASSETS_ON_A_PAGE = 50;

const BETWEEN_KEYS = 100;
/** Searches that wait for a pause in the typing have ended by then. */
const AFTERWARDS = 1500;

freshDevice();
// The jobs stored below are assigned to this same user, 31.
Object.assign(myNS.session, { companyID: 4120, userID: 31, flags: 1 });
Object.assign(myNS.settings, { username: 'sam', password: 'spanner' });
const company = await sampleCompany();

const clients = sampleClients(CLIENTS);
await storeClientTables({
  client: clients.map(({ id, companyName, name, primaryAddress }) => ({
    id,
    companyName,
    primaryAddress,
    status: 'Active',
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

// 7919 and 5000 share no factor, so the due dates all differ and come out of order: places 0, 1
// and 2 add 0, 2919 and 838 seconds. The client numbers go up in fours to 4999 * 4 = 19,996, which
// stays below CLIENTS.
await job.update.all(
  currentSession(),
  Array.from({ length: JOBS }, (_none, place) => ({
    id: place + 1,
    deleted: '0',
    title: `Service visit ${place}`,
    description: 'The gate code changes every month. Ring the office for it.',
    assignedTo: 31,
    dueDate: 1_800_000_000 + ((place * 7919) % JOBS),
    crmid: place * 4,
    contactid: place * 4,
  })),
);

const partsTable = lookupTables.__getName('Parts');
await table.create.promise(
  partsTable,
  ['code', 'name', 'price', '__data'].map((name) => ({ name })),
);
await storeRows(
  partsTable,
  Array.from({ length: PARTS }, (_none, place) => {
    const part = { id: place + 1, code: `P${place}`, name: `Ball valve ${place} mm`, price: place };
    return { ...part, deleted: 0, __data: JSON.stringify(part) };
  }),
);

/** The field in which people type, once it is on screen. */
type Opening = () => Promise<HTMLInputElement>;

/**
 * Throws when there is no input, as typing into nothing would pass for a very short freeze.
 */
const inputIn = (element: Element | undefined): HTMLInputElement => {
  const input = element?.querySelector<HTMLInputElement>('input');
  if (!input) throw new Error('Nothing to type into.');
  return input;
};

const bareField: Opening = async () =>
  inputIn(pages.open('bare', '<div class="page"><input></div>').element);

/** The longest time for which a slow phone takes nothing else, while people type a text and look for it. */
async function longestFreeze(open: Opening, typed: string): Promise<number> {
  const input = await open();
  // Lets the work of opening the screen run out before tasks are noted, or it would count as a
  // freeze of the typing.
  await wait(AFTERWARDS);
  const longest = await onSlowPhone(async () => {
    await commands.noteTasks();
    for (const letter of typed) {
      // The text grows before the event is sent, so that a listener already finds the new letter
      // in the input.
      input.value += letter;
      input.dispatchEvent(new InputEvent('input', { bubbles: true, data: letter }));
      await wait(BETWEEN_KEYS);
    }
    // Without this, a search that starts after the last letter could fall outside the measurement.
    await wait(AFTERWARDS);
    return commands.longestTask();
  });
  // Leaves none open for the next round, which may take the last open popup for its own.
  for (const popup of openPopups()) popup.close();
  return longest;
}

const typing = (where: string, typed: string, open: Opening): void =>
  row({
    name: `Longest freeze while typing: ${where}`,
    unit: 'ms',
    measure: () => longestFreeze(open, typed),
    floor: {
      name: 'in a field that finds nothing',
      measure: () => longestFreeze(bareField, typed),
    },
  });

typing('20,000 clients', 'harbour road', async () => {
  await clientlistPage.open();
  return inputIn(activePage()?.element);
});

// Of the stored titles, only the one made for place 4711 holds this text.
typing('5,000 jobs', 'visit 4711', async () => {
  await joblistPage.open();
  return inputIn(activePage()?.element);
});

// The text is in 199, in 1990 to 1999 and in 19900 to 19999: 1 + 10 + 100 = 111 parts.
typing('20,000 parts in a form', 'valve 199', async () => {
  const part = text('Part', {
    lookupTable: 'Parts',
    lookupDisplay: { main: 'name', items: { 1: { name: 'Price', dbcol: 'price' } } },
  });
  const page = await showForm([section([part])]);
  return inputIn(page.querySelector(`#formObject_${part.id}_0`) ?? undefined);
});

typing('assets', 'pump', async () => {
  const results = Array.from({ length: ASSETS_ON_A_PAGE }, (_none, place) => ({
    id: place + 1,
    schemaID: 21,
    number: `HW-${place}`,
    name: `Hot water unit, flat ${place}`,
    companyName: 'Harbour Street Strata',
  }));
  // Two replies are lined up at each opening, one for the list as it opens and one for the search
  // that the typing sets off.
  for (const _search of ['first', 'typed']) {
    await company.reply('assets', 'fetchByPage', { body: { results } });
  }
  await assetDetailListPage.open(21, 'Hot water units');
  return inputIn(activePage()?.element);
});

// Apart from the capital letter, the text is in every name, so typing it narrows nothing down. The
// users are numbered 100 to 599.
typing("the diary's 500 users", 'harper', async () => {
  diary.users = Object.fromEntries(
    Array.from({ length: USERS }, (_none, place) => [
      place + 100,
      { id: place + 100, name: `Robin Harper ${place}`, userName: `robin${place}` },
    ]),
  );
  // A new button for each opening; its click brings up the popup whose input is typed into.
  const button = document.createElement('button');
  letChooseUsers(button);
  button.click();
  return inputIn(openPopups().at(-1)?.element);
});

row({
  name: 'The list of 20,000 clients opened, on a slow phone',
  unit: 'ms',
  measure: () =>
    onSlowPhone(() =>
      time(async () => {
        await clientlistPage.open();
        await painted();
        // A list that came up empty would otherwise count as a quick one.
        if (!activePage()?.element.querySelector('.clientlist-load-client')) {
          throw new Error('No clients.');
        }
      }),
    ),
  floor: {
    name: 'ten of their names',
    measure: () =>
      onSlowPhone(() =>
        time(async () => {
          // Built from the clients in memory, so the floor has no reading from the database in it.
          const names = clients.slice(0, 10).map(({ companyName }) => `<li>${companyName}</li>`);
          pages.open('bare', `<div class="page"><ul>${names.join('')}</ul></div>`);
          await painted();
        }),
      ),
  },
});
