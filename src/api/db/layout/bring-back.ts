import type { Row, Transaction } from '../../../platform/database/types';
import { log_error } from '../../base/log-error';
import { dataFiles } from '../../file-tree/data-files';
import { storeIDOf } from '../../file-tree/store-folder';
import { deleteByIds, replaceRows } from '../rows/change-rows';
import { emptyRow } from '../rows/server-records';
import { mirroredForms } from './mirrored-forms';
import { spareTables } from './own-tables';
import { fetchAgain } from './schema';
import { columnNames, type Table } from './tables';

/** Gives tables the rows that a second copy has and the database lost. Tells whether there were any. */
export async function bringBack(
  tx: Transaction,
  spare: Record<string, Row[]>,
  isNew: boolean,
): Promise<boolean> {
  const lost = { ...spare };
  if (isNew && !lost.user_form) lost.user_form = await mirroredForms().catch(() => []);
  for (const [table, rows] of Object.entries(lost)) {
    // One table that can't be had again keeps nobody from the others.
    await takeBack(tx, table as Table, rows).catch(log_error);
  }
  return Object.values(lost).some((rows) => rows.length > 0);
}

async function takeBack(tx: Transaction, table: Table, copied: readonly Row[]): Promise<void> {
  const columns = columnNames(table);
  const empty = emptyRow(table);
  const rows = copied.map((row) => spelledAs(columns, row));
  await tx.run(`DELETE FROM "${table}" WHERE ${spareTables[table]}`);
  await replaceRows(
    tx,
    table,
    rows.map((row) => ({ ...empty, ...row })),
    columns,
  );
  // A copy of an earlier build lacks the columns that the table has gained.
  const [first] = rows;
  if (first && columns.some((name) => !(name in first))) await fetchAgain(tx, table);
}

/** Earlier builds wrote the names of some columns in other letter case. */
function spelledAs(columns: readonly string[], row: Row): Row {
  const spelling = new Map(columns.map((name) => [name.toLowerCase(), name]));
  return Object.fromEntries(
    Object.entries(row).map(([name, value]) => [spelling.get(name.toLowerCase()) ?? name, value]),
  );
}

/**
 * Takes saved forms away again that had been handed in or deleted when the database was damaged: they
 * have no store folder any more.
 */
export async function forgetHandedIn(tx: Transaction): Promise<void> {
  const saved = await tx.run<{ id: number; timestamp: string }>(
    `SELECT "id", "timestamp" FROM "user_form" WHERE "contentHash" <> '' AND "status" <> 2`,
  );
  const folders = new Set((await dataFiles.list()).map(({ name }) => name));
  const gone = saved.filter((form) => !folders.has(storeIDOf(form)));
  await deleteByIds(
    tx,
    'user_form',
    gone.map(({ id }) => id),
  );
}
