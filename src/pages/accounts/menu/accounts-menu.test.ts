/*
 * Checks which tiles the accounts menu draws for given session flags, and that a tap on a tile
 * opens its list. The page object is called directly on a fresh test device, and the outcome is
 * read back from the document's markup.
 */
import { expect, test, vi } from 'vitest';
import { myNS } from '../../../namespace';
import { freshDevice } from '../../../testing/device';
import { accountsdashboardPage } from './accountsdashboardPage';

test('the menu has a tile for each list that the worker may see', () => {
  freshDevice();
  const invoicePaymentListPage = { open: vi.fn() };
  Object.assign(window, { invoicePaymentListPage });
  const tiles = (): string[][] =>
    [...document.querySelectorAll('.row')].map((row) =>
      [...row.querySelectorAll('label')].map(({ textContent }) => textContent),
    );
  const { PHONE_ACCOUNTS_EXPENSES, PHONE_ACCOUNTS_PAYMENTS } = myNS.flags;
  Object.assign(myNS.session, {
    flags: 0,
    crmFlags: PHONE_ACCOUNTS_EXPENSES | PHONE_ACCOUNTS_PAYMENTS,
  });
  accountsdashboardPage.open();
  expect(tiles()).toEqual([['Expenses', 'Payments']]);
  // With this flag all four tiles show: three fill the first row and the fourth wraps to a second.
  myNS.session.flags = 1;
  accountsdashboardPage.open();
  expect(tiles()).toEqual([['Quotes', 'Invoices', 'Expenses'], ['Payments']]);
  document.querySelector<HTMLElement>('.accountsdashboard-payments')?.click();
  expect(invoicePaymentListPage.open).toHaveBeenCalledExactlyOnceWith(0, 'accounts');
});
