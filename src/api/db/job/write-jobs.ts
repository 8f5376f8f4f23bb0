import { isSetId } from '../../../core/values';
import type { Parameter, Transaction } from '../../../platform/database/types';
import { transaction } from '../connection';
import { saved } from '../form/saved';
import { operation } from '../operation';
import { ownCompanyID } from '../own-company';
import { fillColumns, insertRows, isRemoved, type ServerRecord } from '../server-records';
import { updateColumns } from '../update-columns';
import { emptyJob } from './job-row';

type Id = string | number;

/** Takes jobs as the server sends them. What was changed on the device since then gives way. */
export async function writeJobs(tx: Transaction, records: readonly ServerRecord[]): Promise<void> {
  const defaults = { ...emptyJob, companyID: ownCompanyID() };
  // Of two records for one job the later holds.
  const latest = new Map(records.map((record) => [String(record.id), record]));
  const rows = [...latest.values()]
    .filter(({ deleted }) => !isRemoved(deleted))
    .map((record) => {
      const row = fillColumns(defaults, { ...record, jobID: record.id });
      return { ...row, parentID: isSetId(row.parentID) ? row.parentID : row.jobID, syncd: 1 };
    });
  // The new rows come first, or they might get the ids under which lists on screen know the old ones.
  const [before] = await tx.run('SELECT max("id") AS "id" FROM "job"');
  await insertRows(tx, 'job', rows);
  await tx.run(
    'DELETE FROM "job" WHERE "id" <= ? AND "jobID" IN (SELECT "value" FROM json_each(?))',
    [before?.id, JSON.stringify([...latest.keys()])],
  );
}

export const update = operation(async (tx, record: ServerRecord): Promise<ServerRecord> => {
  await writeJobs(tx, [record]);
  return record;
});

/** Sets single columns of a job by the server's id. */
export const updateEx = (jobID: Id, changes: Readonly<Record<string, Parameter>>): Promise<void> =>
  transaction((tx) => updateColumns(tx, 'job', changes, { jobID }));

/** Gives the job of this row to a worker, or to nobody: 0. */
export const updateAssigned = operation(
  (tx, id: Id, assignedTo: Id): Promise<void> => updateColumns(tx, 'job', { assignedTo }, { id }),
);

/** Takes a finished job off the device, with the forms that were saved for it. */
export const close = operation(async (tx, jobID: Id): Promise<void> => {
  await saved.deleteOfJob.transaction(tx, jobID);
  await tx.run('DELETE FROM "job" WHERE "jobID" = ?', [jobID]);
});
