import type { Transaction } from '../../../platform/database/types';
import { secureStorage } from '../../../platform/secure-storage';
import { transaction } from '../connection';
import { transactionError } from '../error-report';
import { procedure } from '../operation';
import { quoteIdentifier } from '../rows/quote-identifier';
import { layouts, type Table } from './layouts';
import { createSchema } from './schema';
import { bringToLayout } from './table-layout';

/** The worker's own work. Everything else comes again with the next synchronisation. */
const keptTables = ['user_form', 'job'];
/** Of these the rows stay that the server hasn't got yet: they are nowhere else. */
const sentTables = ['job_time', 'job_history'];
const broughtToLayout: Table[] = ['pipeline', 'user_form', 'job'];

/** A new one each time: what the server sent for the data before isn't all that is missing since. */
export let clearing = {};

/** Clears the device's data. Whoever asks for the database next finds its tables empty. */
export const destroy = procedure(async (): Promise<void> => {
  clearing = {};
  const cleared = transaction(clear);
  // Asked for at once, so that they come before the work of others.
  const tidied = broughtToLayout.map((table) =>
    transaction((tx) => bringToLayout(tx, table, layouts[table])).catch(transactionError),
  );
  await cleared;
  await Promise.all(tidied);
});

async function clear(tx: Transaction): Promise<void> {
  const tables = await tx.run<{ name: string }>(
    `SELECT "name" FROM "sqlite_master" WHERE "type" = 'table' AND "name" NOT LIKE 'sqlite\\_%' ESCAPE '\\'`,
  );
  for (const { name } of tables) {
    if (keptTables.includes(name)) continue;
    const sent = sentTables.includes(name);
    await tx.run(
      sent
        ? `DELETE FROM ${quoteIdentifier(name)} WHERE "synced" <> 0`
        : `DROP TABLE ${quoteIdentifier(name)}`,
    );
  }
  await createSchema(tx);
  // They belong to settings and users that are gone.
  for (const name of await secureStorage.keys()) await secureStorage.remove(name);
}
