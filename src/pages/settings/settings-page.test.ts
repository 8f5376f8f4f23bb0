/*
 * Drives the settings page and its popup through the real markup, with a sample company answering
 * in place of the server. The tests change controls as a user would, then look at the settings in
 * memory, at what was stored and at the requests the company received. The page object and the
 * session are shared between tests, so both are put back in order around each one.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { config } from '../../api/db/config';
import { close } from '../../api/db/connection';
import { myNS } from '../../namespace';
import { find, GLOBAL_TOAST } from '../../page-kit';
import { dialogs } from '../../platform/dialogs';
import { inAppBrowser } from '../../platform/in-app-browser';
import { sampleCompany, type TestCompany } from '../../testing/company';
import { freshDevice } from '../../testing/device';
import { settingsPage } from './settingsPage';

let company: TestCompany;

beforeEach(async () => {
  await close();
  freshDevice();
  company = await sampleCompany();
  // With these flags the list offers the company's tabs; the last test takes them away again.
  Object.assign(myNS.session, { userID: 31, companyID: 4120, flags: 1 });
});
afterEach(() => {
  // An open popup would be reused by the next test, since openAsModal opens one only when there is
  // none.
  settingsPage.popupModal?.close();
  vi.restoreAllMocks();
  vi.useRealTimers();
});

const control = <Kind extends HTMLElement = HTMLInputElement>(selector: string): Kind =>
  find(document.body, selector) as Kind;

/**
 * Setting a value in code fires no event, so one is sent by hand. It has to bubble, because the
 * listeners sit on the tab around the control.
 */
const change = (selector: string, value: string, type = 'change'): void => {
  const input = control(selector);
  if (input.type === 'checkbox') input.checked = value === '1';
  else input.value = value;
  input.dispatchEvent(new Event(type, { bubbles: true }));
};

/** The popup's tab, once the server has answered. */
const openTab = async (title: string): Promise<void> => {
  // The list needs no answer from the server and is drawn before this call returns, so its entries
  // can be searched at once.
  settingsPage.openAsModal();
  const entry = [...document.querySelectorAll<HTMLElement>('.settings-entry')].find(
    ({ textContent }) => textContent?.trim() === title,
  );
  entry?.click();
  // The entries vanish when the chosen tab's markup takes the list's place, which happens only
  // after its data has come.
  await vi.waitFor(() => expect(document.querySelector('.settings-entry')).toBeNull());
};

test('what is stored is shown, and a run of changes counts at once and is stored once', async () => {
  Object.assign(myNS.settings, { photoQuality: '72', satellite: '1', showBackedup: '0' });
  // Only these two are faked, which is enough to steer the delayed save.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  settingsPage.open();
  // The slider rounds the stored 72 to 70 for display, while the setting below is still 72.
  expect(control('[type="number"][data-setting="photoQuality"]').value).toBe('70');
  expect(control('[data-setting="setSatellite"]').checked).toBe(true);
  expect(control('[data-setting="setShowback"]').checked).toBe(false);
  expect(myNS.settings.photoQuality).toBe('72');

  // In turn: 10 is kept as typed though the slider stops at 40, an empty box takes that 40, and
  // 150 is cut to 100.
  for (const [typed, kept] of [
    ['10', '10'],
    ['', '40'],
    ['150', '100'],
  ] as const) {
    change('[type="number"][data-setting="photoQuality"]', typed);
    expect(myNS.settings.photoQuality).toBe(kept);
  }
  change('[type="range"][data-setting="photoWidth"]', '960', 'input');
  vi.advanceTimersByTime(4000);
  change('[data-setting="setSatellite"]', '0');
  // Eight seconds have passed since the first changes but only four since the last one, which
  // started the wait of five again. The next 1200 milliseconds complete it.
  vi.advanceTimersByTime(4000);
  expect(await config.load.promise()).toEqual({});
  vi.advanceTimersByTime(1200);
  await vi.waitFor(async () =>
    expect(await config.load.promise()).toMatchObject({
      photoQuality: '100',
      resizeWidth: '960',
      satellite: 0,
    }),
  );
});

test("the company's settings are shown, changed and sent whole", async () => {
  const toast = vi.spyOn(GLOBAL_TOAST, 'show');
  // The switches come as a boolean and as a word, and others are left out, to show that each is
  // sent as 0 or 1 and that missing ones keep the form's own value.
  await company.reply('settings', 'getInvoice', {
    body: { invoiceJobs: false, invoiceDrafts: 'true', quoteUnit: 'Years', invoiceList: '<b>' },
  });
  await openTab('Invoice');
  expect(control('[name="quoteNum"]').value).toBe('15');
  change('[name="invoicePrefix"]', 'BILL-', 'input');

  // Any answer but 1 means staying, so the tab and the edit survive for the save below.
  const confirm = vi.spyOn(dialogs, 'confirm').mockResolvedValue(2);
  await settingsPage.closePopup();
  expect(confirm).toHaveBeenCalledWith(
    'You will lose your unsaved work, are you sure you wish to continue?',
  );
  await userEvent.click(control('.settings-save'));
  await vi.waitFor(() => expect(toast).toHaveBeenCalledWith('Successfully saved invoice details.'));
  // Back in the list, without a question.
  expect(document.querySelectorAll('.settings-entry')).toHaveLength(7);
  const [saved] = await company.requests('settings', 'saveInvoice');
  // Fields that the server never mentioned, such as quoteNum, are sent too, and an unticked box
  // goes out as 0. The angle brackets come back as plain text.
  expect(JSON.parse(String(saved?.fields.data))).toEqual({
    invoiceJobs: '0',
    invoiceJobCompleted: '1',
    invoiceDrafts: '1',
    invoiceStatus: 'APPROVED',
    invoicePaymentAdvice: '1',
    quoteNum: '15',
    quoteUnit: 'Years',
    invoicePrefix: 'BILL-',
    nextInvoiceNumber: '0001',
    invoiceList: '<b>',
  });
  // Saving has cleared the unsaved mark and led back to the list, so this step closes the popup.
  await settingsPage.closePopup();
  expect([settingsPage.popupModal, settingsPage.inSettingsPage]).toEqual([null, false]);
});

test('a platform that the server knows nothing of is connected on its own page', async () => {
  const toast = vi.spyOn(GLOBAL_TOAST, 'show');
  const closeWindow = vi.fn();
  const open = vi.spyOn(inAppBrowser, 'open').mockReturnValue({ close: closeWindow });
  await openTab('Accounting Software');
  await company.reply('integrate', 'profile', {
    body: { salt: 's', entries: { 7: { title: 'A' } } },
  });
  change('[name="platform"]', 'Xero');
  // A known profile is added as the selected option, so no address for connecting is asked for.
  await vi.waitFor(() => expect(control('[name="profile"]').value).toBe('7'));
  expect(await company.requests('integrate', 'getURL')).toEqual([]);

  // Without entries the choice stays at creating a profile, which leads on to the address and the
  // window.
  await company.reply('integrate', 'profile', { body: { salt: 'salt', entries: {} } });
  change('[name="platform"]', 'QuickBooks');
  await vi.waitFor(() => expect(open).toHaveBeenCalledOnce());
  const [asked] = await company.requests('integrate', 'getURL');
  // The salt from the second profile reply has to travel with this request.
  expect(asked?.fields).toMatchObject({ api: 'QuickBooks', salt: 'salt', params: { crm: 'true' } });
  // The second argument given to open is called by hand, as if the window had begun to load that
  // address.
  const [, onLoadStart] = open.mock.lastCall ?? [];
  onLoadStart?.('https://books.example/?a=shook');
  expect(closeWindow).toHaveBeenCalledOnce();
  expect(toast).toHaveBeenCalledWith('Successfully connected to QuickBooks.');
});

test('without the right to them nobody gets to the invoice settings', () => {
  const alert = vi.spyOn(dialogs, 'alert').mockResolvedValue();
  Object.assign(myNS.session, { flags: 0, crmFlags: 0 });
  settingsPage.openInvoice();
  expect(alert).toHaveBeenCalledOnce();
  settingsPage.openAsModal();
  // The three tabs of the device remain; the four of the company are gone.
  expect(document.querySelectorAll('.settings-entry')).toHaveLength(3);
});
