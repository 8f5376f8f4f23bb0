/*
 * Runs the lists of invoices, quotes and expenses against a sample company, and checks what their
 * rows say, which actions they offer and what these send. The pages that a list leads to are mocks
 * on window, so where people end up is read from the calls of these mocks. A test queues its
 * answers before the tap that asks for them; without one, the sample company answers with its own
 * documents. Since lists load on their own time, most checks poll until the rows are there.
 */
import { afterAll, afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { close } from '../../../api/db/connection';
import { unixTime } from '../../../core/unix-time';
import { myNS, quillavenState } from '../../../namespace';
import { activePage, openPopups, pages } from '../../../page-kit';
import { dialogs } from '../../../platform/dialogs';
import { allHeard } from '../../../testing/all-heard';
import { sampleCompany, type TestCompany } from '../../../testing/company';
import { freshDevice } from '../../../testing/device';
import { expenselistPage } from './expenselistPage';
import { invoicelistPage } from './invoicelistPage';
import { quotelistPage } from './quotelistPage';
import { quoteviewPage } from './quoteviewPage';

const alert = vi.spyOn(dialogs, 'alert').mockResolvedValue();
/**
 * Stands for the first button, which is Yes where the buttons are "Yes,No"; 2 is No.
 */
const confirm = vi.spyOn(dialogs, 'confirm').mockResolvedValue(1);
const neighbours = {
  dashboardPage: { open: vi.fn() },
  invoiceEditPage: { open: vi.fn() },
  invoiceviewPage: { open: vi.fn() },
  jobnewPage: { open: vi.fn(), selectInvoice: vi.fn(), newFromInvoice: vi.fn() },
  joblistPage: { open: vi.fn(), openJob: vi.fn(async () => {}) },
};
const { invoiceviewPage, jobnewPage, joblistPage } = neighbours;
let company: TestCompany;

beforeAll(() => {
  freshDevice();
  Object.assign(myNS.session, { companyID: 4120, userID: 31 });
  Object.assign(myNS.settings, { username: 'sam', password: 'spanner', timezoneValue: 'UTC' });
  Object.assign(window, neighbours, { quoteviewPage });
});
beforeEach(async () => {
  company = await sampleCompany();
  const { PHONE_ACCOUNTS_INVOICES, PHONE_ACCOUNTS_QUOTES, PHONE_ACCOUNTS_EXPENSES } = myNS.flags;
  // Set anew each time, with the three permissions joined bit by bit, because the test of refusals
  // takes them all away.
  myNS.session.crmFlags = PHONE_ACCOUNTS_INVOICES | PHONE_ACCOUNTS_QUOTES | PHONE_ACCOUNTS_EXPENSES;
});
afterEach(() => {
  for (const popup of openPopups()) popup.close();
  // Leaves the list, so that the next test finds neither its page nor its rows.
  pages.open('dashboard', '<div class="page"></div>');
  quillavenState.offlineMode = false;
  vi.clearAllMocks();
});
afterAll(close);

/**
 * Takes the last match, as documentList does with its place: with a popup over a page, that is the
 * popup's. Gives undefined if nothing matches, in spite of the type, and some checks rely on that.
 */
const find = <Type extends HTMLElement>(selector: string): Type =>
  [...document.querySelectorAll<Type>(selector)].at(-1) as Type;
/**
 * Leaves out elements that are hidden themselves, and folds white space, so the layout of the
 * markup doesn't matter.
 */
const texts = (selector: string): string[] =>
  [...document.querySelectorAll<HTMLElement>(selector)]
    .filter(({ hidden }) => !hidden)
    .map(({ textContent }) => textContent.replace(/\s+/g, ' ').trim());
const rows = (): string[] => texts('li .item-title');
const status = (): string => find('.document-status').textContent;

/**
 * One moment for the whole file, sent as the server's time and used for the due dates. A case that
 * lies a second from the limit thus doesn't hang on the clock.
 */
const now = unixTime();
/**
 * A document as the server sends it: 110.00 in total, nothing paid, due in 900 seconds. Fields
 * given by a test replace these.
 */
const sent = (fields: object = {}): object => ({
  id: 31,
  type: 0,
  status: 1,
  invoicenumber: 'INV-31',
  companyname: 'Acme <b>',
  clientid: 7,
  primaryContact: 11,
  primaryContactName: 'Ann',
  primaryContactEmail: 'ann@acme.example',
  total: '110.00',
  amountpaid: 0,
  currency: 'AUD',
  expectedpaydate: now + 900,
  leadid: 0,
  invoicedate: 86400,
  lastemailed: 0,
  ...fields,
});
const answer = (type: string, ...data: object[]): Promise<void> =>
  company.reply(type, 'list', { body: { data, serverTime: now } });
/**
 * Quotes are the same documents with type 2. Returns once there is a row for each, so actions can
 * be tapped right away.
 */
const showQuotes = async (...quotes: object[]): Promise<void> => {
  await answer('quote', ...quotes.map((fields) => sent({ type: 2, ...fields })));
  quotelistPage.open();
  await expect.poll(rows).toHaveLength(quotes.length);
};

// The due date itself is already too late: now + 1 is Unpaid, now is Overdue, and so is 0. Amounts
// count whatever is written around them, so "$1,320.00" and "1,320.00 AUD" make a paid invoice,
// but a total of 0 or one without a number doesn't. Cancelled and Draft go before Paid in the
// text, while the colour is decided apart from it: a draft with all 110 paid is green. Only what
// is told as Paid offers no payment.
test.each([
  [{ expectedpaydate: now + 1 }, 'Unpaid', 'orange', true],
  [{ expectedpaydate: now }, 'Overdue', 'red', true],
  [{ expectedpaydate: 0 }, 'Overdue', 'red', true],
  [{ total: 0 }, 'Unpaid', 'orange', true],
  [{ amountpaid: '110.0' }, 'Paid', 'green', false],
  [{ total: '1,320.00', amountpaid: '0.00' }, 'Unpaid', 'orange', true],
  [{ total: '$1,320.00', amountpaid: '1,320.00 AUD' }, 'Paid', 'green', false],
  [{ total: 'on request', amountpaid: undefined }, 'Unpaid', 'orange', true],
  [{ status: '3', amountpaid: 110 }, 'Cancelled', 'red', true],
  [{ status: 0, expectedpaydate: now }, 'Draft', 'red', true],
  [{ status: '0', amountpaid: 110 }, 'Draft', 'green', true],
])('an invoice with %o is told as %s', async (fields, text, colour, isToBePaid) => {
  await answer('invoice', sent(fields));
  invoicelistPage.open();
  // The name holds markup on purpose; unless it is escaped, the text of the row would differ.
  await expect.poll(rows).toEqual(['Acme <b>']);
  expect([status(), find('.document-status').classList.contains(`tag-${colour}`)]).toEqual([
    text,
    true,
  ]);
  expect(find('.document-pay') !== undefined).toBe(isToBePaid);
});

test('an expense is paid or not, whatever else it is', async () => {
  // Status 0 and 3 would make an invoice a draft or cancelled, but mean nothing here. A total of 0
  // is Paid, unlike for an invoice, and the payment is offered in all three rows.
  await answer(
    'pay',
    sent({ status: 0 }),
    sent({ status: 3, expectedpaydate: now }),
    sent({ total: 0 }),
  );
  expenselistPage.open();
  await expect.poll(() => texts('.document-status')).toEqual(['Unpaid', 'Overdue', 'Paid']);
  expect(texts('.document-pay')).toEqual(['Pay', 'Pay', 'Pay']);
  find('li .swipeout-content').click();
  // The id was sent as a number and arrives as text, so pages that a row opens must take both.
  expect(invoiceviewPage.open).toHaveBeenCalledExactlyOnceWith('31', 'pay', 'expenselist');
});

const CONVERT = 'Convert to Invoice';
// Being expired goes before having been accepted, and both a lost and an expired quote can be
// opened again. An empty attachedto of "[]" counts as nothing attached. With a job the quote is
// Won and leads to that job; once it has become an invoice, it can be neither converted again nor
// lost.
test.each([
  [{}, ['Open'], [CONVERT, 'Convert to Job', 'Lost Quote']],
  [{ status: 2 }, ['Accepted'], [CONVERT, 'Convert to Job', 'Lost Quote']],
  [{ status: '3' }, ['Lost'], [CONVERT, 'Convert to Job', 'Open Quote']],
  [
    { status: 2, expectedpaydate: now - 60 },
    ['Expired'],
    [CONVERT, 'Convert to Job', 'Open Quote'],
  ],
  [{ attachedto: '[]' }, ['Open'], [CONVERT, 'Convert to Job', 'Lost Quote']],
  [{ attachedto: '{"job":{"5":"5"}}' }, ['Won', 'Job'], [CONVERT, 'Open Job', 'Lost Quote']],
  [
    { historicquoteno: 'QU-9', attachedto: '{"invoice":{}}' },
    ['Won', 'Invoice', 'Invoice'],
    ['Convert to Job'],
  ],
])('a quote with %o is told as %j', async (fields, tags, actions) => {
  await showQuotes(fields);
  expect(texts('li .tag')).toEqual(tags);
  expect(texts('.swipeout-actions-right > a')).toEqual(actions);
});

test('a row tells what is known, and opens as what the quote is now', async () => {
  // The first quote has the optional fields, the second a former quote number, which marks it as
  // an invoice by now.
  await showQuotes(
    { id: 1, reference: 'R1', leadid: 5, lastemailed: 86400 },
    { id: 2, historicquoteno: 'QU-9', historicreference: 'R9' },
  );
  expect(texts('li:first-child .item-text')).toEqual([
    'Quote: INV-31 R1',
    'Due: 02 Jan 1970',
    'Last Emailed: 02nd Jan 1970 12:00am',
    'Total: 110.00 AUD',
    'Contact: Ann',
    'Email: ann@acme.example',
    'Lead ID: 5',
  ]);
  expect(texts('li:last-child .item-text').slice(0, 2)).toEqual([
    'Invoice: INV-31',
    'Quote: QU-9 R9',
  ]);
  // The second row opens as an invoice, yet people still come back to the list of quotes.
  for (const row of document.querySelectorAll<HTMLElement>('.swipeout-content')) row.click();
  expect(invoiceviewPage.open.mock.calls).toEqual([
    ['1', 'quote', 'quotelist'],
    ['2', 'invoice', 'quotelist'],
  ]);
});

test('an answer for the tab before is dropped, and each visit begins anew', async () => {
  // Answers are used in the order they are queued: this one goes to the first tab and is held, the
  // next to the tab that is tapped after it.
  const late = { body: { data: [sent({ companyname: 'Late' })], serverTime: now }, held: true };
  await company.reply('invoice', 'list', late);
  await answer('invoice', sent({ companyname: 'Paid up' }));
  const asked = async (): Promise<unknown[]> =>
    (await company.requests('invoice', 'list')).map(({ fields }) => [
      fields.clientID,
      fields.searchType,
    ]);
  // Left over from some earlier use. Opening the page must set it back, which is why 0 is asked
  // for below and not 7.
  invoicelistPage.clientID = 7;
  invoicelistPage.open();
  // The first request has to be out before the tab is changed, or the held answer would go to the
  // wrong tab.
  await expect.poll(asked).toHaveLength(1);
  find('[data-invoicetab="2"]').click();
  await expect.poll(rows).toEqual(['Paid up']);
  // The answer for the first tab comes only now, when another is chosen, and must not add its row.
  await company.release();
  await allHeard();
  expect(rows()).toEqual(['Paid up']);
  expect(texts('#invoiceTab [aria-current]')).toEqual(['Paid']);
  invoicelistPage.open();
  await expect.poll(() => texts('#invoiceTab [aria-current]')).toEqual(['All']);
  await expect.poll(asked).toEqual([
    ['0', 'all'],
    ['0', '2'],
    ['0', 'all'],
  ]);
});

test('people pick an invoice or a quote for a job', async () => {
  for (const [list, type] of [
    [invoicelistPage, 'invoice'],
    [quotelistPage, 'quote'],
  ] as const) {
    await answer(type, sent({ type: 2 }));
    // The second argument becomes the text that is searched for.
    list.openModal('job-modal', 'Acme');
    await expect.poll(rows).toHaveLength(1);
    // What leads away from the job that people write isn't offered.
    expect(texts('.quote-job')).toEqual([]);
    // With "job-modal" as the way back, a tap hands the document to the job editor and closes the
    // popup, where it would otherwise open the document.
    find('.popup li .swipeout-content').click();
    await expect
      .poll(() => jobnewPage.selectInvoice.mock.lastCall)
      .toEqual([
        '31',
        'INV-31',
        { id: '7', contactID: '11', billingName: 'Acme <b>', contactName: 'Ann', type },
      ]);
    expect(openPopups()).toEqual([]);
    const [request] = await company.requests(type, 'list');
    expect(request?.fields).toMatchObject({ searchValue: 'Acme' });
  }
  expect(invoiceviewPage.open).not.toHaveBeenCalled();
});

test('a picker searches for nothing when no client is known', async () => {
  invoicelistPage.openModal('job-modal', false);
  quotelistPage.openModal('job-modal', null);
  for (const type of ['invoice', 'quote']) {
    // Gives back the requests themselves once there are some, since waitUntil resolves with the
    // first value that is truthy.
    const [request] = await vi.waitUntil(async () => {
      const requests = await company.requests(type, 'list');
      return requests.length > 0 && requests;
    });
    // Neither false nor null may end up as a word in the search.
    expect(request?.fields.searchValue).toBe('');
  }
});

test('people hear why they see no list', () => {
  // The order counts: the first four are tried again offline, and the alerts are compared in
  // sequence. Nothing is awaited, so each way has to refuse before it waits for anything.
  const ways = [
    () => invoicelistPage.open(),
    () => invoicelistPage.openModal('job-modal', ''),
    () => quotelistPage.openModal('job-modal', ''),
    () => expenselistPage.open(),
    () => quotelistPage.open(),
    () => quoteviewPage.open(3),
  ];
  const refused = (what: string): string[] => [
    `You do not have the required permission to ${what}.`,
    'Error',
  ];
  const offLine = ['Unable to access invoices in offline mode currently.', 'Offline Mode'];
  myNS.session.crmFlags = 0;
  for (const open of ways) void open();
  // The permissions are still gone, so these alerts also show that being offline is looked at
  // first.
  quillavenState.offlineMode = true;
  for (const open of ways.slice(0, 4)) void open();
  expect(alert.mock.calls).toEqual([
    refused('access Invoices'),
    refused('access Invoices'),
    refused('access Invoices'),
    refused('access Expenses'),
    refused('access Quotes'),
    refused('view Quotes'),
    offLine,
    offLine,
    offLine,
    ['Unable to view Expenses in offline mode.', 'Offline Mode'],
  ]);
  // Besides the alerts nothing may have happened: no page was changed and no popup opened.
  expect([activePage()?.name, openPopups()]).toEqual(['dashboard', []]);
});

test('an invoice is cancelled once people agree and the server does', async () => {
  invoicelistPage.open();
  await expect.poll(rows).not.toEqual([]);
  const before = status();
  // Three tries: people say No, then the server refuses, then it goes through. Only the last may
  // change the status.
  confirm.mockResolvedValueOnce(2);
  find('.document-cancel').click();
  await company.reply('crm/invoice', 'cancel', { error: 'It has been paid.' });
  find('.document-cancel').click();
  await expect.poll(() => alert.mock.calls).toEqual([['It has been paid.', 'Error']]);
  expect(status()).toBe(before);
  find('.document-cancel').click();
  await expect.poll(status).toBe('Cancelled');
  expect(confirm.mock.lastCall).toEqual([
    'Are you sure you wish to cancel INV-00032?',
    'Cancel Invoice',
    'Yes,No',
  ]);
  // Two requests for three taps, as the No sent none.
  expect(await company.requests('crm/invoice', 'cancel')).toHaveLength(2);
});

test('after a payment the next one goes by what is still owed', async () => {
  await answer('invoice', sent({ id: 31, amountpaid: 10 }));
  invoicelistPage.open();
  await expect.poll(rows).toHaveLength(1);
  find('.document-pay').click();
  const amount = (): string => find<HTMLInputElement>('[name=paymentAmount]')?.value;
  // What is offered is the total less what was paid: 110 - 10 = 100.
  await expect.poll(amount).toBe('100.00');
  await company.reply('crm/invoice', 'addPayment2V3', { body: { totalPayAmount: 50 } });
  find('[value=CASH]').click();
  find('.payment-go').click();
  await expect.poll(() => texts('.document-paid')).toEqual(['50.00']);
  find('.document-pay').click();
  // The answer tells all that has been paid so far, so its 50 replaces the 10 and isn't added to
  // it: 110 - 50 = 60.
  await expect.poll(amount).toBe('60.00');
});

test('a list that has come anew while people paid tells of the payment', async () => {
  await answer('invoice', sent({ id: 31 }));
  invoicelistPage.open();
  await expect.poll(rows).toHaveLength(1);
  find('.document-pay').click();
  await expect.poll(() => find('[name=paymentAmount]')).toBeTruthy();
  await answer('invoice', sent({ id: 31, companyname: 'Beta' }));
  // The row from which the payment was begun is replaced while the popup is still open, so the
  // outcome has to find its way to the new row.
  invoicelistPage.getInvoiceList(0, true);
  await expect.poll(rows).toEqual(['Beta']);
  await company.reply('crm/invoice', 'addPayment2V3', { body: { totalPayAmount: 50 } });
  // The list follows changes of records and may ask again after the payment; this answer then
  // agrees with it.
  await answer('invoice', sent({ id: 31, amountpaid: '50.00' }));
  find('[value=CASH]').click();
  find('.payment-go').click();
  await expect.poll(() => texts('.document-paid')).toEqual(['50.00']);
});

test('an expired quote is opened again with a new date', async () => {
  await showQuotes({ expectedpaydate: now - 60 });
  // An expired quote needs a new date first, and without one the dialog refuses and stays open.
  find('.quote-open').click();
  await expect.poll(() => find('.dialog-go')).toBeDefined();
  find('.dialog-go').click();
  expect(alert).toHaveBeenLastCalledWith('Please enter a date.', 'Error');
  find<HTMLInputElement>('[name=date]').value = '2031-05-02';
  // Opening it again takes two requests, first the date and then the status, so both need an
  // answer.
  await company.reply('crm/invoice', 'changeDueDate', { body: {} });
  await company.reply('crm/invoice', 'open', { body: {} });
  find('.dialog-go').click();
  await expect.poll(status).toBe('Open');
  const [changed] = await company.requests('crm/invoice', 'changeDueDate');
  expect(changed?.fields).toMatchObject({ date: '2031-05-02', invoiceID: '31' });

  await company.reply('crm/invoice', 'cancel', { body: {} });
  // Now the quote is lost but no longer expired. Opening it asks for no date, so there is still
  // just one changeDueDate at the end.
  find('.quote-lost').click();
  await expect.poll(status).toBe('Lost');
  await company.reply('crm/invoice', 'open', { body: {} });
  find('.quote-open').click();
  await expect.poll(status).toBe('Open');
  expect(await company.requests('crm/invoice', 'changeDueDate')).toHaveLength(1);
});

test('a converted quote is shown as an invoice, one that is refused as a quote', async () => {
  await showQuotes({});
  await company.reply('crm/invoice', 'quoteToInvoice', { error: 'Its client is gone.' });
  find('.quote-convert').click();
  // After a refusal people still get to the document, as the quote it has remained.
  await expect.poll(() => invoiceviewPage.open.mock.lastCall).toEqual(['31', 'quote', 'quotelist']);
  expect(alert.mock.calls).toEqual([['Its client is gone.', 'Error']]);
  // The list comes anew after the refusal. Its row has to be back before it is tapped again.
  await expect.poll(async () => (await company.requests('quote', 'list')).length).toBe(2);
  await expect.poll(rows).toHaveLength(1);
  await company.reply('crm/invoice', 'quoteToInvoice', { body: { id: 90 } });
  find('.quote-convert').click();
  // The invoice is opened by the id in the answer, 90, and not by the 31 of the row.
  await expect.poll(() => invoiceviewPage.open.mock.lastCall).toEqual([90, 'invoice', 'quotelist']);
});

test("a quote leads to its job, unless that is done or somebody else's", async () => {
  await showQuotes({});
  // Queues what the server knows of the job, then taps the action. Each case ends in another text
  // or call, so a poll can't be satisfied by the case before.
  const askFor = async (body: object): Promise<void> => {
    await company.reply('crm/invoice', 'job', { body });
    find('.quote-job').click();
  };
  const found = (status: string, assignedTo: string): object => ({
    hasJob: 1,
    id: 5,
    job: { status, assignedTo },
  });
  // Assigned to user 31, who is signed in, and refused all the same, because the job is completed.
  await askFor(found('4', '31'));
  await expect
    .poll(() => alert.mock.lastCall?.[0])
    .toBe('A job has already been completed for this Quote/Invoice.');
  await askFor(found('1', '32'));
  await expect
    .poll(() => alert.mock.lastCall?.[0])
    .toBe('Job is already assigned to another user.');
  // A job assigned to -1 is open to this user as well, so it is opened by the id from the answer.
  await askFor(found('1', '-1'));
  await expect.poll(() => joblistPage.openJob.mock.calls).toEqual([[5]]);
  // Without a job a new one is begun, with the client and contact from the answer and the id and
  // number from the row.
  await askFor({ hasJob: 0, clientData: { id: 7, primarycontact: 11 } });
  await expect
    .poll(() => jobnewPage.newFromInvoice.mock.calls)
    .toEqual([['31', 7, 11, 'quotelist', 'INV-31']]);
});
