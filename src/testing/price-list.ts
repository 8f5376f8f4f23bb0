/*
 * Fills three tables of the device's database from the sample company's data, creating each table
 * with columns read from its rows before the rows go in.
 */
import { sampleData } from '../../company-server/sample';
import { transaction } from '../api/db/connection';
import { tableNames } from '../api/db/crm/table-names';
import { type ColumnValues, insertRows } from '../api/db/rows/change-rows';
import { table } from '../api/db/table-structure';

/** Gives the device the sample company's items, tax rates and accounts, as a synchronisation does. */
export async function storePriceList(): Promise<void> {
  const { priceList, taxRates, ledgerAccounts } = sampleData(false);
  const tables: [string, object[]][] = [
    [tableNames.invoiceItem(), priceList],
    [tableNames.invoiceTax(), taxRates],
    [tableNames.invoiceAccount(), ledgerAccounts],
  ];
  for (const [name, rows] of tables) {
    // The first row alone decides the columns, so a key that only later rows have gets none.
    const columns = Object.keys(rows[0] ?? {}).map((column) => ({ name: column }));
    await table.create.promise(name, columns);
    await transaction((tx) => insertRows(tx, name, rows as ColumnValues[]));
  }
}
