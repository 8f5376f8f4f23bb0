import { isSetId } from '../../../core/values';
import type { Parameter } from '../../../platform/database/types';
import { transaction } from '../connection';
import { saved } from '../form/saved';
import { operation } from '../operation';
import { ownCompanyID } from '../own-company';
import { fillColumns, insertRow, isRemoved, type ServerRecord } from '../server-records';
import { updateColumns } from '../update-columns';
import { emptyJob } from './job-row';

type Id = string | number;

/** Takes a job as the server sends it. What was changed on the device since then gives way. */
export const update = operation(async (tx, record: ServerRecord): Promise<ServerRecord> => {
  const defaults = { ...emptyJob, companyID: ownCompanyID() };
  const row = fillColumns(defaults, { ...record, jobID: record.id });
  const parentID = isSetId(row.parentID) ? row.parentID : row.jobID;
  // The new row comes first, or it might get the id under which lists on screen know the old one.
  const id = isRemoved(record.deleted)
    ? null
    : await insertRow(tx, 'job', { ...row, parentID, syncd: 1 });
  await tx.run('DELETE FROM "job" WHERE "jobID" = ? AND "id" IS NOT ?', [row.jobID, id]);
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
