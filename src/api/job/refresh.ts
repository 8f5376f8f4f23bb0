import { asyncLIB, walkAlone } from '../../core/task-runner';
import { currentSession, type Session } from '../../records/session';
import { log_error } from '../base/log-error';
import type { ServerRecord } from '../db/rows/server-records';
import { syncCommands } from '../network/catalogue/sync';
import { state as syncState } from '../sync-state/sync-state';
import { timestamp } from '../timestamp';
import { processNondownloadedForms } from './missing-answers';
import { storeJobs } from './store-job';

/** Jobs stored at one go: few enough for screens to read in between. */
const BATCH = 100;

interface Changes {
  data?: readonly ServerRecord[] | Readonly<Record<string, ServerRecord>> | null;
  syncTime: string | number;
}

/**
 * Brings the worker's jobs up to date beside any synchronisation, and tells how many have changed.
 * Rejects with false when they can't be had or kept, or when the synchronisation is cancelled.
 */
export async function syncJobs(): Promise<number> {
  const session = currentSession();
  const asked = performance.now();
  try {
    const { data, syncTime } = await changedJobs(session);
    session.signal.throwIfAborted();
    const jobs = Object.values(data ?? {});
    const areAllKept = await keep(session, jobs, asked);
    session.signal.throwIfAborted();
    processNondownloadedForms().catch(log_error);
    if (areAllKept) await timestamp.update.for(session, 'jobs', syncTime);
    return jobs.length;
  } catch {
    return Promise.reject(false);
  }
}

async function changedJobs(session: Session): Promise<Changes> {
  const { jobs: time } = await timestamp.get.for(session);
  return syncCommands.jobs.for(session, time);
}

/** Tells whether the device has all of them now. */
async function keep(
  session: Session,
  jobs: readonly ServerRecord[],
  asked: number,
): Promise<boolean> {
  const runner = new asyncLIB();
  // `sync.cancel` stops the runner that it finds here.
  syncState.async = runner;
  const batches = Array.from({ length: Math.ceil(jobs.length / BATCH) }, (_none, batch) =>
    jobs.slice(batch * BATCH, (batch + 1) * BATCH),
  );
  let areAllKept = true;
  await walkAlone(runner, 'jobs', batches, async (batch) => {
    try {
      if (!(await storeJobs(session, batch, asked))) areAllKept = false;
    } catch (error) {
      log_error(error);
      throw error;
    }
  });
  return areAllKept;
}
