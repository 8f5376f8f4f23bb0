import { unixTime } from '../core/unix-time';
/**
 * Sends job times and status changes to the office while a worker is signed in on line. A failed
 * send ends the round; the next sign-in, job start, job end or status change begins it again.
 */
import { transactionError } from './db/error-report';
import { addHistory } from './db/job/history';
import { time } from './db/job/time';
import { sync, type TakenRows } from './network/catalogue/sync';

const SEND_EVERY = 30_000;
const REST_AFTER_SENDING = 5_000;
/** Seconds in which a status change may still learn where it happened. */
const POSITION_ARRIVES_WITHIN = 120;

let next: ReturnType<typeof setTimeout> | undefined;

export function beginContiniousSync(): void {
  clearTimeout(next);
  next = setTimeout(continiousSyncMethod, SEND_EVERY);
}

/** What is on its way meanwhile still arrives, and goes on to the next round. */
export function endContiniousSync(): void {
  clearTimeout(next);
}

/** Sends what waits to be sent, now. */
export async function continiousSyncMethod(): Promise<void> {
  endContiniousSync();
  try {
    const geoHistory = await time.nonSynced();
    const now = unixTime();
    const history = await addHistory.nonSynced(now - POSITION_ARRIVES_WITHIN);
    const isNothing = Object.keys({ ...geoHistory, ...history }).length === 0;
    if (isNothing) beginContiniousSync();
    else sync.sendTimeData({ history, geoHistory }, taken);
  } catch (error) {
    transactionError(error);
  }
}

function taken({ history, geoHistory }: TakenRows): void {
  Promise.all([
    addHistory.setSynced(Object.values(history ?? {})),
    time.setSynced(Object.values(geoHistory ?? {})),
  ]).catch(transactionError);
  setTimeout(beginContiniousSync, REST_AFTER_SENDING);
}
