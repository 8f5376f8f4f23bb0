import {
  appTable,
  bringToLayout,
  type Columns,
  companyTable,
  createTable,
  remakeCompanyTable,
  storedStatement,
} from './layout/table-layout';
import { operation } from './operation';
import { quoteIdentifier } from './rows/quote-identifier';

/** The statement that made the table, in whatever letter case it is asked for. */
const exists = operation(
  (tx, name: string): Promise<string | undefined> => storedStatement(tx, name),
);

/** Makes, finds, changes and drops whole tables: a company's lookup tables above all. */
export const table = {
  /** A lookup table with the columns that all of them share, unless `onlyThese` is set. */
  create: operation(
    (tx, name: string, columns: Columns, onlyThese?: boolean): Promise<void> =>
      createTable(tx, name, onlyThese ? appTable(columns) : companyTable(columns)),
  ),

  exists: {
    ...exists,
    /** Older callers hand over one callback for a table that is there and one for a missing one. */
    query(
      name: string,
      there: (statement: string, name: string) => void,
      missing?: (name: string) => void,
    ): void {
      exists.query(name, (found) => (found ? there(found, name) : missing?.(name)));
    },
  },

  drop: operation(async (tx, name: string): Promise<void> => {
    await tx.run(`DROP TABLE IF EXISTS ${quoteIdentifier(name)}`);
  }),

  /** Brings a table of the app's own to a layout; its rows stay. */
  updateEx: operation(
    (tx, name: string, columns: Columns): Promise<void> =>
      bringToLayout(tx, name, appTable(columns)),
  ),

  /** Gives a lookup table the columns that the company has come to use; its rows stay. */
  update: operation(
    (tx, name: string, columns: Columns): Promise<void> => remakeCompanyTable(tx, name, columns),
  ),
};
