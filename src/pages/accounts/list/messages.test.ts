/*
 * Tests how messages about documents find their recipient and text, from the stored client tables
 * to the fields that reach a simulated company server. Tables and session are set up once, while
 * each test gets a new company and an open page. The popups, the offline switch and the recorded
 * calls are shared by the tests, so they are reset after each one.
 */
import { afterAll, afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { close } from '../../../api/db/connection';
import { myNS, quillavenState } from '../../../namespace';
import { openPopups, pages } from '../../../page-kit';
import { dialogs } from '../../../platform/dialogs';
import { storeClientTables } from '../../../testing/client-tables';
import { sampleCompany, type TestCompany } from '../../../testing/company';
import { freshDevice } from '../../../testing/device';
import { _smsModal, emailDocument, smsModal } from './messages';

const alert = vi.spyOn(dialogs, 'alert').mockResolvedValue();
let company: TestCompany;

/**
 * The work phone comes first on purpose: a lookup that took the first number of any kind would
 * fail the tests.
 */
const mobile = (value: string, detail: object = { type: 'Mobile' }): string =>
  JSON.stringify([
    { type: 'Work Phone', value: '02 9000 1234' },
    { ...detail, value },
  ]);

beforeAll(async () => {
  freshDevice();
  Object.assign(myNS.session, { companyID: 4120, userID: 31, countryCode: 'AU' });
  Object.assign(myNS.settings, { username: 'sam', password: 'spanner' });
  // Each client stands for one way to find a contact: 1 has a primary contact that isn't its
  // first, 2 names a contact 99 that doesn't exist, and 3 has none at all. Contact 12 brings its
  // own prefix '+64', where the others get '+61' in an AU session.
  await storeClientTables({
    client: [
      { id: 1, companyName: 'Acme', primaryContact: 12 },
      { id: 2, companyName: 'Bolt', primaryContact: 99 },
      { id: 3, companyName: 'Nobody' },
    ],
    contact: [
      { id: 11, clientID: 1, cacheData: mobile('0411') },
      { id: 12, clientID: 1, cacheData: mobile('0412', { datatype: 'Mobile', extra: '+64' }) },
      { id: 21, clientID: 2, cacheData: mobile('0421') },
    ],
    location: [],
  });
});
beforeEach(async () => {
  company = await sampleCompany();
  pages.open('invoicelist', '<div class="page"></div>');
});
afterEach(() => {
  for (const popup of openPopups()) popup.close();
  quillavenState.offlineMode = false;
  // Clears the recorded calls but keeps the stubbed answer of `alert`; the tests that check its
  // exact calls rely on this.
  vi.clearAllMocks();
});
afterAll(close);

const value = (selector: string): string | undefined =>
  document.querySelector<HTMLInputElement>(selector)?.value;

// For example, `{ contactID: 0, clientID: 1 }` has no set contact, so the client's
// `primaryContact` 12 is looked up and '0412' becomes '+64 412'. For client 2 the search for 99
// finds nothing and the first contact, 21, steps in.
test.each([
  ['a contact', 11, '+61 411', '11'],
  ["a document's contact", { contactID: 11, clientID: 1 }, '+61 411', '11'],
  ["a client's primary contact", { contactID: 0, clientID: 1 }, '+64 412', '12'],
  ['the first contact of a client', { clientID: 2 }, '+61 421', '21'],
  ['a client without contacts', { clientID: 3 }, '', '0'],
])('a message to %s', async (_whom, recipient, number, contactID) => {
  await _smsModal(recipient, null, 31, false);
  expect(value('#smspopupTo')).toBe(number);
  expect(document.querySelector('#smsMessage')?.textContent).toContain('INV-00031');
  // A number typed by hand doesn't change whom the message is recorded for: the request still has
  // to carry the `contactID` that was found.
  const input = document.querySelector('#smspopupTo') as HTMLInputElement;
  input.value = '+61 400';
  document.querySelector<HTMLElement>('.smspopup-go')?.click();
  // The click only starts the sending, so the request is looked up once the popup has gone.
  await expect.poll(openPopups).toEqual([]);
  const [request] = await company.requests('crm/sms', 'send');
  expect(request?.fields).toMatchObject({ contactID, leadID: '0', invoiceID: '31', jobID: '0' });
});

test('people can write without the usual text, but not off line', async () => {
  const link = document.createElement('a');
  Object.assign(link.dataset, { key: '11', leadId: '5', jobId: '8' });
  // An error for the usual text must end as an empty message, not as an alert; the single alert
  // expected below belongs to the offline attempt.
  await company.reply('crm/sms', 'defaultAccountsText', { error: 'No text.' });
  await smsModal(link);
  expect(value('#smspopupTo')).toBe('+61 411');
  expect(document.querySelector('#smsMessage')?.textContent).toBe('');
  openPopups()[0]?.close();
  quillavenState.offlineMode = true;
  await smsModal(link);
  expect(openPopups()).toEqual([]);
  expect(alert).toHaveBeenCalledExactlyOnceWith(
    'No network connection could be established.',
    'Error',
  );
});

test('nobody is asked to send again for the usual text when the line breaks', async () => {
  const confirm = vi.spyOn(dialogs, 'confirm').mockResolvedValue(2);
  for (let times = 0; times < 5; times++) {
    await company.reply('crm/sms', 'defaultAccountsText', { lost: true });
  }
  // The failed request becomes an empty text in `textAbout`, so the popup still opens with its
  // number.
  await _smsModal(11, null, 31);
  expect(value('#smspopupTo')).toBe('+61 411');
  expect(confirm).not.toHaveBeenCalled();
});

test('a document goes out with the text that the server has prepared', async () => {
  const client = { primarycontactemail: 'ann@acme.example' };
  // The handler in this markup must be gone once the popup shows the text.
  const content = 'Hello<img src=x onerror="window.stolen = true">';
  await company.reply('crm/invoice', 'emailText', {
    body: { title: 'INV', content, bcc: '', client },
  });
  await emailDocument(31, 'invoice');
  expect(value('#emailpopupTo')).toBe('ann@acme.example');
  expect(document.querySelector('#emailpopupContent [onerror]')).toBeNull();
  document.querySelector<HTMLElement>('.emailpopup-go')?.click();
  await expect.poll(openPopups).toEqual([]);
  const [request] = await company.requests('crm/invoice', 'email');
  expect(request?.fields).toMatchObject({ id: '31', to: 'ann@acme.example', subject: 'INV' });
  // With an error in place of a draft, the reason is shown once and no popup opens.
  await company.reply('crm/invoice', 'emailText', { error: 'No such invoice.' });
  await emailDocument(31, 'invoice');
  expect(alert.mock.calls).toEqual([['No such invoice.', 'Error']]);
  expect(openPopups()).toEqual([]);
});
