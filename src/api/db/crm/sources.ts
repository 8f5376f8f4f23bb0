import { quoteIdentifier } from '../rows/quote-identifier';
import { asColumns, type Selection } from '../rows/read-many';
import { tableNames } from './table-names';

export type Source = 'client' | 'contact' | 'location';

/** The signed-in company's table as a statement's source, under its short name. */
export const aliased = (name: Source): string =>
  `${quoteIdentifier(tableNames[name]())} AS "${name}"`;

/** Columns under exactly these names, however the company's table spells them. */
export const columnsOf = (source: Source | 'job', names: string): Selection =>
  Object.fromEntries(names.split(/\s+/).map((name) => [name, `"${source}"."${name}"`]));

/** The rows in which one column has the value that is bound. */
export const selectBy = (source: Source, column: string, columns: Selection): string =>
  `SELECT ${asColumns(columns)} FROM ${aliased(source)} WHERE "${source}"."${column}" = ?`;
