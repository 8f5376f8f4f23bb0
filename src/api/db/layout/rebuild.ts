import { transaction } from '../connection';
import { transactionError } from '../error-report';
import { procedure } from '../operation';
import { layouts, type Table } from './layouts';
import { remakeTable } from './table-layout';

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
 * others their chance; the whole succeeds only when every table did.
 */
export const rebuild = procedure(async (): Promise<void> => {
  const rebuilt = tables.map((table) =>
    transaction((tx) => remakeTable(tx, table, layouts[table])),
  );
  for (const outcome of rebuilt) outcome.catch(transactionError);
  await Promise.allSettled(rebuilt);
  await Promise.all(rebuilt);
});
