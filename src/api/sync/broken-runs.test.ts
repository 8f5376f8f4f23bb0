import { expect, test, vi } from 'vitest';
import { quillavenState } from '../../namespace';
import { dialogs } from '../../platform/dialogs';
import { fastClock } from '../../testing/fast-clock';
import { company, count, finished, run, syncInEachTest, timesAsked } from '../../testing/sync-runs';
import { api } from '..';
import { promiseExecuteQuery } from '../db/connection';

const { sync, timestamp } = api;
const { eventTypes } = sync;

syncInEachTest();

test('a broken run goes on behind the last record that it stored', async () => {
  const job = (id: number): object => ({ id, title: `Job ${id}`, deleted: '0', dateModified: id });
  const data = { 7: job(7), 3: job(3), 11: job(11), 5: job(5) };
  await company.reply('sync', 'jobV9', { body: { data, syncTime: 90 } });
  sync.attachListener(eventTypes.JOB_DOWNLOAD_PROGRESS, (_label, position) => {
    if (position === 2) sync.cancel();
  });
  expect(await run(['jobs'])).toEqual(['CANCELLED', { timeout: false, sub: expect.any(String) }]);
  expect(await promiseExecuteQuery('SELECT "jobID" FROM "job"')).toEqual([
    { jobID: 3 },
    { jobID: 5 },
  ]);

  await company.reply('sync', 'jobV9', { body: { data: [job(7), job(11)], syncTime: 90 } });
  expect(await run(['jobs'])).toEqual(finished);
  expect(await timesAsked('jobV9')).toEqual(['0', '5']);
  expect(await count('job')).toBe(4);
  expect((await timestamp.get()).jobs).toBe(90);
});

test('what came before the line broke is kept; the next run asks for the rest', async () => {
  const uncaught = vi.fn();
  window.addEventListener('unhandledrejection', uncaught);
  // The gateway tries four times more.
  for (let times = 0; times < 5; times++) await company.reply('sync', 'jobV9', { lost: true });
  const end = run();
  await vi.waitFor(() => expect(sync.lock).toMatchObject({ forms: 0, jobs: 0 }));
  vi.advanceTimersByTime(60_000);
  expect(await end).toEqual(['TIMEOUT', { timeout: true, sub: 'forms' }]);
  expect(await timesAsked('resourceV4')).toEqual([]);
  const { forms } = await timestamp.get();

  expect(await run()).toEqual(finished);
  expect(await timesAsked('formV8')).toEqual(['0', String(forms)]);
  expect(await timesAsked('jobV9')).toEqual(Array(6).fill('0'));
  expect(uncaught).not.toHaveBeenCalled();
  window.removeEventListener('unhandledrejection', uncaught);
});

test.each([
  [{ lost: true }, false],
  [{ status: 500, body: '' }, true],
  [{ status: 500, body: 'Fatal error' }, true],
])('after %j it is known whether the line holds: %s', async (reply, isAnswered) => {
  for (let times = 0; times < 5; times++) await company.reply('sync', 'jobV9', reply);
  const told = vi.fn();
  window.addEventListener('sync.interrupted', told, { once: true });
  await run(['jobs']);
  expect(told.mock.lastCall?.[0].detail).toEqual({ isAnswered });
});

test.each([
  ['a line that breaks', { lost: true }],
  ['an error page', { status: 502, html: '<h1>Bad Gateway</h1>' }],
])('%s while tables come stops nobody at work, and the rest comes later', async (_case, reply) => {
  const alert = vi.spyOn(window, 'alert').mockReturnValue();
  for (let times = 0; times < 20; times++) {
    await company.reply('sync', 'tableContentV2', reply);
  }
  await run(['tables']);
  expect([alert.mock.calls, sync.isInterrupted]).toEqual([[], true]);
  expect((await timestamp.get()).tables).toBe(0);
});

test.each([
  ['the number of its rows', 'tableCount', 1],
  ['its rows', 'tableContentV2', 4],
])(
  'a table that comes without %s holds back no other, and nobody at work',
  async (_, post, times) => {
    const alert = vi.spyOn(window, 'alert').mockReturnValue();
    for (let time = 0; time < times; time++) await company.reply('sync', post, { body: {} });
    await run(['tables']);
    expect([alert.mock.calls, sync.isInterrupted]).toEqual([[], true]);
    expect([await count('4120_crm_client'), await count('4120_Materials')]).toEqual([0, 12]);

    expect(await run(['tables'])).toEqual(finished);
    expect(await count('4120_crm_client')).not.toBe(0);
  },
);

test('who goes off line during a synchronisation gets the rest once they are back', async () => {
  await company.reply('sync', 'formV8', { held: true });
  const ended = vi.fn();
  void run().then(ended);
  await vi.waitFor(async () => expect(await company.requests('sync', 'formV8')).toHaveLength(1));
  quillavenState.offlineMode = true;
  await company.release();
  await vi.waitFor(() => expect(sync.isInterrupted).toBe(true));
  quillavenState.offlineMode = false;
  // A run that has begun with large data waits so long for its next step.
  await vi.waitFor(() => {
    vi.advanceTimersByTime(15 * 60_000);
    expect(ended).toHaveBeenCalled();
  });
});

test('the page of a Wi-Fi in place of an answer stops nobody at work, and the rest comes later', async () => {
  const alert = vi.spyOn(dialogs, 'alert').mockResolvedValue();
  await company.reply('sync', 'jobType', { html: '<p>Welcome to our Wi-Fi!</p>' });
  expect(await run(['jobType'])).toEqual(finished);
  expect([alert.mock.calls, (await timestamp.get()).jobType]).toEqual([[], 0]);
});

test('a run that lacks a table does not pass for finished, and is over before long', async () => {
  const alert = vi.spyOn(window, 'alert').mockReturnValue();
  await company.reply('sync', 'tableCount', { error: 'Busy.' });
  expect(await run(['tables'])).toEqual(['TIMEOUT', { timeout: true, sub: 'tables' }]);
  expect(alert).toHaveBeenCalledExactlyOnceWith('Busy.');
  expect((await timestamp.get()).tables).toBe(0);
  expect(await run(['tables'])).toEqual(finished);
  expect(await count('4120_Materials')).toBe(12);
});

test('a table whose rows do not fit costs neither the other tables nor the device', async () => {
  const alert = vi.spyOn(dialogs, 'alert').mockResolvedValue();
  await company.reply('sync', 'tableCount', { body: { count: 1 } });
  const content = [[{ id: { a: 1 }, deleted: 0 }]];
  await company.reply('sync', 'tableContentV2', { body: { content } });
  expect(await run(['tables'])).toEqual(['TIMEOUT', { timeout: true, sub: 'tables' }]);
  expect(alert).toHaveBeenCalledExactlyOnceWith(expect.stringMatching(/^Database Error: /));
  expect([await count('4120_crm_client'), await count('4120_Materials')]).toEqual([0, 12]);
  expect((await timestamp.get()).tables).toBe(0);

  expect(await run(['tables'])).toEqual(finished);
  expect(await count('4120_crm_client')).not.toBe(0);
});

test.each([
  { types: ['jobType', 'resource_cat'], minutes: 1 },
  { types: ['jobType', 'jobs', 'resource_cat'], minutes: 1 },
  { types: ['resources', 'jobs', 'resource_cat'], minutes: 15 },
])('a run of $types that stalls ends after $minutes minutes', async ({ types, minutes }) => {
  const alert = vi.spyOn(dialogs, 'alert').mockResolvedValue();
  await company.reply('sync', 'resourceCategory', { silence: true });
  await company.reply('sync', 'jobV9', { error: 'Closed for the night.' });
  const ended = vi.fn();
  void run(types).then(ended);
  const stalled = types.includes('jobs') ? 'jobV9' : 'resourceCategory';
  await vi.waitFor(async () => expect(await timesAsked(stalled)).toHaveLength(1));
  await vi.waitFor(() => expect(sync.lock[types[0] as string]).toBe(0));

  fastClock.stop();
  await vi.advanceTimersByTimeAsync(minutes * 60_000 - 10_000);
  expect(ended).not.toHaveBeenCalled();
  await vi.advanceTimersByTimeAsync(10_000);
  expect(ended).toHaveBeenCalledExactlyOnceWith([
    'TIMEOUT',
    { timeout: true, sub: expect.any(String) },
  ]);
  expect(sync.inSync).toBe(false);
  expect(alert).toHaveBeenCalledTimes(types.includes('jobs') ? 1 : 0);
});
