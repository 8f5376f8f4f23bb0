/*
 * Tests how rows of a lookup table are fetched, from the download of a missing table to the query
 * on its stored rows. The sample company answers the requests, and some replies are held or made
 * to fail so that a download breaks off, is cancelled or outlives its session. In each such case a
 * partial or late table must not pass for a complete one. The last test creates its own table and
 * needs no download.
 */
import { afterAll, beforeEach, expect, test, vi } from 'vitest';
import { asyncLIB } from '../../core/task-runner';
import { myNS, quillavenState } from '../../namespace';
import { dialogs } from '../../platform/dialogs';
import { beginSession } from '../../records/session';
import { allHeard } from '../../testing/all-heard';
import { sampleCompany, type TestCompany } from '../../testing/company';
import { freshDevice } from '../../testing/device';
import { close, promiseExecuteQuery, transaction } from '../db/connection';
import { insertRows } from '../db/rows/change-rows';
import { table } from '../db/table-structure';
import { state as syncState } from '../sync-state/sync-state';
import { lookupTables } from '.';
import type { LookupQuery } from './lookup-query';

let company: TestCompany;

beforeEach(async () => {
  await close();
  freshDevice();
  company = await sampleCompany();
  // The company's number is the prefix of its stored tables, as in `4120_Materials`.
  myNS.session.companyID = 4120;
});
afterAll(close);

const names = async (name: string, query: LookupQuery): Promise<unknown[]> =>
  (await lookupTables.fetch(name, query)).map((row) => row.name);

test('a table that is not on the device is downloaded first, for all who ask', async () => {
  const cheap: LookupQuery = { where: [{ type: 'equals', field: 'rate', value: ['54', 98] }] };
  // Both calls start before the table is there, and they must share one download: the company sees
  // a single `tableCount` request.
  const [first, second] = await Promise.all([
    names('Labour Rates', cheap),
    names('Labour Rates', {}),
  ]);
  expect(first).toEqual(['Plumber, weekday', 'Apprentice']);
  expect(second).toHaveLength(5);
  expect(await company.requests('sync', 'tableCount')).toHaveLength(1);

  // Off line the same rows can only come from the device.
  quillavenState.offlineMode = true;
  expect(await names('Labour Rates', cheap)).toEqual(first);
  expect(document.querySelector('.preloader')).toBeNull();
});

test('without a table that can be had, the worker is told', async () => {
  const alert = vi.spyOn(dialogs, 'alert').mockResolvedValue();
  vi.spyOn(window, 'alert').mockReturnValue();
  const failed = async (name: string): Promise<void> => {
    // The spy serves all the calls of this helper, so earlier alerts are cleared to let each call
    // count exactly one.
    alert.mockClear();
    await expect(lookupTables.fetch(name, {})).rejects.toBeUndefined();
    expect(alert).toHaveBeenCalledExactlyOnceWith(`Failed to download table ${name}.`);
    expect(document.querySelector('.preloader')).toBeNull();
  };
  await failed('Postcodes');
  await failed('Nothing of the kind');
  quillavenState.offlineMode = true;
  await failed('Materials');
  quillavenState.offlineMode = false;

  // A part of the table is not taken for the whole later, nor while jobs are being synchronised.
  Object.assign(syncState, { inSync: true, lock: { jobs: 1 } });
  myNS.settings.databaseSync = 5;
  // One reply without an error and then four with one make the download fail after it has begun.
  // The next fetch must bring all 12 rows.
  await company.reply('sync', 'tableContentV2', {});
  for (let times = 0; times < 4; times++) {
    await company.reply('sync', 'tableContentV2', { error: 'Busy.' });
  }
  await failed('Materials');
  expect(await lookupTables.fetch('Materials', {})).toHaveLength(12);
  // This state is one object for the whole file, so it is put back for the tests that follow.
  Object.assign(syncState, { inSync: false, lock: {} });
});

test('a table whose download the app did not live to see is not taken for the whole', async () => {
  myNS.settings.databaseSync = 5;
  const runner = new asyncLIB();
  const stopped = new Promise((resolve) => {
    // Resolves once the runner has been stopped, which the progress callback below does as soon as
    // it is first called.
    runner.cancel = resolve;
  });
  const materials = { name: 'Materials', headers: [{ name: 'name' }] };
  void lookupTables.update(runner, materials, 0, () => runner.stop());
  await stopped;
  // With `databaseSync` at 5, the first portion holds 5 of the 12 rows. Closing the connection
  // then stands for the end of the app, and the next fetch must not settle for those 5.
  expect(await promiseExecuteQuery('SELECT 1 FROM "4120_Materials"')).toHaveLength(5);
  await close();
  expect(await lookupTables.fetch('Materials', {})).toHaveLength(12);
});

test('nobody has to wait for a table, and one that comes late leaves nothing half', async () => {
  vi.spyOn(dialogs, 'alert').mockResolvedValue();
  await company.reply('sync', 'table', { held: true });
  // The timers are replaced before the fetch starts, so that what it schedules can be moved on by
  // eight seconds without a wait.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  const rows = expect(lookupTables.fetch('Materials', {})).rejects.toBeUndefined();
  await vi.waitUntil(async () => (await company.requests('sync', 'table')).length > 0);
  vi.advanceTimersByTime(8000);
  vi.useRealTimers();
  document.querySelector<HTMLElement>('.preloader-cancel')?.click();
  await rows;
  expect(document.querySelector('.preloader')).toBeNull();
  await company.release();
  // The late answer needs time to be dealt with; checked sooner, the empty table would prove
  // nothing.
  await allHeard();
  expect(await promiseExecuteQuery('SELECT * FROM "db_table"')).toEqual([]);
});

test('a table that arrives after the log-out is left out of the next company', async () => {
  vi.spyOn(dialogs, 'alert').mockResolvedValue();
  await company.reply('sync', 'table', { held: true });
  const rows = expect(lookupTables.fetch('Materials', {})).rejects.toBeUndefined();
  await vi.waitFor(async () => expect(await company.requests('sync', 'table')).toHaveLength(1));
  // The request was made for company 4120, and its answer is released only when company 7 has
  // taken over. Not even the description may be stored then.
  beginSession();
  myNS.session.companyID = 7;
  await company.release();
  await rows;
  expect(await promiseExecuteQuery('SELECT * FROM "db_table"')).toEqual([]);
});

test('queries choose, filter, group, order and limit', async () => {
  const columns = ['Name', 'Kind', 'Data', 'odd "one"'].map((name) => ({ name }));
  await table.create.promise('4120_price_list', [...columns, { name: 'Price', type: 2 }]);
  const rows = [
    { id: 1, Name: 'Ball valve', Kind: 'pipe', Data: '{"a":"x/y"}', Price: 38.5 },
    { id: 2, Name: 'Gate valve', Kind: 'pipe', Data: '{"a":"z"}', Price: 52 },
    { id: 3, Name: "Sam's lamp", Kind: 'light', Data: '{}', Price: 21 },
  ];
  await transaction((tx) => insertRows(tx, '4120_price_list', rows));
  const found = async (query: LookupQuery): Promise<unknown> =>
    lookupTables.fetch('price list', query);

  const like = (field: string, ...value: string[]): LookupQuery => ({
    select: ['id'],
    where: [{ type: 'LIKE', field, value }],
  });
  // A column is found whatever its case and comes back under the name that was asked for. Unknown
  // columns are left out.
  expect(await found({ select: ['price', 'nope'], limit: [1] })).toEqual([{ price: 38.5 }]);
  // With no known column left, whole rows are given. The limit skips two rows and takes one, which
  // is id 3.
  expect(await found({ select: ['nope'], limit: [2, 1] })).toMatchObject([
    { id: 3, Kind: 'light' },
  ]);
  // Each value of a LIKE has to be found, in any case: the gate valve has VALVE but not ball.
  expect(await found(like('name', 'VALVE', 'ball'))).toEqual([{ id: 1 }]);
  expect(await found(like('__data', 'x/y'))).toEqual([{ id: 1 }]);
  expect(await found(like('nope', 'x'))).toHaveLength(3);
  // A comparison of this type is not applied. If it were, only the lamp at 21 would be left.
  expect(await found({ where: [{ type: '<', field: 'Price', value: [30] }] })).toHaveLength(3);
  // For `equals` one matching value is enough, which gives one light and one pipe. Kind in
  // descending order puts pipe first, and the text given for Price is no direction and has no
  // effect.
  expect(
    await found({
      select: ['Kind'],
      where: [{ type: 'equals', field: 'Name', value: ["Sam's lamp", 'Gate valve', '"; DROP'] }],
      group: ['Kind'],
      order: { Kind: 'desc', Price: '; DROP TABLE x' },
    }),
  ).toEqual([{ Kind: 'pipe' }, { Kind: 'light' }]);

  // Unlike LIKE, `equals` on an unknown field fails. Field and value are the same word because
  // SQLite can read an unknown quoted name as text, and the condition would then hold for every
  // row.
  const missing: LookupQuery = { where: [{ type: 'equals', field: 'nope', value: ['nope'] }] };
  await expect(found(missing)).rejects.toMatchObject({ code: 5 });
  await expect(found({ limit: ['1; DROP TABLE x'] })).rejects.toThrow(RangeError);
  // All three rows are still there, so none of the DROP texts ran as a statement.
  expect(await promiseExecuteQuery('SELECT 1 FROM "4120_price_list"')).toHaveLength(3);
});
