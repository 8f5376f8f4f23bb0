/*
 * Checks what the invoice, payment, list and lead pages show when answers of the server come late,
 * in another order or not at all. A test first says how the next answer to a request is to behave,
 * then taps what sends it, waits until the server has been asked, and goes on elsewhere before it
 * calls release. The amounts owed start from the sample invoice of 352.00. Each test has its own
 * sample company, so requests are counted from the start.
 */
import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { close } from '../../api/db/connection';
import { myNS } from '../../namespace';
import { activePage, find, openPopups, pages } from '../../page-kit';
import { dialogs } from '../../platform/dialogs';
import { allHeard } from '../../testing/all-heard';
import { sampleCompany, type TestCompany } from '../../testing/company';
import { freshDevice } from '../../testing/device';
import { enter, fieldValues, tapInEditor } from '../../testing/invoice-form';
import { storePriceList } from '../../testing/price-list';
import { leadnewPage } from '../leads/editor/leadnewPage';
import { invoiceEditPage } from './editor/invoiceEditPage';
import { invoicelistPage } from './list/invoicelistPage';
import { invoicePaymentListPage } from './payments/invoicePaymentListPage';
import { invoiceviewPage } from './view/invoiceviewPage';

let company: TestCompany;
// Clearing the mocks before each test forgets their calls but not this answer, so it holds
// throughout.
vi.spyOn(dialogs, 'confirm').mockResolvedValue(1);

beforeAll(async () => {
  freshDevice();
  Object.assign(myNS.session, { companyID: 4120, userID: 31, flags: 1 });
  await storePriceList();
  Object.assign(window, {
    invoiceEditPage,
    invoicePaymentListPage,
    invoiceviewPage,
    leadnewPage,
  });
});
beforeEach(async () => {
  company = await sampleCompany();
  pages.open('home', '<div class="page"></div>');
  vi.clearAllMocks();
});
afterAll(close);

/**
 * Needs an invoice view in the document, which is why a test that comes back from another page
 * waits for the view first.
 */
const shown = (selector: string): string =>
  find(document.querySelector('.invoice-view') as HTMLElement, selector).textContent;

/**
 * Waits for exactly one such request. A second one of the same kind would make it fail, so it also
 * guards against sending twice.
 */
const isAsked = (type: string, post: string): Promise<void> =>
  vi.waitFor(async () => expect(await company.requests(type, post)).toHaveLength(1));

/** Doubles what is owed, and goes back before the server has confirmed it. */
async function goBackUnconfirmed(): Promise<void> {
  await invoiceviewPage.buttonInvoiceEdit();
  // Set before the save, as it has to be in place when the request arrives. Only once the server
  // has been asked do people go back, so the change is under way and not lost.
  await company.reply('crm/invoice', 'edit', { held: true });
  enter('line[0][quantity]', '2');
  tapInEditor('.invoice-save');
  await isAsked('crm/invoice', 'edit');
  invoiceEditPage.backButton();
}

test('who goes back before a change is confirmed sees it come, and pays what is owed then', async () => {
  await invoiceviewPage.open(31, 'invoice', 'invoicelist');
  expect(shown('.invoice-view-owed')).toBe('352.00');
  await goBackUnconfirmed();
  // Still the old amount: the view doesn't run ahead of the server. With the quantity doubled,
  // 352.00 becomes 704.00 only after the release.
  expect(shown('.invoice-view-owed')).toBe('352.00');
  await company.release();
  await expect.poll(() => shown('.invoice-view-owed')).toBe('704.00');

  await invoiceviewPage.addPayment();
  const amount = find<HTMLInputElement>(document.body, '[name="paymentAmount"]');
  // The amount offered follows the new document and not the one that the view was opened with.
  expect(amount.value).toBe('704.00');
  find<HTMLInputElement>(document.body, '[value=CASH]').click();
  find(document.body, '.payment-go').click();
  await expect.poll(() => shown('.invoice-view-owed')).toBe('0.00');

  // The same once more for undoing a payment: people leave the list of payments before the answer,
  // and the view must go from 0.00 back to 704.00.
  await company.reply('crm/invoice', 'undoPayment', { held: true });
  invoiceviewPage.viewPayments();
  await vi.waitUntil(() => document.querySelector('.payment-undo'));
  find(document.body, '.payment-undo').click();
  await isAsked('crm/invoice', 'undoPayment');
  await invoicePaymentListPage.backButton();
  await vi.waitUntil(() => document.querySelector('.invoice-view'));
  await company.release();
  await expect.poll(() => shown('.invoice-view-owed')).toBe('704.00');
  expect(invoiceviewPage.data.invoicenumber).toBe('INV-00031');
});

test('what is paid while a change comes is taken off the new amount', async () => {
  await invoiceviewPage.open(31, 'invoice', 'invoicelist');
  await goBackUnconfirmed();
  // The payment is begun while 352.00 is owed, and its amount isn't touched when the document
  // changes to 704.00 beneath it. Paying 352.00 then leaves 704.00 - 352.00 = 352.00.
  await invoiceviewPage.addPayment();
  await company.release();
  await expect.poll(() => shown('.invoice-view-owed')).toBe('704.00');
  find<HTMLInputElement>(document.body, '[value=CASH]').click();
  find(document.body, '.payment-go').click();
  await expect.poll(() => shown('.invoice-view-payments')).toContain('352');
  expect(shown('.invoice-view-owed')).toBe('352.00');
});

test('a payment that the document tells of before it is confirmed is listed once', async () => {
  await invoiceviewPage.open(31, 'invoice', 'invoicelist');
  await invoiceviewPage.addPayment();
  find<HTMLInputElement>(document.body, '[value=CASH]').click();
  // The server books the payment at once, but its answer waits for the release. That lets the
  // document tell of the payment first.
  await company.reply('crm/invoice', 'addPayment2V3', { late: true });
  find(document.body, '.payment-go').click();
  await isAsked('crm/invoice', 'addPayment2V3');
  await invoiceviewPage.bringNews();
  await expect.poll(() => shown('.invoice-view-owed')).toBe('0.00');
  await company.release();
  await vi.waitUntil(() => openPopups().length === 0);
  // The late answer has to be dealt with before the rows are counted, or a second row could come
  // after the check.
  await allHeard();
  // The currency stands once in each payment, so one match means one payment.
  expect(shown('.invoice-view-payments').match(/AUD/g)).toHaveLength(1);
});

test('a payment whose answer got lost is listed with the next one, and owed again once it is undone', async () => {
  // Returns right after the tap without waiting for the server, so the caller decides what to wait
  // for.
  const pay = async (amount: string): Promise<void> => {
    await invoiceviewPage.addPayment();
    find<HTMLInputElement>(document.body, '[name="paymentAmount"]').value = amount;
    find<HTMLInputElement>(document.body, '[value=CASH]').click();
    find(document.body, '.payment-go').click();
  };
  const alert = vi.spyOn(dialogs, 'alert').mockResolvedValue();
  await invoiceviewPage.open(31, 'invoice', 'invoicelist');
  // The payment of 50 reaches the server, but its answer doesn't come back, so people get an alert
  // and the popup has to be closed by hand.
  await company.reply('crm/invoice', 'addPayment2V3', { cut: true });
  await pay('50');
  await vi.waitFor(() => expect(alert).toHaveBeenCalledOnce());
  for (const popup of openPopups()) popup.close();
  await pay('100');
  await expect.poll(() => shown('.invoice-view-payments').match(/AUD [\d.]+/g)).toHaveLength(2);
  // Both payments count, though only the second was confirmed: 352 - 50 - 100 = 202.
  expect(shown('.invoice-view-owed')).toBe('202.00');

  invoiceviewPage.viewPayments();
  // Reads the amount owed from each row of the payments, with undefined for a row that has none.
  const owed = (): (string | undefined)[] =>
    [...document.querySelectorAll('.payment-row')].map(
      ({ textContent }) => /Owed:\s+([\d.]+)/.exec(textContent)?.[1],
    );
  await expect.poll(owed).toEqual(['202.00', '202.00']);
  // Taking back the 50 leaves one row, and 202 + 50 = 252 is owed.
  find(document.body, '[data-amount="50.00"] .payment-undo').click();
  await expect.poll(owed).toEqual(['252.00']);
});

test('a payment counts, though the document that comes was read before it', async () => {
  await invoiceviewPage.open(31, 'invoice', 'invoicelist');
  const loads = (): Promise<unknown[]> => company.requests('crm/invoice', 'load');
  await invoiceviewPage.buttonInvoiceEdit();
  // Opening and editing may have loaded the document already, so the next load is counted from
  // here.
  const before = (await loads()).length;
  // So that the answer differs from what is shown.
  Object.assign(invoiceviewPage.data, { reference: 'Old' });
  await company.reply('crm/invoice', 'load', { late: true });
  invoiceEditPage.backButton();
  // The load must have reached the server before the payment is made. Otherwise its answer would
  // include the payment, and nothing would be tested.
  await vi.waitFor(async () => expect(await loads()).toHaveLength(before + 1));
  await invoiceviewPage.addPayment();
  find<HTMLInputElement>(document.body, '[value=CASH]').click();
  find(document.body, '.payment-go').click();
  await expect.poll(() => shown('.invoice-view-owed')).toBe('0.00');
  await company.release();
  // The changed reference proves that the late document has been taken in. It was read while
  // 352.00 was owed, and mustn't bring that amount back.
  await expect.poll(() => invoiceviewPage.data.reference).not.toBe('Old');
  expect(shown('.invoice-view-owed')).toBe('0.00');
});

test('who is back at the list before a document is saved sees it come', async () => {
  const listed = (): Promise<unknown[]> => company.requests('invoice', 'list');
  await invoiceviewPage.open(31, 'invoice', 'invoicelist');
  await invoiceviewPage.buttonInvoiceEdit();
  await company.reply('crm/invoice', 'edit', { held: true });
  tapInEditor('.invoice-save');
  await isAsked('crm/invoice', 'edit');
  invoicelistPage.open();
  // The list asks once as it opens, while the save is still held. The second request, after the
  // release, shows that it has heard of the saved document.
  await expect.poll(listed).toHaveLength(1);
  await company.release();
  await expect.poll(listed).toHaveLength(2);
});

test('a lead that has not heard of its quote leads to it all the same, and to no second one', async () => {
  const alert = vi.spyOn(dialogs, 'alert').mockResolvedValue();
  await leadnewPage.open(1302);
  const quote = (): void => find(document.body, '.new-lead-quote').click();
  quote();
  await vi.waitUntil(() => activePage()?.name === 'invoiceedit');
  // Once it is saved, neither it nor the lead can be had.
  for (const type of ['lead', 'lead', 'crm/invoice']) {
    await company.reply(type, 'load', { error: 'Busy.' });
  }
  tapInEditor('.invoice-save');
  await expect.poll(() => alert.mock.calls).toEqual([['Busy.', 'Error']]);
  await allHeard();
  expect(activePage()?.name).toBe('leadnew');

  quote();
  await vi.waitUntil(() => activePage()?.name !== 'leadnew');
  // A document with an id of its own is the saved quote; a new one is begun with 0.
  expect(fieldValues('id', 'leadID')).toEqual(['35', '1302']);
});
