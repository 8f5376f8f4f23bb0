/*
 * Drives the quote and invoice section of the job page through its buttons and checks what it then
 * shows, calls or asks of a sample company that answers for the server. Tests store job 40 with a
 * document id, open it, and mostly wait for jobeditPage.invoiceData before they tap. A reply set
 * with company.reply has to be there before the step that sends the request. Session, settings,
 * offline mode and recorded calls are shared by the tests, so beforeEach sets them back.
 */
import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { close } from '../../../api/db/connection';
import { job } from '../../../api/db/job';
import { sync } from '../../../api/sync';
import { myNS, quillavenState } from '../../../namespace';
import { activePage, openPopups } from '../../../page-kit';
import { dialogs } from '../../../platform/dialogs';
import { shareSheet } from '../../../platform/share-sheet';
import '../../../shell/collapsible-sections';
import { allHeard } from '../../../testing/all-heard';
import { storeClientTables } from '../../../testing/client-tables';
import { sampleCompany, type TestCompany } from '../../../testing/company';
import { freshDevice } from '../../../testing/device';
import { jobeditPage } from '../jobeditPage';

/**
 * Without a reply of its own, a test gets the sample documents for these ids: 31 owes AUD 352.00,
 * and 33 is quote QU-00033 with 2640.00 owed.
 */
const INVOICE = 31;
const QUOTE = 33;

let company: TestCompany;
const alert = vi.spyOn(dialogs, 'alert').mockResolvedValue();
/**
 * The page calls this object through window.invoiceEditPage. billingTerms is written by the page
 * and read by a test; clearing the mocks leaves it as it is.
 */
const editor = { open() {}, billingTerms: '', openInvoiceModal: vi.fn() };

beforeAll(async () => {
  freshDevice();
  myNS.session.companyID = 4120;
  await storeClientTables({
    client: [{ id: 3, companyName: 'Acme', billingTerms: '14' }],
    contact: [{ id: 5, clientID: 3, name: 'Ann' }],
  });
});
beforeEach(async () => {
  // A popup left open by one test would spoil a later one that counts the open popups or reads the
  // first.
  for (const popup of openPopups()) popup.close();
  company = await sampleCompany();
  Object.assign(myNS.session, { companyID: 4120, userID: 31, sessionID: 's1', flags: 1 });
  Object.assign(myNS.settings, { username: 'sam', password: 'spanner' });
  Object.assign(window, { invoiceEditPage: editor });
  quillavenState.offlineMode = false;
  vi.clearAllMocks();
});
afterAll(close);

/**
 * Opens the job as the database gives it back. The document may still be on its way when this
 * resolves, since showInvoice doesn't wait for it; use loaded() before reading sums. fields comes
 * last and overrides the defaults.
 */
async function openJob(invoiceID: number, fields: object = {}): Promise<void> {
  await job.update.promise({
    id: 40,
    assignedTo: 31,
    title: 'Tap',
    crmid: 3,
    deleted: 0,
    downloaded: 1,
    invoiceID,
    ...fields,
  });
  await jobeditPage.open((await job.load.promise(40)) || null);
}

const panel = (): HTMLElement =>
  activePage()?.element.querySelector('#job_accounts') as HTMLElement;
/**
 * A selector that finds nothing is passed over in silence, so a missing button shows up only in a
 * later expectation.
 */
const tap = (selector: string): void => panel().querySelector<HTMLElement>(selector)?.click();
const choose = (text: string): void =>
  [...document.querySelectorAll<HTMLElement>('.choice')]
    .find(({ textContent }) => textContent === text)
    ?.click();
const rows = (): string[] =>
  [...panel().querySelectorAll('tbody tr, tfoot tr')].map((row) =>
    [...row.children].map(({ textContent }) => textContent).join(' | '),
  );
const loads = async (): Promise<number> => (await company.requests('crm/invoice', 'load')).length;
/**
 * loadInvoiceDetails sets invoiceData and draws without an await in between, so the panel has its
 * sums once this resolves.
 */
const loaded = (): Promise<void> =>
  vi.waitFor(() => expect(jobeditPage.invoiceData).not.toBeNull());

test.each([
  ['0', []],
  [2, ['Tax Exclusive | NZD 10.00']],
  ['1', ['Tax Inclusive | NZD 10.00']],
])(
  'the document shows what the office has worked out; its kind of tax is %s',
  async (taxtype, tax) => {
    // Figures come as text or as numbers: 2 × '45.5' must read 91.00. Were '<i>' taken for markup,
    // textContent would lose it, and an empty code must not leave a colon.
    const lines = [
      { code: 'LAB', description: 'Labour <i>', quantity: 2, unitamount: '45.5' },
      { code: '', description: 'Valve', quantity: '1', unitamount: 9 },
    ];
    // The amount owed is total less amountpaid: 110.00 - 50.5 = 59.50.
    const sums = { subtotal: '100', tax: 10, total: '110.00', amountpaid: 50.5 };
    const body = { id: INVOICE, type: '0', currency: 'NZD', taxtype, lineitems: lines, ...sums };
    await company.reply('crm/invoice', 'load', { body });
    await openJob(INVOICE);
    await loaded();
    expect(rows()).toEqual([
      'LAB:Labour <i> | 2 | NZD 91.00',
      'Valve | 1 | NZD 9.00',
      'Sub-Total | NZD 100.00',
      ...tax,
      'Total | NZD 110.00',
      'Amount Owed | NZD 59.50',
    ]);
  },
);

test('what can’t be read shows no sums, but why, and can be asked for again', async () => {
  quillavenState.offlineMode = true;
  await openJob(INVOICE, { invoiceNumber: 'INV-31' });
  tap('.qv-accordion-item');
  expect(panel().textContent).toMatch(/INV-31.*offline mode.*Try again/s);
  quillavenState.offlineMode = false;
  await company.reply('crm/invoice', 'load', { error: 'Not now.' });
  tap('.link');
  await vi.waitFor(() => expect(panel().textContent).toMatch(/INV-31.*Not now\.Try again/s));
  expect(panel().textContent).not.toContain('0.00');
  tap('.link');
  await loaded();
  tap('.qv-accordion-item');
  // Off line nothing was sent, so the refused load and the good one make 2; the last tap on the
  // header asks for nothing, as the document is there.
  expect([rows().at(-1), await loads()]).toEqual(['Amount Owed | AUD 352.00', 2]);

  // Opening loads unasked, so neither a refusal nor an empty answer may raise an alert.
  for (const reply of [{ error: 'Not now.' }, { body: {} }]) {
    await company.reply('crm/invoice', 'load', reply);
    await openJob(INVOICE);
    await vi.waitFor(() => expect(panel().textContent).toContain('Try again'));
    expect([panel().textContent?.includes('0.00'), alert.mock.calls]).toEqual([false, []]);
  }
});

test('an answer that comes after a later one doesn’t show what was owed before', async () => {
  const body = { id: INVOICE, type: 0, total: 352, amountpaid: 0, lineitems: [] };
  await company.reply('crm/invoice', 'load', { body, held: true });
  await company.reply('crm/invoice', 'load', { body: { ...body, amountpaid: 352 } });
  await openJob(INVOICE);
  // The first request has to be in before the second starts, or the second could be given the held
  // answer.
  await vi.waitFor(async () => expect(await loads()).toBe(1));
  await jobeditPage.loadInvoiceDetails();
  const shown = rows();
  await company.release();
  // The late answer still says that 352 is owed. Without waiting until it has been dealt with, the
  // comparison would pass before the answer could change anything.
  await allHeard();
  expect(rows()).toEqual(shown);
});

test('who may not see invoices has no panel', async () => {
  myNS.session.flags = 0;
  // A hidden section isn't clicked open by showInvoice, and so nothing is requested.
  await openJob(INVOICE);
  expect([panel().checkVisibility(), await loads()]).toEqual([false, 0]);
});

test('a job without a document is quoted or billed at its value', async () => {
  // -1 counts as no document, like an id that isn't set. The value loses its sign, comma and
  // words: '$1,250.50 incl. tax' becomes 1250.5.
  await openJob(-1, { value: '$1,250.50 incl. tax', location: '1 High St' });
  tap('.job-new-quote');
  const line = { id: 0, itemid: 0, code: '', description: 'Tap', quantity: 1, unitamount: 1250.5 };
  const preset = {
    lineitems: [line],
    reference: 40,
    clientid: 3,
    billingname: 'Acme',
    addressto: '1 High St',
  };
  const calls = editor.openInvoiceModal;
  await vi.waitFor(() =>
    expect(calls).toHaveBeenLastCalledWith(0, 'quote', 'job-view-modal', preset, 0),
  );
  tap('.job-new-invoice');
  await vi.waitFor(() => expect(calls.mock.lastCall?.[1]).toBe('invoice'));
  // The terms come from client 3, stored in beforeAll.
  expect([editor.billingTerms, await loads()]).toEqual(['14', 0]);

  await openJob(QUOTE, { leadID: 8 });
  await loaded();
  tap('.job-invoice-edit');
  await vi.waitFor(() =>
    expect(calls).toHaveBeenLastCalledWith(QUOTE, 'quote', 'job-view-modal', {}, 8),
  );
});

test('a quote opens as the client gets it, for those who are signed in at the server', async () => {
  await openJob(QUOTE);
  await loaded();
  const { sessionID: sid } = myNS.session;
  tap('.job-invoice-pdf');
  await expect.poll(() => openPopups()[0]?.element.ariaLabel).toBe('QU-00033');
  const [request] = await company.requests('file');
  expect(request).toMatchObject({ post: 'crm/4120/quote/33/', fields: { sid } });
  openPopups()[0]?.close();

  myNS.session.sessionID = 0;
  tap('.job-invoice-pdf');
  expect(alert.mock.lastCall).toEqual(['Please login online mode to view PDF.', 'Error']);
});

test.each([
  ['and the company’s data is brought up to date', {}, 1],
  ['also when its answer got lost', { cut: true }, 0],
])('a payment shows in the panel, %s', async (_what, reply, times) => {
  const init = vi
    .spyOn(sync, 'init')
    .mockClear()
    .mockResolvedValue(undefined as never);
  await openJob(INVOICE);
  await loaded();
  tap('.job-invoice-pay');
  await vi.waitFor(() => expect(openPopups()).toHaveLength(1));
  const form = document.querySelector('#payment-form') as HTMLFormElement;
  const amount = form.elements.namedItem('paymentAmount') as HTMLInputElement;
  expect(amount.value).toBe('352.00');
  amount.value = '100';
  form.querySelector<HTMLElement>('[value=EFT]')?.click();
  // With cut the payment is booked though its answer is lost: 352 - 100 = 252 must show all the
  // same, only without the sync.
  await company.reply('crm/invoice', 'addPayment2V3', reply);
  document.querySelector<HTMLElement>('.payment-go')?.click();
  await expect.poll(() => rows().at(-1)).toBe('Amount Owed | AUD 252.00');
  expect(init).toHaveBeenCalledTimes(times);
});

test('the client gets the way to pay as a link or as a code', async () => {
  const share = vi.spyOn(shareSheet, 'open').mockResolvedValue('shared');
  await openJob(QUOTE);
  await loaded();
  tap('#jobEditEmailInvoice');
  choose('Share Link');
  await vi.waitFor(() => expect(share).toHaveBeenCalledOnce());
  expect(share.mock.lastCall?.[0]).toMatch(/^http/);

  tap('#jobEditEmailInvoice');
  choose('QR Code');
  const code = document.querySelector('#popupInvoiceQR') as HTMLElement;
  expect(code.textContent).toContain('Amount Owed: 2640.00');
  expect(code.textContent).toContain('Please scan QR code to view Quote on your mobile device.');
  expect(code.querySelector('img')?.src).toContain('/file/crm/4120/invoice-paynow-qr/33/?size=10');
});

test('whoever else works on the job is named', async () => {
  const users = [{ name: 'Mia' }, { name: '', userName: 'bo' }];
  const row = (): HTMLElement | null | undefined =>
    activePage()?.element.querySelector('#job_edit_additionalUsers_li');
  await company.reply('job', 'additionalAssignees', { body: { payload: users } });
  await openJob(0);
  await vi.waitFor(() => expect(row()?.checkVisibility()).toBe(true));
  // An empty name gives way to userName, hence 'bo'.
  expect(row()?.querySelector('dd')?.textContent).toBe('Mia\nbo');
  quillavenState.offlineMode = true;
  await openJob(0);
  expect(row()?.checkVisibility()).toBe(false);
});
