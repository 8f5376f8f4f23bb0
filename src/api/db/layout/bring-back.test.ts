/*
 * Damages the stored database in several ways and checks what the next start brings back. The
 * tests close the connection before they spoil anything; the next query opens the database again,
 * and what it finds is compared with what was read before. The last test makes sure that an
 * ordinary failed statement sets off no repair.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { dialogs } from '../../../platform/dialogs';
import { copyOf, damage, forgetCopies } from '../../../testing/damage';
import { copied, everything, work } from '../../../testing/day-off-line';
import { saveForm } from '../../../testing/saved-forms';
import { FileStorage } from '../../file-storage';
import { deleteStoreFolder } from '../../file-tree/store-folder';
import { close, promiseExecuteQuery } from '../connection';
import { type SavedForm, saved } from '../form/saved';

const alert = vi.spyOn(dialogs, 'alert').mockResolvedValue();
beforeEach(() => void alert.mockClear());
afterEach(close);

test('a form is found again, though the app ended before it had a second copy', async () => {
  await work();
  await copied();
  await saveForm(513, { 'data.json': '{"a":3}' }, { title: 'Late' });
  const before = await everything();
  await close();
  // The next start is a short one too, and changes nothing.
  await everything();
  // The late form's title shows that the copy has caught up; the damage must not come before that.
  await vi.waitFor(async () => expect(await copyOf('user_form')).toContain('Late'));
  await close();
  await vi.waitFor(damage.otherPages);
  expect(await everything()).toEqual(before);
});

test('forms come back with all they had from an earlier build that spelled its columns another way', async () => {
  const before = await work();
  // SQLite takes column names in any case, but the rows it gives have keys in one spelling, so
  // forms copied with `formid` must come back with `formID`.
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
  // Makes sure that the copy has held the form, or its absence at the end would prove nothing
  // about the deletion.
  await vi.waitFor(async () => expect(await copyOf('user_form')).toContain('Handed in'));
  const [forms] = await everything();
  await saved.delete.promise(id);
  await deleteStoreFolder(storeID);
  await close();
  await vi.waitFor(damage.folder);
  expect((await everything())[0]).toEqual((forms as SavedForm[]).filter((form) => form.id !== id));
});

test('a device that has no second copies yet keeps what can still be read, and the forms of the mirror file', async () => {
  await work();
  await FileStorage.updateFormSavedList();
  const [forms] = await everything();
  // The second round begins with the database that the first one repaired. The copies are dropped
  // in both, so the forms can't come from them.
  for (const spoil of [damage.half, damage.page]) {
    await close();
    await vi.waitFor(forgetCopies);
    await vi.waitFor(() => spoil());
    expect((await everything())[0]).toEqual(forms);
  }
  expect(alert).toHaveBeenCalledWith(expect.stringContaining('has been repaired'), 'Quillaven');
});

test('a damaged table of the company is empty until it comes again, and nothing else is lost', async () => {
  const before = await work();
  await promiseExecuteQuery('CREATE TABLE "4120_crm_client" ("id" INTEGER, "note" TEXT)');
  // 400 rows of 400 characters make 160,000, more than one page can hold, so the table has pages
  // below its root. In the statement the array becomes text with commas between the rows.
  const rows = Array.from({ length: 400 }, (_, id) => `(${id}, '${'y'.repeat(400)}')`);
  await promiseExecuteQuery(`INSERT INTO "4120_crm_client" VALUES ${rows}`);
  // The number of the table's root page has to be read while the database is still whole.
  const [table] = await promiseExecuteQuery<{ rootpage: number }>(
    `SELECT "rootpage" FROM "sqlite_master" WHERE "name" = '4120_crm_client'`,
  );
  await copied();
  await close();
  await vi.waitFor(() => damage.page(table?.rootpage));
  // An empty result means that the table exists again; without it the query would fail.
  expect(await promiseExecuteQuery('SELECT * FROM "4120_crm_client"')).toEqual([]);
  expect(alert).toHaveBeenCalledExactlyOnceWith(
    expect.stringContaining('has been repaired'),
    'Quillaven',
  );
  expect(await everything()).toEqual(before);
});

test('a statement that fails is no damage', async () => {
  const before = await work();
  await expect(promiseExecuteQuery('SELECT * FROM "nowhere"')).rejects.toThrow('no such table');
  expect(await everything()).toEqual(before);
  expect(alert).not.toHaveBeenCalled();
});
