import { COMPLETED, isOpenTo } from '../../api/db/job/job-row';
import type { ServerRecord } from '../../api/db/rows/server-records';
import { storeJob } from '../../api/job/store-job';
import { jobCommands } from '../../api/network/catalogue/jobs';
import { diaryAlert } from '../../api/network/catalogue/notices';
import { schedulerCommands } from '../../api/network/catalogue/scheduler';
import type { Failure } from '../../api/network/gateway';
import type { Id } from '../../core/values';
import { pages } from '../../page-kit';
import { currentSession, type Session } from '../../records/session';
import { openRow, type Source } from './open-row';
import { jobs, readList } from './state';

const notAssigned = (jobID: Id): string =>
  `Job ID #${jobID} is not assigned to you, please have this job re-assigned to you, resync and then try this action again.`;

const assignedToAnother = ({ assignedToUserName, assignedTo }: ServerRecord, userID: Id): string =>
  `Job is assigned to ${assignedToUserName} (User ID #${assignedTo}).\nYour User ID is #${userID}`;

const NOT_SYNCED =
  'Job has not been synced to device, please try re-sync. If syncing fails, please try to completely close the Quillaven app first and wait for the sync to finish.';

/**
 * Opens a job by its id on the server, unless people go elsewhere while it is looked for. Rejects with
 * what they are to be told, if anything.
 */
export async function openJob(jobID: Id, source: Source = 'joblist'): Promise<void> {
  const session = currentSession();
  const navigation = pages.beginNavigation();
  /** Shows the job if the device lists it for the worker. */
  const isDone = async (): Promise<boolean> => {
    await readList();
    if (navigation.aborted) return true;
    const row = jobs.list[jobs.jobIDToList[jobID] ?? ''];
    if (row) await openRow(row, source);
    return row !== undefined;
  };
  if (await isDone()) return;
  await storeJob.for(session, await fetchJob(session, jobID));
  if (await isDone()) return;
  await storeJob.for(session, await fetchDetails(session, jobID));
  if (!(await isDone())) return Promise.reject(NOT_SYNCED);
}

/** The job from the server, unless somebody else has to do it. */
async function fetchJob(session: Session, jobID: Id): Promise<ServerRecord> {
  const { job } = await jobCommands.fetchJobAsync
    .for(session, jobID)
    .catch(() => ({ job: undefined }));
  if (!job) return Promise.reject(notAssigned(jobID));
  if (Number(job.status) === COMPLETED || isOpenTo(session.userID, job)) return job;
  return Promise.reject(assignedToAnother(job, session.userID));
}

/** The job as the diary knows it. */
async function fetchDetails(session: Session, jobID: Id): Promise<ServerRecord> {
  const { data } = await schedulerCommands.getJobDetails
    .for(session, 'job', jobID)
    .catch((failure: Failure) => {
      diaryAlert(failure);
      return Promise.reject('');
    });
  const { dueDateOriginal: dueDate, deliveryDateOriginal: deliveryDate } = data;
  return { ...data, dueDate, deliveryDate, deleted: 0 };
}
