import type { Transaction } from '../../platform/database/types';
import { operation } from '../db/operation';
import { insertRow } from '../db/rows/change-rows';
import { table as stored } from '../db/table-structure';

/**
 * Lookup tables that lack rows. The app may end while these are on their way, and a later run brings
 * only what has changed since the last one: so each has a time of its own until all of it is there.
 */
export const partialTables = {
  async add(tx: Transaction, table: string): Promise<void> {
    await insertRow(tx, 'timestamps', { type: table });
  },

  async has(tx: Transaction, table: string): Promise<boolean> {
    const found = await tx.run(
      'SELECT 1 FROM "timestamps" WHERE "type" = ? COLLATE NOCASE LIMIT 1',
      [table],
    );
    return found.length > 0;
  },

  remove: operation(async (tx, table: string): Promise<void> => {
    await tx.run('DELETE FROM "timestamps" WHERE "type" = ? COLLATE NOCASE', [table]);
  }),
};

/** The statement that made a lookup table, if all of the table is on the device. */
export const wholeTable = operation(
  async (tx, table: string): Promise<string | undefined> =>
    (await partialTables.has(tx, table)) ? undefined : stored.exists.transaction(tx, table),
);
