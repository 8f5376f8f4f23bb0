import type { Parameter, Transaction } from '../../../platform/database/types';
import {
  type ColumnOf,
  columnNames,
  emptyValue,
  type StoredRow,
  type Table,
  tables,
} from '../layout/tables';
import { type ColumnValues, deleteByIds, replaceRows } from './change-rows';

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

/** A row of a table with these values, and in each other column what it holds where nobody says anything. */
export function emptyRow<Name extends Table>(
  table: Name,
  values: Partial<Record<ColumnOf<Name>, Parameter>> = {},
): StoredRow<Name> {
  const rules: Record<string, string> = tables[table];
  const empty = columnNames(table).map((name) => [name, emptyValue(rules[name] ?? '')]);
  return { ...Object.fromEntries(empty), ...values } as StoredRow<Name>;
}

/** The columns of `defaults`, with the record's value wherever it isn't empty or 0; "0" is a value. */
export function fillColumns<C extends ColumnValues>(defaults: C, record: ServerRecord): C {
  const filled = Object.entries(defaults).map(([name, value]) => [name, record[name] || value]);
  return Object.fromEntries(filled);
}

/** Of several records for one id the last holds. */
export const latestOfEach = (records: ServerRecords): ServerRecord[] => [
  ...new Map(Object.values(records).map((record) => [String(record.id), record])).values(),
];

/**
 * Brings records of the server into their table, whole rows at a time: a removed one takes its row
 * away, any other replaces it with what `fillColumns` makes of it. Gives the rows written.
 */
export async function writeServerRecords<C extends ColumnValues>(
  tx: Transaction,
  table: string,
  defaults: C,
  records: ServerRecords,
): Promise<C[]> {
  const kept = await withoutRemoved(tx, table, records);
  const rows = kept.map((record) => fillColumns(defaults, record));
  await replaceRows(tx, table, rows);
  return rows;
}

/**
 * The same for a table that takes the named columns as they come, also where they are empty or 0, in
 * whatever letter case. A column that a record doesn't name gets its default.
 */
export async function copyServerRecords(
  tx: Transaction,
  table: string,
  columns: readonly string[],
  records: ServerRecords,
): Promise<void> {
  const known = new Set(columns.map((name) => name.toLowerCase()));
  for (const [fields, rows] of alike(await withoutRemoved(tx, table, records))) {
    const names = fields.filter((name) => known.has(name.toLowerCase()));
    await replaceRows(tx, table, rows as ColumnValues[], names);
  }
}

async function withoutRemoved(
  tx: Transaction,
  table: string,
  records: ServerRecords,
): Promise<ServerRecord[]> {
  const latest = latestOfEach(records);
  const removed = latest.filter(({ deleted }) => isRemoved(deleted));
  await deleteByIds(
    tx,
    table,
    removed.map(({ id }) => id as Parameter),
  );
  return latest.filter(({ deleted }) => !isRemoved(deleted));
}

/** The records by the names of their fields: nearly always one group. */
function alike(records: readonly ServerRecord[]): Iterable<[fields: string[], ServerRecord[]]> {
  const groups = new Map<string, [string[], ServerRecord[]]>();
  for (const record of records) {
    const fields = Object.keys(record);
    const key = fields.join('\0');
    const group = groups.get(key);
    if (group) group[1].push(record);
    else groups.set(key, [fields, [record]]);
  }
  return groups.values();
}
