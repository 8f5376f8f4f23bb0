/*
 * Tests which tiles a session's rights bring up, where tiles and accounts lists lead, and how the
 * dashboard follows events on `window`. In place of the real screens, objects on `window` report
 * to one shared mock, so a test can tell which screen was opened. The session and offline mode are
 * shared state, which a test sets before it shows the dashboard.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { type Locator, page } from 'vitest/browser';
import { myNS, quillavenState } from '../../namespace';
import { companyFlagBits as company, userFlagBits as user } from '../../records/shared-records';
import { backButtonRouter } from '../../shell/back-button/back-button';
import { freshDevice } from '../../testing/device';
import { showScreen } from '../../testing/show-screen';
import { areas } from './areas';
import { DashboardIndex } from './DashboardIndex';

/**
 * The set keeps a screen once even if several areas lead to it.
 */
const screens = [...new Set(areas.flatMap(({ leadsTo }) => leadsTo.map(({ screen }) => screen)))];
const open = vi.fn();

beforeEach(() => {
  freshDevice();
  // Each object passes its own name to the mock, which is how one mock can stand for all the
  // screens.
  for (const screen of screens) Object.assign(window, { [screen]: { open: () => open(screen) } });
});
// The mock is cleared because the tests expect exactly one call, and calls would otherwise add up.
afterEach(() => {
  open.mockClear();
  for (const screen of screens) delete window[screen];
});

const tell = (event: string, detail: object): boolean =>
  window.dispatchEvent(new CustomEvent(event, { detail }));

/** The tiles in their order, with a "-" before those that are dimmed. */
const tiles = (): string[] =>
  [...document.querySelectorAll<HTMLButtonElement>('main button')].map(
    ({ disabled, textContent }) => `${disabled ? '-' : ''}${textContent}`,
  );

const administrator = { flags: 1, companyFlags: 0x11d1 };
const { FLAG_ACCESS_CRM, FLAG_ACCESS_RESOURCES, FLAG_ACCESS_SCHEDULER } = company;

// The last string gives the tiles in order, so a tile in the wrong place fails too. Off line, the
// dimmed tiles move behind the others: Assets goes from third place to fifth. A tile that the
// worker has no right to is missing, not dimmed.
test.each<[string, object, boolean, string]>([
  [
    'an administrator',
    administrator,
    false,
    'Forms Jobs Assets Resources CRM Accounts Diary Sales',
  ],
  [
    'an administrator off line',
    administrator,
    true,
    'Forms Jobs Resources CRM -Assets -Accounts -Diary -Sales',
  ],
  ['a worker without rights', { companyFlags: FLAG_ACCESS_CRM | FLAG_ACCESS_RESOURCES }, false, ''],
  [
    'a worker with some',
    {
      companyFlags: FLAG_ACCESS_CRM | FLAG_ACCESS_SCHEDULER,
      crmFlags: user.PHONE_LEADS | user.PHONE_RESOURCES,
    },
    false,
    'Diary Sales',
  ],
])('the tiles of %s', async (_, session, offline, shown) => {
  Object.assign(myNS.session, session);
  quillavenState.offlineMode = offline;
  showScreen(<DashboardIndex workflows={[{ id: 3, title: 'Incidents' }]} />);
  // `tiles` reads the document once without waiting, so the greeting must be there first.
  await expect.element(page.getByText('Hello')).toBeVisible();
  expect(tiles().join(' ')).toBe(shown);
  // The workflows are left out altogether off line.
  expect(page.getByText('Incidents').elements()).toHaveLength(offline ? 0 : 1);
});

test('a tile opens its page', async () => {
  Object.assign(myNS.session, administrator);
  showScreen(<DashboardIndex />);
  await page.getByRole('button', { name: 'CRM' }).click();
  expect(open).toHaveBeenCalledExactlyOnceWith('clientlistPage');
});

test('the accounts lists that the worker may use stand in a drawer', async () => {
  // With this one right, the anchored pattern below shows that no other list got into the drawer.
  Object.assign(myNS.session, { crmFlags: user.PHONE_ACCOUNTS_PAYMENTS });
  showScreen(<DashboardIndex />);
  await page.getByRole('button', { name: 'Accounts' }).click();
  const lists = page.getByRole('navigation', { name: 'Accounts navigation' });
  await expect.element(lists).toHaveTextContent(/^Payments$/);
  // Calls the handler directly, as a press of the device's back button would; it must close the
  // drawer.
  backButtonRouter(new Event('backbutton'));
  await expect.element(lists).not.toBeInTheDocument();

  await page.getByRole('button', { name: 'Accounts' }).click();
  await lists.getByRole('button').click();
  expect(open).toHaveBeenCalledExactlyOnceWith('invoicePaymentListPage');
  // Choosing a list closes the drawer as well, with no step back.
  await expect.element(lists).not.toBeInTheDocument();
});

test('counts and workflows follow what a synchronisation brings', async () => {
  Object.assign(myNS.session, administrator, {
    userVars: { firstName: 'Sam' },
    companyVars: { companyName: 'Copperline <b>' },
  });
  showScreen(<DashboardIndex workflows={[{ id: 3, title: 'Incidents' }]} badges={{ sales: 2 }} />);
  await expect.element(page.getByRole('heading', { name: 'Hello, Sam' })).toBeVisible();
  // The tag must appear as written, which shows that the name is put in as text and not as HTML.
  await expect.element(page.getByText('Copperline <b>')).toBeVisible();

  // The count is part of the button's name, and without `exact` "Jobs" would also match "5 Jobs".
  const tile = (name: string): Locator => page.getByRole('button', { name, exact: true });
  tell('api.db.job.count', { count: 5 });
  await expect.element(tile('5 Jobs')).toHaveTextContent('5');
  // A count of zero takes the number away instead of showing a 0.
  tell('api.db.job.count', { count: 0 });
  await expect.element(tile('Jobs')).toHaveTextContent(/^Jobs$/);
  // News about jobs leaves the count that came in by `badges` as it was.
  await expect.element(tile('2 Sales')).toBeVisible();

  // The list in the event replaces the earlier one and isn't added to it.
  tell('workflows.listLoaded', [{ id: 7, title: 'Van checks' }]);
  await expect.element(page.getByText('Van checks')).toBeVisible();
  expect(page.getByText('Incidents').elements()).toHaveLength(0);
  expect(document.querySelectorAll('.pull-strip')).toHaveLength(1);
});

test('of thousands of workflows those near the screen are drawn, and the last can be reached', async () => {
  // Numbers run from 0, so the last of the 5000 is "Register 4999".
  const workflows = Array.from({ length: 5000 }, (_, id) => ({ id, title: `Register ${id}` }));
  showScreen(<DashboardIndex workflows={workflows} />);
  await expect.element(page.getByText('Register 0', { exact: true })).toBeVisible();
  const list = page.getByRole('navigation', { name: 'Workflows list' }).element();
  // Less than a tenth of the rows may be in the document at the start.
  expect(list.querySelectorAll('li').length).toBeLessThan(500);
  // The last row may not be drawn yet, so the list's last child is scrolled to instead, and its
  // coming into view must bring the row.
  list.lastElementChild?.scrollIntoView({ block: 'end' });
  await expect.element(page.getByText('Register 4999', { exact: true })).toBeVisible();
  // Rows that are now far from the screen have been taken out again.
  expect(page.getByText('Register 0', { exact: true }).elements()).toEqual([]);
});
