import type { Id } from '../../core/values';
import { forSession, type Session } from '../../records/session';
import { isOpenTo } from '../db/job/job-row';
import { isChangedSince, noteChange, update } from '../db/job/write-jobs';
import { isRemoved, type ServerRecord } from '../db/rows/server-records';
import { formsOf } from './job-forms';
import { queueAnswers } from './missing-answers';

/**
 * Keeps jobs as the company server sends them; one that doesn't say `deleted` "0" goes. What the forms
 * of the worker's jobs begin with follows: the next signal may be far away.
 *
 * Jobs that have changed on the device since the server was `asked`, by `performance.now()`, stay as they
 * are. Then it tells false: the server has to be asked for them again.
 */
export async function storeJobs(
  session: Session,
  records: readonly ServerRecord[],
  asked = performance.now(),
): Promise<boolean> {
  const jobs = records.filter(({ id }) => !isChangedSince(asked, id));
  const areAll = jobs.length === records.length;
  for (const { id } of jobs) noteChange(id, asked);
  await update.all(session, jobs.map(asRow));
  if (session.signal.aborted) return areAll;
  for (const job of jobs) {
    if (isRemoved(job.deleted) || !isOpenTo(session.userID, job)) continue;
    // Whatever fails now is caught up on later.
    void queueAnswers(job.id as Id, String(job.title ?? ''), formsOf(job, job.webForms));
  }
  return areAll;
}

/** Keeps a job as the answer to a command has it. */
export const storeJob = forSession(async (session, record: ServerRecord): Promise<void> => {
  await storeJobs(session, [record]);
});

/**
 * Lists and records are stored as JSON text. What the server leaves open gets the store's default, and
 * a job without forms can be done as it comes.
 */
function asRow(record: ServerRecord): ServerRecord {
  const filled = Object.entries(record).filter(([, value]) => value !== null);
  const texts = filled.map(([name, value]) => [
    name,
    typeof value === 'object' ? JSON.stringify(value) : value,
  ]);
  const downloaded = record.downloaded || (formsOf(record).length === 0 ? 1 : 0);
  return { ...Object.fromEntries(texts), downloaded };
}
