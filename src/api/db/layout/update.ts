import type { Transaction } from '../../../platform/database/types';
import { transaction } from '../connection';
import { transactionError } from '../error-report';
import { procedure } from '../operation';
import { quoteIdentifier } from '../rows/quote-identifier';
import { fetchAgain } from './schema';
import { bringToLayout, ownColumns } from './table-layout';
import type { Table } from './tables';

interface Step {
  /** The step is for data that is older than this version. */
  before: number;
  /** The columns of these hold another type by now. */
  changed?: Table[];
  /** The rows of these mean something else by now. They come anew from the server. */
  emptied?: Table[];
  /** The next synchronisation brings the rows of this one anew. */
  fetched?: Table;
  afterwards?: string;
}

/** New columns need no step: each start adds them. */
const steps: Step[] = [
  { before: 366, changed: ['job', 'crm_settings'], fetched: 'job' },
  { before: 324, changed: ['job', 'form'] },
  { before: 302, changed: ['user_form'] },
  { before: 278, changed: ['lead_status'] },
  { before: 270, afterwards: 'UPDATE "job" SET "downloaded" = 0' },
  { before: 260, emptied: ['lead_status'], fetched: 'lead_status' },
  { before: 253, changed: ['user_form', 'user', 'job', 'form', 'resources'] },
  { before: 220, emptied: ['crm_settings'], fetched: 'crm_settings' },
  { before: 214, changed: ['job_time'] },
];

/**
 * Brings the data of an older build up to date, all of it or nothing. Tells whether it succeeded;
 * a failure is shown to the worker, and the same steps are due at the next start.
 */
export const update = procedure(async (storedVersion: number): Promise<boolean> => {
  const due = steps.filter(({ before }) => storedVersion < before);
  try {
    await transaction((tx) => take(tx, due));
    return true;
  } catch (error) {
    transactionError(error);
    return false;
  }
});

async function take(tx: Transaction, due: Step[]): Promise<void> {
  const emptied = due.flatMap((step) => step.emptied ?? []);
  const changed = due.flatMap((step) => step.changed ?? []);
  for (const table of emptied) await tx.run(`DROP TABLE IF EXISTS ${quoteIdentifier(table)}`);
  for (const table of new Set([...emptied, ...changed])) {
    await bringToLayout(tx, table, ownColumns(table));
  }
  for (const { fetched, afterwards } of due) {
    if (fetched) await fetchAgain(tx, fetched);
    if (afterwards) await tx.run(afterwards);
  }
}
