import type { Parameter } from '../../platform/database/types';
import { namedColumns } from '../db/rows/named-columns';
import { quoteIdentifier } from '../db/rows/quote-identifier';

/** A list; one that was stored while it was empty has become a record. */
type List<Value> = readonly Value[] | Readonly<Record<string, Value>>;

export interface Condition {
  /** "equals" one of the values, or "like" (also "%%"): contains each of them. Others are ignored. */
  type: string;
  field: string;
  value: List<Parameter>;
}

/** What a form asks of a lookup table. */
export interface LookupQuery {
  /** Without any that the table has, every column. */
  select?: List<string>;
  where?: List<Condition>;
  group?: List<string>;
  /** "ASC" or "DESC" by column. */
  order?: Readonly<Record<string, string>>;
  /** How many rows, or from which on and how many. */
  limit?: List<number | string>;
}

/** The whole record of a row as text. Tables of accounting software name it otherwise. */
const RECORD = '__data';
const ACCOUNTING_RECORD = 'Data';

export function lookupStatement(
  table: string,
  columns: readonly string[],
  { select = [], where = [], group = [], order = {}, limit = [] }: LookupQuery,
): { sql: string; parameters: Parameter[] } {
  const names = new Set(columns.map((name) => name.toLowerCase()));
  const has = (name: string): boolean => names.has(name.toLowerCase());

  const selected = Object.values(select).filter(has);
  const conditions = Object.values(where).flatMap((condition) => conditionsOf(condition, has));
  const directions = Object.entries(order).filter(([, direction]) =>
    /^(asc|desc)$/i.test(direction),
  );

  const sql = [
    `SELECT ${namedColumns(selected) || '*'}`,
    `FROM ${quoteIdentifier(table)}`,
    clause(
      'WHERE',
      conditions.map((condition) => condition.sql),
      ' AND ',
    ),
    clause('GROUP BY', Object.values(group).map(quoteIdentifier)),
    clause(
      'ORDER BY',
      directions.map(([name, direction]) => `${quoteIdentifier(name)} ${direction}`),
    ),
    clause('LIMIT', Object.values(limit).map(wholeNumber)),
  ];
  return {
    sql: sql.filter(Boolean).join('\n'),
    parameters: conditions.flatMap(({ parameters }) => parameters),
  };
}

const clause = (word: string, parts: readonly (string | number)[], between = ', '): string =>
  parts.length === 0 ? '' : `${word} ${parts.join(between)}`;

interface Tested {
  sql: string;
  parameters: Parameter[];
}

function conditionsOf({ type, field, value }: Condition, has: (name: string) => boolean): Tested[] {
  const values = Object.values(value);
  switch (type.toLowerCase()) {
    case 'equals': {
      const places = values.map(() => '?').join(', ');
      return [{ sql: `${quoteIdentifier(field)} IN (${places})`, parameters: values }];
    }
    case 'like':
    case '%%': {
      const column = field === RECORD && !has(field) ? ACCOUNTING_RECORD : field;
      if (!has(column)) return [];
      const sql = `${quoteIdentifier(column)} LIKE ?`;
      return values.map((text) => ({ sql, parameters: [`%${text}%`] }));
    }
    default:
      return [];
  }
}

function wholeNumber(value: number | string): number {
  const number = Number(value);
  if (!Number.isInteger(number)) throw new RangeError(`Not a whole number of rows: ${value}`);
  return number;
}
