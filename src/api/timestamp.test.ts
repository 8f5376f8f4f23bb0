/*
 * Checks whose server times are read and moved as workers sign in and out, in memory and in the
 * database. The tests share one database and depend on their order: the second expects the 500 and
 * 700 that the first stored.
 */
import { afterAll, beforeAll, expect, test } from 'vitest';
import { myNS } from '../namespace';
import { beginSession, currentSession, type Session } from '../records/session';
import { freshDevice } from '../testing/device';
import { close, promiseExecuteQuery } from './db/connection';
import { timestamp } from './timestamp';

beforeAll(freshDevice);
afterAll(close);

/**
 * Begins a new session even for the same worker, so the next read comes from the database instead
 * of memory.
 */
function signIn(userID: number, companyID = 5): Session {
  beginSession();
  Object.assign(myNS.session, { userID, companyID });
  return currentSession();
}

const none = {
  forms: 0,
  jobs: 0,
  crm: 0,
  resources: 0,
  tables: 0,
  leadStatus: 0,
  resource_cat: 0,
  jobType: 0,
  compliance: 0,
};

test('colleagues share the times of the company, each has their own for jobs and workflows', async () => {
  signIn(31);
  expect(await timestamp.get()).toEqual(none);
  await timestamp.update('jobs', 400);
  await timestamp.update('jobs', 500);
  await timestamp.update('compliance', '600');
  await timestamp.update('crm', '700');
  await timestamp.update('leadStatus', 800);
  await timestamp.update('forms', undefined);
  const times = { ...none, jobs: 500, compliance: 600, crm: 700, leadStatus: 800 };
  expect(await timestamp.get()).toEqual(times);
  // One row for each key: the second time for jobs replaced the first, and forms has a row
  // although its undefined time counts as 0.
  expect(await promiseExecuteQuery('SELECT * FROM "timestamps"')).toHaveLength(5);

  signIn(32);
  expect(await timestamp.get()).toEqual({ ...none, crm: 700, leadStatus: 800 });
  signIn(33, 6);
  expect(await timestamp.get()).toEqual(none);
  signIn(31);
  expect(await timestamp.get()).toEqual(times);
});

test('work that goes on after a log-out reads and moves the times of those who began it', async () => {
  const former = signIn(31);
  // Not awaited, so that the next worker signs in while the read is under way.
  const late = timestamp.get();
  signIn(32);
  expect(await late).toMatchObject({ jobs: 500, crm: 700 });
  expect(await timestamp.get()).toMatchObject({ jobs: 0, crm: 700 });

  // The former session has ended, so this reaches the database but not the memory of worker 32.
  await timestamp.update.for(former, 'jobs', 900);
  expect(await timestamp.get()).toMatchObject({ jobs: 0 });
  expect(await timestamp.get.for(former)).toMatchObject({ jobs: 900 });
  signIn(31);
  expect(await timestamp.get()).toMatchObject({ jobs: 900 });
});
