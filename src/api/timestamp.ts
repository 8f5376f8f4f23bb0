import { transactionError } from './db/error-report';
import {
  noSyncTimes,
  type SyncKey,
  type SyncTimes,
  timestamp as stored,
  syncTime,
} from './db/timestamp';
import { promiseOrCallbacks } from './promise-or-callbacks';

async function get(): Promise<SyncTimes> {
  while (!timestamp.loaded) {
    const before = timestamp.times;
    const times = await stored.fetch.promise();
    // Meanwhile somebody else may have signed in, or a time may have moved.
    if (timestamp.times !== before) continue;
    timestamp.times = times;
    timestamp.loaded = true;
  }
  return timestamp.times;
}

async function update(key: SyncKey, time: unknown): Promise<void> {
  timestamp.times = { ...timestamp.times, [key]: syncTime(time) };
  await stored.update.promise(key, time);
}

async function init(): Promise<SyncTimes> {
  timestamp.loaded = false;
  timestamp.times = noSyncTimes();
  return timestamp.times;
}

/**
 * Up to when the device has the server's changes of each kind, for the worker who is signed in.
 * Who clears the database empties `times` and clears `loaded`.
 */
export const timestamp = {
  times: noSyncTimes(),
  loaded: false,
  get: promiseOrCallbacks(get, transactionError),
  /** Moves one time. */
  update: promiseOrCallbacks(update, transactionError),
  /** Forgets what is in memory: somebody else has signed in. */
  init: promiseOrCallbacks(init),
};
