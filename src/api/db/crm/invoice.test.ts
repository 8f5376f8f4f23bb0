/*
 * Checks how the price list, tax rates and accounts are filtered, keyed and ordered. The tables of
 * company 7 are filled once and only read afterwards, so the tests share them. The last test
 * switches to company 8, which has none, and must therefore stay last.
 */
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { myNS } from '../../../namespace';
import { freshDevice } from '../../../testing/device';
import { close, transaction } from '../connection';
import { insertRows } from '../rows/change-rows';
import { table } from '../table-structure';
import { invoice } from './invoice';

beforeAll(async () => {
  freshDevice();
  myNS.session.companyID = 7;
  // The flags come as text and as numbers, and the casts in the query accept both. Item 5 has
  // neither code nor name, so no list shows it.
  await fill('7_crm_invoice_item', [
    { id: 12, code: 'TAP', name: 'Tap', iPurchase: '1', iSell: 0 },
    { id: 3, code: '', name: 'Visit', iPurchase: '0', iSell: 1 },
    { id: 4, code: 'GIFT', name: '', iPurchase: 0, iSell: 0 },
    { id: 5, code: '', name: '', iPurchase: 1, iSell: 1 },
  ]);
  await fill('7_crm_invoice_account', [
    { id: 1, code: '400', name: 'Sales', enablepayment: '0' },
    { id: 2, code: '090', name: 'Bank', enablepayment: '1' },
    { id: 3, code: '200', name: 'Till', enablepayment: '1' },
    { id: 4, code: '', name: 'Sundry', enablepayment: '' },
  ]);
});
afterAll(close);

const itemDetails = `description purchasePrice purchasePriceTaxType purchasePriceCode
  purchaseDescription salePrice salePriceTaxType salePriceCode taxType type`.split(/\s+/);

/** Makes a table as the server describes it, in whatever letter case, with these rows. */
async function fill(name: string, rows: Record<string, string | number>[]): Promise<void> {
  // Of the rows, only the first one's keys become columns, so later rows can't bring new ones.
  const columns = [...itemDetails, ...Object.keys(rows[0] ?? {})];
  await table.create.promise(
    name,
    columns.map((column) => ({ name: column.toLowerCase() })),
  );
  await transaction((tx) => insertRows(tx, name, rows));
}

test.each([
  ['bought', true, false, ['12']],
  ['sold', false, true, ['3']],
  ['bought or sold', true, true, ['3', '12']],
  ['all', false, false, ['3', '4', '12']],
])('lists the items that are %s and leaves out nameless ones', async (_, bought, sold, ids) => {
  expect(Object.keys(await invoice.items.list.promise(bought, sold))).toEqual(ids);
});

test('lists accounts by code, or by name, and those that take payments alone', async () => {
  const accounts = await invoice.account.list.promise();
  // Integer keys come first, in ascending order. '090' isn't one because of its leading zero, so
  // it follows 400. Sundry has no code and goes by its name.
  expect(Object.keys(accounts)).toEqual(['200', '400', '090', 'Sundry']);
  expect(accounts[200]).toEqual({ id: 3, code: '200', name: 'Till', taxType: '', type: '' });

  const done = vi.fn();
  invoice.account.list.query(done, { enablePayment: '1' });
  await vi.waitFor(() => expect(done).toHaveBeenCalled());
  expect(Object.keys(done.mock.lastCall?.[0])).toEqual(['200', '090']);
});

test('before the first synchronisation there are no taxes and accounts, and items fail', async () => {
  myNS.session.companyID = 8;
  expect(await invoice.tax.list.promise()).toEqual({});
  expect(await invoice.account.list.promise()).toEqual({});
  // Taxes and accounts catch a failed read and come out empty; `listItems` lets the error through.
  await expect(invoice.items.list.promise(true, false)).rejects.toThrow('no such table');
});
