import { afterAll, afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { close } from '../../../api/db/connection';
import { OUTCOME_UNKNOWN } from '../../../api/network/gateway';
import { date } from '../../../core/dates';
import { myNS, quillavenState } from '../../../namespace';
import { activePage, GLOBAL_TOAST, openPopups, pages } from '../../../page-kit';
import { dialogs } from '../../../platform/dialogs';
import { fileChooser } from '../../../platform/file-chooser';
import { printer } from '../../../platform/printer';
import { beginSession } from '../../../records/session';
import { sampleCompany, type TestCompany } from '../../../testing/company';
import { freshDevice } from '../../../testing/device';
import { storePriceList } from '../../../testing/price-list';
import type { BackPage } from '../way-back';
import { invoiceviewPage } from './invoiceviewPage';

/**
 * Dialogs answer by themselves, so no test waits for a person.
 */
const alert = vi.spyOn(dialogs, 'alert').mockResolvedValue();
const toast = vi.spyOn(GLOBAL_TOAST, 'show');
// 1 is the first button, such as "Yes" of "Yes,No".
vi.spyOn(dialogs, 'confirm').mockResolvedValue(1);

/** The screens around the view. Each call is noted by its name. */
const calls: unknown[][] = [];
/**
 * Makes a page object that has `open` and the methods named. Opening lead 1302, for example,
 * leaves `['leadnewPage', 'open', 1302]` in `calls`.
 */
const noted = (page: string, ...methods: string[]): object =>
  Object.fromEntries(
    ['open', ...methods].map((method) => [
      method,
      (...given: unknown[]) => {
        calls.push([page, method, ...given]);
        return Promise.resolve();
      },
    ]),
  );

let company: TestCompany;

beforeAll(async () => {
  freshDevice();
  // Later tests rely on these values: the company is part of the address of a PDF, the user
  // decides whose job may be opened, and the session goes along with the download.
  Object.assign(myNS.session, { companyID: 4120, userID: 31, flags: 1, sessionID: 's1' });
  // Dates are written in this zone, whatever the machine that runs the tests is set to.
  myNS.settings.timezoneValue = 'Australia/Sydney';
  await storePriceList();
  const plain = 'clientlistPage quotelistPage expenselistPage invoicelistPage leadlistPage';
  for (const name of `${plain} leadnewPage dashboardPage invoicePaymentListPage`.split(' ')) {
    Object.assign(window, { [name]: noted(name) });
  }
  // Pages whose other methods are called as well. Only `invoiceviewPage` is the real object.
  Object.assign(window, {
    invoiceviewPage,
    clientviewPage: noted('clientviewPage', 'returnFromOtherView'),
    invoiceEditPage: noted('invoiceEditPage', 'openInvoiceModal'),
    joblistPage: noted('joblistPage', 'openJob'),
    jobnewPage: noted('jobnewPage', 'newFromInvoice'),
  });
});
// Each test begins on the home page with a company of its own, so requests are counted from zero.
beforeEach(async () => {
  company = await sampleCompany();
  pages.open('home', '<div class="page"></div>');
  // Emptied in place, because the functions made by `noted` hold on to this very array. Clearing
  // the mocks forgets their calls but keeps the answers given above.
  calls.length = 0;
  vi.clearAllMocks();
});
// Runs after a failed test too, so fake timers, an open popup or the offline mode don't spill over
// into the next one.
afterEach(() => {
  vi.useRealTimers();
  for (const popup of openPopups()) popup.close();
  quillavenState.offlineMode = false;
});
afterAll(close);

/** Once the server has the command in hand. */
const isAsked = (type: string, post: string): Promise<void> =>
  vi.waitFor(async () => expect(await company.requests(type, post)).toHaveLength(1));

/**
 * In seconds; the view shows it as 05 Mar 2025.
 */
const MARCH = 1741132800;
const line = { code: 'LAB', description: 'Tap', quantity: '2', unitamount: '100', discount: 0 };
/**
 * An invoice as the server gives it, with numbers partly as text. The sums agree: 2 at 100 make
 * 200, the tax of 20 makes 220, and 50 paid leave 170.
 */
const stored = {
  id: 9,
  type: 0,
  billingname: 'Bo <i>&</i> Co',
  invoicenumber: 'INV-9',
  status: '1',
  invoicedate: MARCH,
  expectedpaydate: '0',
  lastemailed: 0,
  historicquoteno: '',
  currency: 'AUD',
  taxtype: '2',
  subtotal: '200',
  tax: '20',
  total: '220',
  amountpaid: 50,
  paid: '0',
  payments: { 4: { payamount: 50, date: MARCH } },
  clientid: 701,
  leadid: 1302,
  contactid: 801,
  primaryemail: 'bo@co.example',
  attachedto: '[]',
  signatures: '',
  lineitems: { 1: { ...line, accountcode: '200', taxamount: '20' } },
  history: [],
};

/**
 * Opens document 9 with some fields changed. The reply has to be set first, since `open` asks for
 * the document right away. It also stays in force for later loads until another is set.
 */
async function view(
  changes: object = {},
  type = 'invoice',
  backpage: BackPage = '',
): Promise<void> {
  await company.reply('crm/invoice', 'load', { body: { ...stored, ...changes } });
  await invoiceviewPage.open(9, type, backpage);
}

/**
 * Looks inside the view alone, and gives an empty list when there is none.
 */
const all = <Type extends HTMLElement>(selector: string): Type[] => [
  ...(document.querySelector('.invoice-view')?.querySelectorAll<Type>(selector) ?? []),
];
/**
 * Joins the text nodes with spaces, so a label and the value in the next element don't run
 * together as they would in `textContent`.
 */
function text(element: HTMLElement): string {
  const walker = document.createTreeWalker(element, NodeFilter.SHOW_TEXT);
  const words: (string | null)[] = [];
  while (walker.nextNode()) words.push(walker.currentNode.textContent);
  return words.join(' ').replace(/\s+/g, ' ').trim();
}
/** What people read, row by row. */
const rows = (selector: string): string[] =>
  all(selector)
    .filter((row) => row.checkVisibility())
    .map(text);
const facts = (): string[] => rows('.facts > div');
const sums = (): string[] => rows('.invoice-sums > div');
const tap = (name: string): void => {
  // The last match wins: with the composer open, "Add Note" is the button of the dialog and not
  // the one of the view beneath it.
  const button = [...document.querySelectorAll<HTMLElement>('button, a')].findLast(
    (candidate) => text(candidate) === name && candidate.checkVisibility(),
  );
  if (!button) throw new Error(`There is no "${name}".`);
  button.click();
};
const actions = (): string => rows('.invoice-view-actions').join();
const conversions = (): string[] => rows('.invoice-view-conversions .button');
const opened = (): string | undefined => activePage()?.name;

test('an invoice is shown as it stands', async () => {
  await view({ attachedto: '{"job":{"40":"J-40","41":"J-41"}}', pdfnotes: 'Ring\r\n<b>twice' });
  expect(facts()).toEqual([
    'Billing Name: Bo <i>&</i> Co',
    'Invoiced On 05 Mar 2025',
    'Due Date',
    'Invoice Number INV-9',
    'Reference Number:',
    'Job IDs: 40 41',
    'Location:',
    'Notes: Ring <b>twice',
    'Status: Open',
    'Currency: AUD',
    'Tax Type: Tax Exclusive',
  ]);
  // Breaks don't show in the text that is read above, so they are counted apart.
  expect(all('.facts br')).toHaveLength(2);
  expect(sums()).toEqual([
    'Sub Total: AUD 200.00',
    'Tax: AUD 20.00',
    'Total: AUD 220.00',
    'Less Payment: AUD 50.00 05 Mar 2025 View Payments',
    'Amount Due: AUD 170.00',
  ]);
  // The lines come later than the rest because their accounts are looked up first. The 10.00 at
  // the end is the tax rate: 20 on 200.
  await vi.waitFor(() => expect(rows('tbody tr')).toEqual(['LAB Tap 2 100 0 200 - Sales 10.00']));
  expect([actions(), conversions()]).toEqual(['Print View Share Pay Edit', ['Convert to Job']]);
  expect(text(all('.text-sections').at(-1) as HTMLElement)).toBe('Attached To Job J-40 Job J-41');
});

test('a quote has texts of its own, and nothing is due', async () => {
  // Markup with a line break inside a tag, and an image that would run a script.
  const summary = 'One\r\ntwo <b\nclass="x">bold</b><img src="x" onerror="alert()">';
  await view({ type: 2, title: 'Pumps', summary, terms: 30, status: 3, payments: {} }, 'quote');
  const shown = facts();
  expect(shown.slice(1, 4)).toEqual(['Quote Date 05 Mar 2025', 'Expiry', 'Quote Number INV-9']);
  expect(shown).toContain('Summary: One two bold');
  expect(shown).toContain('Status: Lost');
  // The summary keeps its words, but its image doesn't become an element.
  expect([all('.facts br').length, all('.facts img').length]).toEqual([2, 0]);
  // Subtotal, tax and total; the rows for payments and the amount due aren't shown.
  expect(sums()).toHaveLength(3);
  expect(conversions()).toEqual(['Convert to Invoice', 'Convert to Job']);
});

// All three are paid and stored with type 0. The last two have the same data, so the difference in
// their status comes from the type they are opened as.
test.each([
  [{ paid: '1' }, 'invoice', 'Print View Share Edit', 'Status: Open'],
  [{ paid: '1', status: 2 }, 'pay', 'Print View Share Pay Edit', 'Status: Overdue'],
  [{ paid: '1', status: 2 }, 'expense', 'Print View Share Pay Edit', 'Status:'],
])('%o opened as "%s" offers %s', async (changes, type, offered, status) => {
  await view(changes, type);
  expect(actions()).toBe(offered);
  expect(facts()).toContain(status);
});

// The text "torn" is no JSON. It spoils only the entry it stands in: the second signature keeps
// its own number in the id of its block, and the first event stays in the history.
test('what can’t be read is left out of signatures and history', async () => {
  const strokes = '[{"mx":1,"my":1,"lx":9,"ly":9}]';
  const event = { idtype: 11, history: 'Sent Email to %s (%s %s)', name: '', date: MARCH };
  await view({
    signatures: {
      1: { data: 'torn', name: 'Al', date: '' },
      2: { data: strokes, name: 'Cy', date: '5th Mar 2024' },
    },
    history: [
      { ...event, extra: '{"to":"<x>","title":"INV-9"}' },
      { ...event, extra: 'torn' },
    ],
  });
  const signed = all('.invoice-view-signed [id]').map((block) => [block.id, text(block)]);
  expect(signed[0]).toEqual(['invoice-view-signature-2-block', 'Name Cy Date Signed 05 Mar 2024']);
  expect(rows('.invoice-view-history li')).toEqual([
    `By: System ${date('d M Y h:ia', MARCH)} Note: Queued email <x> ( INV-9 ) for sending`,
  ]);
  // With no readable signature the whole section remains hidden.
  await view({ signatures: { 1: { data: 'torn', name: 'Al', date: '' } } });
  expect(rows('.invoice-view-signed')).toEqual([]);
});

// The name "toString" is one that every plain object inherits. It must count as an unknown page
// and lead to the dashboard, not be found in a lookup.
test.each([
  ['clientlist', ['clientlistPage', 'open']],
  ['leadview', ['leadnewPage', 'open', 1302]],
  ['clientview', ['clientviewPage', 'returnFromOtherView']],
  ['toString', ['dashboardPage', 'open']],
])('from "%s" the way back leads there', async (backpage, way) => {
  await view({}, 'invoice', backpage as BackPage);
  // The back button has no text, so it is found by an empty name.
  tap('');
  await vi.waitFor(() => expect(calls).toEqual([way]));
});

test('a document is opened anew from the list of all payments, with the rights of who is signed in then', async () => {
  const showPayments = (): unknown => pages.open('invoicepayment', '<div class="page"></div>');
  await view({}, 'invoice', 'invoicelist');
  showPayments();
  // The payments page is one of those people return from, but the way back differs: an empty one
  // against "invoicelist". So the document is loaded anew and not shown as it was.
  await view({ billingname: 'Al' });
  expect([facts()[0], invoiceviewPage.backpage]).toEqual(['Billing Name: Al', '']);

  showPayments();
  // A new session makes `viewing` forget its data. Document 9 is then no longer known, and opening
  // it has to pass the check of rights.
  beginSession();
  const { flags } = myNS.session;
  myNS.session.flags = 0;
  await invoiceviewPage.open(9, 'invoice', '');
  // Refused before anything was asked for: the payments page stays, and nothing of the earlier
  // worker's document is left.
  expect([opened(), invoiceviewPage.data]).toEqual(['invoicepayment', {}]);
  myNS.session.flags = flags;
});

test('whoever signs out while another document is on its way leaves none behind', async () => {
  await view();
  // A held reply is kept back until `release`, which leaves room to sign out in between.
  await company.reply('crm/invoice', 'load', { body: stored, held: true });
  const opening = invoiceviewPage.open(10, 'invoice', '');
  // The first load is that of `view`, the second the one now under way.
  await vi.waitFor(async () =>
    expect(await company.requests('crm/invoice', 'load')).toHaveLength(2),
  );
  beginSession();
  await company.release();
  await opening;
  // The answer arrived after its session had ended and must not be put into `viewing`.
  expect(invoiceviewPage.data).toEqual({});
});

test('people hear why a document doesn’t open, and stay where they are', async () => {
  await view();
  quillavenState.offlineMode = '1';
  await invoiceviewPage.open(10, 'quote', 'quotelist');
  expect(alert.mock.lastCall).toEqual(['Unables to view quotes in offline mode.', 'Offline Mode']);
  // `load` had already set document 10. As 9 is still on screen, its id and type are put back, so
  // that buttons act on what people see.
  expect([invoiceviewPage.id, invoiceviewPage.type]).toEqual([9, 'invoice']);

  quillavenState.offlineMode = false;
  pages.open('home', '<div class="page"></div>');
  await company.reply('crm/invoice', 'load', { error: 'Gone.' });
  await invoiceviewPage.open(10, 'quote', 'quotelist');
  expect(alert.mock.lastCall).toEqual(['Gone.', 'Error']);
  // Here the home page is in front and no document is shown to go back to, so `viewing` keeps the
  // new id without data.
  expect([opened(), invoiceviewPage.id, invoiceviewPage.data]).toEqual(['home', 10, {}]);
});

test('the popup is filled anew, and its back button only closes it', async () => {
  await company.reply('crm/invoice', 'load', { body: stored });
  await invoiceviewPage.openModal(9, 'invoice', 'invoicelist');
  // Over another screen no conversion is offered.
  expect(conversions()).toEqual([]);
  tap('Edit');
  await vi.waitFor(() =>
    expect(calls).toEqual([
      ['invoiceEditPage', 'openInvoiceModal', 9, 'invoice', 'invoice-modal-view'],
    ]),
  );
  // The line breaks while another document is opened: what people do is done to the one they see.
  await company.reply('crm/invoice', 'load', { error: 'Busy.' });
  // The id becomes 35 while the document is asked for, and has to be 9 again after the failure,
  // along with its way back and its data.
  await invoiceviewPage.openModal(35, 'quote', '');
  const { id, type, backpage, data } = invoiceviewPage;
  expect([id, type, backpage, data.total]).toEqual([9, 'invoice', 'invoicelist', '220']);
  await company.reply('crm/invoice', 'load', { body: { ...stored, billingname: 'Al' } });
  // Document 9 is known and its popup is open, so that popup is used again and filled with the
  // news; a second one would make the count 2.
  await invoiceviewPage.openModal(9, 'invoice', 'invoicelist');
  expect([openPopups().length, facts()[0]]).toEqual([1, 'Billing Name: Al']);
  invoiceviewPage.backButton();
  // The one call is that of the editor above: going back has closed the popup and opened no page.
  expect([openPopups(), opened(), calls.length]).toEqual([[], 'home', 1]);
});

test('a payment shows at once', async () => {
  await view({ payments: {}, amountpaid: 0 });
  // The row for payments is hidden as yet, which makes the total the last but one.
  expect(sums().at(-2)).toBe('Total: AUD 220.00');
  tap('Pay');
  await vi.waitFor(() => expect(openPopups()).toHaveLength(1));
  const form = document.querySelector('#payment-form') as HTMLFormElement;
  const field = (name: string): HTMLInputElement =>
    form.elements.namedItem(name) as HTMLInputElement;
  expect([field('paymentAmount').value, field('pay_cc_email').value]).toEqual([
    '220.00',
    'bo@co.example',
  ]);
  form.querySelector<HTMLElement>('[value=CASH]')?.click();
  // The payments known come to 0 and 220 is now paid, so this payment is added to the list. Then
  // both are 220, and the view needn't ask for others.
  const body = { totalPayAmount: 220, amountPaid: '220', date: MARCH };
  await company.reply('crm/invoice', 'addPayment2V3', { body });
  document.querySelector<HTMLElement>('.payment-go')?.click();
  await vi.waitFor(() => expect(sums().at(-1)).toBe('Amount Due: AUD 0.00'));
  // The amount is written as the server gave it, "220" and not "220.00".
  expect(sums().at(-2)).toBe('Less Payment: AUD 220 05 Mar 2025 View Payments');
  // "Pay" is still there because a payment changes only the sums, not the buttons.
  expect([actions(), openPopups()]).toEqual(['Print View Share Pay Edit', []]);
  expect(toast).toHaveBeenLastCalledWith('Payment added.');

  tap('View Payments');
  expect(calls).toEqual([['invoicePaymentListPage', 'open', 9, 'invoiceview']]);
});

test('a note goes to the client and the lead, and to the top of the history', async () => {
  // An empty address leaves its row out of the composer, and type 2 makes the label "Quote
  // Number".
  await view({ type: 2, addressto: '' }, 'quote');
  tap('Add Note');
  const dialog = document.querySelector('#cnewnote_popup') as HTMLElement;
  expect(text(dialog)).toContain('Company Bo <i>&</i> Co Quote Number INV-9 Note');
  const note = dialog.querySelector('textarea') as HTMLTextAreaElement;
  // A space alone counts as an empty note.
  note.value = ' ';
  tap('Add Note');
  expect(toast).toHaveBeenLastCalledWith('Note must be filled in.');
  note.value = 'Ring <b>twice</b>';
  // Tapped twice in a row, yet only one request may go out and one row appear.
  tap('Add Note');
  tap('Add Note');
  await vi.waitFor(() => expect(rows('.invoice-view-history li')).toHaveLength(1));
  expect(rows('.invoice-view-history li')[0]).toContain('Note: Ring <b>twice</b>');
  const [sent, ...more] = await company.requests('note', 'add');
  expect(more).toEqual([]);
  expect(sent?.fields).toMatchObject({
    clientID: '701',
    leadID: '1302',
    note: 'Ring <b>twice</b>',
    other: { invoiceID: '9' },
  });
});

// The user is 31. A finished job or one assigned to user 7 is refused with a message, one assigned
// to "-1" opens, and without a job a new one is begun from the invoice.
test.each([
  [{ hasJob: 1, id: 40, job: { status: '4', assignedTo: 31 } }, 'already been completed', []],
  [{ hasJob: 1, id: 40, job: { status: 1, assignedTo: 7 } }, 'assigned to another user', []],
  [{ hasJob: 1, id: 40, job: { status: 1, assignedTo: '-1' } }, '', ['openJob', 40]],
  [{ hasJob: 0 }, '', ['newFromInvoice', 9, 701, 801, 'quotelist', 'INV-9']],
])('its job: %o', async (found, refusal, way) => {
  await view();
  const body = { clientData: { id: 701, primarycontact: 801 }, ...found };
  await company.reply('crm/invoice', 'job', { body });
  tap('Convert to Job');
  // One thing happens and no more: either a message or a call to a page.
  await vi.waitFor(() => expect(alert.mock.calls.length + calls.length).toBe(1));
  expect(calls.flatMap(([, ...call]) => call)).toEqual(way);
  // An empty refusal is contained in any text; in those rows the count of one together with the
  // call shows that there was no message.
  expect(String(alert.mock.lastCall?.[0] ?? '')).toContain(refusal);
});

// Converted, refused, or with the answer lost: in the last two cases the document is still quote 9
// and opens as such.
test.each([
  [{ body: { id: 35 } }, undefined, 35, 'Invoice'],
  [{ error: 'It has expired.' }, 'It has expired.', 9, 'Quote'],
  [{ lost: true }, OUTCOME_UNKNOWN, 9, 'Quote'],
])('a quote is converted once: after %o it opens as what it is', async (reply, told, id, title) => {
  await view({ type: 2 }, 'quote', 'quotelist');
  await company.reply('crm/invoice', 'quoteToInvoice', reply);
  await company.reply('crm/invoice', 'load', { body: stored });
  tap('Convert to Invoice');
  // The view is replaced by the blank page before the command goes out. Without this wait the next
  // line would be met by the page that was open before the tap.
  await isAsked('crm/invoice', 'quoteToInvoice');
  await vi.waitFor(() => expect(opened()).toBe('invoiceview'));
  expect(alert.mock.lastCall?.[0]).toBe(told);
  expect([Number(invoiceviewPage.id), invoiceviewPage.backpage]).toEqual([id, 'quotelist']);
  expect(rows('.title')).toEqual([title]);
  // A lost answer doesn't lead to a second attempt, which might make a second invoice.
  expect(await company.requests('crm/invoice', 'quoteToInvoice')).toHaveLength(1);
});

test('whoever stops waiting for a silent server has the quote back', async () => {
  await view({ type: 2 }, 'quote', 'quotelist');
  await company.reply('crm/invoice', 'quoteToInvoice', { silence: true });
  await company.reply('quote', 'list', { silence: true });
  // The clock can be moved by hand but also runs on by itself, so that the waits in between still
  // end.
  vi.useFakeTimers({ shouldAdvanceTime: true });
  tap('Convert to Invoice');
  // Two requests stay silent in turn: the conversion, then the list of quotes that is asked for
  // once people have stopped waiting for the first. Each gets eight seconds before it is
  // cancelled.
  for (const [type, post] of [
    ['crm/invoice', 'quoteToInvoice'],
    ['quote', 'list'],
  ] as const) {
    await isAsked(type, post);
    vi.advanceTimersByTime(8000);
    document.querySelector<HTMLElement>('.preloader-cancel')?.click();
  }
  await vi.waitFor(() => expect(opened()).toBe('invoiceview'));
  expect([rows('.title'), alert.mock.lastCall?.[0]]).toEqual([['Quote'], OUTCOME_UNKNOWN]);
});

// The first conversion fails and its quote is back at once, with a reload still held. Meanwhile
// the quote is opened again and converted with success.
test('a quote that has stayed one takes nobody away from the next that is converted', async () => {
  await view({ type: 2 }, 'quote', 'quotelist');
  await company.reply('crm/invoice', 'quoteToInvoice', { error: 'It has expired.' });
  await company.reply('crm/invoice', 'load', { body: stored, held: true });
  const first = invoiceviewPage.convertToInvoice();
  await vi.waitFor(async () =>
    expect(await company.requests('crm/invoice', 'load')).toHaveLength(2),
  );

  await view({ type: 2 }, 'quote', 'leadview');
  await company.reply('crm/invoice', 'quoteToInvoice', { body: { id: 35 }, held: true });
  await company.reply('crm/invoice', 'load', { body: stored });
  const next = invoiceviewPage.convertToInvoice();
  await vi.waitFor(() => expect(opened()).toBe('blank'));
  // The late answer belongs to the first opening. `bringNews` drops it, since `viewing.data` is
  // another object by now, and the blank page of the second conversion stays.
  await company.release('crm/invoice', 'load');
  await first;
  await company.release();
  await next;
  // The second conversion ends on its invoice, and nobody was sent back to the lead.
  expect([opened(), calls]).toEqual(['invoiceview', []]);
});

// The invoice is made but can't be loaded. `viewing` still holds the data of the quote, which is
// where the lead 1302 for the way back comes from.
test('nobody is left on the empty page when the converted quote can’t be had', async () => {
  await view({ type: 2 }, 'quote', 'leadview');
  await company.reply('crm/invoice', 'quoteToInvoice', { body: { id: 35 } });
  await company.reply('crm/invoice', 'load', { error: 'Busy.' });
  tap('Convert to Invoice');
  await vi.waitFor(() => expect(calls).toEqual([['leadnewPage', 'open', 1302]]));
});

test('who may see quotes alone goes back after converting one', async () => {
  await view({ type: 2 }, 'quote', 'leadview');
  await company.reply('crm/invoice', 'quoteToInvoice', { body: { id: 35 } });
  const { flags, crmFlags } = myNS.session;
  // Changed after the quote has opened, so the rights are missing only when the invoice is about
  // to be shown.
  Object.assign(myNS.session, { flags: 0, crmFlags: 0x200 });
  tap('Convert to Invoice');
  await vi.waitFor(() => expect(calls).toEqual([['leadnewPage', 'open', 1302]]));
  Object.assign(myNS.session, { flags, crmFlags });
});

test('an expense is printed from its own address, under a notice that goes with the download', async () => {
  const print = vi.spyOn(printer, 'print').mockResolvedValue();
  await company.reply('file', 'crm/4120/pay/9/', { body: '%PDF-1.7' });
  await view({ type: 1 }, 'expense');
  const sid = myNS.session.sessionID;
  tap('Print');
  // The notice is there right after the tap, before the download has ended.
  expect(invoiceviewPage.invoiceResourceNotification?.element.textContent).toContain('Downloading');
  await vi.waitFor(() => expect(print).toHaveBeenCalledOnce());
  const [file, name] = print.mock.lastCall ?? [];
  expect([(file as File).name, name]).toEqual(['9pay.pdf', 'Expense.pdf']);
  const [request] = await company.requests('file');
  expect(request).toMatchObject({ post: 'crm/4120/pay/9/', fields: { sid } });
  // Both the reference and the element have to go; either could be left behind alone.
  expect(invoiceviewPage.invoiceResourceNotification).toBeNull();
  expect(document.querySelector('.notification')).toBeNull();
});

test('the e-mail composer begins with what the company says of the document', async () => {
  const body = {
    title: 'INV-9',
    content: 'Hello<script>x()</script>',
    bcc: 'sam@copperline.example',
    client: { primarycontactemail: 'bo@co.example' },
  };
  await company.reply('crm/invoice', 'emailText', { body });
  await view({}, 'quote');
  tap('Share');
  tap('Email');
  await vi.waitFor(() => expect(openPopups()).toHaveLength(1));
  const [asked] = await company.requests('crm/invoice', 'emailText');
  // The stored type is 0, but the text is asked for by the kind that the document was opened as.
  expect(asked?.fields).toMatchObject({ id: '9', invoiceType: 'quote' });
  const to = document.querySelector<HTMLTextAreaElement>('#emailpopupTo');
  expect(to?.value).toBe('bo@co.example');
});

test('attachments are added, named, opened and deleted', async () => {
  const show = vi.spyOn(window, 'open').mockReturnValue(null);
  // Stands in for the camera and gives one picture.
  vi.spyOn(fileChooser, 'open').mockResolvedValue([new File(['x'], 'van.png')]);
  const titles = (): string[] => rows('#invoice-view-attachments .item-title');
  // Document 31 belongs to the sample company and has two attachments from the start.
  await invoiceviewPage.open(31, 'invoice', '');
  tap('Attachments');
  await vi.waitFor(() => expect(titles()).toEqual(['Before', 'Error codes']));

  tap('+');
  tap('Take Photo');
  await vi.waitFor(() => expect(openPopups()).toHaveLength(1));
  document.querySelector<HTMLElement>('.attachment-submit-upload')?.click();
  await vi.waitFor(() => expect(titles()).toHaveLength(3));
  const added = titles()[2] ?? '';
  // A picture added without a name is listed by its number.
  expect(added).toMatch(/^Resource #\d+$/);

  // Looked up anew for each tap and always in the first row, whichever attachment stands there by
  // then.
  const action = (name: string): HTMLElement =>
    all(`.invoice-attachment-${name}`)[0] as HTMLElement;
  action('edit').click();
  const name = document.querySelector<HTMLInputElement>('#editresource_popup [name=name]');
  expect(name?.value).toBe('Before');
  if (name) name.value = 'After';
  document.querySelector<HTMLFormElement>('#editresource_popup form')?.requestSubmit();
  await vi.waitFor(() => expect(titles()[0]).toBe('After'));
  action('delete').click();
  await vi.waitFor(() => expect(titles()).toEqual(['Error codes', added]));

  all('.attachment')[0]?.click();
  expect(show).toHaveBeenCalledOnce();
  // An address that would run a script isn't opened: the count stays at the one from the tap
  // above.
  await invoiceviewPage.invoiceOpenAttachment('javascript:alert(1)');
  expect(show).toHaveBeenCalledOnce();

  for (const left of [1, 0]) {
    action('delete').click();
    await vi.waitFor(() => expect(titles()).toHaveLength(left));
  }
  // With the last attachment gone, the notice for an empty list appears.
  const notFound = all('#invoice-view-attachments .searchbar-not-found')[0];
  await vi.waitFor(() => expect(notFound?.checkVisibility()).toBe(true));
});
