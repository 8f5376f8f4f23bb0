/*
 * Exercises the rows of forms that workers fill, through both the promise and the callback style.
 * Each test closes the connection and gets a fresh device, so ids count from 1 again and no row
 * carries over. Reads go through a cache by id, and much of what is checked here is that changes,
 * failures and deletions never leave an outdated row in it.
 */
import { afterAll, beforeEach, expect, test, vi } from 'vitest';
import { dateNoTz } from '../../../core/dates';
import { myNS } from '../../../namespace';
import { dialogs } from '../../../platform/dialogs';
import { freshDevice } from '../../../testing/device';
import { close, promiseExecuteQuery } from '../connection';
import { saved } from './saved';

beforeEach(async () => {
  await close();
  freshDevice();
  Object.assign(myNS.session, { companyID: 5, userID: 31 });
});
afterAll(close);

/** A form of type 7, and the id of its row. */
const begin = async ({ jobID = 0, timestamp = '' } = {}): Promise<number> =>
  (await saved.new.promise(undefined, 7, 2, jobID, '', '', timestamp)).insertID;

test("a form begun now carries the moment on the phone's clock, the worker and empty texts", async () => {
  // Just the date is faked; timers stay real, so that waiting on the database still works.
  vi.useFakeTimers({ toFake: ['Date'], now: new Date('2020-11-16T09:05:00+11:00') });
  const begun = await new Promise<unknown[]>((resolve) =>
    saved.new.query(undefined, 7, 2, 90, (...told) => resolve(told)),
  );
  const timestamp = String(Date.now());
  vi.useRealTimers();

  expect(begun).toEqual([1, timestamp, 7, 2, 90]);
  expect(await saved.get.promise(1)).toEqual({
    id: 1,
    userID: 31,
    jobID: 90,
    formID: 7,
    version: 2,
    status: 0,
    timestamp,
    title: '',
    description: '',
    latitude: '',
    longitude: '',
    location: '',
    data: null,
    dateCreated: '16th Nov 2020',
    timeCreated: dateNoTz('h:i a', Number(timestamp) / 1000),
    timezone: expect.any(String),
    startTime: Number(timestamp) / 1000,
    syncSFID: 0,
    synced: 0,
    contentHash: '',
    offlineSave: 0,
    saveDate: 0,
    toSubmit: 0,
  });
});

test('a row is handed out by value and never from before its last change', async () => {
  const alert = vi.spyOn(dialogs, 'alert').mockResolvedValue();
  const id = await begin({ jobID: 90 });
  // The first read fills the cache and the next is served from it. Both must hand out copies, or
  // "mine" or "mine too" would show up in the third.
  const row = await saved.get.promise(id);
  row.title = 'mine';
  (await saved.get.promise(id)).title = 'mine too';
  expect(await saved.get.promise(id)).toMatchObject({ title: '' });

  await saved.update.promise(id, { title: 'Site check', toSubmit: 1 });
  expect(await saved.get.promise(String(id))).toMatchObject({ title: 'Site check', toSubmit: 1 });

  const failed = vi.fn();
  // The unknown column makes the update fail. The caller's callback and the worker's alert each
  // hear of it once, and the row keeps its earlier title.
  saved.update.query(id, { title: 'x', nonsense: 1 }, undefined, failed);
  await vi.waitFor(() => expect(failed).toHaveBeenCalledOnce());
  expect(alert).toHaveBeenCalledExactlyOnceWith(expect.stringContaining('nonsense'));
  expect(await saved.get.promise(id)).toMatchObject({ title: 'Site check' });

  await saved.deleteOfJob.promise(90);
  await expect(saved.get.promise(id)).rejects.toBe(false);
  // The table is empty again, so the new form gets the id of the deleted one. Had the deletion
  // left the old row in the cache, "Site check" would come back under the new form.
  const again = await begin();
  expect(again).toBe(id);
  expect(await saved.get.promise(id)).toMatchObject({ title: '', jobID: 0 });

  await new Promise<unknown>((done) => saved.delete.query(id, done));
  // The promise is resolved from the failure callback, so a row that was found would leave it
  // pending. Unlike the promise style, which rejects with false, this one passes an error record.
  const missing = await new Promise((failure) => saved.get.query(id, () => {}, failure));
  expect(missing).toEqual({ error: 1, msg: 'Could not find form.' });
});

test('each list holds its own forms in its own order', async () => {
  // The timestamps are text of different lengths: compared as text, "999" would be the newest,
  // whereas as numbers the order is 20000, 1000, 999.
  const [oldest, newest, newer] = [
    await begin({ timestamp: '999', jobID: 90 }),
    await begin({ timestamp: '20000' }),
    await begin({ timestamp: '1000', jobID: 90 }),
  ];
  const submitted = await begin({ timestamp: '3000', jobID: 90 });
  await saved.update.promise(submitted, { status: 2 });
  myNS.session.userID = 32;
  const colleagues = await begin({ timestamp: '5000', jobID: 90 });
  await saved.update.promise(colleagues, { toSubmit: 1 });
  myNS.session.userID = 31;

  // The underscore keeps the query's order. Bare ids such as 2, 3, 1 would be integer keys, which
  // JavaScript lists in ascending order.
  expect(Object.keys(await saved.list.promise())).toEqual(
    [newest, newer, oldest].map((id) => `_${id}`),
  );
  expect((await saved.listAll.promise()).map(({ id }) => id)).toEqual([
    newest,
    colleagues,
    newer,
    oldest,
  ]);
  // Here the keys are bare ids, so they come out ascending whatever order the rows had. Submitted
  // forms and those of colleagues count too.
  expect(Object.keys(await saved.jobLoad.promise(90))).toEqual(
    [oldest, newer, submitted, colleagues].map(String),
  );
  expect(await saved.jobLoad.promise(91)).toEqual({});

  // The colleague's form is marked for submission, but the search keeps to the signed-in worker.
  expect(await saved.list.toSubmit()).toEqual({ id: 0 });
  await saved.update.promise(newer, { toSubmit: 1 });
  expect(await saved.list.toSubmit()).toEqual({ id: newer, toSubmit: 1 });
  expect(await promiseExecuteQuery('SELECT * FROM "user_form"')).toHaveLength(5);
});
