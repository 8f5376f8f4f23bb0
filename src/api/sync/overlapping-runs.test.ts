/*
 * Starts runs that overlap, or changes the session under them, and checks what is asked, stored
 * and told. Most tests hold back a reply of the company, wait until its request has been counted,
 * interfere, and then release it, which fixes the order of events. Locks, listeners and `inSync`
 * belong to the one `sync` object, so overlapping runs meet there.
 */
import { expect, test, vi } from 'vitest';
import { myNS } from '../../namespace';
import { beginSession } from '../../records/session';
import { fastClock } from '../../testing/fast-clock';
import {
  company,
  count,
  ending,
  finished,
  run,
  syncInEachTest,
  timesAsked,
} from '../../testing/sync-runs';
import { api } from '..';
import { promiseExecuteQuery } from '../db/connection';
import { logOut } from '../network/log-out';

const { sync, timestamp } = api;
const { eventTypes } = sync;

syncInEachTest();

// The second run replaces the first as the current one. While it is current, the first ends
// silently.
test('of runs that overlap each does its work, and the last one tells of the end', async () => {
  const ends = vi.fn();
  sync.attachListener(eventTypes.FINISHED, ends);
  void sync.perform(['jobType']);
  // `toString` is a name that every object inherits, so it would pass a lookup with `in`. Only the
  // types' own names count.
  void sync.perform(['leadStatus', 'nonsense', 'toString']);
  expect(await ending()).toEqual(finished);
  await vi.advanceTimersByTimeAsync(5000);
  expect(ends).toHaveBeenCalledOnce();
  expect([await count('job_type'), await count('lead_status')]).not.toContain(0);

  // A list of unknown names gives a run without types, which finishes. Only an empty list stands
  // for all.
  expect(await run(['nonsense'])).toEqual(finished);
  await run(['resource_cat', 'jobType']);
  const asked = (await company.requests('sync')).map(({ post }) => post);
  expect(asked.toSorted()).toEqual(['jobType', 'jobType', 'leadStatus', 'resourceCategory']);

  sync.inSync = true;
  await sync.init();
  expect(await company.requests('sync', 'checkV2')).toEqual([]);
});

test('after a short run between two types of a longer one, the next synchronisation can begin', async () => {
  await company.reply('sync', 'leadStatus', { held: true });
  void sync.perform(['leadStatus', 'resource_cat']);
  await vi.waitFor(async () => expect(await timesAsked('leadStatus')).toHaveLength(1));
  // Keeps the longer run in the rest between its two types while the short one comes and goes.
  fastClock.stop();
  await company.release();
  // A run also waits for types that others have locked. Were leadStatus still locked, the short
  // run would look again only after a second, and the clock stands still.
  await vi.waitUntil(() => sync.lock.leadStatus === 0);
  expect(await run(['nonsense'])).toEqual(finished);
  fastClock.goOn();
  await vi.waitFor(async () => expect(await timesAsked('resourceCategory')).toHaveLength(1));
  await vi.waitFor(() => expect(sync.inSync).toBe(false));
});

test('a job that changes here while jobs are brought is asked for again', async () => {
  await run(['jobs']);
  const before = (await timestamp.get()).jobs;
  const data = [{ id: 2101, title: 'Old title', assignedTo: 31, deleted: '0' }];
  await company.reply('sync', 'jobV9', { body: { data, syncTime: before + 9 }, held: true });
  const bringing = run(['jobs']);
  await vi.waitFor(async () => expect(await timesAsked('jobV9')).toHaveLength(2));
  // This change comes after the request but before its reply, so the reply's title is already out
  // of date.
  await api.db.job.updateEx(2101, { title: 'New title' });
  await company.release();
  await bringing;
  expect(await api.db.job.load.promise(2101)).toMatchObject({ title: 'New title' });
  // The time stays at `before` instead of moving to the reply's `before + 9`, so the next run asks
  // for the same changes again.
  expect((await timestamp.get()).jobs).toBe(before);
});

test('a run ends as soon as its last type has come', async () => {
  const ended = vi.fn();
  await company.reply('sync', 'resourceCategory', { held: true });
  void run(['resource_cat']).then(ended);
  await vi.waitFor(async () => expect(await timesAsked('resourceCategory')).toHaveLength(1));
  // By now it has been looking for the end at long intervals.
  await vi.advanceTimersByTimeAsync(1100);
  fastClock.stop();
  await company.release();
  await vi.waitUntil(() => sync.lock.resource_cat === 0);
  // Releasing the type replaces the wait of up to 1000 ms with a timer without delay, so one
  // millisecond is enough.
  await vi.advanceTimersByTimeAsync(1);
  expect(ended).toHaveBeenCalledExactlyOnceWith(finished);
});

test('whoever asks twice gets one synchronisation', async () => {
  const end = ending();
  await Promise.all([sync.init(), sync.init()]);
  expect(await end).toEqual(finished);
  // Both calls send their check, but only one run follows, as the single request for forms shows.
  expect(await timesAsked('checkV2')).toHaveLength(2);
  expect(await timesAsked('formV8')).toHaveLength(1);
});

test('a short run that begins during the check leaves the whole synchronisation its work', async () => {
  await company.reply('sync', 'checkV2', { held: true });
  await company.reply('sync', 'jobType', { held: true });
  const end = ending();
  void sync.init();
  await vi.waitFor(async () => expect(await timesAsked('checkV2')).toHaveLength(1));
  // This run brings jobType alone. `hasBegunSince` wants every type of the list to have a newer
  // run, so the whole synchronisation still goes ahead and asks for jobType a second time.
  void sync.perform(['jobType']);
  await company.release('sync', 'checkV2');
  await vi.waitFor(async () => expect(await timesAsked('formV8')).toHaveLength(1));
  await company.release();
  expect(await end).toEqual(finished);
  expect(await timesAsked('formV8')).toHaveLength(1);
  expect(await timesAsked('jobType')).toHaveLength(2);
});

test('what a check brings stays with the company that asked, whoever signs in meanwhile', async () => {
  await company.reply('sync', 'checkV2', { body: { crm: { lastModified: 77 } } });
  const { update } = api.db.crm.settings;
  const store = update.for;
  // Stores the settings first and then signs in company 99, so the change falls between storing
  // the data and noting its time.
  vi.spyOn(update, 'for').mockImplementation(async (session, settings) => {
    await store(session, settings);
    beginSession();
    Object.assign(myNS.session, { companyID: 99, userID: 5 });
  });
  await sync.init(['resource_cat']);
  const times = (): Promise<unknown> =>
    promiseExecuteQuery(`SELECT "companyID", "time" FROM "timestamps" WHERE "type" = 'crm'`);
  await vi.waitFor(async () => expect(await times()).toEqual([{ companyID: 4120, time: '77' }]));
  // Read as company 99, which has no time of its own for these settings.
  expect((await timestamp.get()).crm).toBe(0);
});

test('what arrives after a log-out is not stored, and holds up nobody', async () => {
  await company.reply('sync', 'leadStatus', { held: true });
  const end = run(['leadStatus']);
  await vi.waitFor(async () => expect(await timesAsked('leadStatus')).toHaveLength(1));
  logOut();
  expect(sync.inSync).toBe(false);
  await company.release();
  // Logging out only stops the run. Its end is told once the held reply arrives and the run tries
  // to go on.
  expect(await end).toEqual(['CANCELLED', { timeout: false, sub: 'leadStatus' }]);
  expect([await count('pipeline'), await count('lead_status'), await count('timestamps')]).toEqual([
    0, 0, 0,
  ]);
});

test('a run ends without a word to those who listen for the next one', async () => {
  await company.reply('sync', 'leadStatus', { held: true });
  void sync.perform(['leadStatus']);
  await vi.waitFor(async () => expect(await timesAsked('leadStatus')).toHaveLength(1));
  logOut();
  // Puts a new object in `sync.events`. The run still has the old one, and by that difference
  // `tellEnd` knows that these listeners aren't its own.
  sync.clean();
  const hear = vi.fn();
  sync.attachListener(eventTypes.CANCELLED, hear);
  await company.release();
  await vi.waitUntil(() => sync.lock.leadStatus === 0);
  expect(hear).not.toHaveBeenCalled();
  // The late end mustn't call `clean` either, or the new listener would be gone before its run.
  expect(sync.events).toEqual({ CANCELLED: [hear] });
});
