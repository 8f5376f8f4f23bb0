/*
 * Drives the invoice editor in a browser, against local tables with sample clients, a price list
 * and a company, and checks what the form holds after people type, tap or choose. Each test that
 * needs the form opens it on a new home page; afterwards popups are closed, and the alert's calls
 * and the company ID are put back. The tables are filled before the first test and aren't restored
 * in between, so what one test writes is there for the next. Tests about a new phone switch to a
 * company ID for which nothing is stored yet.
 */
import { afterAll, afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { close, transaction } from '../../../api/db/connection';
import { crm } from '../../../api/db/crm';
import { date } from '../../../core/dates';
import { myNS } from '../../../namespace';
import { openPopups, pages } from '../../../page-kit';
import { dialogs } from '../../../platform/dialogs';
import { storeClientTables } from '../../../testing/client-tables';
import { sampleCompany } from '../../../testing/company';
import { freshDevice } from '../../../testing/device';
import { enter, fieldValues, invoiceForm, tapInEditor } from '../../../testing/invoice-form';
import { storePriceList } from '../../../testing/price-list';
import { invoiceEditPage } from './invoiceEditPage';

/**
 * Answers at once, so that no dialog holds up a test, and records the texts that people would see.
 */
const alert = vi.spyOn(dialogs, 'alert').mockResolvedValue();

beforeAll(async () => {
  freshDevice();
  // Comes before the tables are filled, because they belong to the company of the session.
  Object.assign(myNS.session, { companyID: 4120, userID: 31, flags: 1 });
  // Locations 21 and 22 share this address on purpose: the list of places must show it once.
  // Location 23 has no address and must not show up at all.
  const place = { clientID: 1, address1: '1 High St', city: 'Ryde', postcode: '2112' };
  await storeClientTables({
    client: [
      { id: 1, companyName: 'Acme', primaryContact: 11, billingTerms: '30 Days' },
      { id: 2, companyName: '', primaryContact: 12, primaryContactName: 'Ana Ng' },
    ],
    contact: [
      { id: 11, clientID: 1, name: 'Zoe' },
      { id: 12, clientID: 2, name: 'Ana Ng' },
    ],
    location: [
      { id: 21, ...place },
      { id: 22, ...place },
      { id: 23, clientID: 1 },
      { id: 24, clientID: 1, address1: '2 Low St', address2: 'Unit 3', country: 'Australia' },
    ],
  });
  await storePriceList();
  await sampleCompany();
});
beforeEach(() => pages.open('home', '<div class="page"></div>'));
afterEach(() => {
  for (const popup of openPopups()) popup.close();
  // Clears the calls alone; the mocked answer stays for the next test.
  alert.mockClear();
  myNS.session.companyID = 4120;
});
afterAll(close);

const sums = (): string[] =>
  ['subtotal', 'tax', 'total'].map(
    (name) => invoiceForm().querySelector(`#invoice-${name}`)?.textContent ?? '',
  );
/**
 * Sums follow a change with some delay, so they are polled until they match.
 */
const comeTo = (...amounts: string[]): Promise<void> =>
  vi.waitFor(() => expect(sums()).toEqual(amounts));
/**
 * Does nothing when there is no popup or no match; the expectation after it is what fails then.
 */
const tapTop = (selector: string): void =>
  openPopups().at(-1)?.element.querySelector<HTMLElement>(selector)?.click();
const line = (n: number, ...names: string[]): string[] =>
  fieldValues(...names.map((name) => `line[${n}][${name}]`));

test('the sums follow the lines, the kind of tax and, from the next change on, the currency', async () => {
  await invoiceEditPage.open(0, 'invoice');
  enter('taxType', '2');
  enter('line[0][unitAmount]', '10.4');
  // One piece at 10.4 with 10% tax on top: 10.40 + 1.04 = 11.44.
  await comeTo('10.40', '1.04', '11.44');
  enter('currency', 'JPY');
  expect(invoiceForm().querySelector('.invoice-currency')?.textContent).toBe('JPY');
  // The currency alone recounts nothing, so the quantity is entered again. In yen the line is
  // rounded to 10 before its tax of 1.00 is taken. The tax itself keeps its decimals, as the 1.50
  // on 15 shows further down.
  enter('line[0][quantity]', '1');
  await comeTo('10.00', '1.00', '11.00');
  tapInEditor('.invoice-add-line');
  enter('line[1][unitAmount]', '5');
  await comeTo('15.00', '1.50', '16.50');
  // The first line goes and the one of 5 stays: 5.00 + 0.50 = 5.50.
  tapInEditor('.invoice-delete-line');
  await comeTo('5.00', '0.50', '5.50');
  tapInEditor('.invoice-add-line');
  // The new line is number 2 although only one other is left: numbers aren't handed out again, so
  // the fields of two lines can't clash.
  expect(line(2, 'id', 'quantity', 'unitAmount', 'discount', 'account', 'tax')).toEqual([
    '0',
    '1',
    '0.00',
    '0',
    '200',
    'OUTPUT',
  ]);
});

test('a tap on a figure lets people type another in its place', async () => {
  await invoiceEditPage.open(0, 'invoice');
  // A real click and real keys are needed here: if the tap didn't select the 1 that a line starts
  // with, the typed figure would land beside it.
  await page.getByLabelText('Quantity').click();
  await userEvent.keyboard('2.5');
  expect(line(0, 'quantity')).toEqual(['2.5']);
});

test('amounts count as the office writes them', async () => {
  const lineitems = { 0: { unitamount: '1,250.50', quantity: '2.0', discount: '10 %' } };
  await invoiceEditPage.open(0, 'invoice', '', { taxtype: 0, lineitems });
  // The comma and the percent sign are gone from the fields, while "2.0" stays as it was written.
  expect(line(0, 'quantity', 'unitAmount', 'discount')).toEqual(['2.0', '1250.5', '10']);
  // 2 × 1250.50 = 2501.00, less 10% = 2250.90, without tax.
  await comeTo('2250.90', '0.00', '2250.90');
});

test('an item is found by code and name together, and fills its line', async () => {
  await invoiceEditPage.open(0, 'invoice');
  enter('line[0][quantity]', '3');
  tapInEditor('.invoice-item');
  const list = openPopups().at(-1)?.element as HTMLElement;
  const search = list.querySelector('input') as HTMLInputElement;
  // Runs from the end of the code V25 into the start of "Ball valve", and in capitals, so neither
  // the code nor the name would match it alone.
  search.value = '25:BALL';
  search.dispatchEvent(new Event('input', { bubbles: true }));
  expect([...list.querySelectorAll('.item-title')].map(({ textContent }) => textContent)).toEqual([
    'V25',
  ]);
  tapTop('.invoice-pick-item');
  expect(openPopups()).toEqual([]);
  expect(line(0, 'item', 'itemCode', 'itemFull', 'description', 'quantity', 'unitAmount')).toEqual([
    '504',
    'V25',
    'V25',
    'Ball valve 25 mm',
    '3',
    '62',
  ]);
  expect(invoiceForm().querySelector('.invoice-item')?.textContent).toBe('V25');
  // 3 × 62 = 186.00 has the tax in it here: 186 / 1.1 = 169.09, which leaves 16.91. The quantity
  // typed before the item was picked still counts.
  await comeTo('169.09', '16.91', '186.00');
});

test('an expense takes what the company buys at its price; an item without tax that of its account', async () => {
  // Takes the purchase tax from item 504, so that the INPUT expected below can only come from its
  // account, 310.
  await transaction((tx) =>
    tx.run(`UPDATE "${crm.tables.invoiceItem()}" SET "purchasePriceTaxType" = '' WHERE "id" = 504`),
  );
  await invoiceEditPage.open(0, 'pay');
  // A code within other words is enough to find the item, and the price is the 38.5 of purchases,
  // not the 62 of sales.
  enter('line[0][item]', 'some V25 or other');
  expect(line(0, 'item', 'unitAmount', 'account', 'tax')).toEqual(['504', '38.5', '310', 'INPUT']);
  // CALL, the code of item 501, isn't found among purchases. The line then loses its item, account
  // and tax, but keeps the description that it had.
  enter('line[0][item]', 'CALL');
  expect(line(0, 'item', 'description', 'account', 'tax')).toEqual([
    '0',
    'Ball valve 25 mm',
    '',
    '',
  ]);
});

test('on a new phone the price list comes while people write, and what they wrote stays', async () => {
  // Nothing is stored for this company until the price list is written further down.
  myNS.session.companyID = 4121;
  const lineitems = {
    0: { id: 7, accountcode: '200', taxtype: 'EXEMPT' },
    1: { accountcode: 'old' },
  };
  await invoiceEditPage.openInvoiceModal(0, 'invoice', 'job-modal', { lineitems });
  tapInEditor('.invoice-add-line');
  enter('line[2][unitAmount]', '11');
  // Without lists there are no defaults to give to a new line.
  expect(line(2, 'account', 'tax')).toEqual(['', '']);
  await storePriceList();
  // Tells the open editor that tables have changed, upon which it reads the lists again.
  window.dispatchEvent(new Event('tables.changed'));
  await comeTo('10.00', '1.00', '11.00');
  expect([0, 1, 2].map((n) => line(n, 'account', 'tax', 'unitAmount'))).toEqual([
    ['200', 'EXEMPT', '0.00'],
    ['', '', '0.00'],
    ['200', 'OUTPUT', '11'],
  ]);
});

test('the line of a template says itself how it is booked', async () => {
  const lineitems = { 0: { itemid: 7, code: '', description: 'Visit', accountcode: 'gone' } };
  await invoiceEditPage.openInvoiceModal(0, 'invoice-template', 'job-modal', { lineitems });
  // The account "gone" isn't on offer, so the field is empty, while item 7 keeps its id.
  expect(line(0, 'item', 'description', 'quantity', 'account')).toEqual(['7', 'Visit', '1', '']);
  // Choosing an item changes its id and code here, but "Visit" stays, and account and tax are left
  // empty.
  enter('line[0][item]', '501');
  expect(line(0, 'item', 'itemCode', 'description', 'account', 'tax')).toEqual([
    '501',
    'CALL',
    'Visit',
    '',
    '',
  ]);
});

test('a chosen client brings its places and terms; a new place is chosen at once', async () => {
  // "Site 9" is no place of the client's; it has to stay on offer all the same.
  await invoiceEditPage.open(0, 'invoice', '', { addressto: 'Site 9' });
  enter('date', '1st May 2024');
  enter('addressTo', 'new_addr');
  await vi.waitFor(() => expect(alert).toHaveBeenCalledWith('Please select a customer.'));
  // Without a client the choice falls back to none. "Site 9" is chosen again below, once the
  // client's places are in.
  await vi.waitFor(() => expect(fieldValues('addressTo')).toEqual(['']));
  tapInEditor('#invoiceButtonSearchBilling');
  await vi.waitFor(() => expect(openPopups()).toHaveLength(1));
  tapTop('.vlist-client-select[data-key="1"]');
  // Client 1 has terms of 30 days: 1 May + 30 days = 31 May.
  await vi.waitFor(() => expect(fieldValues('clientid', 'dueDate')).toEqual(['1', '31 May 2024']));
  const places = invoiceForm().querySelector('#invoiceLocation') as HTMLSelectElement;
  expect([...places.options].map(({ text }) => text)).toEqual([
    '-',
    '1 High St, Ryde, 2112',
    '2 Low St Unit 3, Australia',
    'Site 9',
    'New Location',
  ]);
  expect(places.value).toBe('Site 9');

  // The editor looks for this page on `window`, so a mock put there receives the call.
  const clientEditLocationPage = { open() {}, openModal: vi.fn() };
  Object.assign(window, { clientEditLocationPage });
  enter('addressTo', 'new_addr');
  await vi.waitFor(() =>
    expect(clientEditLocationPage.openModal).toHaveBeenCalledWith('invoice', '1', 0),
  );
  invoiceEditPage.saveNewLocation({ address1: '3 End Rd', city: 'Ryde' });
  expect(places.value).toBe('3 End Rd, Ryde');
  // Without an address the name of the site becomes the text of the place.
  invoiceEditPage.saveNewLocation({ address1: '', siteName: 'Depot' });
  expect(places.value).toBe('Depot');
});

test('on a new phone people hear that its clients are still to come', async () => {
  myNS.session.companyID = 4122;
  await invoiceEditPage.open(0, 'invoice');
  tapInEditor('#invoiceBillingName');
  // Compares all calls, so a second alert would fail the test too.
  await vi.waitFor(() =>
    expect(alert.mock.calls).toEqual([['CRM has not been setup yet.', 'CRM']]),
  );
  expect(openPopups()).toEqual([]);
});

test("the client of a job's document stays, and so does the date on which a quote expires", async () => {
  await invoiceEditPage.openInvoiceModal(0, 'quote', 'job-view-modal', { clientid: 1 });
  tapInEditor('#invoiceBillingName');
  const before = fieldValues('dueDate');
  enter('date', '1st May 2024');
  // Awaited directly, so that an unchanged due date can't simply be one that hasn't been updated
  // yet.
  await invoiceEditPage.invoiceOnChangeDate();
  // The one popup is the editor itself: the tap on the client's name opened no list.
  expect([fieldValues('dueDate'), openPopups().length]).toEqual([before, 1]);
});

// The form of the result depends on the terms. Empty terms and "On Completion" give the date back
// as written, days and months give "19 Mar 2024", and a day of a month gives "2024-02-20". "Net
// 30" isn't understood and adds nothing. A day past the end of the month becomes its last one, so
// 31 in February 2024 is the 29th, and December leads on to January of the next year. A day of the
// current month may lie before the invoice: 18 March gives 5 March.
test.each([
  ['5th Mar 2024', 'On Completion', '5th Mar 2024'],
  ['5th Mar 2024', '', '5th Mar 2024'],
  ['5th Mar 2024', 'now', '05 Mar 2024'],
  ['5th Mar 2024', '14 Days', '19 Mar 2024'],
  ['5th Mar 2024', '+14 Days', '19 Mar 2024'],
  ['5th Mar 2024', '14', '19 Mar 2024'],
  ['5th Mar 2024', '1 month', '05 Apr 2024'],
  ['5th Mar 2024', 'Net 30', '05 Mar 2024'],
  ['31st Jan 2024', '20th of next month', '2024-02-20'],
  ['15th Jan 2024', '31 of next month', '2024-02-29'],
  ['15th Dec 2024', '31 OfNextMonth', '2025-01-31'],
  ['31st Jan 2024', 'End of next month', '2024-02-29'],
  ['18th Mar 2024', '5 of current month', '2024-03-05'],
  ['18th Feb 2024', 'End ofcurrentmonth', '2024-02-29'],
  ['', '14 Days', undefined],
])('an invoice of "%s" under "%s" is due %s', (date, terms, due) => {
  expect(invoiceEditPage.processDateFromBillingTerms(date, terms)).toBe(due);
});

test('signatures: stored ones stay as they are, new ones take the next free number', async () => {
  const stroke = { mx: 1, my: 2, lx: 30, ly: 40 };
  const signatures = {
    1: { data: JSON.stringify([stroke]), name: 'Ann <b>', date: '2024-03-05' },
    2: { data: 'scribble', name: 'Bob', date: '' },
    3: { data: '[]', name: 'Cy', date: '5th Mar 2024' },
  };
  await invoiceEditPage.open(0, 'quote', '', { signatures });
  const blocks = (): string[] =>
    [...invoiceForm().querySelectorAll('.invoice-signature')].map(({ id }) =>
      id.replace(/\D/g, ''),
    );
  // Number 2 is left out because its data can't be read as strokes; an empty list, as in 3, is
  // enough to be shown.
  expect(blocks()).toEqual(['1', '3']);
  expect(fieldValues('signatures[1][data]', 'signatures[1][name]', 'signatures[1][date]')).toEqual([
    JSON.stringify([stroke]),
    'Ann <b>',
    '5th Mar 2024',
  ]);
  // Stored signatures have pads that can't be cleared.
  expect(invoiceForm().querySelector('.clearButton')).toBeNull();
  tapInEditor('.invoice-add-signature');
  tapInEditor('.invoice-add-signature');
  // New blocks go to the end, whatever their number: 2 is free, 3 is taken, so 4 follows.
  expect(blocks()).toEqual(['1', '3', '2', '4']);
  expect(fieldValues('signatures[4][data]', 'signatures[4][date]')).toEqual(['[]', date('jS M Y')]);

  const canvas = invoiceForm().querySelector('#invoice-signature-4-block canvas') as HTMLElement;
  // Pointer events count from the window, so the touch has to be placed relative to the canvas.
  const { left, top } = canvas.getBoundingClientRect();
  const touch = { pointerId: 1, button: 0, bubbles: true };
  canvas.dispatchEvent(
    new PointerEvent('pointerdown', { ...touch, clientX: left + 9, clientY: top + 9 }),
  );
  window.dispatchEvent(new PointerEvent('pointerup', touch));
  // A press and release without a move still makes one stroke.
  expect(JSON.parse(fieldValues('signatures[4][data]')[0] ?? '')).toHaveLength(1);
  // Being stored keeps a signature from being changed, not from being removed.
  tapInEditor('#invoice-signature-1-block .invoice-delete-signature');
  expect(blocks()).toEqual(['3', '2', '4']);
});
