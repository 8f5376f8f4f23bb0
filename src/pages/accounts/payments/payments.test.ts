/*
 * Runs the payments page against a sample company whose replies can be set, with the confirm
 * dialog, the browser's alert and the neighbouring pages replaced by mocks. The mocks are made
 * once for all tests, so their calls are cleared after each. Rows appear only after a delay and a
 * request, which is why many expectations poll.
 */
import { afterAll, afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { close } from '../../../api/db/connection';
import { myNS } from '../../../namespace';
import { pages } from '../../../page-kit';
import { dialogs } from '../../../platform/dialogs';
import { sampleCompany, type TestCompany } from '../../../testing/company';
import { freshDevice } from '../../../testing/device';
import { invoicePaymentListPage } from './invoicePaymentListPage';

/**
 * Agrees by default: 1 is the only answer with which an undo goes ahead.
 */
const confirm = vi.spyOn(dialogs, 'confirm').mockResolvedValue(1);
const plainAlert = vi.spyOn(window, 'alert').mockReturnValue();
const dashboardPage = { open: vi.fn() };
/**
 * `backButton` reads these three values to open the view again, so the undo test expects them back
 * in the same order.
 */
const invoiceviewPage = { id: 32, type: 'invoice', backpage: 'joblist', open: vi.fn() };
let company: TestCompany;

beforeAll(() => {
  freshDevice();
  Object.assign(myNS.session, { companyID: 4120, userID: 31 });
  Object.assign(myNS.settings, { username: 'sam', password: 'spanner' });
  Object.assign(window, { dashboardPage, invoiceviewPage });
});
beforeEach(async () => {
  company = await sampleCompany();
});
afterEach(() => {
  // Puts another page in view, so that the payments page of one test isn't still active in the
  // next. Clearing the mocks afterwards drops their calls but keeps the answers set above.
  pages.open('dashboard', '<div class="page"></div>');
  vi.clearAllMocks();
});
afterAll(close);

const all = (selector: string): HTMLElement[] => [
  ...document.querySelectorAll<HTMLElement>(selector),
];
const texts = (selector: string): string[] =>
  all(selector).map(({ textContent }) => textContent.replace(/\s+/g, ' ').trim());

test('payments of any document lead to it, by its kind', async () => {
  const payment = {
    id: 1,
    invoiceID: 5,
    companyName: 'Acme',
    invoicenumber: 'PO-5',
    payamount: '1,005.50',
  };
  // Two rows that differ only in `type`: 1 should open as 'pay' and 2 as 'quote'.
  const data = [1, 2].map((type) => ({ ...payment, type, total: 5, currency: 'AUD' }));
  await company.reply('invoice', 'listPayments', { body: { data } });
  invoicePaymentListPage.open();
  // Only lines with a value are expected, so date and reference are absent. The amount loses its
  // thousands comma, and the total of 5 gains its decimals.
  await expect
    .poll(() => texts('li:first-child .item-text'))
    .toEqual(['Invoice: PO-5', 'Pay Amount: 1005.50 AUD', 'Invoice Total: 5.00 AUD']);
  for (const link of all('.payment-open-invoice')) link.click();
  expect(invoiceviewPage.open.mock.calls).toEqual([
    ['5', 'pay', ''],
    ['5', 'quote', ''],
  ]);
});

test('a payment is undone once, and the last one leads back to its document', async () => {
  invoicePaymentListPage.open(32, 'invoiceview');
  await expect.poll(() => texts('li .item-title')).toEqual(['Priya Raman']);
  expect(all('.payment-open-invoice')).toEqual([]);
  const undo = (): void => all('.payment-undo')[0]?.click();
  // Three taps follow: the first is declined in the dialog, the second is refused by the server
  // and the third succeeds. That makes two requests in all.
  confirm.mockResolvedValueOnce(2);
  undo();
  await company.reply('crm/invoice', 'undoPayment', { error: 'That month is closed.' });
  undo();
  await expect.poll(() => plainAlert.mock.calls).toEqual([['That month is closed.']]);
  // A refused reversal must leave its row in place.
  expect(all('li')).toHaveLength(1);
  undo();
  await expect.poll(() => invoiceviewPage.open.mock.calls).toEqual([[32, 'invoice', 'joblist']]);
  expect(confirm).toHaveBeenLastCalledWith(
    'Are you sure you wish to undo payment 198.00 for Invoice INV-00032, please note this is irreversible.',
  );
  expect(await company.requests('crm/invoice', 'undoPayment')).toHaveLength(2);
  expect(dashboardPage.open).not.toHaveBeenCalled();
});
