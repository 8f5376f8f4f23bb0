import type { Id } from '../../core/values';
import { currentSession } from '../../records/session';
import { log_error } from '../base/log-error';
import { count } from '../db/job/workers-jobs';
import type { ServerRecord } from '../db/rows/server-records';
import { events } from '../events';
import { processNondownloadedForms } from '../job/missing-answers';
import { storeJobs } from '../job/store-job';
import { scheduler } from '../network/catalogue/scheduler';
import { NO_CONNECTION } from '../network/errors';

/** Tries again what is missing from earlier times, and counts the jobs for the main menu. */
export function showJobs(): void {
  processNondownloadedForms().catch(log_error);
  void count.promise();
}

/** Brings one job anew, for a push message. When the server refuses, the worker is told and nobody answers. */
export function get(jobID: Id): Promise<ServerRecord> {
  const session = currentSession();
  return new Promise((resolve, reject) => {
    const take = ({ data }: { data: ServerRecord }): void => {
      // It isn't for whoever has signed in since.
      if (session.signal.aborted) return;
      const { dueDateOriginal: dueDate, deliveryDateOriginal: deliveryDate } = data;
      // What a person opens stays on the device, though the reply doesn't say so.
      const record = { ...data, dueDate, deliveryDate, deleted: 0 };
      storeJobs(session, [record]).then(() => {
        events.OnJobSynced({ id: jobID });
        resolve(record);
      }, reject);
    };
    const isSent = scheduler.getJobDetails('job', jobID, take, undefined, false);
    if (!isSent) reject(new Error(NO_CONNECTION));
  });
}
