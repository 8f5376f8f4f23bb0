/*
 * The tests share one device and one database, so the second works on the rows that the first has
 * left. The first fills tables with sent and unsent work, settings, a secret and a lookup table,
 * clears the device and looks at what remains. The second remakes the main tables and compares
 * three of them before and after.
 */
import { afterAll, beforeAll, expect, test } from 'vitest';
import { secureStorage } from '../../../platform/secure-storage';
import { freshDevice } from '../../../testing/device';
import { close, promiseExecuteQuery } from '../connection';
import { destroy } from './destroy';
import { rebuild } from './rebuild';

beforeAll(freshDevice);
afterAll(close);

const count = async (table: string): Promise<unknown> => {
  const [row] = await promiseExecuteQuery(`SELECT count(*) AS "rows" FROM "${table}"`);
  return row?.rows;
};

test('clearing leaves what only this device has, and a database that works at once', async () => {
  for (const statement of [
    `INSERT INTO "user_form" ("id", "userID", "formID", "dateCreated") VALUES (6, 3, 12, '1st May 2024')`,
    `INSERT INTO "job" ("id", "jobID", "title") VALUES (4, 71, 'Fix roof')`,
    `INSERT INTO "job_time" ("id", "note", "synced") VALUES (1, 'sent', 1), (2, 'unsent', 0)`,
    `INSERT INTO "job_history" ("id", "note", "synced") VALUES (5, 'sent', 1), (7, 'unsent', 0)`,
    `INSERT INTO "user" ("id", "username") VALUES (3, 'jo')`,
    `INSERT INTO "config" VALUES ('company', 'Acme')`,
    `INSERT INTO "pipeline" ("title") VALUES ('Sales')`,
    `CREATE TABLE "12_Odd ""name""" ("id" INTEGER PRIMARY KEY AUTOINCREMENT)`,
  ]) {
    await promiseExecuteQuery(statement);
  }
  await secureStorage.set('user/3/password', 'a hash');

  // Not awaited yet, so that the counts are asked for while the clearing is under way: they must
  // find empty tables already.
  const cleared = destroy.promise();
  expect([await count('user'), await count('config'), await count('pipeline')]).toEqual([0, 0, 0]);
  await cleared;

  // The date stays whole because remakeTable copies TEXT columns without a CAST; as an INTEGER,
  // '1st May 2024' would become 1.
  expect(await promiseExecuteQuery('SELECT "id", "dateCreated" FROM "user_form"')).toEqual([
    { id: 6, dateCreated: '1st May 2024' },
  ]);
  expect(await promiseExecuteQuery('SELECT "id", "jobID", "title" FROM "job"')).toEqual([
    { id: 4, jobID: 71, title: 'Fix roof' },
  ]);
  // Only rows with "synced" = 0 are kept: of 1 and 2 here, 2 stays.
  expect(await promiseExecuteQuery('SELECT "id" FROM "job_time"')).toEqual([{ id: 2 }]);
  expect(await promiseExecuteQuery('SELECT "id" FROM "job_history"')).toEqual([{ id: 7 }]);
  // The quotes in this table's name must not keep it from being removed.
  expect(
    await promiseExecuteQuery(`SELECT "name" FROM "sqlite_master" WHERE "name" LIKE '12%'`),
  ).toEqual([]);
  expect(await secureStorage.keys()).toEqual([]);
});

test('a rebuild keeps every row and value', async () => {
  const everything = () =>
    Promise.all(
      ['user_form', 'job', 'job_time'].map((table) =>
        promiseExecuteQuery(`SELECT * FROM "${table}"`),
      ),
    );
  const before = await everything();
  await rebuild.promise();
  expect(await everything()).toEqual(before);
});
