/*
 * Checks that a saved session record replaces the one before and can be loaded once, and that a
 * log note is stored with the ids of the current session.
 */
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { myNS } from '../../namespace';
import { freshDevice } from '../../testing/device';
import { close, promiseExecuteQuery } from './connection';
import { session } from './session';

beforeAll(freshDevice);
afterAll(close);

test('a kept record is handed back once', async () => {
  await promiseExecuteQuery('CREATE TABLE "session" ("data" TEXT)');
  await session.save.promise({ userID: 1 });
  await session.save.promise({ userID: 2 });
  expect(await session.load.promise()).toEqual({ userID: 2 });
  // Loading deletes the row, so the second load finds nothing.
  expect(await session.load.promise()).toEqual({});
});

test('a log note carries the session and the time in seconds', async () => {
  Object.assign(myNS.session, { userID: 3, companyID: 12 });
  // The 900 milliseconds show that the time is cut to whole seconds: rounding would give
  // 1709649001.
  vi.setSystemTime('2024-03-05T14:30:00.900Z');
  session.addLog.query('signed in');
  vi.useRealTimers();
  expect(await promiseExecuteQuery('SELECT * FROM "logs"')).toEqual([
    { id: 1, userID: 3, companyID: 12, date: 1709649000, note: 'signed in', synced: null },
  ]);
});
