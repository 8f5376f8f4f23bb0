import { type Id, isOn } from '../../core/values';
import { quillavenState } from '../../namespace';
import { currentSession } from '../../records/session';
import { log_error } from '../base/log-error';
import { count } from '../db/job/workers-jobs';
import type { ServerRecord } from '../db/rows/server-records';
import { events } from '../events';
import { processNondownloadedForms } from '../job/missing-answers';
import { storeJobs } from '../job/store-job';
import { diaryAlert } from '../network/catalogue/notices';
import { schedulerCommands } from '../network/catalogue/scheduler';
import { isOfLine, NO_CONNECTION } from '../network/errors';

/** Tries again what is missing from earlier times, and counts the jobs for the main menu. */
export function showJobs(): void {
  processNondownloadedForms().catch(log_error);
  void count.promise();
}

/**
 * Brings one job anew, for a push message. When the server refuses, the worker is told and nothing
 * follows.
 */
export async function get(jobID: Id): Promise<ServerRecord> {
  const session = currentSession();
  const asked = performance.now();
  if (isOn(quillavenState.offlineMode)) throw new Error(NO_CONNECTION);
  const reply = await schedulerCommands.getJobDetails
    .promise('job', jobID, false)
    .catch((failure) => void (isOfLine(failure) || diaryAlert(failure)));
  // The job isn't for whoever has signed in since.
  if (!reply || session.signal.aborted) return new Promise(() => {});
  const { data } = reply;
  const { dueDateOriginal: dueDate, deliveryDateOriginal: deliveryDate } = data;
  // What a person opens stays on the device, though the reply doesn't say so.
  const record = { ...data, dueDate, deliveryDate, deleted: 0 };
  await storeJobs(session, [record], asked);
  events.OnJobSynced({ id: jobID });
  return record;
}
