/*
 * Creates the four client tables on the device and fills them. The names come from `crm`, the
 * columns from the sample company's own tables, and each table gets its rows in a transaction of
 * its own.
 */
import { companyTables } from '../../company-server/company-tables';
import { sampleData } from '../../company-server/sample';
import { transaction } from '../api/db/connection';
import { crm } from '../api/db/crm';
import { type ColumnValues, replaceRows } from '../api/db/rows/change-rows';
import { table } from '../api/db/table-structure';

type ClientTable = 'client' | 'contact' | 'location' | 'note';

/**
 * Gives the device the signed-in company's tables of clients as a synchronisation does, with these
 * rows. Their columns are spelled in small letters, as those of older companies are.
 */
export async function storeClientTables(
  rows: Partial<Record<ClientTable, readonly ColumnValues[]>>,
): Promise<void> {
  for (const name of ['client', 'contact', 'location', 'note'] as const) {
    const stored = crm.tables[name]();
    const columns = columnsOf(stored);
    await table.create.promise(stored, columns);
    // Every row names every column: with columns `name` and `phone`, a given `{ Name: 'Ann' }`
    // becomes `{ name: 'Ann', phone: '' }`.
    const empty = Object.fromEntries(columns.map((column) => [column.name, '']));
    // A table without given rows is still created, and gets an empty list.
    const filled = (rows[name] ?? []).map((row) => ({ ...empty, ...inSmallLetters(row) }));
    await transaction((tx) => replaceRows(tx, stored, filled));
  }
}

function columnsOf(stored: string): { name: string; type: number }[] {
  // The device's name for a table has something in front, so only its end is compared. Without a
  // match there are no columns.
  const described = companyTables(sampleData(false)).find(({ name }) =>
    stored.endsWith(`_${name}`),
  );
  return Object.entries(described?.columns ?? {}).map(([name, type]) => ({
    name: name.toLowerCase(),
    type,
  }));
}

const inSmallLetters = (row: ColumnValues): ColumnValues =>
  Object.fromEntries(Object.entries(row).map(([name, value]) => [name.toLowerCase(), value]));
