import type { Parameter } from '../../../platform/database/types';
import { promiseExecuteQuery } from '../connection';
import { quoteIdentifier } from './quote-identifier';

/** The columns of a query by name, each with the expression that gives it. */
export type Selection = Readonly<Record<string, string>>;

export const asColumns = (selection: Selection): string =>
  Object.entries(selection)
    .map(([name, source]) => `${source} AS ${quoteIdentifier(name)}`)
    .join(', ');

/**
 * Reads rows by the thousand, in an order that goes by the selected names. The engine writes them
 * all into one JSON text: to hand over value by value takes it four times as long.
 */
export async function readMany<Row>(
  selection: Selection,
  from: string,
  order: string,
  parameters?: readonly Parameter[],
): Promise<Row[]> {
  const members = Object.keys(selection).map((name) => `'${name}', ${quoteIdentifier(name)}`);
  const [result] = await promiseExecuteQuery<{ rows: string }>(
    `SELECT json_group_array(json_object(${members}) ORDER BY ${order}) AS "rows"
     FROM (SELECT ${asColumns(selection)} FROM ${from})`,
    parameters,
  );
  return JSON.parse(result?.rows ?? '[]');
}
