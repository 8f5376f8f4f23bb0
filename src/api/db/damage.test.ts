import { afterAll, beforeEach, expect, test, vi } from 'vitest';
import { myNS, quillaven } from '../../namespace';
import { dialogs } from '../../platform/dialogs';
import { copyOf, damage, forgetCopies } from '../../testing/damage';
import { freshDevice } from '../../testing/device';
import { saveForm } from '../../testing/saved-forms';
import { api } from '..';
import { FileStorage } from '../file-storage';
import { deleteStoreFolder } from '../file-tree/store-folder';
import { close, promiseExecuteQuery } from './connection';
import { type SavedForm, saved } from './form/saved';
import { time } from './job/time';
import { destroy } from './layout/destroy';
import { rebuild } from './layout/rebuild';
import { user } from './user';

const alert = vi.fn();

beforeEach(async () => {
  await close();
  freshDevice();
  quillaven.api = { ...api } as typeof quillaven.api;
  Object.assign(myNS.session, { companyID: 4120, userID: 31 });
  alert.mockReset();
  vi.spyOn(dialogs, 'alert').mockImplementation(async (text) => alert(text));
});
afterAll(close);

const everything = async (): Promise<unknown[]> =>
  Promise.all(
    [
      'SELECT * FROM "user_form"',
      'SELECT "jobID", "title" FROM "job"',
      'SELECT * FROM "job_time"',
      'SELECT "key", "value" FROM "config"',
    ].map((sql) => promiseExecuteQuery(sql)),
  );

/** What a worker has on the device in the middle of a day off line. */
async function work(): Promise<unknown[]> {
  await api.db.config.save.promise({ company: 'copperline', username: 'sam' });
  await user.save.promise(
    31,
    'copperline',
    'Copperline',
    4120,
    'sam',
    'spanner',
    '',
    '',
    'AU',
    '{}',
    '{}',
    1,
    1,
    1,
    10,
  );
  const jobs = Array.from(
    { length: 200 },
    (_, id) => `(${id + 1}, 'Job ${id}', '${'x'.repeat(500)}')`,
  );
  await promiseExecuteQuery(`INSERT INTO "job" ("jobID", "title", "description") VALUES ${jobs}`);
  await time.add.promise(71, 100, 160, 'drive', 'On route.', '', '', '', '', '', '');
  await saveForm(513, { 'data.json': '{"a":1}' });
  await saveForm(513, { 'data.json': '{"a":2}' }, { toSubmit: 1, title: 'Waits' });
  return everything();
}

const copied = (): Promise<void> =>
  vi.waitFor(async () => {
    expect(await copyOf('user_form')).toContain('Waits');
    expect(await copyOf('job_time')).toContain('On route.');
    expect(await copyOf('config')).toContain('copperline');
    expect(await copyOf('user')).toContain('copperline');
    expect(await copyOf('job')).toContain('Job 199');
  });

test.for(Object.entries(damage))(
  'a worker finds all their own work after damage to the database: %s',
  async ([, spoil]) => {
    const before = await work();
    await copied();
    await close();
    await vi.waitFor(() => spoil());
    expect(await everything()).toEqual(before);
    expect(await user.load.promise('copperline', 'sam', 'spanner')).toMatchObject({ userID: 31 });
    // And at the next start.
    await close();
    expect(await everything()).toEqual(before);
    expect(alert.mock.calls.length).toBeLessThan(2);
  },
);

test('a form is found again, though the app ended before it had a second copy', async () => {
  await work();
  await copied();
  await saveForm(513, { 'data.json': '{"a":3}' }, { title: 'Late' });
  const before = await everything();
  await close();
  // The next start is a short one too, and changes nothing.
  await everything();
  await vi.waitFor(async () => expect(await copyOf('user_form')).toContain('Late'));
  await close();
  await vi.waitFor(damage.otherPages);
  expect(await everything()).toEqual(before);
});

test('forms come back with all they had from an earlier build that spelled its columns another way', async () => {
  const before = await work();
  for (const column of ['formID', 'contentHash']) {
    await promiseExecuteQuery(
      `ALTER TABLE "user_form" RENAME COLUMN "${column}" TO "${column.toLowerCase()}"`,
    );
  }
  await vi.waitFor(async () => expect(await copyOf('user_form')).toContain('"contenthash"'));
  await copied();
  await close();
  await vi.waitFor(damage.folder);
  expect(await everything()).toEqual(before);
});

test('what has been handed in stays away, though the database has gone back to before', async () => {
  await work();
  const { id, storeID } = await saveForm(513, { 'data.json': '{"a":3}' }, { title: 'Handed in' });
  await vi.waitFor(async () => expect(await copyOf('user_form')).toContain('Handed in'));
  const [forms] = await everything();
  await saved.delete.promise(id);
  await deleteStoreFolder(storeID);
  await close();
  await vi.waitFor(damage.folder);
  expect((await everything())[0]).toEqual((forms as SavedForm[]).filter((form) => form.id !== id));
});

test.for([
  ['Rebuild Database', rebuild],
  ['Clear & Resync', destroy],
] as const)('%s helps when the database is damaged', async ([, tool]) => {
  const [forms, jobs, times] = await work();
  await copied();
  await close();
  await vi.waitFor(damage.otherPages);
  await tool.promise();
  expect((await everything()).slice(0, 3)).toEqual([forms, jobs, times]);
  await rebuild.promise();
});

test('a device that has no second copies yet keeps what can still be read, and the forms of the mirror file', async () => {
  await work();
  await FileStorage.updateFormSavedList();
  const [forms] = await everything();
  for (const spoil of [damage.half, damage.page]) {
    await close();
    await vi.waitFor(forgetCopies);
    await vi.waitFor(() => spoil());
    expect((await everything())[0]).toEqual(forms);
  }
  expect(alert).toHaveBeenCalledWith(expect.stringContaining('has been repaired'));
});

test('a damaged table of the company is empty until it comes again, and nothing else is lost', async () => {
  const before = await work();
  await promiseExecuteQuery('CREATE TABLE "4120_crm_client" ("id" INTEGER, "note" TEXT)');
  const rows = Array.from({ length: 400 }, (_, id) => `(${id}, '${'y'.repeat(400)}')`);
  await promiseExecuteQuery(`INSERT INTO "4120_crm_client" VALUES ${rows}`);
  const [table] = await promiseExecuteQuery<{ rootpage: number }>(
    `SELECT "rootpage" FROM "sqlite_master" WHERE "name" = '4120_crm_client'`,
  );
  await copied();
  await close();
  await vi.waitFor(() => damage.page(table?.rootpage));
  expect(await promiseExecuteQuery('SELECT * FROM "4120_crm_client"')).toEqual([]);
  expect(alert).toHaveBeenCalledExactlyOnceWith(expect.stringContaining('has been repaired'));
  expect(await everything()).toEqual(before);
});

test('a statement that fails is no damage', async () => {
  const before = await work();
  await expect(promiseExecuteQuery('SELECT * FROM "nowhere"')).rejects.toThrow('no such table');
  expect(await everything()).toEqual(before);
  expect(alert).not.toHaveBeenCalled();
});
