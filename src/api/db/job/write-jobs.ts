import { type Id, isSetId } from '../../../core/values';
import { transaction } from '../connection';
import { saved } from '../form/saved';
import { operation, sessionProcedure } from '../operation';
import { ownCompanyID } from '../own-company';
import { type ColumnValues, insertRows, updateColumns } from '../rows/change-rows';
import { intake } from '../rows/intake';
import { emptyRow, fillColumns, isRemoved, latestOfEach } from '../rows/server-records';

/** Takes jobs as the server sends them. What was changed on the device since then gives way. */
export const update = intake(async (session, records) => {
  const defaults = emptyRow('job', {
    companyID: ownCompanyID.for(session),
    forms: '[]',
    safetyForms: '[]',
    webForms: '[]',
    value: 0,
    displayValueInApp: 1,
  });
  const latest = latestOfEach(records);
  const rows = latest
    .filter(({ deleted }) => !isRemoved(deleted))
    .map((record) => {
      const row = fillColumns(defaults, { ...record, jobID: record.id });
      const parentID = isSetId(row.parentID) ? row.parentID : row.jobID;
      // The server's id is in `jobID`; the row gets one of its own.
      return { ...row, id: null, parentID, status: 0, syncd: 1 };
    });
  await transaction(async (tx) => {
    // The new rows come first, or they might get the ids under which lists on screen know the old ones.
    const [before] = await tx.run('SELECT max("id") AS "id" FROM "job"');
    await insertRows(tx, 'job', rows);
    await tx.run(
      'DELETE FROM "job" WHERE "id" <= ? AND "jobID" IN (SELECT "value" FROM json_each(?))',
      [before?.id, JSON.stringify(latest.map(({ id }) => id))],
    );
  });
});

/** From when what the device knows of a job is, by the server's id and `performance.now()`. */
const changed = new Map<string, number>();

/** Notes that the device knows more of a job than what the server was asked for before. */
export function noteChange(jobID: unknown, time = performance.now()): void {
  changed.set(String(jobID), time);
}

/** Whether a job has changed here since then, or has gone. */
export const isChangedSince = (time: number, jobID: unknown): boolean =>
  (changed.get(String(jobID)) ?? 0) > time;

/** Sets single columns of a job by the server's id, to what the server has by now. */
export function updateEx(jobID: Id, changes: ColumnValues): Promise<void> {
  noteChange(jobID);
  return transaction((tx) => updateColumns(tx, 'job', changes, { jobID }));
}

/** The forms of a job can begin without a signal. The server knows nothing of it. */
export const setDownloaded = (jobID: Id): Promise<void> =>
  transaction((tx) => updateColumns(tx, 'job', { downloaded: 1 }, { jobID }));

/** The quote of these jobs has become an invoice, which has an id of its own. */
export const replaceQuote = sessionProcedure(
  ({ companyID }, quoteID: Id, invoiceID: Id, invoiceNumber: string): Promise<void> =>
    transaction((tx) =>
      updateColumns(tx, 'job', { invoiceID, invoiceNumber }, { invoiceID: quoteID, companyID }),
    ),
);

/** The files with which their forms begin have gone. */
export const clearDownloaded = operation(async (tx): Promise<void> => {
  await tx.run('UPDATE "job" SET "downloaded" = 0');
});

/** Gives the job of this row to a worker, or to nobody: 0. */
export const updateAssigned = operation(
  (tx, id: Id, assignedTo: Id): Promise<void> => updateColumns(tx, 'job', { assignedTo }, { id }),
);

/** Takes a finished job off the device, with the forms that were saved for it. */
export const close = operation(async (tx, jobID: Id): Promise<void> => {
  noteChange(jobID);
  await saved.deleteOfJob.transaction(tx, jobID);
  await tx.run('DELETE FROM "job" WHERE "jobID" = ?', [jobID]);
});
