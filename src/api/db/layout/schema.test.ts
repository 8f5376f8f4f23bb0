/*
 * Checks how the tables come about when a database opens: on a new device, after an earlier build,
 * on a full device and at a plain restart. Each test gets a fresh device. Tests that need a second
 * start call close(), after which the next query opens the database again and brings the tables up
 * to date.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { DeviceFullError } from '../../../platform/device-full';
import { dialogs } from '../../../platform/dialogs';
import { freshDevice } from '../../../testing/device';
import { fillDevice } from '../../../testing/full-device';
import { close, promiseExecuteQuery, transaction } from '../connection';
import { register } from '../modules';
import { rebuild } from './rebuild';
import { tables } from './tables';

beforeEach(freshDevice);
afterEach(close);

const tableNames = async (): Promise<string[]> => {
  const rows = await promiseExecuteQuery<{ name: string }>(
    `SELECT "name" FROM "sqlite_master" WHERE "type" = 'table'`,
  );
  return rows.map(({ name }) => name);
};

test('a new device gets every table, and those of modules', async () => {
  // Registered before the first query, because opening the database is what lets createSchema call
  // populate.
  register('auth', {
    populate: async (tx) => {
      await tx.run('CREATE TABLE IF NOT EXISTS "user_auth" ("userID" INTEGER PRIMARY KEY)');
    },
  });
  // sqlite_sequence is SQLite's own table and comes with the AUTOINCREMENT of pipeline. session is
  // not expected, since createSchema makes it on Android only.
  expect((await tableNames()).sort()).toEqual(
    `compliance_list config crm_settings db_table form form_access form_file form_list_data job
    job_history job_time job_type lead_status logs offline_sync pipeline
    resource_category resource_sub_category resources sqlite_sequence timestamps user user_auth user_form`.split(
      /\s+/,
    ),
  );
});

/**
 * Names are compared in small letters and sorted, because added columns land at the end of a table
 * and older builds may spell them otherwise. Types and defaults are not compared.
 */
const allColumns = (): Promise<unknown[]> =>
  promiseExecuteQuery(
    `SELECT "table"."name" AS "table", lower("column"."name") AS "column"
     FROM "sqlite_master" AS "table", pragma_table_info("table"."name") AS "column" ORDER BY 1, 2`,
  );

test('a repair drops no column', async () => {
  const made = await allColumns();
  await rebuild.promise();
  expect(await allColumns()).toEqual(made);
});

test('tables of any earlier build gain whatever columns they lack', async () => {
  const made = await allColumns();
  for (const [table, columns] of Object.entries(tables)) {
    if (table === 'session') continue;
    // The first declared column is id for most tables, but key for config and formID for
    // form_access.
    const [first] = Object.entries<string>(columns)[0] ?? [];
    await promiseExecuteQuery(`DROP TABLE "${table}"`);
    await promiseExecuteQuery(`CREATE TABLE "${table}" ("${first}" PRIMARY KEY)`);
    // A row has to be there to show that existing rows get values for the added columns as well.
    await promiseExecuteQuery(`INSERT INTO "${table}" VALUES (7)`);
  }
  await close();
  expect(await allColumns()).toEqual(made);
  // Neither column declares a default, so ownColumns supplies the empty value of its type: '' for
  // the CHAR title and 0 for the INTEGER duration.
  expect(await promiseExecuteQuery('SELECT "id", "title", "duration" FROM "job"')).toEqual([
    { id: 7, title: '', duration: 0 },
  ]);
});

test('what an earlier build has kept can be read on a full device, and gains its columns once there is room', async () => {
  const alert = vi.spyOn(dialogs, 'alert').mockResolvedValue();
  await promiseExecuteQuery(`INSERT INTO "job" ("jobID", "title") VALUES (7, 'Fix roof')`);
  // The refused query below has to write "job"."zone" in full: SQLite can take a lone quoted name
  // that fits no column for a text, and then nothing would fail.
  await promiseExecuteQuery('ALTER TABLE "job" DROP COLUMN "zone"');
  await close();
  const free = await fillDevice();
  try {
    for (const _time of [1, 2]) {
      expect(await promiseExecuteQuery('SELECT "title" FROM "job"')).toEqual([
        { title: 'Fix roof' },
      ]);
    }
    // Not a fault of the database, for which it would be cleared.
    await expect(promiseExecuteQuery('SELECT "job"."zone" FROM "job"')).rejects.toThrow(
      DeviceFullError,
    );
    // Three queries have met the full device by now, but the worker is told once.
    expect(alert).toHaveBeenCalledExactlyOnceWith(expect.stringContaining('no room left'));
  } finally {
    // Room is given back even when an expectation fails, so that the closing and the next tests
    // don't run on a full device.
    await free();
  }
  // No close() comes before this query: free room alone must be enough for the column to arrive.
  expect(await promiseExecuteQuery('SELECT "title", "zone" FROM "job"')).toEqual([
    { title: 'Fix roof', zone: '' },
  ]);
});

test('a saved form starts with the defaults that other code relies on', async () => {
  const [row] = await transaction(async (tx) => {
    await tx.run('INSERT INTO "user_form" ("userID", "formID") VALUES (3, 12)');
    return tx.run('SELECT * FROM "user_form"');
  });
  // These values come from the DEFAULT rules in tables.ts. title has no such rule and therefore
  // starts as null, not as an empty text.
  expect(row).toMatchObject({
    id: 1,
    jobID: 0,
    status: 0,
    version: 0,
    startTime: 0,
    syncSFID: 0,
    synced: 0,
    contentHash: '',
    offlineSave: 0,
    saveDate: 0,
    toSubmit: 0,
    title: null,
  });
});

test('the next start keeps every row, the pipelines too', async () => {
  await promiseExecuteQuery(`INSERT INTO "pipeline" ("id", "title") VALUES (5, 'Sales')`);
  await promiseExecuteQuery(`INSERT INTO "logs" ("note") VALUES ('hello')`);
  const before = await tableNames();
  await close();
  expect(await promiseExecuteQuery('SELECT "id", "companyID", "title" FROM "pipeline"')).toEqual([
    { id: 5, companyID: 0, title: 'Sales' },
  ]);
  expect(await promiseExecuteQuery('SELECT "note" FROM "logs"')).toEqual([{ note: 'hello' }]);
  // Equal names also show that no table set aside during a remake was left behind.
  expect(await tableNames()).toEqual(before);
});

test('a database that is let go of while it opens can be opened again', async () => {
  // Not awaited, so that close() arrives during the opening. The length only serves to wait for
  // both queries: Promise.all would reject if either failed.
  const before = promiseExecuteQuery('SELECT 1');
  await close();
  expect(await Promise.all([before, promiseExecuteQuery('SELECT 1')])).toHaveLength(2);
});
