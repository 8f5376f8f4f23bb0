import type { Parameter, Transaction } from '../../platform/database/types';
import { quoteIdentifier } from './quote-identifier';

/** A row's columns in the order in which they are written. */
export type Columns = Readonly<Record<string, Parameter>>;

/** A row as the company server sends it: columns by name, `id` and `deleted`. */
export type ServerRecord = Readonly<Record<string, unknown>>;

/** Several of them, as a list or by any key. */
export type ServerRecords = readonly ServerRecord[] | Readonly<Record<string, ServerRecord>>;

/**
 * The default for the id of a server's record: no key column takes it, so that a record without an
 * id is refused instead of getting an id that the server gives to another one later.
 */
export const NO_ID = 'null';

/**
 * Whether the server has removed the record. One that says nothing about it counts as removed; a
 * store where it counts as kept passes `deleted: record.deleted || 0`.
 */
export const isRemoved = (deleted: unknown): boolean =>
  deleted !== 0 && deleted !== '0' && deleted !== false;

/** The columns of `defaults`, with the record's value wherever it isn't empty or 0; "0" is a value. */
export function fillColumns<C extends Columns>(defaults: C, record: ServerRecord): C {
  const filled = Object.entries(defaults).map(([name, value]) => [name, record[name] || value]);
  return Object.fromEntries(filled);
}

/** Of several records for one id the last holds. */
export const latestOfEach = (records: ServerRecords): ServerRecord[] => [
  ...new Map(Object.values(records).map((record) => [String(record.id), record])).values(),
];

/** Adds one row and tells its id. */
export function insertRow(tx: Transaction, table: string, row: Columns): Promise<number> {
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
  rows: readonly Columns[],
): Promise<void> {
  await writeRows(tx, 'INSERT', table, rows);
}

/** The same, where each takes the place of the row with its id. */
export async function replaceRows(
  tx: Transaction,
  table: string,
  rows: readonly Columns[],
): Promise<void> {
  await writeRows(tx, 'REPLACE', table, rows);
}

/**
 * Brings records of the server into their table, whole rows at a time: a removed one takes its row
 * away, any other replaces it with what `fillColumns` makes of it. Gives the rows written.
 */
export function writeServerRecords<C extends Columns>(
  tx: Transaction,
  table: string,
  defaults: C,
  records: ServerRecords,
): Promise<C[]> {
  return bringIn(tx, table, records, (record) => fillColumns(defaults, record));
}

/** The same for a table that takes the named columns as they come, also where they are empty or 0. */
export async function copyServerRecords(
  tx: Transaction,
  table: string,
  names: readonly string[],
  records: ServerRecords,
): Promise<void> {
  await bringIn(tx, table, records, (record) =>
    Object.fromEntries(names.map((name) => [name, record[name] as Parameter])),
  );
}

async function bringIn<C extends Columns>(
  tx: Transaction,
  table: string,
  records: ServerRecords,
  rowOf: (record: ServerRecord) => C,
): Promise<C[]> {
  const latest = latestOfEach(records);
  const removed = latest.filter(({ deleted }) => isRemoved(deleted));
  const rows = latest.filter(({ deleted }) => !isRemoved(deleted)).map(rowOf);

  await deleteByIds(
    tx,
    table,
    removed.map(({ id }) => id as Parameter),
  );
  await replaceRows(tx, table, rows);
  return rows;
}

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

/** The rows go to the engine as one JSON text: to hand them over value by value takes it six times as long. */
async function writeRows(
  tx: Transaction,
  verb: 'INSERT' | 'REPLACE',
  table: string,
  rows: readonly Columns[],
): Promise<void> {
  const [first] = rows;
  if (!first) return;
  const names = Object.keys(first);
  const values = names.map((_name, place) => `"value" ->> ${place}`);
  await tx.run(
    `${verb} INTO ${quoteIdentifier(table)} (${names.map(quoteIdentifier).join(', ')})
     SELECT ${values.join(', ')} FROM jsonb_each(?)`,
    [JSON.stringify(rows.map((row) => names.map((name) => row[name])))],
  );
}
