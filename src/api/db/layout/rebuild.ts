import type { Transaction } from '../../../platform/database/types';
import { DatabaseError, databaseErrorCodes } from '../../../platform/database/types';
import { transaction } from '../connection';
import { transactionError } from '../error-report';
import { procedure } from '../operation';
import { ownColumns, remakeTable } from './table-layout';
import type { Table } from './tables';

const tables: Table[] = [
  'user',
  'lead_status',
  'job_time',
  'job',
  'crm_settings',
  'user_form',
  'form',
  'resources',
];

/**
 * Makes the main tables anew with their rows. One that fails is shown to the worker and leaves the
 * others their chance; the whole succeeds only when every table did. A database that turns out to be
 * damaged begins with a new file.
 */
export const rebuild = procedure(async (): Promise<void> => {
  await transaction(refuseDamage);
  const rebuilt = tables.map((table) =>
    transaction((tx) => remakeTable(tx, table, ownColumns(table))),
  );
  for (const outcome of rebuilt) outcome.catch(transactionError);
  await Promise.allSettled(rebuilt);
  await Promise.all(rebuilt);
});

async function refuseDamage(tx: Transaction): Promise<void> {
  const [found] = await tx.run<{ integrity_check: string }>('PRAGMA integrity_check(1)');
  if (found?.integrity_check === 'ok') return;
  throw new DatabaseError(`${found?.integrity_check}`, databaseErrorCodes.damaged);
}
