/*
 * Takes runs from the request to their results: rows in the database, times for the next request,
 * queued downloads and calls of listeners. Later tests break the database, fill the device or drop
 * columns, and check what survives and what is asked for again. The end of a run clears all
 * listeners, so a test that follows two runs attaches them twice.
 */
import { expect, test, vi } from 'vitest';
import { myNS } from '../../namespace';
import { dialogs } from '../../platform/dialogs';
import { copyOf, damage } from '../../testing/damage';
import { fillDevice } from '../../testing/full-device';
import { count, ending, finished, run, syncInEachTest, timesAsked } from '../../testing/sync-runs';
import { api } from '..';
import { downloader } from '../background/downloader';
import { close, promiseExecuteQuery } from '../db/connection';
import { events } from '../events';

const { sync, timestamp } = api;
const { eventTypes } = sync;

syncInEachTest();

test('the first synchronisation brings the whole company, the next one only what has changed', async () => {
  const told = vi.fn();
  const follow = (): void => {
    for (const [name, code] of Object.entries(eventTypes)) {
      // Codes with an underscore in their name are those of starts and progress; the ends, such as
      // FINISHED, have none.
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
    // Comparing pairs makes a failure name the table that stayed empty.
    expect([table, await count(table)]).not.toEqual([table, 0]);
  }
  // Rows of a table of type 9 stay on the server: it is registered, but no table is made for its
  // rows.
  const [postcodes] = await api.db.tables.read({ name: 'Postcodes' });
  expect(postcodes).toMatchObject({ type: 9 });
  expect(await api.db.table.exists.promise('4120_Postcodes')).toBeUndefined();

  const forms = Number(await count('form'));
  const jobs = Number(await count('job'));
  const [first] = await promiseExecuteQuery('SELECT * FROM "form" ORDER BY "id"');
  // A start passes its code twice and then its data, which is empty here.
  expect(told).toHaveBeenCalledWith('FDS', 'FDS', {});
  expect(told).toHaveBeenCalledWith('Form', 1, forms, first?.title, expect.anything());
  expect(told).toHaveBeenCalledWith('Jobs', jobs, jobs, expect.any(String), expect.anything());
  // Seven arguments: the label, position, count, 0 and 1 for the file still to come, the file and
  // the record.
  expect(told.mock.calls.filter(([label]) => label === 'Resources')[0]).toHaveLength(7);
  expect(downloader.isFormInQueue(Number(first?.id))).toMatchObject({ title: first?.title });
  expect(downloader.isJobFormInQueue(2101, 513)).toMatchObject({ jobID: 2101 });
  // The list also gives the expected order, and each event may come only once.
  await vi.waitFor(() => expect(counted.mock.calls.map(([{ type }]) => type)).toEqual(counts));
  const times = await timestamp.get();
  // A time left at 0 would make the next run ask for everything of that type again.
  expect(Object.values(times).filter((time) => time === 0)).toEqual([]);

  told.mockClear();
  // The first run's end removed the listeners.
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
  // The second run asks from the time that the first one stored.
  expect((await timesAsked('resourceV4')).at(-1)).toBe(String(times.resources));
  const records = told.mock.calls.filter(([label]) => label === 'Form' || label === 'Jobs');
  // One changed job gives a single call, as 1 of 1, and no form is brought again.
  expect(records).toEqual([['Jobs', 1, 1, 'Changed', expect.objectContaining({ id: changed })]]);
  expect(downloader.isJobFormInQueue(changed, 12)).toMatchObject({
    title: 'Changed - Form ID #12',
  });
  // The changed job replaces its row instead of adding another.
  expect(await count('job')).toBe(jobs);
  for (const event of counts) window.removeEventListener(event, counted);
});

test('a run that begins while another one ends does its work', async () => {
  // The listener is called inside `tellEnd`, before its `clean`. `perform` waits for the stored
  // times before it makes its run, so that run begins after `clean` and takes up the new `events`
  // object.
  sync.attachListener('FINISHED', () => void sync.perform(['tables']));
  void sync.perform(['jobType']);
  await vi.waitFor(async () => expect(await count('4120_Materials')).not.toBe(0));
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
    // This entry and the draft below are made on the device and not sent, so no reply could bring
    // them back.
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
    // The database may be closed only when the copy of each of these tables lacks its column too,
    // so that both cases start from the old layout.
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
    // The first run asks from 0, and so does the one after the columns were lost, since only a
    // full reply can fill them. The third asks from a stored time.
    expect(await timesAsked('jobV9')).toEqual(['0', '0', expect.not.stringMatching(/^0$/)]);
  },
);

test('a listener that fails keeps its event from those after it, not the run from its work', async () => {
  const after = vi.fn();
  sync.attachListener(eventTypes.FORM_DOWNLOAD_START, () => {
    throw new Error('A screen that is gone');
  });
  sync.attachListener(eventTypes.FORM_DOWNLOAD_START, after);
  expect(await run(['forms'])).toEqual(finished);
  // `tell` has one `try` around its whole loop, so the first error ends the loop for this event.
  expect(after).not.toHaveBeenCalled();
  expect(sync.events).toEqual({});
});

test('a broken database is cleared, but for what only this device has', async () => {
  const alert = vi.spyOn(dialogs, 'alert').mockResolvedValue();
  const open = vi.fn();
  window.indexPage = { open } as unknown as typeof window.indexPage;
  await run(['resources']);
  // Two types fail to store in the same run, yet the sign-out, the message and the end may each
  // come only once.
  await promiseExecuteQuery('DROP TABLE "job_type"');
  await promiseExecuteQuery('DROP TABLE "lead_status"');
  await promiseExecuteQuery('INSERT INTO "job_time" ("id", "synced") VALUES (1, 1), (2, 0)');
  await promiseExecuteQuery('INSERT INTO "job_history" ("id", "synced") VALUES (3, 0)');

  const ended = vi.fn();
  sync.attachListener(eventTypes.CANCELLED, ended);
  void sync.perform(['jobType', 'leadStatus', 'resource_cat']);
  await vi.waitFor(() => expect(open).toHaveBeenCalled());
  // Leaves time for a second end or message to show up.
  await vi.advanceTimersByTimeAsync(5000);
  // The empty object differs from what a run's own `cancel` tells, which holds `sub` and
  // `timeout`.
  expect(ended).toHaveBeenCalledExactlyOnceWith({});
  expect(open).toHaveBeenCalledOnce();
  expect(alert).toHaveBeenCalledExactlyOnceWith(
    'Signed out due to database error - please sign in again.',
  );
  // Row 1 was synced and may go; row 2 has `synced` 0 and exists only here.
  expect(await promiseExecuteQuery('SELECT "id" FROM "job_time"')).toEqual([{ id: 2 }]);
  expect(await promiseExecuteQuery('SELECT "id" FROM "job_history"')).toEqual([{ id: 3 }]);
  // The worker has been signed out, so the session is filled in again to read this company's
  // times. Resources were brought at the start, but their time is back at 0 and the next run
  // fetches them all.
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
    // Room is made even when the expectation fails, so that what follows can store again.
    await free();
  }
  expect(alert).toHaveBeenCalledExactlyOnceWith(expect.stringContaining('no room left'));
  // Nothing was noted as brought, so the next run asks for all jobs and can finish.
  expect((await timestamp.get()).jobs).toBe(0);
  expect(await run(['jobs'])).toEqual(finished);
  expect(await count('job')).not.toBe(0);
});

test('one job is fetched anew and stays on the device', async () => {
  const OnJobSynced = vi.spyOn(events, 'OnJobSynced').mockReturnValue();
  const record = await sync.jobs.get(2101);
  expect(OnJobSynced).toHaveBeenCalledExactlyOnceWith({ id: 2101 });
  const [stored] = await promiseExecuteQuery('SELECT "jobID", "title", "dueDate" FROM "job"');
  // `get` takes the due date from `dueDateOriginal`. Were that field missing, both sides here
  // would be the text "undefined", which the check for a number above 0 rules out.
  expect(stored).toEqual({ jobID: 2101, title: record.title, dueDate: String(record.dueDate) });
  expect(Number(stored?.dueDate)).toBeGreaterThan(0);
});
