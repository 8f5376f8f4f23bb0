/*
 * Tries the database through `openDatabase`, with its worker and the browser's file system. Each
 * test gets a storage root of its own and an empty table `note` in the database `notes`. The
 * shared `database` is closed after each test, so a test that closes it earlier has to put a newly
 * opened one in its place. Rows are written with `add` and read back with `texts`, each in a
 * queued transaction. Some tests go beneath this: they ask the engine directly, lay out folders by
 * hand, or run code on the worker's open files.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { fillDevice } from '../../testing/full-device';
import { reachWorkerFiles } from '../../testing/worker-files';
import { DeviceFullError } from '../device-full';
import { setStorageRoot, storageRoot } from '../storage-root';
import { startEngine } from './engine';
import { openDatabase } from './open-database';
import { type Database, databaseErrorCodes, type Transaction } from './types';

let database: Database;

beforeEach(async () => {
  setStorageRoot(`test-${crypto.randomUUID()}`);
  database = await openDatabase('notes');
  await database.transaction((tx) => tx.run('CREATE TABLE note (id INTEGER PRIMARY KEY, text)'));
});

afterEach(async () => {
  vi.unstubAllGlobals();
  await database.close();
});

/**
 * Resolves to the id of the new row, which several tests compare.
 */
const add = (tx: Transaction, text: string) =>
  tx.insert('INSERT INTO note (text) VALUES (?)', [text]);

const texts = async (): Promise<unknown[]> => {
  const rows = await database.transaction((tx) => tx.run('SELECT text FROM note ORDER BY id'));
  return rows.map(({ text }) => text);
};

test('transactions run in the order asked for and never mix their statements', async () => {
  // None of the three is awaited here, and the pause of 30 ms gives the other two every chance to
  // slip in between the slow one's statements.
  const slow = database.transaction(async (tx) => {
    await add(tx, 'slow 1');
    await new Promise((resolve) => setTimeout(resolve, 30));
    await add(tx, 'slow 2');
  });
  const failing = database.transaction(async (tx) => {
    await add(tx, 'lost');
    throw new Error('changed my mind');
  });
  const quick = database.transaction((tx) => add(tx, 'quick'));

  await expect(failing).rejects.toThrow('changed my mind');
  // The slow rows have ids 1 and 2. "lost" had 3 until it was rolled back, which leaves 3 for
  // "quick".
  expect(await quick).toBe(3);
  await slow;
  expect(await texts()).toEqual(['slow 1', 'slow 2', 'quick']);
});

test('work that outlives its transaction changes nothing', async () => {
  let late: Promise<unknown> | undefined;
  await database.transaction(async (tx) => {
    // The body doesn't wait for this. When `add` is called 10 ms later, `ended` is set, and the
    // statement is refused before it gets to the engine.
    late = new Promise((resolve) => setTimeout(resolve, 10)).then(() => add(tx, 'late'));
  });
  await expect(late).rejects.toThrow('This transaction has ended.');
  expect(await texts()).toEqual([]);
});

test('many rows in one trip are written together or not at all', async () => {
  const insert = 'INSERT INTO note (id, text) VALUES (?, ?)';
  await database.transaction((tx) =>
    tx.runEach(insert, [
      [1, true],
      [2, undefined],
    ]),
  );
  // Row 3 could be written, but id 2 is taken. The rollback has to remove row 3 as well.
  const repeated = database.transaction((tx) =>
    tx.runEach(insert, [
      [3, 'new'],
      [2, 'again'],
    ]),
  );
  await expect(repeated).rejects.toMatchObject({ code: databaseErrorCodes.constraint });
  // The engine has no booleans: `true` comes back as 1, and `undefined` as null.
  expect(await texts()).toEqual([1, null]);
});

test('a number longer than numbers go comes back as the nearest one', async () => {
  // Such a number is beyond `Number.MAX_SAFE_INTEGER`. Near 9.1e18 neighbouring numbers are 1024
  // apart, so the final 1 is lost when `toRecords` converts the value.
  const [row] = await database.transaction((tx) => tx.run('SELECT 9100000000000000001 AS code'));
  expect(row).toEqual({ code: 9100000000000000000 });
});

test('a column may have any name', async () => {
  const select = `SELECT 'Pump' AS "__proto__", 7 AS "constructor"`;
  const [row] = await database.transaction((tx) => tx.run(select));
  // Entries are compared because `__proto__: 'Pump'` in an object literal would ask for a
  // prototype and not make a property.
  expect(Object.entries(row ?? {})).toEqual([
    ['__proto__', 'Pump'],
    ['constructor', 7],
  ]);
});

test('a statement that cannot run says why in the words of the engine', async () => {
  const reading = database.transaction((tx) => tx.run('SELECT * FROM nowhere'));
  await expect(reading).rejects.toMatchObject({
    message: 'no such table: nowhere',
    code: databaseErrorCodes.statement,
  });
});

test('a repeated statement sees the columns that a table has come to have', async () => {
  const select = 'SELECT * FROM note';
  await database.transaction((tx) => add(tx, 'old'));
  await database.transaction((tx) => tx.run(select));
  await database.transaction((tx) => tx.run("ALTER TABLE note ADD COLUMN mark DEFAULT 'x'"));
  // The text of the statement is the same as before the change, so columns remembered from the
  // first run would lack `mark`.
  expect(await database.transaction((tx) => tx.run(select))).toEqual([
    { id: 1, text: 'old', mark: 'x' },
  ]);
});

test('only one page has the database open, and the next finds the data', async () => {
  await database.transaction((tx) => add(tx, 'kept'));
  expect(database.kept).toBe(true);
  await expect(openDatabase('notes')).rejects.toMatchObject({ code: databaseErrorCodes.inUse });

  await database.close();
  // `close` stops the engine, and whoever asks from then on hears its default reason.
  await expect(texts()).rejects.toThrow('The database is closed.');
  database = await openDatabase('notes');
  expect(await texts()).toEqual(['kept']);
});

test('what was committed outlives a page that is gone without a word', async () => {
  // The files must be free before another engine can open them.
  await database.close();
  const engine = startEngine(true);
  // The same path that `openDatabase('notes')` puts together, so that it finds these files below.
  await engine.ask('open', `${storageRoot()}/database/notes`);
  const begin = async (text: string): Promise<void> => {
    await engine.ask('begin');
    await engine.ask('run', 'INSERT INTO note (text) VALUES (?)', [text]);
  };
  await begin('kept');
  await engine.ask('commit');
  await begin('half-way');
  // Ends the worker while "half-way" is written but not committed. No rollback and no closing of
  // files is asked for, so the next start has to cope with what is left.
  engine.stop();

  database = await openDatabase('notes');
  expect(await texts()).toEqual(['kept']);
});

test('a first start that ended after one of its files is made good by the next', async () => {
  // Goes down one folder in each round, making those that are missing, and ends in `.opaque`,
  // where a single file is then put.
  let folder = await navigator.storage.getDirectory();
  for (const name of [storageRoot(), 'database', 'begun', '.opaque']) {
    folder = await folder.getDirectoryHandle(name, { create: true });
  }
  await folder.getFileHandle('first', { create: true });
  const begun = await openDatabase('begun');
  await begun.transaction((tx) => tx.run('CREATE TABLE note (id INTEGER PRIMARY KEY, text)'));
  expect(await begun.transaction((tx) => add(tx, 'kept'))).toBe(1);
  await begun.close();
});

test('work that finds the files closed runs again, and is done once', async () => {
  await database.close();
  // Called before the database is opened again, so that the new worker starts with it in place.
  const toFiles = reachWorkerFiles();
  // As phones do to a page in the background.
  const closeFiles = (): void => toFiles('file.close()');
  database = await openDatabase('notes');
  for (const text of ['first', 'second']) {
    // The queue takes the failure for a cut-off, opens a new engine and runs the body once more.
    closeFiles();
    await database.transaction((tx) => add(tx, text));
  }
  // The body runs twice, but only its first run may close the files: the queue repeats work just
  // once, and a second cut-off would reach the caller.
  const closeOnce = vi.fn().mockImplementationOnce(closeFiles);
  await database.transaction(async (tx) => {
    await add(tx, 'third');
    closeOnce();
  });
  expect(await texts()).toEqual(['first', 'second', 'third']);

  // What may be on the disk by now is left to whoever asked for it.
  toFiles(`file.flush = () => {
    delete file.flush;
    file.flush();
    throw new DOMException('Failed', 'InvalidStateError');
  }`);
  // The flush is done before it reports a failure, so a silent repeat could write the row twice.
  // The error goes to the caller instead, and the next try leaves "fourth" there once.
  await expect(database.transaction((tx) => add(tx, 'fourth'))).rejects.toThrow('I/O error');
  await database.transaction((tx) => add(tx, 'fourth'));
  expect(await texts()).toEqual(['first', 'second', 'third', 'fourth']);

  closeFiles();
  // Goes through the same queue, so it too survives closed files. The empty list names no table
  // whose rows are to be kept.
  await database.beginAnew([], async (tx) => {
    await tx.run('CREATE TABLE note (id INTEGER PRIMARY KEY, text)');
  });
  expect(await texts()).toEqual([]);
});

test('a full device says so, gives what it has, and takes more once there is room', async () => {
  // Five million times the given text; with an empty one the same call needs hardly any room.
  const large = (text: string) => database.transaction((tx) => add(tx, text.repeat(5_000_000)));
  await database.transaction((tx) => add(tx, 'kept'));
  const free = await fillDevice();
  try {
    await expect(large('x')).rejects.toThrow('no room left on this device');
    expect(await texts()).toEqual(['kept']);
    await database.close();
    database = await openDatabase('notes');
    await expect(large('x')).rejects.toBeInstanceOf(DeviceFullError);
    expect(await texts()).toEqual(['kept']);
  } finally {
    // Also when an expectation fails, or the tests that follow would find the device full.
    await free();
  }
  // "kept" has id 1, and the refused rows have left no gap.
  expect(await large('')).toBe(2);
});

test('a value that no column can take is no fault of the statement', async () => {
  // The cast gets an object past the types, as a value from elsewhere might.
  const record = { a: 1 } as unknown as string;
  for (const run of [
    (tx: Transaction) => add(tx, record),
    (tx: Transaction) => tx.runEach('DELETE FROM note WHERE id = ?', [[record]]),
    (tx: Transaction) => tx.run(`INSERT INTO note (id) VALUES ('{"a":1}')`),
  ]) {
    const { constraint: code } = databaseErrorCodes;
    // The first two bind an object. The third binds nothing: the engine itself refuses text as an
    // `INTEGER PRIMARY KEY`.
    await expect(database.transaction<unknown>(run)).rejects.toMatchObject({ code });
  }
});

test('without a file system the database works and tells that nothing is kept', async () => {
  await database.close();
  vi.spyOn(navigator.storage, 'getDirectory').mockRejectedValueOnce(new DOMException('private'));
  database = await openDatabase('notes');
  expect(database.kept).toBe(false);
  // The table made in `beforeEach` lies in the files, which this database doesn't reach.
  await database.transaction((tx) => tx.run('CREATE TABLE note (id INTEGER PRIMARY KEY, text)'));
  await database.transaction((tx) => add(tx, 'for now'));
  expect(await texts()).toEqual(['for now']);
});

test('rows that were cleared while they were copied stay away', async () => {
  // So many tables make the copying last a while, which gives `beginAnew` a chance to fall into
  // the middle of it.
  const names = Array.from({ length: 40 }, (_, number) => `note${number}`);
  const copied = await openDatabase(
    'copied',
    Object.fromEntries(names.map((name) => [name, 'TRUE'])),
  );
  const create = async (tx: Transaction): Promise<void> => {
    // `spareRows` goes past the queue. If it waited its turn there, it would wait for the very
    // transaction that is waiting for it.
    expect(await copied.spareRows()).toEqual({});
    for (const name of names) await tx.run(`CREATE TABLE ${name} (id INTEGER PRIMARY KEY)`);
  };
  await copied.transaction(create);
  // The copies are made some time after the change.
  for (const pause of [160, 180, 200]) {
    await copied.transaction(async (tx) => {
      for (const name of names) await tx.run(`INSERT INTO ${name} VALUES (7)`);
    });
    // The three lengths let the clearing meet the copying at different moments. A copy finished
    // too late would show up as rows in the check within `create`.
    await new Promise((resolve) => setTimeout(resolve, pause));
    await copied.beginAnew([], create);
  }
  await copied.close();
});
