/*
 * Drives the rounds that bring recorded times and status changes to the office. A test writes rows
 * to the device's database, starts a round by hand, by an event or by the faked clock, and then
 * compares what the sample company received with the rows still marked as unsynced. The device,
 * the database connection and the two spies are shared by all tests, so the clean-up after each
 * one matters.
 */
import { afterAll, afterEach, beforeEach, expect, test, vi } from 'vitest';
import { quillavenResume } from '../core/life-cycle-chains';
import { myNS, quillavenState } from '../namespace';
import { beginSession } from '../records/session';
import { sampleCompany, type TestCompany } from '../testing/company';
import { freshDevice } from '../testing/device';
import { api } from '.';
import {
  beginContiniousSync,
  continiousSyncMethod,
  endContiniousSync,
} from './continuous-send-back';
import { close, promiseExecuteQuery } from './db/connection';
import { syncCommands } from './network/catalogue/sync';

freshDevice();
const { addHistory, time } = api.db.job;
/**
 * The spies let the real methods run. A round that gets as far as reading the database shows in
 * the first; the second keeps the promise of each send, for tests that wait for its failure.
 */
const round = vi.spyOn(time, 'nonSynced');
const send = vi.spyOn(syncCommands.sendTimeData, 'promise');
let company: TestCompany;

beforeEach(async () => {
  company = await sampleCompany();
  Object.assign(myNS.session, { companyID: 4120, userID: 31 });
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
});

afterEach(async () => {
  // Comes before the return to real timers, because the pending round was set on the fake clock.
  // Further down, mockClear forgets the calls but keeps the spies; restoring them would leave
  // round and send watching nothing.
  endContiniousSync();
  vi.useRealTimers();
  round.mockClear();
  send.mockClear();
  quillavenState.offlineMode = false;
  await promiseExecuteQuery('DELETE FROM "job_time"');
  await promiseExecuteQuery('DELETE FROM "job_history"');
});

afterAll(close);

async function record(times: number): Promise<void> {
  for (let start = 1; start <= times; start++) {
    await time.add.promise(2101, start, start + 60, 'drive', '', '', '', '', '', '', '');
  }
}

/** How many times and status changes each send has brought to the office. */
async function sent(): Promise<[times: number, changes: number][]> {
  const requests = await company.requests('sync', 'timeData');
  return requests.map(({ fields }) => {
    const { geoHistory, history } = JSON.parse(String(fields.payload));
    return [Object.keys(geoHistory).length, Object.keys(history).length];
  });
}

const waiting = async (): Promise<number> =>
  (await promiseExecuteQuery('SELECT "id" FROM "job_time" WHERE "synced" = 0')).length;

/**
 * Taken before beforeEach fakes setTimeout: on the faked one, until() would wait for a clock that
 * nobody advances.
 */
const realTimeout = setTimeout;
async function until(isSo: () => Promise<boolean>): Promise<void> {
  while (!(await isSo())) await new Promise((resolve) => realTimeout(resolve, 5));
}

/** Lets the clock run up to a round and checks that none comes sooner. */
function runTo(milliseconds: number): void {
  // For 30,000 the clock goes to 29,999 without a round, and the last millisecond brings it. The
  // count is read at once, so the timer's callback has to reach nonSynced without awaiting
  // anything first.
  const before = round.mock.calls.length;
  vi.advanceTimersByTime(milliseconds - 1);
  expect(round).toHaveBeenCalledTimes(before);
  vi.advanceTimersByTime(1);
  expect(round).toHaveBeenCalledTimes(before + 1);
}

test('a backlog leaves in batches; without one the app looks again every 30 s', async () => {
  // A batch holds 50: of 60 times the first round sends 50 and the second, 35 s later, the other
  // 10. The third finds nothing, and the wait falls back to 30 s.
  await record(60);
  beginContiniousSync();
  runTo(30_000);
  await until(async () => (await waiting()) === 10);
  runTo(35_000);
  await until(async () => (await waiting()) === 0);
  runTo(35_000);
  // The next timer is set only after the empty read has ended; advancing the clock sooner would
  // miss it.
  await until(async () => vi.getTimerCount() === 1);
  runTo(30_000);
  expect(await sent()).toEqual([
    [50, 0],
    [10, 0],
  ]);
});

test('a status change waits two minutes for its position', async () => {
  const id = await addHistory.promise(2101, 6, 'No parts', '', '');
  await addHistory.update(id, { lat: '-33.8', lng: '151.2' });
  // The position is there already, yet the change stays: its age decides. With 121 s, just over
  // two minutes, it goes.
  await continiousSyncMethod();
  expect(await sent()).toEqual([]);

  const date = Math.floor(Date.now() / 1000) - 121;
  await addHistory.update(id, { date });
  myNS.session.companyID = 9;
  // Old enough to leave, but recorded under company 9, so it must not appear in the payload for
  // 4120.
  await addHistory.update(await addHistory.promise(2101, 3, 'Of others', '', ''), { date });
  myNS.session.companyID = 4120;
  await continiousSyncMethod();
  await until(async () => (await sent()).length === 1);

  const [request] = await company.requests('sync', 'timeData');
  const event = { id, companyID: 4120, userID: 31, jobID: 2101, date, status: 6, note: 'No parts' };
  expect(JSON.parse(String(request?.fields.payload))).toEqual({
    history: { [`_${id}`]: { ...event, lat: '-33.8', lng: '151.2' } },
    geoHistory: {},
  });
});

test('a status change from before the clock was set back goes out all the same', async () => {
  const id = await addHistory.promise(2101, 6, 'No parts', '', '');
  // A day ahead of the clock. A bare test for an age of two minutes would hold this change back
  // for over a day.
  await addHistory.update(id, { date: Math.floor(Date.now() / 1000) + 86_400 });
  await continiousSyncMethod();
  await until(async () => (await sent()).length === 1);
  expect(await sent()).toEqual([[0, 1]]);
});

test('what was read for one worker is not sent by the next', async () => {
  await record(1);
  const reading = continiousSyncMethod();
  // The session changes while the read is still under way. The row must stay unsynced, and the
  // next round must still be scheduled.
  beginSession();
  await reading;
  expect([await sent(), await waiting(), vi.getTimerCount()]).toEqual([[], 1, 1]);
});

test.each([
  ['refused', { error: 'Closed for today.' }],
  ['lost in a proxy', { status: 502, html: '<h1>Bad gateway</h1>' }],
])('a send that is %s is made up for by the usual clock', async (_, reply) => {
  await record(2);
  await company.reply('sync', 'timeData', reply);
  await continiousSyncMethod();
  // continiousSyncMethod doesn't wait for the answer, so the test awaits the failed send itself
  // before it counts the rows.
  await expect(send.mock.results[0]?.value).rejects.toBeDefined();
  expect(await waiting()).toBe(2);

  // The office takes one of the two.
  const [taken] = Object.values(await time.nonSynced());
  // The answer names one id, and just that row is marked: two waiting become one.
  await company.reply('sync', 'timeData', { body: { geoHistory: { 0: taken?.id } } });
  runTo(30_000);
  await until(async () => (await waiting()) === 1);
});

test.each([
  ['the phone has a signal again', () => window.dispatchEvent(new Event('online'))],
  ['the worker comes back to the app', quillavenResume],
])('a failed send is made up for when %s', async (_, happens) => {
  await record(1);
  await company.reply('sync', 'timeData', { error: 'Closed for today.' });
  await continiousSyncMethod();
  await expect(send.mock.results[0]?.value).rejects.toBeDefined();
  expect(await waiting()).toBe(1);

  // Neither a missing company nor off-line mode lets the event start a round, so the count stays
  // at 1 until the third try.
  myNS.session.companyID = '';
  happens();
  myNS.session.companyID = 4120;
  quillavenState.offlineMode = true;
  happens();
  quillavenState.offlineMode = false;
  expect(round).toHaveBeenCalledTimes(1);
  happens();
  await until(async () => (await waiting()) === 0);

  endContiniousSync();
  happens();
  expect(round).toHaveBeenCalledTimes(2);
});

test('a round that is asked for while one is under way tells the office only what is new', async () => {
  await record(1);
  await company.reply('sync', 'timeData', { held: true });
  await continiousSyncMethod();
  await record(2);
  // The first send is still unanswered here. The second must carry the two new times, not all
  // three.
  await continiousSyncMethod();
  await company.release();
  await until(async () => (await waiting()) === 0);
  expect(await sent()).toEqual([
    [1, 0],
    [2, 0],
  ]);
});

test('what was recorded in off-line mode leaves once the worker has switched it off', async () => {
  await record(1);
  quillavenState.offlineMode = true;
  await continiousSyncMethod();
  quillavenState.offlineMode = false;
  runTo(30_000);
  await until(async () => (await waiting()) === 0);
});

test('a log-out ends the rounds', () => {
  beginContiniousSync();
  endContiniousSync();
  vi.advanceTimersByTime(600_000);
  expect(round).not.toHaveBeenCalled();
});
