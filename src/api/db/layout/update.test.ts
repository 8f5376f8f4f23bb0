/*
 * Brings a database with tables in an older shape up to date and compares the rows and the
 * synchronisation times that come out. Each test builds the old tables on a fresh device, calls
 * `update.promise` with a stored version and reads back through the shared connection. The version
 * alone decides which steps run, so the same old data serves all the cases. The last test makes
 * one step fail and expects the earlier work to be undone.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { openDatabase } from '../../../platform/database/open-database';
import type { Row } from '../../../platform/database/types';
import { dialogs } from '../../../platform/dialogs';
import { freshDevice } from '../../../testing/device';
import { close, promiseExecuteQuery } from '../connection';
import { quoteIdentifier } from '../rows/quote-identifier';
import { update } from './update';

/** Tables as older builds made them, each with a row. */
const oldTables = [
  'job ("id" INTEGER PRIMARY KEY, "jobid" INTEGER, "title" CHAR, "dueDate" CHAR, "downloaded" INTEGER)',
  'crm_settings ("id" INTEGER PRIMARY KEY NOT NULL, "quoteTitle" TEXT)',
  'form ("id" INTEGER PRIMARY KEY, "title" CHAR, "version" INTEGER)',
  'user_form ("id" INTEGER PRIMARY KEY, "userID" INTEGER, "title" CHAR, "dateCreated" CHAR)',
  'lead_status ("id" INTEGER PRIMARY KEY, "title" TEXT)',
  'job_time ("id" INTEGER PRIMARY KEY, "note" CHAR, "synced" INTEGER)',
  'timestamps ("id" INTEGER PRIMARY KEY, "type" TEXT, "time" TEXT)',
];
/**
 * The values go in by position, so each row must follow the column order of its table above.
 */
const oldRows = [
  `job VALUES (4, 71, 'Fix roof', '1700000000', 1)`,
  `crm_settings VALUES (12, 'Quote')`,
  `form VALUES (9, 'Inspection', 3)`,
  `user_form VALUES (2, 5, 'Draft', '16th Nov 2020')`,
  `lead_status VALUES (1, 'New')`,
  `job_time VALUES (8, 'drive', 0)`,
  `timestamps VALUES (1, 'jobs', '99'), (2, 'leadStatus', '99'), (3, 'crm', '99'), (4, 'forms', '99')`,
];

async function makeOldDatabase(): Promise<void> {
  const database = await openDatabase('quillaven.db');
  await database.transaction(async (tx) => {
    for (const table of oldTables) await tx.run(`CREATE TABLE ${table}`);
    for (const row of oldRows) await tx.run(`INSERT INTO ${row}`);
  });
  // The connection opens the database itself at the first query below, and finds these tables
  // already there.
  await database.close();
  // The start has added columns and asked for their values. What is to come is the steps' own.
  await promiseExecuteQuery(`UPDATE "timestamps" SET "time" = '99'`);
}

/**
 * One row is enough, because the tables asked for here start with one each; undefined means the
 * table is empty.
 */
const rowOf = async (table: string): Promise<Row | undefined> =>
  (await promiseExecuteQuery(`SELECT * FROM ${quoteIdentifier(table)}`))[0];

async function syncTimes(): Promise<Row> {
  const rows = await promiseExecuteQuery('SELECT "type", "time" FROM "timestamps"');
  return Object.fromEntries(rows.map(({ type, time }) => [type, time])) as Row;
}

const alert = vi.spyOn(dialogs, 'alert').mockResolvedValue();

beforeEach(freshDevice);
afterEach(close);

/**
 * These are compared with `toMatchObject`, so columns that the start added to the old tables don't
 * matter.
 */
const unchanged = {
  job: { id: 4, jobid: 71, title: 'Fix roof', dueDate: '1700000000', downloaded: 1 },
  crm_settings: { id: 12, quoteTitle: 'Quote' },
  form: { id: 9, title: 'Inspection', version: 3 },
  user_form: { id: 2, userID: 5, title: 'Draft', dateCreated: '16th Nov 2020' },
  lead_status: { id: 1, title: 'New' },
  job_time: { id: 8, note: 'drive', synced: 0 },
};
/**
 * The row after conversion: the value of `jobid` stands under `jobID`, the text '1700000000' has
 * become a number, and columns the old table lacked hold empty values. `downloaded` differs by
 * version, so the cases add it.
 */
const job = {
  id: 4,
  jobID: 71,
  title: 'Fix roof',
  dueDate: 1700000000,
  safetyRule: '',
  zone: '',
  crmid: 0,
};
const form = { id: 9, title: 'Inspection', version: '3', kiosk: 0 };
const userForm = { ...unchanged.user_form, contentHash: '', syncSFID: 0 };

// A step is due while the stored version is below its `before`. 200 is below all of them, so
// `lead_status` and `crm_settings` are emptied and `downloaded` falls to 0. 300 leaves only the
// steps for 366, 324 and 302, so those rows stay. 366 is not below 366, so nothing is touched. No
// step fetches forms, which is why that time stays '99'.
test.each([
  {
    version: 200,
    tables: {
      job: { ...job, downloaded: 0 },
      crm_settings: undefined,
      form,
      user_form: userForm,
      lead_status: undefined,
      job_time: { ...unchanged.job_time, extraValue2: '' },
    },
    times: { jobs: '0', leadStatus: '0', crm: '0', forms: '99' },
  },
  {
    version: 300,
    tables: {
      job: { ...job, downloaded: 1 },
      crm_settings: { id: 12, quoteTitle: 'Quote', purchaseTerms: '' },
      form,
      user_form: userForm,
      lead_status: unchanged.lead_status,
      job_time: unchanged.job_time,
    },
    times: { jobs: '0', leadStatus: '99', crm: '99', forms: '99' },
  },
  {
    version: 366,
    tables: unchanged,
    times: { jobs: '99', leadStatus: '99', crm: '99', forms: '99' },
  },
])('data of version $version is brought up to date with its rows', async (old) => {
  await makeOldDatabase();
  expect(await update.promise(old.version)).toBe(true);
  for (const [table, row] of Object.entries(old.tables)) {
    const found = await rowOf(table);
    if (row) expect(found).toMatchObject(row);
    else expect(found).toBeUndefined();
  }
  expect(await syncTimes()).toEqual(old.times);
});

test('a step that fails is told and undoes the others', async () => {
  await makeOldDatabase();
  // The trigger must come after the old database is made, which itself updates `timestamps`. It
  // lets the job table be rebuilt first and refuses only when its synchronisation time is reset.
  await promiseExecuteQuery(
    `CREATE TRIGGER "refuse" BEFORE UPDATE ON "timestamps" BEGIN SELECT raise(ABORT, 'refused'); END`,
  );
  const before = await rowOf('job');
  expect(await update.promise(300)).toBe(false);
  expect(alert).toHaveBeenCalledExactlyOnceWith('Database Error: refused');
  // The rebuilt table would have `jobID` and a numeric `dueDate`; equality with the earlier row
  // shows that the layout was rolled back too.
  expect(await rowOf('job')).toEqual(before);
});
