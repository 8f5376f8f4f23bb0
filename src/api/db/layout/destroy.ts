import { secureStorage } from '../../../platform/secure-storage';
import { beginAnew, transaction } from '../connection';
import { transactionError } from '../error-report';
import { procedure } from '../operation';
import { ownWork } from './own-tables';
import { bringToLayout, ownColumns } from './table-layout';
import type { Table } from './tables';

const broughtToLayout: Table[] = ['user_form', 'job'];

/**
 * Clears the device's data but the worker's own work. Everything else comes again with the next
 * synchronisation. Whoever asks for the database next finds its tables empty.
 */
export const destroy = procedure(async (): Promise<void> => {
  const cleared = beginAnew(Object.keys(ownWork), forgetSecrets);
  // Asked for at once, so that they come before the work of others.
  const tidied = broughtToLayout.map((table) =>
    transaction((tx) => bringToLayout(tx, table, ownColumns(table))).catch(transactionError),
  );
  await cleared;
  await Promise.all(tidied);
});

/** They belong to settings and users that are gone. */
async function forgetSecrets(): Promise<void> {
  for (const name of await secureStorage.keys()) await secureStorage.remove(name);
}
