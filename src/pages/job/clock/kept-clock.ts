/** Phones end apps that wait in the background, as during a long drive. Then the clock goes on from here. */

import { log_error } from '../../../api/base/log-error';
import { dataFiles } from '../../../api/file-tree/data-files';
import { readJson } from '../../../api/file-tree/json-text';
import { JOB_CLOCK } from '../../../api/file-tree/paths';
import { steadyTime } from '../../../core/steady-clock';
import { unixTime } from '../../../core/unix-time';
import { type Id, sameId } from '../../../core/values';
import { FileMissingError } from '../../../platform/files/types';
import { currentSession } from '../../../records/session';
import { type Visit, visit } from '../visit';

type Clock = Pick<Visit, 'activity' | 'startOnRouteTime'>;

interface KeptClock extends Clock {
  /** The page whose steady clock it was; that of another page tells nothing. */
  page: number;
  /** How long the activity had lasted when it was kept, and when that was on the phone's clock. */
  passed: number;
  keptAt: number;
  companyID: Id;
  userID: Id;
  jobID: Id;
}

/** After so many seconds the worker has gone home without a word: the night is no work. */
const FORGOTTEN = 12 * 3600;

export function keepClock(): void {
  const { activity, startOnRouteTime, jobID } = visit;
  if (activity === 'nothing') return;
  const { companyID, userID } = currentSession();
  const clock: KeptClock = {
    activity,
    startOnRouteTime,
    jobID,
    companyID,
    userID,
    page: performance.timeOrigin,
    passed: steadyTime() - startOnRouteTime,
    keptAt: unixTime(),
  };
  dataFiles.write(JOB_CLOCK, JSON.stringify(clock)).catch(log_error);
}

export function forgetClock(): void {
  dataFiles.removeFile(JOB_CLOCK).catch(log_error);
}

/** The worker leaves the job. A drive or a break that something came between goes on with the next visit. */
export function endClock(): void {
  if (visit.activity === 'work') forgetClock();
  visit.activity = 'nothing';
}

/** How the clock stood when the app was ended; nothing when the worker has left the job in order, or long ago. */
export async function keptClock(jobID: Id): Promise<Clock | undefined> {
  const { companyID, userID } = currentSession();
  try {
    const text = await (await dataFiles.read(JOB_CLOCK)).text();
    const kept = readJson(text) as KeptClock;
    const passed = timePassed(kept);
    const isOwn = sameId(kept.companyID, companyID) && sameId(kept.userID, userID);
    if (!isOwn || !sameId(kept.jobID, jobID) || passed > FORGOTTEN) return undefined;
    return { activity: kept.activity, startOnRouteTime: steadyTime() - passed };
  } catch (error) {
    if (!(error instanceof FileMissingError)) log_error(error);
    return undefined;
  }
}

const timePassed = ({ page, startOnRouteTime, passed, keptAt }: KeptClock): number =>
  page === performance.timeOrigin
    ? steadyTime() - startOnRouteTime
    : passed + Math.max(unixTime() - keptAt, 0);
