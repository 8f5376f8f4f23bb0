import { forSession, type Session } from '../records/session';
import { promiseOrCallbacks } from './base/callbacks';
import { transactionError } from './db/error-report';
import {
  noSyncTimes,
  type SyncKey,
  type SyncTimes,
  timestamp as stored,
  syncTime,
} from './db/timestamp';

/** Whose times are in memory. */
let owner: AbortSignal | undefined;

/** Memory is for whoever is signed in. Tells whether that is the session's worker. */
function hasMemory({ signal }: Session): boolean {
  if (signal.aborted) return false;
  if (owner !== signal) void init();
  owner = signal;
  return true;
}

const get = forSession(async (session): Promise<SyncTimes> => {
  if (hasMemory(session) && timestamp.loaded) return timestamp.times;
  const before = timestamp.times;
  const times = await stored.fetch.for(session);
  // One of the times may have moved while they were read.
  if (hasMemory(session) && timestamp.times === before)
    Object.assign(timestamp, { times, loaded: true });
  return times;
});

const update = forSession(async (session, key: SyncKey, time: unknown): Promise<void> => {
  if (hasMemory(session)) timestamp.times = { ...timestamp.times, [key]: syncTime(time) };
  await stored.update.for(session, key, time);
});

async function init(): Promise<SyncTimes> {
  timestamp.loaded = false;
  timestamp.times = noSyncTimes();
  return timestamp.times;
}

window.addEventListener('database.begunAnew', () => void init());

/**
 * Up to when the device has the server's changes of each kind, for the worker who is signed in.
 */
export const timestamp = {
  times: noSyncTimes(),
  loaded: false,
  get: Object.assign(promiseOrCallbacks(get, transactionError), { for: get.for }),
  /** Moves one time. */
  update: Object.assign(promiseOrCallbacks(update, transactionError), { for: update.for }),
  /** Forgets what is in memory: somebody else has signed in. */
  init: promiseOrCallbacks(init),
};
