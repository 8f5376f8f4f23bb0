/*
 * Times the first synchronisation of a large company on an empty device, and how much of it is
 * spent in database transactions. One synchronisation runs before anything is measured; the rows
 * it leaves behind are read back and become the floor, which stores them again without the app.
 * The second row runs nothing itself: it hands out the database times that the first row noted.
 */
import { api } from '../src/api';
import { DownloadQueue } from '../src/api/background/downloader';
import { close, promiseExecuteQuery } from '../src/api/db/connection';
import { quoteIdentifier } from '../src/api/db/rows/quote-identifier';
import { myNS, quillaven } from '../src/namespace';
import { sampleCompany } from '../src/testing/company';
import { freshDevice } from '../src/testing/device';
import { databaseClock } from './database-time';
import { storePlainly } from './plain-sqlite';
import type { PlainWork } from './plain-sqlite.worker';
import { row, time } from './row';

/**
 * This has to come before the first database is opened, since the clock only sees workers that are
 * made after it.
 */
const inDatabase = databaseClock();

// Nobody serves the queue: files follow in the background, at their own pace.
Object.assign(quillaven, { api, downloader: new DownloadQueue() });

/** 5,000 jobs, 20,000 clients with their contacts and addresses, 50,000 rows of a lookup table. */
async function firstSync(): Promise<void> {
  // The listener is attached before the synchronisation starts, so that its end can't be missed.
  const finished = new Promise((resolve) => api.sync.attachListener('FINISHED', resolve));
  void api.sync.init();
  await finished;
}

async function newDevice(): Promise<void> {
  // The old connection is closed before the device is replaced, and the session is set before the
  // database is opened for it.
  await close();
  freshDevice();
  await sampleCompany({ large: true });
  Object.assign(myNS.session, { companyID: 4120, userID: 31 });
  myNS.settings.username = 'sam';
  await api.timestamp.init();
  await api.db.init();
}

/** All that is on the device, table by table. */
async function storedRows(): Promise<PlainWork[]> {
  // Tables whose names start with sqlite are left out, as SQLite keeps that prefix for its own.
  const tables = await promiseExecuteQuery<{ name: string }>(
    `SELECT "name" FROM "sqlite_master" WHERE "type" = 'table' AND "name" NOT LIKE 'sqlite%'`,
  );
  const work: PlainWork[] = [];
  for (const { name } of tables) {
    const rows = await promiseExecuteQuery<PlainWork['rows'][number]>(
      `SELECT * FROM ${quoteIdentifier(name)}`,
    );
    if (rows.length > 0) work.push({ table: quoteIdentifier(name), rows });
  }
  return work;
}

await newDevice();
await firstSync();
const stored = await storedRows();

const floor = {
  name: 'the same rows straight on SQLite',
  async measure(): Promise<number> {
    // One table after another, so the times add up without overlapping.
    let total = 0;
    for (const work of stored) total += await storePlainly(work);
    return total;
  },
};

/** Of the runs that the first row measures, for the second. */
const timesInDatabase: number[] = [];

row({
  name: 'The first synchronisation of a large company',
  unit: 'ms',
  async measure() {
    await newDevice();
    // The clock runs on through all runs, and preparing the device may have moved it. Only the
    // difference belongs to this synchronisation.
    const before = inDatabase();
    const total = await time(firstSync);
    timesInDatabase.push(inDatabase() - before);
    return total;
  },
  floor,
});

row({
  name: 'The time that it spends in the database',
  unit: 'ms',
  // Takes the oldest time first, one for each run of the row above. If there are more runs here
  // than there, the rest give NaN.
  measure: async () => timesInDatabase.shift() ?? Number.NaN,
  floor,
});
