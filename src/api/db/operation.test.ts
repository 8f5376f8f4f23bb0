/*
 * Checks the forms in which `operation` offers one body, and who hears of a failure in each. A
 * single insert into `resource_category` serves all the tests: a repeated id, a schema that can't
 * be made and a full device make it fail. The dialog spy stands for what the worker sees, so its
 * calls are counted afresh in each test.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { dialogs } from '../../platform/dialogs';
import { freshDevice } from '../../testing/device';
import { fillDevice } from '../../testing/full-device';
import { close, init, promiseExecuteQuery, transaction } from './connection';
import { register } from './modules';
import { operation } from './operation';

/**
 * An optional parameter still counts in `body.length`, a default value would not. Here the length
 * is 4, less one for `tx`, so `query` looks for its callbacks after three arguments.
 */
const addCategory = operation(async (tx, id: number, title: string, companyID?: number) => {
  await tx.run('INSERT INTO "resource_category" ("id", "title", "companyID") VALUES (?, ?, ?)', [
    id,
    title,
    companyID,
  ]);
  return title;
});

const categories = () => promiseExecuteQuery('SELECT "id", "title" FROM "resource_category"');

const alert = vi.spyOn(dialogs, 'alert').mockResolvedValue();

beforeEach(() => {
  freshDevice();
  alert.mockClear();
});
afterEach(close);

test('one body serves promises, callbacks and a transaction of the caller', async () => {
  expect(await addCategory.promise(1, 'Manuals')).toBe('Manuals');
  const success = vi.fn();
  // The undefined holds the place of `companyID`; without it the callback would be taken for an
  // argument.
  addCategory.query(2, 'Prices', undefined, success);
  // The insert of row 3 belongs to the caller's transaction, so the error thrown after it takes
  // the row away as well.
  const undone = transaction(async (tx) => {
    await addCategory.transaction(tx, 3, 'Pictures');
    throw new Error('undone');
  });
  await expect(undone).rejects.toThrow('undone');
  expect(success).toHaveBeenCalledExactlyOnceWith('Prices');
  expect(await categories()).toEqual([
    { id: 1, title: 'Manuals' },
    { id: 2, title: 'Prices' },
  ]);
});

test('a failure goes to the callback for it, and without one to the worker', async () => {
  await addCategory.promise(1, 'Manuals');
  // The error callback comes second, after an undefined for success. Id 1 is taken, so the insert
  // breaks the primary key.
  const failed = await new Promise((resolve) =>
    addCategory.query(1, 'Again', undefined, undefined, resolve),
  );
  expect(failed).toMatchObject({ message: expect.stringContaining('UNIQUE') });
  expect(alert).not.toHaveBeenCalled();

  addCategory.query(1, 'Again');
  // `query` returns no promise to await, so the test polls until the alert has come.
  await vi.waitFor(() => expect(alert).toHaveBeenCalledOnce());
  expect(alert.mock.calls[0]?.[0]).toMatch(/^Database Error: UNIQUE/);
});

test('everyone who waited for a schema that failed hears of it, the worker once', async () => {
  let broken = true;
  // A registered module stays registered for later tests, so `broken` has to be false again by the
  // end.
  register('fragile', {
    populate: async () => {
      if (broken) throw new Error('disk I/O error');
    },
  });
  const failed = vi.fn();
  // Both calls wait for the same opening. The first has its own callback, so only the second is
  // left to the worker.
  addCategory.query(1, 'Manuals', undefined, undefined, failed);
  addCategory.query(1, 'Manuals');
  await expect(init()).rejects.toThrow('disk I/O error');
  expect(failed).toHaveBeenCalledOnce();
  expect(alert).toHaveBeenCalledExactlyOnceWith('Database Error: disk I/O error');

  broken = false;
  // The failed opening isn't kept: this query tries again and finds that neither insert was
  // carried out.
  expect(await categories()).toEqual([]);
});

test('of a full device the worker hears once, however much fails', async () => {
  // Opens the database and makes its schema while there is room, so that what fails later is the
  // inserts.
  await promiseExecuteQuery('SELECT 1');
  const free = await fillDevice();
  try {
    const large = 'x'.repeat(5_000_000);
    for (let id = 1; id <= 10; id++) addCategory.query(id, large);
    await expect(addCategory.promise(11, large)).rejects.toThrow('no room left');
    expect(alert).toHaveBeenCalledExactlyOnceWith(expect.stringMatching(/^There is no room left/));
    expect(await categories()).toEqual([]);
  } finally {
    await free();
  }
});
