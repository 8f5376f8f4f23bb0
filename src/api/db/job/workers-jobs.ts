import { type Id, isOn } from '../../../core/values';
import { myNS } from '../../../namespace';
import type { Parameter } from '../../../platform/database/types';
import { forSession, type Session } from '../../../records/session';
import { promiseExecuteQuery } from '../connection';
import { sessionProcedure } from '../operation';
import { ANYONE, type Job } from './job-row';

declare global {
  interface WindowEventMap {
    /** The worker's jobs have been counted anew. */
    'api.db.job.count': CustomEvent<{ count: number }>;
  }
}

/** The worker's own jobs and those that are open to anyone. */
export const workersJobs = `"job"."companyID" = ? AND "job"."assignedTo" IN (?, ${ANYONE})`;
export const worker = ({ companyID, userID }: Session): Parameter[] => [companyID, userID];

/** When each of the worker's jobs was last changed on the server. */
export const ids = sessionProcedure(async (session): Promise<Record<string, number>> => {
  const rows = await promiseExecuteQuery<{ jobID: number; dateModified: number }>(
    `SELECT "jobID", "dateModified" FROM "job" WHERE ${workersJobs}`,
    worker(session),
  );
  return Object.fromEntries(rows.map(({ jobID, dateModified }) => [jobID, dateModified]));
});

/** Counts the worker's jobs for the main menu and tells it. Jobs that can't be counted are none. */
export const count = sessionProcedure(async ({ companyID, userID }): Promise<number> => {
  const alsoOf = isOn(myNS.settings.showTaxiInAll) ? ANYONE : userID;
  const [counted] = await promiseExecuteQuery<{ count: number }>(
    'SELECT count(*) AS "count" FROM "job" WHERE "companyID" = ? AND "assignedTo" IN (?, ?)',
    [companyID, userID, alsoOf],
  ).catch(() => []);
  if (!counted) return 0;
  window.dispatchEvent(new CustomEvent('api.db.job.count', { detail: counted }));
  return counted.count;
});

export type PendingJob = Pick<
  Job,
  'id' | 'jobID' | 'downloaded' | 'title' | 'forms' | 'safetyForms' | 'webForms'
>;

/** The jobs whose forms' first answers are still to be fetched, the most urgent first. */
export const getNonDownloadedItems = forSession(
  (session, limit?: number): Promise<PendingJob[]> =>
    promiseExecuteQuery(
      `SELECT "id", "jobID", "downloaded", "title", "forms", "safetyForms", "webForms" FROM "job"
     WHERE ${workersJobs} AND "downloaded" = 0 ORDER BY "dueDate" LIMIT ?`,
      [...worker(session), limit ?? -1],
    ),
);

/** Which forms a job has, by the server's id. */
export async function formLists(
  jobID: Id,
): Promise<Pick<Job, 'id' | 'jobID' | 'forms' | 'safetyForms'> | undefined> {
  const [job] = await promiseExecuteQuery<Pick<Job, 'id' | 'jobID' | 'forms' | 'safetyForms'>>(
    'SELECT "id", "jobID", "forms", "safetyForms" FROM "job" WHERE "jobID" = ?',
    [jobID],
  );
  return job;
}
