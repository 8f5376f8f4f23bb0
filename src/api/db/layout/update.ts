import type { Transaction } from '../../../platform/database/types';
import { transaction } from '../connection';
import { transactionError } from '../error-report';
import { procedure } from '../operation';
import { quoteIdentifier } from '../rows/quote-identifier';
import { layouts, type Table } from './layouts';
import { bringToLayout } from './table-layout';

interface Step {
  /** The step is for data that is older than this version. */
  before: number;
  /** These have gained columns. */
  changed?: Table[];
  /** The rows of these mean something else by now. They come anew from the server. */
  emptied?: Table[];
  afterwards?: string;
}

const fetchAgain = (type: string): string =>
  `UPDATE "timestamps" SET "time" = 0 WHERE "type" = '${type}'`;

const steps: Step[] = [
  { before: 366, changed: ['job', 'crm_settings'], afterwards: fetchAgain('jobs') },
  { before: 324, changed: ['job', 'form'] },
  { before: 302, changed: ['user_form'] },
  { before: 278, changed: ['lead_status'] },
  { before: 270, afterwards: 'UPDATE "job" SET "downloaded" = 0' },
  { before: 260, emptied: ['lead_status'], afterwards: fetchAgain('leadStatus') },
  { before: 253, changed: ['user_form', 'user', 'job', 'form', 'resources'] },
  { before: 220, emptied: ['crm_settings'], afterwards: fetchAgain('crm') },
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
    await bringToLayout(tx, table, layouts[table]);
  }
  for (const { afterwards } of due) if (afterwards) await tx.run(afterwards);
}
