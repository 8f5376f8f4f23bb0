import { afterAll, afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { myNS, quillaven, quillavenState } from '../../namespace';
import { dialogs } from '../../platform/dialogs';
import { beginSession } from '../../records/session';
import { sampleCompany, type TestCompany } from '../../testing/company';
import { copyOf, damage } from '../../testing/damage';
import { freshDevice } from '../../testing/device';
import { fillDevice } from '../../testing/full-device';
import { api } from '..';
import { downloader } from '../background/downloader';
import { logUncaughtError } from '../base/log-error';
import { close, promiseExecuteQuery } from '../db/connection';
import { events } from '../events';
import { logOut } from '../network/log-out';
import { bringTables } from './bring-tables';

const { sync, timestamp } = api;
const { eventTypes } = sync;

let company: TestCompany;
let clock: ReturnType<typeof setInterval>;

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

  // Rests and pauses pass ten times as fast; the network keeps its own time.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  clock = setInterval(() => vi.advanceTimersByTime(50), 5);
});
afterEach(() => {
  clearInterval(clock);
  vi.useRealTimers();
  vi.restoreAllMocks();
});
afterAll(close);

/** Resolves with the end of the run that starts next. */
const ending = (): Promise<[event: string, told: unknown]> =>
  new Promise((resolve) => {
    for (const event of ['FINISHED', 'CANCELLED', 'TIMEOUT'] as const) {
      sync.attachListener(event, (told) => resolve([event, told]));
    }
  });

const finished = ['FINISHED', {}];

async function run(types?: string[]): Promise<unknown> {
  const end = ending();
  void sync.perform(types);
  return end;
}

const count = async (table: string): Promise<unknown> =>
  (await promiseExecuteQuery(`SELECT count(*) AS "rows" FROM "${table}"`))[0]?.rows;

const timesAsked = async (post: string): Promise<unknown[]> =>
  (await company.requests('sync', post)).map(({ fields }) => fields.time);

test('the first synchronisation brings the whole company, the next one only what has changed', async () => {
  const told = vi.fn();
  const follow = (): void => {
    for (const [name, code] of Object.entries(eventTypes)) {
      if (name.includes('_')) sync.attachListener(code, (...event) => told(...event));
    }
  };
  follow();
  const counted = vi.fn();
  const counts = ['sync.leadCount', 'api.db.job.count'];
  for (const event of counts) window.addEventListener(event, counted);
  let end = ending();
  await sync.init();
  expect(await end).toEqual(finished);

  const tables = ['form', 'form_access', 'form_list_data', 'job', 'resources', 'job_type'];
  const others = [
    'lead_status',
    'pipeline',
    'resource_category',
    'compliance_list',
    'crm_settings',
  ];
  for (const table of [...tables, ...others, '4120_Materials', '4120_crm_client']) {
    expect([table, await count(table)]).not.toEqual([table, 0]);
  }
  const [postcodes] = await api.db.tables.read({ name: 'Postcodes' });
  expect(postcodes).toMatchObject({ type: 9 });
  expect(await api.db.table.exists.promise('4120_Postcodes')).toBeUndefined();

  const forms = Number(await count('form'));
  const jobs = Number(await count('job'));
  const [first] = await promiseExecuteQuery('SELECT * FROM "form" ORDER BY "id"');
  expect(told).toHaveBeenCalledWith('FDS', 'FDS', {});
  expect(told).toHaveBeenCalledWith('Form', 1, forms, first?.title, expect.anything());
  expect(told).toHaveBeenCalledWith('Jobs', jobs, jobs, expect.any(String), expect.anything());
  expect(told.mock.calls.filter(([label]) => label === 'Resources')[0]).toHaveLength(7);
  expect(downloader.isFormInQueue(Number(first?.id))).toMatchObject({ title: first?.title });
  expect(downloader.isJobFormInQueue(2101, 513)).toMatchObject({ jobID: 2101 });
  await vi.waitFor(() => expect(counted.mock.calls.map(([{ type }]) => type)).toEqual(counts));
  const times = await timestamp.get();
  expect(Object.values(times).filter((time) => time === 0)).toEqual([]);

  told.mockClear();
  follow();
  const changed = 2101;
  const change = { title: 'Changed', forms: '{"a":12}', safetyForms: '{"b":12}', dateModified: 9 };
  await new Promise<unknown>((taken) => {
    const { scheduler } = api.network.request;
    scheduler.updateJob(changed, 'job', change, taken);
  });
  end = ending();
  await sync.init();
  expect(await end).toEqual(finished);
  expect((await timesAsked('resourceV4')).at(-1)).toBe(String(times.resources));
  const records = told.mock.calls.filter(([label]) => label === 'Form' || label === 'Jobs');
  expect(records).toEqual([['Jobs', 1, 1, 'Changed', expect.objectContaining({ id: changed })]]);
  expect(downloader.isJobFormInQueue(changed, 12)).toMatchObject({
    title: 'Changed - Form ID #12',
  });
  expect(await count('job')).toBe(jobs);
  for (const event of counts) window.removeEventListener(event, counted);
});

test('brings the tables that are asked for while another run ends', async () => {
  const brought = new Promise((resolve) => {
    sync.attachListener('FINISHED', () => resolve(bringTables()));
  });
  void sync.perform(['jobType']);
  await brought;
  expect(await count('4120_Materials')).not.toBe(0);
});

test('brings the tables that are asked for while another run brings them sooner', async () => {
  await company.reply('sync', 'tables', { held: true });
  const brought = bringTables();
  await vi.waitFor(async () => expect(await timesAsked('tables')).toHaveLength(1));
  const sooner = await sync.perform(['tables']);
  expect(await sooner?.brings('tables')).toBe(true);
  await company.release();
  await brought;
});

test.each([
  ['that starts', false],
  ['whose database is lost', true],
])(
  'a device of an earlier build %s gets its new columns filled, and keeps unsent work',
  async (_, isLost) => {
    vi.spyOn(dialogs, 'alert').mockResolvedValue();
    await run();
    const everything = (): Promise<unknown> =>
      Promise.all([
        promiseExecuteQuery('SELECT "jobID", "zone", "dateModified" FROM "job" ORDER BY "jobID"'),
        promiseExecuteQuery('SELECT "id", "description", "dateModified" FROM "form" ORDER BY "id"'),
        promiseExecuteQuery('SELECT "id", "file" FROM "resources" ORDER BY "id"'),
        promiseExecuteQuery('SELECT "id", "note", "startLat", "synced" FROM "job_time"'),
        promiseExecuteQuery('SELECT "id", "title", "toSubmit" FROM "user_form"'),
      ]);
    await api.db.job.time.add.promise(2101, 100, 160, 'drive', 'On route.', '', '', '', '', '', '');
    await api.db.form.saved.new.promise(null, 513, 1, 2101, 'Draft');
    const before = await everything();
    const missing = {
      job: 'zone',
      form: 'description',
      job_time: 'startLat',
      user_form: 'toSubmit',
    };
    for (const [table, column] of Object.entries({ ...missing, resources: 'file' })) {
      await promiseExecuteQuery(`ALTER TABLE "${table}" DROP COLUMN "${column}"`);
    }
    for (const [table, column] of Object.entries(missing)) {
      await vi.waitFor(async () => expect(await copyOf(table)).not.toContain(`"${column}"`));
    }

    await close();
    if (isLost) await vi.waitFor(damage.folder);
    await timestamp.init();
    await run();
    expect(await everything()).toEqual(before);
    // From then on only changes come.
    await run(['jobs']);
    expect(await timesAsked('jobV9')).toEqual(['0', '0', expect.not.stringMatching(/^0$/)]);
  },
);

test('a broken run goes on behind the last record that it stored', async () => {
  const job = (id: number): object => ({ id, title: `Job ${id}`, deleted: '0', dateModified: id });
  const data = { 7: job(7), 3: job(3), 11: job(11), 5: job(5) };
  await company.reply('sync', 'jobV9', { body: { data, syncTime: 90 } });
  sync.attachListener(eventTypes.JOB_DOWNLOAD_PROGRESS, (_label, position) => {
    if (position === 2) sync.cancel();
  });
  expect(await run(['jobs'])).toEqual(['CANCELLED', { timeout: false, sub: expect.any(String) }]);
  expect(await promiseExecuteQuery('SELECT "jobID" FROM "job"')).toEqual([
    { jobID: 3 },
    { jobID: 5 },
  ]);

  await company.reply('sync', 'jobV9', { body: { data: [job(7), job(11)], syncTime: 90 } });
  expect(await run(['jobs'])).toEqual(finished);
  expect(await timesAsked('jobV9')).toEqual(['0', '5']);
  expect(await count('job')).toBe(4);
  expect((await timestamp.get()).jobs).toBe(90);
});

test('what came before the line broke is kept; the next run asks for the rest', async () => {
  const uncaught = vi.fn();
  window.addEventListener('unhandledrejection', uncaught);
  // The gateway tries four times more.
  for (let times = 0; times < 5; times++) await company.reply('sync', 'jobV9', { lost: true });
  const end = run();
  await vi.waitFor(() => expect(sync.lock).toMatchObject({ forms: 0, jobs: 0 }));
  vi.advanceTimersByTime(60_000);
  expect(await end).toEqual(['TIMEOUT', { timeout: true, sub: 'forms' }]);
  expect(await timesAsked('resourceV4')).toEqual([]);
  const { forms } = await timestamp.get();

  expect(await run()).toEqual(finished);
  expect(await timesAsked('formV8')).toEqual(['0', String(forms)]);
  expect(await timesAsked('jobV9')).toEqual(Array(6).fill('0'));
  expect(uncaught).not.toHaveBeenCalled();
  window.removeEventListener('unhandledrejection', uncaught);
});

test('a line that breaks while tables come stops nobody at work, and the rest comes later', async () => {
  const alert = vi.spyOn(window, 'alert').mockReturnValue();
  for (let times = 0; times < 20; times++) {
    await company.reply('sync', 'tableContentV2', { lost: true });
  }
  await run(['tables']);
  expect([alert.mock.calls, sync.isInterrupted]).toEqual([[], true]);
  expect((await timestamp.get()).tables).toBe(0);
});

test('who goes off line during a synchronisation gets the rest once they are back', async () => {
  await company.reply('sync', 'formV8', { held: true });
  const end = run();
  await vi.waitFor(async () => expect(await company.requests('sync', 'formV8')).toHaveLength(1));
  quillavenState.offlineMode = true;
  await company.release();
  await vi.waitFor(() => expect(sync.isInterrupted).toBe(true));
  quillavenState.offlineMode = false;
  vi.advanceTimersByTime(60_000);
  await end;
});

test('the page of a Wi-Fi in place of an answer stops nobody at work, and the rest comes later', async () => {
  const alert = vi.spyOn(dialogs, 'alert').mockResolvedValue();
  await company.reply('sync', 'jobType', { html: '<p>Welcome to our Wi-Fi!</p>' });
  expect(await run(['jobType'])).toEqual(finished);
  expect([alert.mock.calls, (await timestamp.get()).jobType]).toEqual([[], 0]);
});

test('a run that lacks a table does not pass for finished, and is over before long', async () => {
  const alert = vi.spyOn(window, 'alert').mockReturnValue();
  await company.reply('sync', 'tableCount', { error: 'Busy.' });
  expect(await run(['tables'])).toEqual(['TIMEOUT', { timeout: true, sub: 'tables' }]);
  expect(alert).toHaveBeenCalledExactlyOnceWith('Busy.');
  expect((await timestamp.get()).tables).toBe(0);
  expect(await run(['tables'])).toEqual(finished);
  expect(await count('4120_Materials')).toBe(12);
});

test('a table whose rows do not fit costs neither the other tables nor the device', async () => {
  const alert = vi.spyOn(dialogs, 'alert').mockResolvedValue();
  await company.reply('sync', 'tableCount', { body: { count: 1 } });
  const content = [[{ id: { a: 1 }, deleted: 0 }]];
  await company.reply('sync', 'tableContentV2', { body: { content } });
  expect(await run(['tables'])).toEqual(['TIMEOUT', { timeout: true, sub: 'tables' }]);
  expect(alert).toHaveBeenCalledExactlyOnceWith(expect.stringMatching(/^Database Error: /));
  expect([await count('4120_crm_client'), await count('4120_Materials')]).toEqual([0, 12]);
  expect((await timestamp.get()).tables).toBe(0);

  expect(await run(['tables'])).toEqual(finished);
  expect(await count('4120_crm_client')).not.toBe(0);
});

test.each([
  { types: ['jobType', 'resource_cat'], minutes: 1 },
  { types: ['jobType', 'jobs', 'resource_cat'], minutes: 1 },
  { types: ['resources', 'jobs', 'resource_cat'], minutes: 15 },
])('a run of $types that stalls ends after $minutes minutes', async ({ types, minutes }) => {
  const alert = vi.spyOn(dialogs, 'alert').mockResolvedValue();
  await company.reply('sync', 'resourceCategory', { silence: true });
  await company.reply('sync', 'jobV9', { error: 'Closed for the night.' });
  const ended = vi.fn();
  run(types).then(ended);
  const stalled = types.includes('jobs') ? 'jobV9' : 'resourceCategory';
  await vi.waitFor(async () => expect(await timesAsked(stalled)).toHaveLength(1));
  await vi.waitFor(() => expect(sync.lock[types[0] as string]).toBe(0));

  clearInterval(clock);
  await vi.advanceTimersByTimeAsync(minutes * 60_000 - 10_000);
  expect(ended).not.toHaveBeenCalled();
  await vi.advanceTimersByTimeAsync(10_000);
  expect(ended).toHaveBeenCalledExactlyOnceWith([
    'TIMEOUT',
    { timeout: true, sub: expect.any(String) },
  ]);
  expect(sync.inSync).toBe(false);
  expect(alert).toHaveBeenCalledTimes(types.includes('jobs') ? 1 : 0);
});

test('of runs that overlap each does its work, and the last one tells of the end', async () => {
  const ends = vi.fn();
  sync.attachListener(eventTypes.FINISHED, ends);
  void sync.perform(['jobType']);
  void sync.perform(['leadStatus', 'nonsense', 'toString']);
  expect(await ending()).toEqual(finished);
  await vi.advanceTimersByTimeAsync(5000);
  expect(ends).toHaveBeenCalledOnce();
  expect([await count('job_type'), await count('lead_status')]).not.toContain(0);

  expect(await run(['nonsense'])).toEqual(finished);
  await run(['resource_cat', 'jobType']);
  const asked = (await company.requests('sync')).map(({ post }) => post);
  expect(asked.toSorted()).toEqual(['jobType', 'jobType', 'leadStatus', 'resourceCategory']);

  sync.inSync = true;
  await sync.init();
  expect(await company.requests('sync', 'checkV2')).toEqual([]);
});

test('after a short run between two types of a longer one, the next synchronisation can begin', async () => {
  await company.reply('sync', 'leadStatus', { held: true });
  void sync.perform(['leadStatus', 'resource_cat']);
  await vi.waitFor(async () => expect(await timesAsked('leadStatus')).toHaveLength(1));
  clearInterval(clock);
  await company.release();
  await vi.waitUntil(() => sync.lock.leadStatus === 0);
  expect(await run(['nonsense'])).toEqual(finished);
  clock = setInterval(() => vi.advanceTimersByTime(50), 5);
  await vi.waitFor(async () => expect(await timesAsked('resourceCategory')).toHaveLength(1));
  await vi.waitFor(() => expect(sync.inSync).toBe(false));
});

test('a job that changes here while jobs are brought is asked for again', async () => {
  await run(['jobs']);
  const before = (await timestamp.get()).jobs;
  const data = [{ id: 2101, title: 'Old title', assignedTo: 31, deleted: '0' }];
  await company.reply('sync', 'jobV9', { body: { data, syncTime: before + 9 }, held: true });
  const bringing = run(['jobs']);
  await vi.waitFor(async () => expect(await timesAsked('jobV9')).toHaveLength(2));
  await api.db.job.updateEx(2101, { title: 'New title' });
  await company.release();
  await bringing;
  expect(await api.db.job.load.promise(2101)).toMatchObject({ title: 'New title' });
  expect((await timestamp.get()).jobs).toBe(before);
});

test('a run ends as soon as its last type has come', async () => {
  const ended = vi.fn();
  await company.reply('sync', 'resourceCategory', { held: true });
  run(['resource_cat']).then(ended);
  await vi.waitFor(async () => expect(await timesAsked('resourceCategory')).toHaveLength(1));
  // By now it has been looking for the end at long intervals.
  await vi.advanceTimersByTimeAsync(1100);
  clearInterval(clock);
  await company.release();
  await vi.waitUntil(() => sync.lock.resource_cat === 0);
  await vi.advanceTimersByTimeAsync(1);
  expect(ended).toHaveBeenCalledExactlyOnceWith(finished);
});

test('whoever asks twice gets one synchronisation', async () => {
  const end = ending();
  await Promise.all([sync.init(), sync.init()]);
  expect(await end).toEqual(finished);
  expect(await timesAsked('checkV2')).toHaveLength(2);
  expect(await timesAsked('formV8')).toHaveLength(1);
});

test('a short run that begins during the check leaves the whole synchronisation its work', async () => {
  await company.reply('sync', 'checkV2', { held: true });
  await company.reply('sync', 'jobType', { held: true });
  const end = ending();
  void sync.init();
  await vi.waitFor(async () => expect(await timesAsked('checkV2')).toHaveLength(1));
  void sync.perform(['jobType']);
  await company.release('sync', 'checkV2');
  await vi.waitFor(async () => expect(await timesAsked('formV8')).toHaveLength(1));
  await company.release();
  expect(await end).toEqual(finished);
  expect(await timesAsked('formV8')).toHaveLength(1);
  expect(await timesAsked('jobType')).toHaveLength(2);
});

test('what a check brings stays with the company that asked, whoever signs in meanwhile', async () => {
  await company.reply('sync', 'checkV2', { body: { crm: { lastModified: 77 } } });
  const { update } = api.db.crm.settings;
  const store = update.for;
  vi.spyOn(update, 'for').mockImplementation(async (session, settings) => {
    await store(session, settings);
    beginSession();
    Object.assign(myNS.session, { companyID: 99, userID: 5 });
  });
  await sync.init(['resource_cat']);
  const times = (): Promise<unknown> =>
    promiseExecuteQuery(`SELECT "companyID", "time" FROM "timestamps" WHERE "type" = 'crm'`);
  await vi.waitFor(async () => expect(await times()).toEqual([{ companyID: 4120, time: '77' }]));
  expect((await timestamp.get()).crm).toBe(0);
});

test('a listener that fails keeps its event from those after it, not the run from its work', async () => {
  const after = vi.fn();
  sync.attachListener(eventTypes.FORM_DOWNLOAD_START, () => {
    throw new Error('A screen that is gone');
  });
  sync.attachListener(eventTypes.FORM_DOWNLOAD_START, after);
  expect(await run(['forms'])).toEqual(finished);
  expect(after).not.toHaveBeenCalled();
  expect(sync.events).toEqual({});
});

test('a broken database is cleared, but for what only this device has', async () => {
  const alert = vi.spyOn(dialogs, 'alert').mockResolvedValue();
  const open = vi.fn();
  window.indexPage = { open } as unknown as typeof window.indexPage;
  await run(['resources']);
  await promiseExecuteQuery('DROP TABLE "job_type"');
  await promiseExecuteQuery('DROP TABLE "lead_status"');
  await promiseExecuteQuery('INSERT INTO "job_time" ("id", "synced") VALUES (1, 1), (2, 0)');
  await promiseExecuteQuery('INSERT INTO "job_history" ("id", "synced") VALUES (3, 0)');

  const ended = vi.fn();
  sync.attachListener(eventTypes.CANCELLED, ended);
  void sync.perform(['jobType', 'leadStatus', 'resource_cat']);
  await vi.waitFor(() => expect(open).toHaveBeenCalled());
  await vi.advanceTimersByTimeAsync(5000);
  expect(ended).toHaveBeenCalledExactlyOnceWith({});
  expect(open).toHaveBeenCalledOnce();
  expect(alert).toHaveBeenCalledExactlyOnceWith(
    'Signed out due to database error - please sign in again.',
  );
  expect(await promiseExecuteQuery('SELECT "id" FROM "job_time"')).toEqual([{ id: 2 }]);
  expect(await promiseExecuteQuery('SELECT "id" FROM "job_history"')).toEqual([{ id: 3 }]);
  Object.assign(myNS.session, { companyID: 4120, userID: 31 });
  expect((await timestamp.get()).resources).toBe(0);
  window.indexPage = undefined;
});

test('a full device ends the run, and the worker hears of it once', async () => {
  const alert = vi.spyOn(dialogs, 'alert').mockResolvedValue();
  await promiseExecuteQuery('SELECT 1');
  const free = await fillDevice();
  try {
    // Whichever type comes first finds no room.
    expect(await run()).toEqual(['CANCELLED', { timeout: false, sub: expect.any(String) }]);
  } finally {
    await free();
  }
  expect(alert).toHaveBeenCalledExactlyOnceWith(expect.stringContaining('no room left'));
  expect((await timestamp.get()).jobs).toBe(0);
  expect(await run(['jobs'])).toEqual(finished);
  expect(await count('job')).not.toBe(0);
});

test('what arrives after a log-out is not stored, and holds up nobody', async () => {
  await company.reply('sync', 'leadStatus', { held: true });
  const end = run(['leadStatus']);
  await vi.waitFor(async () => expect(await timesAsked('leadStatus')).toHaveLength(1));
  logOut();
  expect(sync.inSync).toBe(false);
  await company.release();
  expect(await end).toEqual(['CANCELLED', { timeout: false, sub: 'leadStatus' }]);
  expect([await count('pipeline'), await count('lead_status'), await count('timestamps')]).toEqual([
    0, 0, 0,
  ]);
});

test('a run ends without a word to those who listen for the next one', async () => {
  await company.reply('sync', 'leadStatus', { held: true });
  void sync.perform(['leadStatus']);
  await vi.waitFor(async () => expect(await timesAsked('leadStatus')).toHaveLength(1));
  logOut();
  sync.clean();
  const hear = vi.fn();
  sync.attachListener(eventTypes.CANCELLED, hear);
  await company.release();
  await vi.waitUntil(() => sync.lock.leadStatus === 0);
  expect(hear).not.toHaveBeenCalled();
  expect(sync.events).toEqual({ CANCELLED: [hear] });
});

test('one job is fetched anew and stays on the device', async () => {
  const OnJobSynced = vi.spyOn(events, 'OnJobSynced').mockReturnValue();
  const record = await sync.jobs.get(2101);
  expect(OnJobSynced).toHaveBeenCalledExactlyOnceWith({ id: 2101 });
  const [stored] = await promiseExecuteQuery('SELECT "jobID", "title", "dueDate" FROM "job"');
  expect(stored).toEqual({ jobID: 2101, title: record.title, dueDate: String(record.dueDate) });
  expect(Number(stored?.dueDate)).toBeGreaterThan(0);
});
