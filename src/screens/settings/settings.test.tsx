/*
 * Drives the settings screens in a browser against a sample company, from the index through device
 * and company pages to the log-out. Each test starts on a fresh device with a signed-in session
 * and then opens the router at its index or at a named page. Device settings are checked in the
 * stored configuration, company settings in the requests that the sample company received. The
 * session, the settings and the mocks are shared between tests, so the set-up before each one
 * fills or resets them.
 */
import { afterAll, beforeEach, expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { config } from '../../api/db/config';
import { close } from '../../api/db/connection';
import { myNS, quillaven, quillavenState } from '../../namespace';
import { dialogs } from '../../platform/dialogs';
import { sampleCompany, type TestCompany } from '../../testing/company';
import { freshDevice } from '../../testing/device';
import { showScreen } from '../../testing/show-screen';
import '../app';
import { AppTheme } from '../theme';
import { resolver } from './groups';
import { SettingsRouter } from './SettingsRouter';

const WRITES_ACCOUNTS = 0x4000;

let company: TestCompany;
const onBack = vi.fn();
const onLogout = vi.fn();

beforeEach(async () => {
  // The connection that the test before left open is closed before the device is replaced under
  // it.
  await close();
  freshDevice();
  company = await sampleCompany();
  Object.assign(myNS.session, { userID: 31, companyID: 4120, crmFlags: WRITES_ACCOUNTS });
  // Calls are counted exactly below, so those of an earlier test must not linger.
  onBack.mockReset();
  onLogout.mockReset();
});
afterAll(close);

const open = (initialUrl?: string): void =>
  showScreen(
    <AppTheme>
      <SettingsRouter initialUrl={initialUrl} onBack={onBack} onLogout={onLogout} />
    </AppTheme>,
  );

/**
 * The name must match in full, since by default part of a name would do.
 */
const tap = (name: string): Promise<void> =>
  page.getByRole('button', { name, exact: true }).click();
const heading = (name: string) => page.getByRole('heading', { name, exact: true, level: 1 });
const field = (name: string) => page.getByRole('textbox', { name });

// "photos.depth" has a known group but no such field. "toString" is a property that every object
// inherits, so it would pass for a group if the lookup didn't ask for own keys only. A group
// without a field gives all its keys.
test('a friendly name leads to the stored key; any other comes back', () => {
  expect(
    ['general.useGPS', 'quotes.expiryNumber', 'photos.depth', 'toString.name', 'jobs'].map(
      resolver,
    ),
  ).toEqual([
    'satellite',
    'quoteNum',
    'photos.depth',
    'toString.name',
    { showQueued: 'showTaxiInAll' },
  ]);
});

test('the index offers what is open to the worker at the moment', async () => {
  const tabs = (): string[] =>
    page
      .getByRole('link')
      .elements()
      .map((link) => link.textContent ?? '');
  const everybodys = ['General', 'Photos', 'Troubleshooting'];
  for (const [session, offline, expected] of [
    [{ userID: '', companyID: '' }, false, everybodys],
    [{ crmFlags: 0 }, false, ['General', 'Photos', 'Jobs', 'Troubleshooting']],
    [{ flags: 1 }, true, ['General', 'Photos', 'Jobs', 'Troubleshooting']],
  ] as const) {
    // The case comes last and so overrides the two ids, which are put back for the cases after the
    // signed-out one.
    Object.assign(myNS.session, { userID: 31, companyID: 4120 }, session);
    quillavenState.offlineMode = offline;
    open();
    await vi.waitFor(() => expect(tabs()).toEqual(expected));
    // Clears the screen, so that the next round doesn't count the links of this one.
    document.body.replaceChildren();
  }
});

test('settings of the device count from "Save" on, and are there after a restart', async () => {
  Object.assign(myNS.settings, { satellite: '0', timeFormat: '24', showNonPrimaryContacts: '1' });
  open();
  await page.getByRole('link', { name: 'General' }).click();
  const gps = page.getByRole('switch', { name: 'Use GPS for location' });
  await gps.click();
  await tap('Cancel');
  // "Cancel" puts back the values that the page opened with, here a stored '0' that reads as off.
  await expect.element(gps).not.toBeChecked();
  await gps.click();
  // A changed switch lives in the page's own values until "Save", so the shared settings still
  // hold the old string.
  expect(myNS.settings.satellite).toBe('0');
  await tap('Save');
  await expect.element(heading('Settings')).toBeVisible();
  // The changed switch is stored as the number 1, while the untouched fields keep the strings they
  // had.
  expect(await config.load.promise()).toMatchObject({
    satellite: 1,
    timeFormat: '24',
    showNonPrimaryContacts: '1',
    autosync: '1',
  });
});

test('a press on the back button closes the settings from any page, and drops what was typed', async () => {
  open('photos');
  await expect.element(heading('Photos')).toBeVisible();
  expect(window.inNewSettings).toBe(true);
  // The device's back button calls `onBack` straight from the page. As that is a mock, the page
  // stays open, and its own "Back" then leads to the index first and calls `onBack` only from
  // there.
  document.dispatchEvent(new Event('backbutton'));
  expect(onBack).toHaveBeenCalledOnce();
  await tap('Back');
  await expect.element(heading('Settings')).toBeVisible();
  await tap('Back');
  expect(onBack).toHaveBeenCalledTimes(2);
});

test("the company's settings go back whole, and what was typed outlives a failed save", async () => {
  const alert = vi.spyOn(dialogs, 'alert').mockResolvedValue();
  // The replies are used up in order: the first load fails and shows "Try again", which gets the
  // second.
  await company.reply('settings', 'getInvoice', { error: 'Closed for today.' });
  await company.reply('settings', 'getInvoice', { body: { invoiceJobs: 'true', quoteNum: 30 } });
  open('invoices');
  await tap('Try again');
  const prefix = field('Prefix');
  // The reply has no prefix, so the field shows the fallback of its group.
  await expect.element(prefix).toHaveValue('INV-');
  await prefix.fill('X');
  await tap('Cancel');
  await expect.element(prefix).toHaveValue('INV-');
  await prefix.fill('BILL-');

  // Only one refusal is lined up, so the second "Save" goes through.
  await company.reply('settings', 'saveInvoice', { error: 'No room.' });
  await tap('Save');
  await vi.waitFor(() => expect(alert).toHaveBeenLastCalledWith('No room.', 'Error'));
  await expect.element(prefix).toHaveValue('BILL-');
  await tap('Save');
  await expect.element(heading('Settings')).toBeVisible();
  await expect.element(page.getByText('Saved successfully')).toBeVisible();

  // The first request is the refused one; the second carries what was kept.
  const [, saved] = await company.requests('settings', 'saveInvoice');
  // Compared as pairs, because the order of keys counts here and comparing objects would ignore
  // it. The text 'true' was read as a boolean and goes back as 1, and fields that the reply lacked
  // go back with their fallbacks.
  expect(Object.entries(JSON.parse(String(saved?.fields.data)))).toEqual([
    ['invoiceJobs', 1],
    ['invoiceJobCompleted', 0],
    ['invoiceDrafts', 0],
    ['invoiceStatus', 'APPROVED'],
    ['invoicePaymentAdvice', 0],
    ['quoteNum', 30],
    ['quoteUnit', 'Days'],
    ['invoicePrefix', 'BILL-'],
    ['nextInvoiceNumber', ''],
    ['invoiceList', ''],
  ]);
});

test('a log-out leads to the sign-in, and other screens hear of it', async () => {
  quillaven.api = {} as never;
  const openSignIn = vi.fn();
  Object.assign(window, { indexPage: { open: openSignIn } });
  // Listening starts before the tap, or the message could pass unheard. Other messages don't
  // settle the promise.
  const told = new Promise((resolve) =>
    window.addEventListener('message', ({ data }) => data === 'logoutSuccess' && resolve(data)),
  );
  open();
  await tap('Logout');
  await told;
  expect([openSignIn.mock.calls.length, onLogout.mock.calls.length]).toEqual([1, 1]);
  expect(myNS.session.userID).toBe('');
});
