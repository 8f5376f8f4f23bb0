import type { Id } from '../../../core/values';
import type { Parameter } from '../../../platform/database/types';
import { transaction } from '../connection';
import { type ColumnValues, replaceRows, updateColumns } from '../rows/change-rows';
import type { ServerRecord } from '../rows/server-records';
import { makeMissingTable } from './new-tables';

/**
 * Puts a whole row into the place of the one with its id. The data's members fill the columns of
 * their names in whatever letter case; `fixed` are columns that it has no say in.
 */
export function replaceRow(
  table: string,
  defaults: ColumnValues,
  data: ServerRecord,
  fixed: ColumnValues = {},
): Promise<void> {
  const members = new Map(Object.entries(data).map(([name, value]) => [name.toLowerCase(), value]));
  const columns = Object.entries(defaults).map(([name, value]) => [
    name,
    asStored(members.get(name.toLowerCase()) ?? value),
  ]);
  const row = { ...Object.fromEntries(columns), ...fixed };
  return writeRow(table, row);
}

/** Puts it into the place of the one with its id, also before the company's tables have come. */
export const writeRow = (table: string, row: ColumnValues): Promise<void> =>
  transaction(async (tx) => {
    await makeMissingTable(tx, table);
    await replaceRows(tx, table, [row]);
  });

/** Sets those of the accepted columns that the data has under exactly that name. */
export function updateRow(
  table: string,
  id: Id,
  accepted: readonly string[],
  data: ServerRecord,
): Promise<void> {
  const changes = accepted
    .filter((name) => data[name] !== undefined)
    .map((name) => [name, asStored(data[name])]);
  return transaction(async (tx) => {
    await makeMissingTable(tx, table);
    await updateColumns(tx, table, Object.fromEntries(changes), { id });
  });
}

/** Columns that are empty texts unless the data says otherwise, by their names. */
export const emptyTexts = (names: string): Record<string, string> =>
  Object.fromEntries(names.split(/\s+/).map((name) => [name, '']));

/** Lists and records, contact details above all, are kept as JSON text. */
export const asStored = (value: unknown): Parameter =>
  typeof value === 'object' && value ? JSON.stringify(value) : (value as Parameter);
