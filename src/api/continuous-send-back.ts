/**
 * Sends job times and status changes to the office while a worker is signed in on line. What a failed
 * send didn't bring there goes with the next round, and that begins as soon as there may be a line.
 */
import { ResumeChain } from '../core/life-cycle-chains';
import { unixTime } from '../core/unix-time';
import { isOn, isSetId } from '../core/values';
import { myNS, quillavenState } from '../namespace';
import { currentSession } from '../records/session';
import { transactionError } from './db/error-report';
import { addHistory } from './db/job/history';
import { time } from './db/job/time';
import { syncCommands, type TakenRows } from './network/catalogue/sync';

const SEND_EVERY = 30_000;
const REST_AFTER_SENDING = 5_000;
/** Seconds in which a status change may still learn where it happened. */
const POSITION_ARRIVES_WITHIN = 120;

let next: ReturnType<typeof setTimeout> | undefined;

/** One round at a time: two would tell the office the same twice. */
let isUnderWay = false;
/** A round has been asked for meanwhile. It follows. */
let isAskedFor = false;

export function beginContiniousSync(): void {
  endContiniousSync();
  next = setTimeout(continiousSyncMethod, SEND_EVERY);
}

/** Begins no further round. What is being sent still arrives, and begins the next one. */
export function endContiniousSync(): void {
  clearTimeout(next);
  window.removeEventListener('online', sendAgain);
  delete ResumeChain.continuous_send_back;
}

/** Sends what waits to be sent, now. */
export async function continiousSyncMethod(): Promise<void> {
  endContiniousSync();
  if (isUnderWay) {
    isAskedFor = true;
    return;
  }
  isUnderWay = true;
  isAskedFor = false;
  const session = currentSession();
  try {
    const geoHistory = await time.nonSynced();
    const history = await addHistory.nonSynced.for(session, unixTime() - POSITION_ARRIVES_WITHIN);
    const isNothing = Object.keys({ ...geoHistory, ...history }).length === 0;
    // After a log-out it would go to the next worker's company.
    const isHeldBack = session.signal.aborted || isOn(quillavenState.offlineMode);
    if (isNothing || isHeldBack) {
      beginContiniousSync();
      endRound();
      return;
    }
    syncCommands.sendTimeData.promise({ history, geoHistory }).then(taken, beginWithLine);
  } catch (error) {
    transactionError(error);
    endRound();
  }
}

function endRound(): void {
  isUnderWay = false;
  if (isAskedFor) void continiousSyncMethod();
}

function taken({ history, geoHistory }: TakenRows): void {
  Promise.all([
    addHistory.setSynced(Object.values(history ?? {})),
    time.setSynced(Object.values(geoHistory ?? {})),
  ])
    .catch(transactionError)
    .finally(endRound);
  setTimeout(beginContiniousSync, REST_AFTER_SENDING);
}

function beginWithLine(): void {
  isUnderWay = false;
  beginContiniousSync();
  window.addEventListener('online', sendAgain);
  ResumeChain.continuous_send_back = (state) => {
    if (state === 'resume') sendAgain();
  };
}

function sendAgain(): void {
  const isSignedIn = isSetId(myNS.session.companyID);
  if (isSignedIn && !isOn(quillavenState.offlineMode)) void continiousSyncMethod();
}
