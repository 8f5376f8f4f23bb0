import { isMobile } from '../../../core/device-kind';
import type { Transaction } from '../../../platform/database/types';
import { modules } from '../modules';
import { quoteIdentifier } from '../rows/quote-identifier';
import { definition, ownColumns, storedStatement } from './table-layout';
import { columnNames, sentWith, type Table, tables } from './tables';

/**
 * Makes the tables and columns that the device lacks, also the tables that modules bring along. Tells
 * which tables had no room yet for all that the server sends.
 */
export async function createSchema(tx: Transaction): Promise<Table[]> {
  const onDevice = await columnsOnDevice(tx);
  const gaining: Table[] = [];
  for (const table of Object.keys(tables) as Table[]) {
    if (table === 'session' && !isMobile.Android()) continue;
    const known = onDevice.get(table);
    if (!known) await makeTable(tx, table);
    else if (await addColumns(tx, table, known)) gaining.push(table);
  }
  await movePartialTables(tx);
  for (const module of Object.values(modules)) await module.populate?.(tx);
  return gaining;
}

/** An earlier build had a table for the lookup tables that lack rows. */
async function movePartialTables(tx: Transaction): Promise<void> {
  if (!(await storedStatement(tx, 'partial_table'))) return;
  await tx.run('INSERT INTO "timestamps" ("type") SELECT "name" FROM "partial_table"');
  await tx.run('DROP TABLE "partial_table"');
}

/** The names of the columns by table, in small letters: older builds spelled some another way. */
async function columnsOnDevice(tx: Transaction): Promise<Map<string, Set<string>>> {
  const found = await tx.run<{ table: string; columns: string }>(
    `SELECT "own"."value" AS "table", json_group_array(lower("column"."name")) AS "columns"
     FROM json_each(?) AS "own", pragma_table_info("own"."value") AS "column" GROUP BY "table"`,
    [JSON.stringify(Object.keys(tables))],
  );
  return new Map(found.map(({ table, columns }) => [table, new Set(JSON.parse(columns))]));
}

async function makeTable(tx: Transaction, table: Table): Promise<void> {
  const columns = Object.entries(tables[table]).map(
    ([name, rules]) => `${quoteIdentifier(name)} ${rules}`,
  );
  await tx.run(`CREATE TABLE ${quoteIdentifier(table)} (${columns.join(', ')})`);
}

async function addColumns(
  tx: Transaction,
  table: Table,
  known: ReadonlySet<string>,
): Promise<boolean> {
  const missing = ownColumns(table).filter(({ name }) => !known.has(name.toLowerCase()));
  for (const column of missing) {
    await tx.run(`ALTER TABLE ${quoteIdentifier(table)} ADD COLUMN ${definition(column)}`);
  }
  return missing.length > 0;
}

/** Has the next synchronisation send the rows of a table anew, if the server is where they come from. */
export async function fetchAgain(tx: Transaction, table: Table): Promise<void> {
  const kind = sentWith[table];
  if (!kind) return;
  await tx.run('UPDATE "timestamps" SET "time" = 0 WHERE "type" = ?', [kind]);
  // Of jobs and forms the server leaves out those that the device has in their latest version.
  if (columnNames(table).some((name) => (name as string) === 'dateModified')) {
    await tx.run(`UPDATE ${quoteIdentifier(table)} SET "dateModified" = 0`);
  }
}
