import { unixTime } from '../../../core/unix-time';
import type { Transaction } from '../../../platform/database/types';
import { quoteIdentifier } from '../rows/quote-identifier';
import { emptyValue, isText, type Table, tables } from './tables';

/** A column as the company server and callers name it: 0 text, 1 integer, 2 float, or the word. */
interface Column {
  name: string;
  type?: unknown;
}
export type Columns = readonly Column[] | Readonly<Record<string, Column>>;

interface Declared {
  name: string;
  type: string;
  rule: string;
}

const typeNames = new Map([
  ['1', 'INTEGER'],
  ['integer', 'INTEGER'],
  ['2', 'FLOAT'],
  ['float', 'FLOAT'],
]);

const idColumn: Declared = { name: 'id', type: 'INTEGER', rule: 'PRIMARY KEY AUTOINCREMENT' };

/** A company's lookup tables have these before the columns that the company designed. */
const companyColumns: Declared[] = [
  'companyID',
  'formID',
  'sfID',
  'dateCreated',
  'dateModified',
].map((name) => ({ name, type: 'INTEGER', rule: 'NOT NULL DEFAULT(0)' }));

export const appTable = (columns: Columns): Declared[] =>
  withoutRepeats([idColumn, ...declare(columns)]);

/** These have come to hold another type than a new device gives them. */
const retyped: Partial<Record<Table, Record<string, string>>> = {
  job: { dueDate: 'INTEGER', safetyRule: 'TEXT' },
};

/** The columns of a table of the app's own, as a device has them that had the table before. */
export function ownColumns(table: Table): Declared[] {
  return Object.entries(tables[table]).map(([name, declared]) => {
    if (name === 'id') return idColumn;
    const rules = retyped[table]?.[name] ?? declared;
    const type = plainType(rules);
    const value = emptyValue(rules);
    return { name, type, rule: type === 'TEXT' ? `DEFAULT '${value}'` : `DEFAULT(${value})` };
  });
}

function plainType(rules: string): string {
  if (isText(rules)) return 'TEXT';
  return rules.startsWith('FLOAT') ? 'FLOAT' : 'INTEGER';
}

export const companyTable = (columns: Columns): Declared[] =>
  withoutRepeats([idColumn, ...companyColumns, ...declare(columns)]);

export async function createTable(
  tx: Transaction,
  table: string,
  columns: Declared[],
): Promise<void> {
  await tx.run(`CREATE TABLE IF NOT EXISTS ${tableDefinition(table, columns)}`);
}

/** The statement that made a table, whatever the letter case of the name given. */
export async function storedStatement(tx: Transaction, table: string): Promise<string | undefined> {
  const [found] = await tx.run<{ sql: string }>(
    `SELECT "sql" FROM "sqlite_master" WHERE "type" = 'table' AND "name" = ? COLLATE NOCASE`,
    [table],
  );
  return found?.sql;
}

export async function storedColumns(tx: Transaction, table: string): Promise<string[]> {
  const columns = await tx.run<{ name: string }>('SELECT "name" FROM pragma_table_info(?)', [
    table,
  ]);
  return columns.map(({ name }) => name);
}

/** Sees to it that a table has these columns and no others. */
export async function bringToLayout(
  tx: Transaction,
  table: string,
  columns: Declared[],
): Promise<void> {
  const wanted = `CREATE TABLE ${tableDefinition(table, columns)}`;
  if ((await storedStatement(tx, table)) !== wanted) await remakeTable(tx, table, columns);
}

/** Makes a table anew. Its rows stay, with the values of the columns still there. */
export async function remakeTable(
  tx: Transaction,
  table: string,
  columns: Declared[],
): Promise<void> {
  await remake(tx, table, columns, ({ name, type }) =>
    name === 'id' || type === 'TEXT'
      ? quoteIdentifier(name)
      : `CAST(${quoteIdentifier(name)} AS ${type})`,
  );
}

/** The same for a company's lookup table, whose values stay exactly as the server sent them. */
export async function remakeCompanyTable(
  tx: Transaction,
  table: string,
  columns: Columns,
): Promise<void> {
  await remake(tx, table, companyTable(columns), ({ name }) => quoteIdentifier(name));
}

async function remake(
  tx: Transaction,
  table: string,
  columns: Declared[],
  value: (column: Declared) => string,
): Promise<void> {
  const before = await storedColumns(tx, table);
  if (before.length === 0) return createTable(tx, table, columns);

  const names = new Set(before.map((name) => name.toLowerCase()));
  const shared = columns.filter(({ name }) => names.has(name.toLowerCase()));
  if (!shared.some(({ name }) => name !== 'id')) {
    throw new Error(
      `The new layout of "${table}" has none of its columns: its rows would be lost.`,
    );
  }
  const aside = quoteIdentifier(`${unixTime()}_${table}`);

  await tx.run(`ALTER TABLE ${quoteIdentifier(table)} RENAME TO ${aside}`);
  await createTable(tx, table, columns);
  await tx.run(
    `INSERT INTO ${quoteIdentifier(table)} (${shared.map(({ name }) => quoteIdentifier(name))})
     SELECT ${shared.map(value)} FROM ${aside}`,
  );
  await tx.run(`DROP TABLE ${aside}`);
}

function declare(columns: Columns): Declared[] {
  return Object.values(columns).map(({ name, type }) => {
    const typeName = typeNames.get(String(type)) ?? 'TEXT';
    return { name, type: typeName, rule: typeName === 'TEXT' ? "DEFAULT ''" : 'DEFAULT(0)' };
  });
}

/** The engine takes "ID" and "id" for one column. */
function withoutRepeats(columns: Declared[]): Declared[] {
  const byName = new Map<string, Declared>();
  for (const column of columns) {
    const name = column.name.toLowerCase();
    if (!byName.has(name)) byName.set(name, column);
  }
  return [...byName.values()];
}

const tableDefinition = (table: string, columns: Declared[]): string =>
  `${quoteIdentifier(table)} (${columns.map(definition).join(', ')})`;

export const definition = ({ name, type, rule }: Declared): string =>
  `${quoteIdentifier(name)} ${type} ${rule}`;
