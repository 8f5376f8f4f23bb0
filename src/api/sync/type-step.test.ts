/*
 * Brings single types against set replies and checks whose server time moves. An empty answer
 * still moves it, while an error page leaves it at 0 and marks the synchronisation as interrupted.
 */
import { expect, test, vi } from 'vitest';
import { company, finished, run, syncInEachTest } from '../../testing/sync-runs';
import { api } from '..';

syncInEachTest();

test.each([
  { type: 'jobs', post: 'jobV9', body: { data: null } },
  { type: 'jobs', post: 'jobV9', body: {} },
  { type: 'leadStatus', post: 'leadStatus', body: { data: null, pipelines: null } },
  { type: 'resource_cat', post: 'resourceCategory', body: { resource: null, resourceCat: null } },
] as const)('a reply about $type with $body has nothing new', async ({ type, post, body }) => {
  await company.reply('sync', post, { body: { ...body, syncTime: 70 } });
  expect(await run([type, 'jobType'])).toEqual(finished);
  // A type is released before its time is written, so the run can be finished while the time still
  // lags behind.
  await vi.waitFor(async () => {
    const times = await api.timestamp.get();
    expect([times[type], times.jobType > 0]).toEqual([70, true]);
  });
});

test('what a proxy has turned away is still to come', async () => {
  const html = '<html><h1>502 Bad Gateway</h1></html>';
  await company.reply('sync', 'formV8', { status: 502, html });
  await run(['forms', 'jobType']);
  // The other type of the same run still gets its time.
  await vi.waitFor(async () => expect((await api.timestamp.get()).jobType).not.toBe(0));
  expect((await api.timestamp.get()).forms).toBe(0);
  expect(api.sync.isInterrupted).toBe(true);
});
