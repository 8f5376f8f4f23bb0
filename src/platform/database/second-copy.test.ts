/*
 * Damages a database whose second copy is out of date, and checks that `beginAnew` brings back
 * every row in the newest state to be had. The order matters: the copy is made, the rows change,
 * the database closes before it is copied again, and only then is the closed file damaged.
 */
import { expect, test, vi } from 'vitest';
import { copyOf, damage } from '../../testing/damage';
import { setStorageRoot } from '../storage-root';
import { openDatabase } from './open-database';
import type { Database, Transaction } from './types';

const open = (): Promise<Database> => openDatabase('quillaven.db', { note: 'TRUE' });
const create = (tx: Transaction) =>
  tx.run('CREATE TABLE note (id INTEGER PRIMARY KEY, text, more)');

test('a copy that has missed changes gives only the rows that can not be read', async () => {
  setStorageRoot(`test-${crypto.randomUUID()}`);
  const before = await open();
  const ids = Array.from({ length: 40 }, (_, index) => index + 1);
  await before.transaction(async (tx) => {
    await create(tx);
    // Three pages of the database.
    await tx.runEach(
      "INSERT INTO note VALUES (?, 'older', ?)",
      ids.map((id) => [id, 'x'.repeat(1000)]),
    );
  });
  // Tries again until `copyOf` no longer fails.
  await vi.waitFor(() => copyOf('note'));
  await before.transaction((tx) => tx.run("UPDATE note SET text = 'newer'"));
  // There is no time for another copy.
  await before.close();
  await damage.page(4);

  const after = await open();
  await after.beginAnew(['note'], async (tx) => {
    await create(tx);
    // The new table is empty, so these rows have to be all 40, with readable and copied ones put
    // together.
    const { note = [] } = await after.spareRows();
    await tx.runEach(
      'INSERT INTO note VALUES (?, ?, ?)',
      note.map(({ id, text, more }) => [id, text, more]),
    );
  });
  const rows = await after.transaction((tx) => tx.run('SELECT id, text FROM note ORDER BY id'));
  await after.close();
  expect(rows.map(({ id }) => id)).toEqual(ids);
  const texts = rows.map(({ text }) => text);
  // Ids 1, 21 and 40: the damage hits the middle one, which falls back to its copy.
  expect([texts.at(0), texts.at(20), texts.at(-1)]).toEqual(['newer', 'older', 'newer']);
});
