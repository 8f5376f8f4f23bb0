import type { Parameter, Transaction } from '../../../platform/database/types';
import { quoteIdentifier } from './quote-identifier';

/** The values of a row by column, in the order in which they are written. */
export type ColumnValues = Readonly<Record<string, Parameter>>;

/** Adds one row and tells its id. */
export function insertRow(tx: Transaction, table: string, row: ColumnValues): Promise<number> {
  const names = Object.keys(row);
  return tx.insert(
    `INSERT INTO ${quoteIdentifier(table)} (${names.map(quoteIdentifier).join(', ')})
     VALUES (${names.map(() => '?').join(', ')})`,
    Object.values(row),
  );
}

/** Adds rows that all have the same columns, in one trip. */
export async function insertRows(
  tx: Transaction,
  table: string,
  rows: readonly ColumnValues[],
): Promise<void> {
  await writeRows(tx, 'INSERT', table, rows);
}

/** The same, where each takes the place of the row with its id. With names, only these are written. */
export async function replaceRows(
  tx: Transaction,
  table: string,
  rows: readonly ColumnValues[],
  names?: readonly string[],
): Promise<void> {
  await writeRows(tx, 'REPLACE', table, rows, names);
}

/** The rows go to the engine as one JSON text: to hand them over value by value takes it six times as long. */
async function writeRows(
  tx: Transaction,
  verb: 'INSERT' | 'REPLACE',
  table: string,
  rows: readonly ColumnValues[],
  names: readonly string[] = Object.keys(rows[0] ?? {}),
): Promise<void> {
  if (rows.length === 0 || names.length === 0) return;
  const values = names.map((_name, place) => `"value" ->> ${place}`);
  await tx.run(
    `${verb} INTO ${quoteIdentifier(table)} (${names.map(quoteIdentifier).join(', ')})
     SELECT ${values.join(', ')} FROM jsonb_each(?)`,
    [JSON.stringify(rows.map((row) => names.map((name) => row[name])))],
  );
}

/**
 * Sets the given columns, and no others, on the rows that match: `{ downloaded: 1 }, { jobID: 7 }`.
 * A name that is no column of the table fails and changes nothing. No changes are no statement.
 */
export async function updateColumns(
  tx: Transaction,
  table: string,
  changes: ColumnValues,
  match: ColumnValues,
): Promise<void> {
  if (Object.keys(changes).length === 0) return;
  await tx.run(
    `UPDATE ${quoteIdentifier(table)} SET ${placeholders(changes).join(', ')}
     WHERE ${placeholders(match).join(' AND ')}`,
    [...Object.values(changes), ...Object.values(match)],
  );
}

const placeholders = (values: object): string[] =>
  Object.keys(values).map((name) => `${quoteIdentifier(name)} = ?`);

export async function deleteByIds(
  tx: Transaction,
  table: string,
  ids: readonly Parameter[],
): Promise<void> {
  if (ids.length === 0) return;
  await tx.runEach(
    `DELETE FROM ${quoteIdentifier(table)} WHERE "id" = ?`,
    ids.map((id) => [id]),
  );
}
