/*
 * Opens quotes, invoices, expenses and templates through `invoiceEditPage` and reads the outcome
 * from the form, the active page and the open popups. The clients and the session are set up once,
 * while each test gets a new sample company, whose queued replies stand for the office, and a new
 * home page. What a test writes to the settings stays for those after it, so their order counts.
 * An opening that must come to nothing shows by the home page still being active or by no popup
 * being open.
 */
import { afterAll, afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { close } from '../../../api/db/connection';
import { settings } from '../../../api/db/crm/settings';
import { dateFormatTokens, zoneDate } from '../../../core/dates';
import { unixTime } from '../../../core/unix-time';
import { myNS, quillavenState } from '../../../namespace';
import { activePage, openPopups, pages } from '../../../page-kit';
import { dialogs } from '../../../platform/dialogs';
import { storeClientTables } from '../../../testing/client-tables';
import { sampleCompany, type TestCompany } from '../../../testing/company';
import { freshDevice } from '../../../testing/device';
import { fieldValues, invoiceForm, isShown } from '../../../testing/invoice-form';
import { storePriceList } from '../../../testing/price-list';
import { invoiceEditPage } from './invoiceEditPage';

const DAY = 24 * 3600;
/**
 * Resolves at once, so no opening waits for somebody to press a button, and keeps its calls for
 * the tests that compare what people were told.
 */
const alert = vi.spyOn(dialogs, 'alert').mockResolvedValue();
let company: TestCompany;

beforeAll(async () => {
  freshDevice();
  Object.assign(myNS.session, { companyID: 4120, userID: 31, flags: 1, countryCode: 'NZ' });
  await storeClientTables({
    client: [
      { id: 1, companyName: 'Acme', billingTerms: '20 of next month' },
      { id: 2, companyName: 'Bell', billingTerms: '' },
    ],
  });
  await storePriceList();
});
beforeEach(async () => {
  company = await sampleCompany();
  pages.open('home', '<div class="page"></div>');
});
// Popups and the offline flag outlive a test, also one that fails halfway, so they are put back
// here and not at the end of each test.
afterEach(() => {
  for (const popup of openPopups()) popup.close();
  quillavenState.offlineMode = false;
  alert.mockClear();
});
afterAll(close);

const shown = (instant: number): string => zoneDate(dateFormatTokens(), instant);
/**
 * A quote as the office sends it, with most numbers as text. The invoice date is midnight UTC on 1
 * January 2024, and the 0 for the due date means that none is stored.
 */
const stored = {
  id: 33,
  type: '2',
  invoicenumber: 'QU-33',
  reference: '',
  clientid: 1,
  taxtype: '2',
  billingname: 'Acme',
  invoicedate: '1704067200',
  expectedpaydate: 0,
  currency: 'GBP',
  status: '7',
  lineitems: {},
  signatures: '',
};
/**
 * Queues one reply for each load, in the order in which the editor will ask for them.
 */
async function loads(...bodies: object[]): Promise<void> {
  for (const body of bodies) await company.reply('crm/invoice', 'load', { body });
}

// The days come from two settings: the quote expiry gives 30, the sales due date gives 14 to
// invoices and expenses alike. Only the quote has a title, summary and terms to show.
test.each([
  ['invoice', 'Invoice', 14, 'Draft', false, 'Due Date'],
  ['quote', 'Quote', 30, 'Open', true, 'Expiry Date'],
  ['expense', 'Expense', 14, 'Open', false, 'Purchased On'],
])(
  'a new %s begins as the company usually has it',
  async (word, title, days, status, texts, caption) => {
    await invoiceEditPage.open(0, word, 'invoicelist');
    expect(activePage()?.element.querySelector('.title')?.textContent).toBe(title);
    expect(fieldValues('date', 'dueDate')).toEqual([
      shown(unixTime()),
      shown(unixTime() + days * DAY),
    ]);
    const chosen = invoiceForm().querySelector<HTMLOptionElement>('[name=status] :checked');
    expect(chosen?.text).toBe(status);
    expect([isShown('[name="quoteTitle"]'), isShown('.invoice-convert')]).toEqual([texts, false]);
    expect(invoiceForm().textContent).toContain(caption);
    expect(fieldValues('currency')).toEqual(['NZD']);
    expect(invoiceForm().querySelectorAll('.invoice-line')).toHaveLength(1);
  },
);

test('a template shows what its lines need, and keeps its tax and currency', async () => {
  // The phrase "whenever" can't be read as a time, so a due date that rests on it falls back to
  // today. Quotes go by their own phrase, +7 Days.
  await settings.update({
    companyID: 4120,
    defaultSalesDueDate: 'whenever',
    defaultQuoteExpiry: '+7 Days',
    quoteTitle: 'Your quote',
    quoteTC: '<p>30 days</p>',
    settings: { invoiceTaxType: '2', invoiceDefaultCurrency: 'SGD' },
  });
  // A tax type of 0 is a real choice. It must win over the company's "2", which it does because
  // `newDocument` falls back on null or undefined only.
  const values = { taxtype: 0, currency: 'JPY', lineitems: { 0: { id: 0, quantity: 2 } } };
  await invoiceEditPage.openInvoiceModal(0, 'invoice-template', 'job-modal', values);
  expect(fieldValues('taxType', 'currency')).toEqual(['0', 'JPY']);
  expect(
    ['date', 'status', 'addressTo', 'quoteTitle'].filter((name) => isShown(`[name="${name}"]`)),
  ).toEqual([]);
  expect(['pdfNotes', 'currency', 'taxType'].every((name) => isShown(`[name="${name}"]`))).toBe(
    true,
  );

  // The same values now lose to the company's tax and currency, as only a template keeps its own.
  // The popup of the template has to be gone, since a modal opening first closes the one before
  // it.
  await invoiceEditPage.openInvoiceModal(0, 'quote', 'job-modal', values);
  expect(openPopups().map(({ element }) => element.querySelector('.title')?.textContent)).toEqual([
    'Quote',
  ]);
  expect(fieldValues('taxType', 'currency')).toEqual(['2', 'SGD']);
  expect(fieldValues('quoteTitle', 'dueDate')).toEqual(['Your quote', shown(unixTime() + 7 * DAY)]);
  expect(invoiceForm().querySelector('#invoice-quoteTerms')?.innerHTML).toBe('<p>30 days</p>');
});

// Client 1 pays on the 20th of the next month, so 5 March gives 20 April. Client 2 has empty
// terms, which still count as terms and give the invoice date itself. Client 9 isn't in the table,
// so the company's phrase decides: "whenever", stored by the template test, gives today, where a
// phrase of 14 days would give 19 March.
test.each([
  [1, '20th Apr 2024'],
  [2, '5th Mar 2024'],
  [9, ''],
])(
  "a job's invoice to client %i is due as agreed, else as the company says",
  async (clientid, due) => {
    const invoicedate = Date.UTC(2024, 2, 5) / 1000;
    await invoiceEditPage.openInvoiceModal(0, 'invoice', 'job-view-modal', {
      clientid,
      invoicedate,
    });
    expect(fieldValues('date', 'dueDate')).toEqual(['5th Mar 2024', due || shown(unixTime())]);
  },
);

test('a document is due on the day that was agreed, however far away the company is', async () => {
  for (const timezoneValue of ['Pacific/Kiritimati', 'Pacific/Pago_Pago']) {
    Object.assign(myNS.settings, { timezoneValue });
    // Noon UTC on 5 March is 02:00 on the 6th in Kiritimati and 01:00 on the 5th in Pago Pago.
    // Both are in March, so the agreed day is 20 April in either zone, and it must not slip when
    // the date is turned into an instant and back.
    const values = { clientid: 1, invoicedate: Date.UTC(2024, 2, 5, 12) / 1000 };
    await invoiceEditPage.openInvoiceModal(0, 'invoice', 'job-view-modal', values);
    expect(fieldValues('dueDate')).toEqual(['20th Apr 2024']);
  }
  // The next test needs a zone like this one: its invoice date, midnight UTC, is 1 January in
  // Sydney but would still be 31 December in Pago Pago.
  Object.assign(myNS.settings, { timezoneValue: 'Australia/Sydney' });
});

test('a stored document shows what it holds, also what is no choice any more', async () => {
  await loads({ ...stored, currency: 'XBT', terms: '<img src="x" onerror="alert(1)"><b>Net</b>' });
  await invoiceEditPage.open(33, 'quote', 'quotelist');
  expect(fieldValues('id', 'status', 'currency')).toEqual(['33', '7', 'XBT']);
  // The missing due date is shown as today.
  expect(fieldValues('date', 'dueDate')).toEqual(['1st Jan 2024', shown(unixTime())]);
  expect(invoiceForm().querySelector('#invoice-quoteTerms')?.innerHTML).toBe(
    '<img src="x"><b>Net</b>',
  );
  expect(isShown('.invoice-convert')).toBe(true);
  // A stored document without lines stays without them; the blank first line is for new ones.
  expect(invoiceForm().querySelectorAll('.invoice-line')).toHaveLength(0);
  const { fields } = (await company.requests('crm/invoice', 'load'))[0] ?? {};
  expect(fields).toMatchObject({ id: '33', leadID: '0', invoiceType: 'quote' });
});

test('a stored quote opens as one, whatever it is called', async () => {
  const convert = vi.spyOn(dialogs, 'confirm');
  await loads(stored);
  // Here the id is given, so `findDocument` takes the kind from the stored document and opens the
  // quote without asking about a conversion. That question is kept for openings by lead.
  await invoiceEditPage.openInvoiceModal(33, 'invoice', 'job-view-modal', {});
  expect([invoiceEditPage.type, ...fieldValues('id')]).toEqual(['quote', '33']);
  expect(openPopups()[0]?.element.querySelector('.title')?.textContent).toBe('Quote');
  expect(convert).not.toHaveBeenCalled();
});

test.each([
  ['', 'INV-40'],
  ['PO 7', 'PO 7'],
])(
  'who asks for the invoice of a quoted lead may convert the quote; its reference "%s" reads %s',
  async (reference, read) => {
    // Any answer but 1 leaves the quote as it is, and nothing opens.
    const convert = vi.spyOn(dialogs, 'confirm').mockResolvedValue(2);
    await loads(stored);
    await invoiceEditPage.openFromLead(1302, 'invoice', 'leadview');
    expect(activePage()?.name).toBe('home');

    convert.mockResolvedValue(1);
    // Two loads are needed: the first finds the lead's quote, the second fetches invoice 40 after
    // the conversion. An empty reference then takes the invoice number, while "PO 7" stays.
    await loads(stored, { ...stored, id: 40, type: 0, invoicenumber: 'INV-40', reference });
    await company.reply('crm/invoice', 'quoteToInvoice', { body: { id: 40 } });
    await invoiceEditPage.openFromLead(1302, 'invoice', 'leadview');
    expect(fieldValues('id', 'referenceNumber')).toEqual(['40', read]);
    expect([invoiceEditPage.id, invoiceEditPage.type]).toEqual([40, 'invoice']);
    // The opening that was declined must not have sent a conversion, so there is one request for
    // the two openings.
    expect(await company.requests('crm/invoice', 'quoteToInvoice')).toHaveLength(1);
  },
);

test('what people may not or cannot open stays closed, also over a job', async () => {
  // Offline, the opening is refused before anything is loaded, so this step needs no reply in the
  // queue.
  quillavenState.offlineMode = true;
  await invoiceEditPage.open(31, 'invoice', 'invoicelist');
  quillavenState.offlineMode = false;
  await loads({ ...stored, cantEdit: '1', cantEditMessage: 'It is in the books.' });
  await invoiceEditPage.open(33, 'quote', 'quotelist');
  await company.reply('crm/invoice', 'load', { error: 'Gone.' });
  await invoiceEditPage.open(33, 'quote', 'quotelist');
  expect(alert.mock.calls).toEqual([
    ['Unable to create Invoices in offline mode.', 'Offline Mode'],
    ['It is in the books.', 'Error', 'Ok'],
    ['Gone.', 'Error'],
  ]);
  expect(activePage()?.name).toBe('home');

  await company.reply('crm/invoice', 'load', { error: 'Busy.' });
  // The values that come along must not be used to open a new document in place of the stored one
  // that failed to load.
  await invoiceEditPage.openInvoiceModal(33, 'quote', 'job-view-modal', { billingname: 'Acme' });
  expect([alert.mock.lastCall?.[0], openPopups()]).toEqual(['Busy.', []]);
});

// If an empty body were let through, `findDocument` would fall back on the id that was asked for
// and show a blank document 33.
test('a document that comes empty opens neither as itself nor as a new one', async () => {
  for (const nothing of [{}, []]) {
    await loads(nothing);
    await invoiceEditPage.openInvoiceModal(33, 'invoice', 'job-view-modal');
    expect([alert.mock.lastCall?.[0], openPopups()]).toEqual([
      expect.stringContaining('may have been deleted'),
      [],
    ]);
    // Cleared within the loop, so that the second round can't pass on the message of the first.
    alert.mockClear();
  }
});

test('the client card gives its client; of two openings the later one shows', async () => {
  const details = { companyName: '', primaryContactName: 'Ana Ng' };
  Object.assign(window, { clientviewPage: { id: 7, viewData: { details }, open() {} } });
  // The card's client replaces the values given here, and its contact's name serves where the
  // company name is empty. Neither opening is awaited before both have begun, so the second
  // overtakes the first while that is still loading.
  const first = invoiceEditPage.open(0, 'quote', 'clientview', { billingname: 'X', clientid: 3 });
  const second = invoiceEditPage.open(0, 'invoice', 'clientview');
  await Promise.all([first, second]);
  expect([...fieldValues('clientid'), invoiceEditPage.type]).toEqual(['7', 'invoice']);
  expect(invoiceForm().querySelector<HTMLInputElement>('#invoiceBillingName')?.value).toBe(
    'Ana Ng',
  );
});

test("a lead's new quote comes filled in by the office", async () => {
  // No reply is queued, so the sample company's own answer fills the quote in. With no document id
  // yet, the form has 0 and keeps the lead.
  await invoiceEditPage.openFromLead(1302, 'quote', 'leadview');
  expect(fieldValues('id', 'leadID')).toEqual(['0', '1302']);
  expect(invoiceForm().querySelectorAll('.invoice-line')).toHaveLength(1);
});
