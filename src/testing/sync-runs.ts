import { afterAll, afterEach, beforeAll, beforeEach, vi } from 'vitest';
import { api } from '../api';
import { downloader } from '../api/background/downloader';
import { logUncaughtError } from '../api/base/log-error';
import { close, promiseExecuteQuery } from '../api/db/connection';
import { myNS, quillaven } from '../namespace';
import { beginSession } from '../records/session';
import { sampleCompany, type TestCompany } from './company';
import { freshDevice } from './device';
import { fastClock } from './fast-clock';

const { sync, timestamp } = api;

/** The one of the test that runs. */
export let company: TestCompany;

/** Gives each test of a file a new device and a company of its own, with a clock that runs fast. */
export function syncInEachTest(): void {
  // What nobody catches goes to the error log, as on the app's page.
  beforeAll(() => window.addEventListener('unhandledrejection', logUncaughtError as never));
  beforeEach(async () => {
    await close();
    freshDevice();
    company = await sampleCompany();
    Object.assign(myNS.session, { companyID: 4120, userID: 31 });
    myNS.settings.username = 'sam';
    await timestamp.init();
    sync.clean();
    sync.lock = {};
    // Nobody serves the queue, so that what joins it stays.
    beginSession();
    quillaven.downloader = downloader;
    quillaven.api = api;
    fastClock.start();
  });
  afterEach(() => {
    fastClock.end();
    vi.restoreAllMocks();
  });
  afterAll(close);
}

/** Resolves with the end of the run that starts next. */
export const ending = (): Promise<[event: string, told: unknown]> =>
  new Promise((resolve) => {
    for (const event of ['FINISHED', 'CANCELLED', 'TIMEOUT'] as const) {
      sync.attachListener(event, (told) => resolve([event, told]));
    }
  });

export const finished = ['FINISHED', {}];

export async function run(types?: string[]): Promise<unknown> {
  const end = ending();
  void sync.perform(types);
  return end;
}

export const count = async (table: string): Promise<unknown> =>
  (await promiseExecuteQuery(`SELECT count(*) AS "rows" FROM "${table}"`))[0]?.rows;

export const timesAsked = async (post: string): Promise<unknown[]> =>
  (await company.requests('sync', post)).map(({ fields }) => fields.time);
