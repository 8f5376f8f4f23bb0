import { callBack } from '../../base/callbacks';
import { promiseExecuteQuery } from '../connection';
import { procedure } from '../operation';
import type { ColumnValues } from '../rows/change-rows';
import { namedColumns } from '../rows/named-columns';
import { quoteIdentifier } from '../rows/quote-identifier';
import { tableNames } from './table-names';

/** Something that the company buys or sells. Taxes and accounts are named by `type` and `code`. */
export interface InvoiceItem {
  id: number;
  name: string;
  code: string;
  description: string;
  purchasePrice: number | string;
  purchasePriceTaxType: string;
  purchasePriceCode: string;
  purchaseDescription: string;
  salePrice: number | string;
  salePriceTaxType: string;
  salePriceCode: string;
}

export interface TaxRate {
  id: number;
  name: string;
  type: string;
  /** Per cent. */
  taxRate: number | string;
  taxName: string;
  /** The kind of tax in the accounting software: "OUTPUT", "INPUT", "NONE" and others. */
  basetax: string;
}

export interface LedgerAccount {
  id: number;
  name: string;
  code: string;
  /** The tax rate of lines that don't say otherwise. */
  taxType: string;
  /** "SALES", "REVENUE", "EXPENSE" and others. */
  type: string;
}

const itemColumns = `id name code description purchasePrice purchasePriceTaxType purchasePriceCode
  purchaseDescription salePrice salePriceTaxType salePriceCode`.split(/\s+/);
const taxColumns = ['id', 'name', 'type', 'taxRate', 'taxName', 'basetax'];
const accountColumns = ['id', 'name', 'code', 'taxType', 'type'];

const select = (columns: readonly string[], table: string): string =>
  `SELECT ${namedColumns(columns)} FROM ${quoteIdentifier(table)}`;

/** What is bought, what is sold, or either; without a choice everything. By id. */
const listItems = procedure(
  async (bought: boolean, sold: boolean): Promise<Record<string, InvoiceItem>> => {
    const items = await promiseExecuteQuery<InvoiceItem>(
      `${select(itemColumns, tableNames.invoiceItem())}
       WHERE ("code" <> '' OR "name" <> '')
         AND (? OR ? AND CAST("iPurchase" AS INTEGER) = 1 OR ? AND CAST("iSell" AS INTEGER) = 1)`,
      [!(bought || sold), bought, sold],
    );
    return Object.fromEntries(items.map((item) => [item.id, item]));
  },
);

/** By type, the name under which lines refer to a tax rate. Rates that can't be read are none. */
const listTaxRates = procedure(async (): Promise<Record<string, TaxRate>> => {
  const rates = await promiseExecuteQuery<TaxRate>(
    select(taxColumns, tableNames.invoiceTax()),
  ).catch(() => []);
  return Object.fromEntries(rates.map((rate) => [rate.type, rate]));
});

/**
 * By code, or by name where there is no code: all that have the filter's values, such as
 * `{ enablePayment: '1' }`. Accounts that can't be read are none.
 */
async function listAccounts(filter: ColumnValues = {}): Promise<Record<string, LedgerAccount>> {
  const conditions = Object.keys(filter).map((column) => ` AND ${quoteIdentifier(column)} = ?`);
  const accounts = await promiseExecuteQuery<LedgerAccount>(
    `${select(accountColumns, tableNames.invoiceAccount())} WHERE true${conditions.join('')}`,
    Object.values(filter),
  ).catch(() => []);
  return Object.fromEntries(accounts.map((account) => [account.code || account.name, account]));
}

/** The company's price list, tax rates and ledger, as its accounting software has them. */
export const invoice = {
  items: { list: listItems },
  tax: { list: listTaxRates },
  account: {
    list: {
      promise: listAccounts,
      /** The filter follows the callback. */
      query(done: (accounts: Record<string, LedgerAccount>) => void, filter?: ColumnValues): void {
        void callBack(listAccounts(filter), done);
      },
    },
  },
};
