/*
 * Runs update against a scripted company server and the database of a fresh device, then checks
 * what the table holds and what the server was asked. Scripted replies are used up in order,
 * command by command; where none is waiting, the sample company answers with its own five rows. So
 * a reply has to be scripted before the run that is to get it, and one left over would go to the
 * next run.
 */
import { afterAll, afterEach, beforeEach, expect, test, vi } from 'vitest';
import { asyncLIB } from '../../core/task-runner';
import { myNS } from '../../namespace';
import { databaseErrorCodes } from '../../platform/database/types';
import { dialogs } from '../../platform/dialogs';
import { sampleCompany, type TestCompany } from '../../testing/company';
import { freshDevice } from '../../testing/device';
import { close, promiseExecuteQuery, transaction } from '../db/connection';
import { table } from '../db/table-structure';
import { type TableDescriptor, update } from './update';

let company: TestCompany;

// The connection is closed before the device is replaced, so that a test doesn't go on with the
// database of the one before.
beforeEach(async () => {
  await close();
  freshDevice();
  company = await sampleCompany();
  myNS.session.companyID = 4120;
});
afterEach(() => vi.restoreAllMocks());
afterAll(close);

const columns = [
  { name: 'name', type: 0 },
  { name: 'rate', type: '2' },
];
const minimum = { name: 'minimum', type: 1 };
const rates: TableDescriptor = { name: 'Labour Rates', deleted: '0', headers: columns };
/**
 * Follows from company 4120, set before each test, and the name Labour Rates with its blank turned
 * into an underscore.
 */
const TABLE = '4120_Labour_Rates';

const bring = (descriptor = rates, time = 0, onRows = vi.fn()): Promise<void> =>
  update(new asyncLIB(), descriptor, time, onRows);

/** Scripts a page that the company sends in one group. */
async function send(rows: object[]): Promise<void> {
  await company.reply('sync', 'tableCount', { body: { count: rows.length } });
  // With a count of 0 there are no pages to ask for, so a scripted page would wait for a later
  // run.
  if (rows.length === 0) return;
  await company.reply('sync', 'tableContentV2', { body: { content: [rows] } });
}

const stored = (): Promise<unknown[]> =>
  promiseExecuteQuery(`SELECT "id", "name", "rate" FROM "${TABLE}" ORDER BY "id"`);

/**
 * A row needs its deleted flag to be stored, and dateModified is what a truncation time is
 * compared with: 900 outlasts one of 850.
 */
const kept = { deleted: 0, companyID: 4120, dateModified: 900 };

test('rows come page by page, and an empty answer is no page', async () => {
  myNS.settings.databaseSync = '2';
  const onRows = vi.fn();
  const headers = [...columns, minimum, { name: '__data' }];
  await company.reply('sync', 'tableContentV2', { body: {} });
  await bring({ ...rates, headers }, 0, onRows);

  expect(await stored()).toHaveLength(5);
  const pages = await company.requests('sync', 'tableContentV2');
  // Five rows at two a page start at 0, 2 and 4. The first start comes twice because the answer
  // without content counts as a failure and is asked for again. The field named end carries the
  // page size, not a last row.
  expect(pages.map(({ fields }) => [fields.id, fields.start, fields.end])).toEqual([
    [TABLE, '0', '2'],
    [TABLE, '0', '2'],
    [TABLE, '2', '2'],
    [TABLE, '4', '2'],
  ]);
  expect(onRows.mock.calls).toEqual([
    [2, 5],
    [4, 5],
    [5, 5],
  ]);
});

test('the next page is on its way while the last one is being stored; after a failed one none follows', async () => {
  const pages = async (): Promise<unknown[]> =>
    (await company.requests('sync', 'tableContentV2')).map(({ fields }) => fields.start);
  vi.spyOn(window, 'alert').mockReturnValue();
  myNS.settings.databaseSync = '2';
  await company.reply('sync', 'tableContentV2', { held: true });
  for (let times = 0; times < 4; times++) {
    await company.reply('sync', 'tableContentV2', { error: 'Busy.' });
  }
  // The expectation is attached before the run can fail, so that the rejection finds a handler
  // while the test is busy with other steps.
  const failed = expect(bring()).rejects.toThrow('Busy.');
  await vi.waitFor(async () => expect(await pages()).toEqual(['0']));

  let goOn = (): void => {};
  // Storing a page needs a transaction too, so this open one holds back the first page until goOn
  // is called.
  void transaction(() => new Promise<void>((resolve) => (goOn = resolve)));
  await company.release();
  // The second page is refused four times while the first still waits to be stored, which shows
  // that the two overlap.
  await vi.waitFor(async () => expect(await pages()).toEqual(['0', '2', '2', '2', '2']));
  goOn();
  await failed;
  expect(await stored()).toHaveLength(2);
  // One request for the first page and four for the second. The failure surfaces in the second
  // step before that asks for start 4.
  expect(await pages()).toHaveLength(5);
});

test("each value goes to the column of its name, whatever the order of a row's fields", async () => {
  await send([
    { id: 1, name: 'Plumber', rate: 98, ...kept },
    { rate: 105, ...kept, name: "Electrician's mate", id: 2 },
    { id: '3', name: 'Apprentice', ...kept, deleted: '0' },
  ]);
  await bring();
  // Row 1 is removed, row 3 is written over although its id first came as text, and row 4 is left
  // out for want of a deleted flag. Row 2 isn't mentioned and stays.
  await send([
    { id: 1, deleted: '1' },
    { ...kept, id: 3, rate: 54, name: 'Apprentice' },
    { id: 4, name: 'says nothing of its removal' },
  ]);
  await bring(rates, 800);
  expect(await stored()).toEqual([
    { id: 2, name: "Electrician's mate", rate: 105 },
    { id: 3, name: 'Apprentice', rate: 54 },
  ]);
});

test('a table gets the columns that the company has added, and keeps its rows', async () => {
  await send([{ id: 1, name: 'Plumber', rate: 98, ...kept }]);
  await bring();
  const statement = await table.exists.promise(TABLE);

  await send([]);
  await bring({ ...rates, headers: [{ name: 'NAME', type: 0 }] }, 800);
  // NAME matches the present column without regard to case, and a column missing from the headers,
  // here rate, isn't dropped, so the table is left alone.
  expect(await table.exists.promise(TABLE)).toBe(statement);

  await send([{ id: 2, name: 'Electrician', rate: 105, minimum: 2, ...kept }]);
  await bring({ ...rates, headers: [...columns, minimum] });
  expect(await promiseExecuteQuery(`SELECT "id", "rate", "minimum" FROM "${TABLE}"`)).toEqual([
    { id: 1, rate: 98, minimum: 0 },
    { id: 2, rate: 105, minimum: 2 },
  ]);
});

test('a new table is brought whole, one that is known from the last time on', async () => {
  await send([]);
  // The table is new, so the 800 is passed over and the count is asked from 0. Even an empty run
  // that ends well clears the mark for missing rows, which lets the next one start at 800.
  await bring(rates, 800);
  await send([]);
  await bring(rates, 800);
  const counts = await company.requests('sync', 'tableCount');
  expect(counts.map(({ fields }) => fields.time)).toEqual(['0', '800']);
});

test('a table of which the rest never came is brought whole the next time', async () => {
  vi.spyOn(window, 'alert').mockReturnValue();
  myNS.settings.databaseSync = '2';
  await company.reply('sync', 'tableContentV2', {});
  for (let times = 0; times < 4; times++) {
    await company.reply('sync', 'tableContentV2', { error: 'Busy.' });
  }
  await expect(bring(rates, 800)).rejects.toThrow('Busy.');
  expect(await stored()).toHaveLength(2);
  // The mark for missing rows is kept in the database, so it has to outlast the connection.
  await close();
  // With a column that the company has added since.
  await bring({ ...rates, headers: [...columns, minimum] }, 2_000_000_000);
  expect(await stored()).toHaveLength(5);
  await bring(rates, 2_000_000_000);
  const counts = await company.requests('sync', 'tableCount');
  // The second run asks from 0 in spite of its late time; having finished, it lets the third use
  // the time given.
  expect(counts.map(({ fields }) => fields.time)).toEqual(['0', '0', '2000000000']);
});

test('a table of which an earlier build got only a part is brought whole', async () => {
  await send([]);
  await bring();
  await promiseExecuteQuery('CREATE TABLE "partial_table" ("id" INTEGER PRIMARY KEY, "name" TEXT)');
  // The first run left the table empty but whole, so this entry alone says that rows are lacking.
  await promiseExecuteQuery('INSERT INTO "partial_table" ("name") VALUES (?)', [TABLE]);
  await close();
  await bring(rates, 2_000_000_000);
  expect(await stored()).toHaveLength(5);
  expect(await table.exists.promise('partial_table')).toBeUndefined();
});

test('rows that the company has cleared out go, and so do whole tables', async () => {
  await send([
    { id: 1, name: 'old', ...kept, dateModified: 500 },
    { id: 2, name: 'new', ...kept },
  ]);
  await bring();
  await send([]);
  // Truncation at 700 isn't later than the 800 from which the run starts, so nothing is deleted
  // and even the row of 500 stays. With 850 below, the rows modified before then go.
  await bring({ ...rates, dateTruncated: 700 }, 800);
  expect(await stored()).toHaveLength(2);
  await send([]);
  await bring({ ...rates, dateTruncated: '850' }, 800);
  expect(await stored()).toMatchObject([{ id: 2 }]);

  await bring({ ...rates, deleted: '1' });
  expect(await table.exists.promise(TABLE)).toBeUndefined();
});

test('a page is asked for four times; then the worker hears of it, once', async () => {
  const alert = vi.spyOn(window, 'alert').mockReturnValue();
  await company.reply('sync', 'tableCount', { body: { count: 5 } });
  for (let times = 0; times < 4; times++) {
    await company.reply('sync', 'tableContentV2', { error: 'Busy.' });
  }
  await expect(bring()).rejects.toThrow('Busy.');
  // Three refusals are followed by another try without a word; the fourth is thrown on, and the
  // alert is shown for that one.
  expect(alert).toHaveBeenCalledExactlyOnceWith('Busy.');
  expect(await company.requests('sync', 'tableContentV2')).toHaveLength(4);
});

test('rows that arrive after the run was cancelled are not stored', async () => {
  const runner = new asyncLIB();
  await company.reply('sync', 'tableCount', { body: { count: 1 } });
  await company.reply('sync', 'tableContentV2', {
    body: { content: [[{ id: 1, deleted: 0 }]] },
    held: true,
  });
  const cancelled = new Promise((resolve) => {
    runner.cancel = resolve;
  });
  void update(runner, rates, 0);
  await vi.waitFor(async () =>
    expect(await company.requests('sync', 'tableContentV2')).toHaveLength(1),
  );
  // The runner stops after the request was seen but before its answer is released, so the rows
  // arrive at a step that finds itself cancelled and returns before storing.
  runner.stop();
  await company.release();
  expect(await cancelled).toEqual({ sub: 'tableEntry', timeout: false });
  expect(await stored()).toEqual([]);
});

test('a value without a column is left out; a column without a value gets its default', async () => {
  await send([
    { id: 1, name: 'Plumber', rate: 98, ...kept },
    { id: 2, colour: 'red', ...kept },
    { colour: 'red', deleted: 0 },
  ]);
  await bring();
  // The row without an id leaves nothing behind, and its page is stored all the same.
  expect(await stored()).toEqual([
    { id: 1, name: 'Plumber', rate: 98 },
    { id: 2, name: '', rate: 0 },
  ]);
});

test.each([
  ['written', { deleted: 0 }],
  ['removed', { deleted: 1 }],
])('a row that is %s under a record for an id does not fit, and the page waits', async (_, row) => {
  // Database failures are reported through dialogs, while refusals by the server go to
  // window.alert.
  const alert = vi.spyOn(dialogs, 'alert').mockResolvedValue();
  await send([
    { id: 1, name: 'Plumber', ...kept },
    { id: { a: 1 }, ...row },
  ]);
  await expect(bring()).rejects.toMatchObject({ code: databaseErrorCodes.constraint });
  expect(alert).toHaveBeenCalledExactlyOnceWith(expect.stringMatching(/^Database Error: /));
  // A page is stored in one transaction, so the row that fits is rolled back with the one that
  // doesn't.
  expect(await stored()).toEqual([]);
});
