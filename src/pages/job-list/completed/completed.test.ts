/*
 * Tests the completed jobs through the real job list page: taps and typed text go in, and what the
 * page shows or the test company was asked is checked. The client tables are stored once, while
 * each test gets a new company, a cleared filter and a newly opened page. Session, settings and
 * the off line switch are shared by the whole module, so `beforeEach` sets again what a test may
 * have changed.
 */
import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { close } from '../../../api/db/connection';
import { myNS, quillavenState } from '../../../namespace';
import { activePage, openPopups } from '../../../page-kit';
import { dialogs } from '../../../platform/dialogs';
import { storeClientTables } from '../../../testing/client-tables';
import { sampleCompany, type TestCompany } from '../../../testing/company';
import { freshDevice } from '../../../testing/device';
import { formloader } from '../../form-loader';
import { joblistPage } from '../joblistPage';

const { complete } = joblistPage.jobList;

let company: TestCompany;
const alert = vi.spyOn(dialogs, 'alert').mockResolvedValue();

beforeAll(async () => {
  freshDevice();
  Object.assign(myNS.session, { companyID: 4120, userID: 31 });
  Object.assign(myNS.settings, { username: 'sam', password: 'spanner' });
  await storeClientTables({
    client: [
      { id: 3, companyName: 'Acme' },
      { id: 4, companyName: 'Bo Lee' },
    ],
    contact: [
      { id: 5, clientID: 3, name: 'Ann' },
      { id: 6, clientID: 4, name: 'Bo Lee' },
    ],
  });
});
beforeEach(async () => {
  // Popups left by an earlier test would otherwise be found by `find`, which looks through the
  // whole document.
  for (const popup of openPopups()) popup.close();
  complete.clearFilters();
  company = await sampleCompany();
  // The page opens off line; the tests themselves begin on line.
  quillavenState.offlineMode = true;
  await joblistPage.open();
  quillavenState.offlineMode = false;
  // Forgets earlier calls, so that `lastCall` belongs to the running test. `alert` still resolves
  // as set above.
  vi.clearAllMocks();
  myNS.session.flags = 1;
});
afterAll(close);

const page = (): HTMLElement => activePage()?.element as HTMLElement;
/**
 * The last match wins, which favours the newest popup. Without a match this is undefined despite
 * its type, so `tap` throws, and `vi.waitFor` can use that to try again.
 */
const find = <Type extends HTMLElement>(selector: string): Type =>
  [...document.querySelectorAll<Type>(selector)].at(-1) as Type;
const tap = (selector: string): void => find(selector).click();
const titles = (): (string | null)[] =>
  [...page().querySelectorAll('.job-completed .item-title')].map(({ textContent }) => textContent);
const asked = async (): Promise<Record<string, unknown>[]> =>
  (await company.requests('job', 'listCompleted')).map(({ fields }) => fields);

/**
 * Called without jobs, it makes the server reply with an empty list.
 */
const answer = (...data: object[]): Promise<void> =>
  company.reply('job', 'listCompleted', { body: { data } });

test('completed jobs come from the server, as far as the search finds them', async () => {
  const facts = { billingName: 'Acme', dueDateFormat: '5 Mar', deliveryDateFormat: '6 Mar' };
  // The tags must come out as plain text, and job 8 has no title, which gives the empty string
  // below.
  await answer({ id: 7, title: 'Tap <i>', ...facts, description: 'One\n<b>two' }, { id: 8 });
  tap('[data-mode=completed]');
  await expect.poll(titles).toEqual(['Tap <i>', '']);
  const lines = [...page().querySelectorAll('.job-completed:first-child .item-text')];
  // With both dates given, only the due date is shown.
  expect(lines.map(({ textContent }) => textContent)).toEqual([
    'Company: Acme',
    'Date: 5 Mar',
    'Notes: One\n<b>two',
  ]);
  expect(page().querySelector('#joblistPage_content')?.checkVisibility()).toBe(false);

  // Set before the typing, so that the search gets this reply.
  await answer();
  const search = find<HTMLInputElement>('.joblist-search-completed input');
  search.value = 'Roof';
  search.dispatchEvent(new Event('input', { bubbles: true }));
  await expect.poll(titles).toEqual([]);
  expect(find('.joblist-completed .searchbar-not-found').checkVisibility()).toBe(true);
  // The fields arrive as text. A new search starts again at page 0.
  expect((await asked()).map(({ page, searchValue }) => [page, searchValue])).toEqual([
    ['0', ''],
    ['0', 'Roof'],
  ]);
});

test('a filter names days, a customer and users, and stays until it is cleared', async () => {
  tap('[data-mode=completed]');
  tap('.joblist-filter');
  await vi.waitFor(() => expect(find('.filter-users').textContent).toBe('Any'));
  find<HTMLInputElement>('[name=dueDateFrom]').value = '2024-03-05';

  // Without the flag, the tap brings an alert instead of the contacts.
  myNS.session.flags = 0;
  tap('[name=clientName]');
  expect(alert.mock.lastCall).toEqual([
    'You do not have the required permission to view Contacts.',
    'Error',
  ]);
  myNS.session.flags = 1;
  const customer = (): string => find<HTMLInputElement>('[name=clientName]').value;
  // Contact 6 is named like its client, so the name stands once; contact 5 gets both names. The
  // second choice replaces the first, hence client 3 and contact 5 in the request below.
  for (const [contactID, name] of [
    [6, 'Bo Lee'],
    [5, 'Acme - Ann'],
  ] as const) {
    tap('[name=clientName]');
    // Tried again until the contact's row is there to be tapped.
    await vi.waitFor(() => tap(`[data-contactid="${contactID}"]`));
    expect(customer()).toBe(name);
  }

  tap('.filter-choose-users');
  const search = find<HTMLInputElement>('.generic-popup [type=search]');
  const users = Object.values(complete.userCache ?? {});
  const [sam, mia] = users;
  // Each search hides the other user, yet the first tick has to survive the second. Upper case
  // shows that the search ignores case.
  for (const user of [sam, mia]) {
    search.value = String(user?.userName).toUpperCase();
    search.dispatchEvent(new Event('input', { bubbles: true }));
    tap(`input[value="${user?.id}"]`);
  }
  tap('.generic-popup .popup-close');
  const names = `${sam?.name} (${sam?.userName}), ${mia?.name} (${mia?.userName})`;
  expect(find('.filter-users').textContent).toBe(names);

  tap('.filter-search');
  await vi.waitFor(async () =>
    expect((await asked()).at(-1)?.searchOptions).toMatchObject({
      assignedTo: [sam?.id, mia?.id].map(String),
      filterData: { dueDateFrom: '2024-03-05', clientID: '3', contactID: '5' },
    }),
  );
  // Opening the page again must not lose the filter: customer and user names are still there, off
  // line too.
  quillavenState.offlineMode = true;
  await joblistPage.open();
  await complete.showFilter();
  expect([customer(), find('.filter-users').textContent]).toEqual(['Acme - Ann', names]);
  tap('.filter-clear');
  expect([complete.filterData, complete.searchAssignedTo, complete.userCache]).toEqual([
    {},
    [],
    null,
  ]);
});

test('without the users the filter opens off line, and stays shut when they are refused', async () => {
  // On line, a refusal of the users is told and no popup opens. Off line the filter does open, but
  // without the button that chooses users.
  await company.reply('scheduler', 'getCompanyInfo', { error: 'Not today.' });
  await complete.showFilter();
  expect([alert.mock.lastCall, openPopups()]).toEqual([['Not today.'], []]);
  quillavenState.offlineMode = true;
  await complete.showFilter();
  expect(openPopups()).toHaveLength(1);
  expect(document.querySelector('.filter-choose-users')).toBeNull();
});

test('a completed job is shown to be read, and so are its forms', async () => {
  // The form is made to fail, so that the last step can check that its message reaches people.
  const openForm = vi.spyOn(formloader, 'openSubmittedForm').mockRejectedValue({ msg: 'Gone.' });
  const openCalendarPopup = vi.fn();
  Object.assign(window, { calendarPage: { open() {}, openCalendarPopup } });
  await answer({ id: 7, title: 'Tap' });
  tap('[data-mode=completed]');
  await expect.poll(titles).toEqual(['Tap']);
  tap('.job-completed');
  await vi.waitFor(() => expect(openCalendarPopup).toHaveBeenCalledOnce());
  // `onReady` is taken out, so that only the four rights remain, all false. The ID is text, as it
  // was read from the row's dataset.
  const [, jobID, { onReady, ...rights }] = openCalendarPopup.mock.lastCall ?? [];
  expect([jobID, Object.values(rights)]).toEqual(['7', [false, false, false, false]]);

  // The mocked diary builds no popup, so `onReady` gets a bare element with one form button.
  const popup = document.createElement('div');
  popup.innerHTML = '<button class="calendarjobedit-select-form" saveid="40022"></button>';
  onReady(popup);
  popup.querySelector('button')?.click();
  expect(openForm).toHaveBeenCalledExactlyOnceWith('40022', { inPopup: true });
  await vi.waitFor(() => expect(alert.mock.lastCall).toEqual(['Gone.', 'Error']));
});
