import { afterAll, beforeEach, expect, test, vi } from 'vitest';
import { myNS, quillaven, quillavenState } from '../../namespace';
import { filePath } from '../../platform/files/path';
import { beginSession } from '../../records/session';
import { sampleCompany, type TestCompany } from '../../testing/company';
import { freshDevice } from '../../testing/device';
import { endContiniousSync } from '../continuous-send-back';
import { close, promiseExecuteQuery, transaction } from '../db/connection';
import { close as finish, updateEx } from '../db/job/write-jobs';
import { insertRow } from '../db/rows/change-rows';
import { dataFiles } from '../file-tree/data-files';
import { timestamp } from '../timestamp';
import { job } from '.';

let company: TestCompany;
/** The forms whose answers are queued, each with what ends its download. */
let queued: { key: string; title: string; end: () => void }[];

beforeEach(async () => {
  await close();
  freshDevice();
  company = await sampleCompany();
  Object.assign(myNS.session, { companyID: 4120, userID: 31 });
  myNS.settings.username = 'sam';
  await timestamp.init();
  queued = [];
  // A queued download stays open until its `end` is called. Job 7 counts as waiting in the queue
  // already, so `queueAnswers` leaves out whatever forms it has.
  quillaven.downloader = {
    job: (jobID: number, formID: number, title: string) =>
      new Promise<void>((end) => queued.push({ key: `${jobID}.${formID}`, title, end })),
    isJobFormInQueue: (jobID: number) => jobID === 7,
  } as unknown as typeof quillaven.downloader;
});
afterAll(async () => {
  endContiniousSync();
  await close();
});

/**
 * The job belongs to the session's user, 31, and is due in the order of its id, so job 1 is more
 * urgent than job 5. `fields` come last and can replace any of this.
 */
const keep = (id: number, fields: object = {}): Promise<void> =>
  job.updatePromise({ id, title: `Job ${id}`, assignedTo: 31, dueDate: id, deleted: 0, ...fields });

const stored = (columns: string): Promise<unknown[]> =>
  promiseExecuteQuery(`SELECT ${columns} FROM "job" ORDER BY "jobID"`);

test('a job is stored as it comes: lists as text, what is left open with its default', async () => {
  await keep(88, { forms: [12, 15], safetyForms: { a: 3 }, location: null, webForms: null });
  expect(await stored('"forms", "safetyForms", "webForms", "location"')).toEqual([
    { forms: '[12,15]', safetyForms: '{"a":3}', webForms: '[]', location: '' },
  ]);
  // The undefined replaces the 0 of `keep`. A job that doesn't say it is undeleted is removed, so
  // the row from before goes.
  await keep(88, { deleted: undefined });
  expect(await stored('1')).toEqual([]);
});

test('what became of a job is recorded with its place, and what waits for the office is sent', async () => {
  const fix = { coords: { latitude: -33.8, longitude: 151.2 } } as GeolocationPosition;
  const position = vi.spyOn(navigator.geolocation, 'getCurrentPosition');
  // The first look for a position succeeds and the second fails, one for each round of the loop
  // below.
  position.mockImplementationOnce((found) => found(fix));
  position.mockImplementationOnce((_found, fail) =>
    fail?.({ code: 2 } as GeolocationPositionError),
  );
  const sent = async (): Promise<number> => (await company.requests('sync', 'timeData')).length;
  // Its date of 100 keeps this entry out of the query at the end, which asks for later ones only.
  const waiting = { jobID: 88, companyID: 4120, date: 100, status: 6, note: '', synced: 0 };

  for (const times of [1, 2]) {
    await transaction((tx) => insertRow(tx, 'job_history', waiting));
    job.addJobHistory(88, job.status.ACCEPTED, 'Accepted Job.');
    // `addJobHistory` returns nothing to wait for. The send-back is its last step, so once the
    // request is there the position has been written too.
    await vi.waitFor(async () => expect(await sent()).toBe(times));
  }
  // Without a position the entry keeps the empty texts with which it was first written.
  const accepted = { status: 3, note: 'Accepted Job.', synced: 0 };
  expect(
    await promiseExecuteQuery(
      'SELECT "status", "note", "synced", "lat", "lng" FROM "job_history" WHERE "date" > 100',
    ),
  ).toEqual([
    { ...accepted, lat: '-33.8', lng: '151.2' },
    { ...accepted, lat: '', lng: '' },
  ]);
});

test("the answers of a job's form are fetched once, and the job then counts as on the device", async () => {
  const told = vi.fn();
  window.addEventListener('job.downloaded', ({ detail }) => told(detail), { once: true });
  // With no forms listed, nothing is lacking once the answers of 513 arrive, so this single
  // download is enough for the event.
  await keep(2101);
  expect(await job.loadJobData.exists(2101, 513)).toBeUndefined();

  // Off line the missing file's error is passed on and no download is tried, so the count of file
  // requests below stays at one.
  quillavenState.offlineMode = true;
  await expect(job.loadJobData.promise(2101, 513)).rejects.toThrow();
  quillavenState.offlineMode = false;
  const answers = await job.loadJobData.promise(2101, 513);
  expect(JSON.stringify(answers)).toContain('hot water');
  // The download's promise doesn't wait for the job to be marked, so the event may come after the
  // answers.
  await vi.waitFor(() => expect(told).toHaveBeenCalledWith(2101));
  expect(await stored('"downloaded"')).toEqual([{ downloaded: 1 }]);

  expect(await job.loadJobData.promise(2101, 513)).toEqual(answers);
  expect(await company.requests('file')).toHaveLength(1);
});

test('a job counts as on the device once all of its forms can begin, as the office has them now', async () => {
  const ofJob = { forms: '{"a":513}', safetyForms: '{"b":515}' };
  const isWhole = async (): Promise<unknown> => (await stored('"downloaded"'))[0];
  // Runs one whole pass and gives the forms it asked for. Emptying the list first drops what
  // `keep` has queued, and ending the downloads lets the pass go on without any answers being
  // stored.
  const queuedNow = async (): Promise<string[]> => {
    queued = [];
    const pass = job.processNondownloadedForms();
    await vi.waitFor(() => expect(queued).not.toEqual([]));
    for (const { end } of queued) end();
    await pass;
    return queued.map(({ key }) => key);
  };

  await keep(2101, ofJob);
  await job.downloadPromise(2101, 513);
  // 513 has arrived for this row of the job, which leaves 515. One of two forms isn't enough to
  // mark the job.
  expect(await queuedNow()).toEqual(['2101.515']);
  expect(await isWhole()).toEqual({ downloaded: 0 });
  await job.downloadPromise(2101, 515);
  await vi.waitFor(async () => expect(await isWhole()).toEqual({ downloaded: 1 }));

  // Its answers may have changed with it.
  await keep(2101, ofJob);
  // Storing the job again gave it another row, so the earlier arrivals no longer count: 513 is
  // fetched again although its file is still there.
  await job.downloadPromise(2101, 515);
  expect(await queuedNow()).toEqual(['2101.513']);
  // A noted arrival counts only while its file exists. With the folder gone, 515 is lacking again
  // as well.
  await dataFiles.removeFolder(filePath('jobs'));
  expect(await queuedNow()).toEqual(['2101.513', '2101.515']);
});

test("a job that is stored has its forms fetched, and somebody else's stays as it is", async () => {
  const ofJob = { forms: { a: 5 }, safetyForms: '{"b":6,"c":5}', webForms: '{"9":9}' };
  // Neither job has anything queued: the first belongs to user 32, and the second is deleted and
  // gets no row. Job 3 has no forms and so is stored with `downloaded` 1.
  await keep(1, { ...ofJob, assignedTo: 32 });
  await keep(2, { ...ofJob, deleted: 1 });
  await keep(3);
  expect(queued).toEqual([]);
  expect(await stored('"jobID", "downloaded"')).toEqual([
    { jobID: 1, downloaded: 0 },
    { jobID: 3, downloaded: 1 },
  ]);
  // A job assigned to -1 is open to this worker too. Form 5 stands in two lists but is queued
  // once, and web form 9 is fetched along with the others.
  await keep(4, { ...ofJob, assignedTo: '-1' });
  expect(queued.map(({ key }) => key)).toEqual(['4.5', '4.6', '4.9']);
});

test('missing answers are caught up on job by job, the most urgent first', async () => {
  // Only jobs 1, 5, 6 and 7 start as not downloaded: job 2 has no forms, the broken text of job 3
  // yields none, and job 4 comes with the mark set.
  await keep(1, { forms: '{"a":5}', safetyForms: '{"b":6,"c":"5"}' });
  await keep(2);
  await keep(3, { forms: '{broken' });
  await keep(4, { forms: [7], downloaded: 1 });
  await keep(5, { forms: [8] });
  await keep(6, { forms: [9] });
  // Its answers wait in the queue already.
  await keep(7, { forms: [10] });
  queued = [];

  const pass = job.processNondownloadedForms();
  await vi.waitFor(() => expect(queued).toHaveLength(2));
  expect(queued[0]).toMatchObject({ key: '1.5', title: 'Job 1 - Form ID #5' });
  // Job 5 is marked while the pass waits on job 1. The pass reads the list again after each wait,
  // so 8 is never queued.
  await promiseExecuteQuery('UPDATE "job" SET "downloaded" = 1 WHERE "jobID" = 5');
  // One finished form is enough to move on; 1.5 stays open to the end. Job 7 is passed over
  // without a wait and stays unmarked, since its only form is queued elsewhere.
  queued[1]?.end();
  await vi.waitFor(() => expect(queued).toHaveLength(3));
  queued[2]?.end();
  await pass;
  expect(queued.map(({ key }) => key)).toEqual(['1.5', '1.6', '6.9']);
  expect(await stored('"jobID"')).toHaveLength(7);
  expect(await promiseExecuteQuery('SELECT "jobID" FROM "job" WHERE "downloaded" = 0')).toEqual([
    { jobID: 1 },
    { jobID: 6 },
    { jobID: 7 },
  ]);
});

test('the job list brings the jobs up to date', async () => {
  const count = await job.syncJobs();
  expect(count).toBeGreaterThan(0);
  expect(await stored('1')).toHaveLength(count);
  expect((await timestamp.get()).jobs).toBeGreaterThan(0);
  await vi.waitFor(() => expect(queued.length).toBeGreaterThan(0));
  // The second call asks from the time that the first one kept, and nothing has changed since.
  expect(await job.syncJobs()).toBe(0);

  await company.reply('sync', 'jobV9', { error: 'Closed.' });
  await expect(job.syncJobs()).rejects.toBe(false);
  await company.reply('sync', 'jobV9', { body: { data: [{ id: 7, deleted: '0' }] }, held: true });
  const asked = await company.requests('sync', 'jobV9');
  const late = expect(job.syncJobs()).rejects.toBe(false);
  await vi.waitFor(async () =>
    expect(await company.requests('sync', 'jobV9')).toHaveLength(asked.length + 1),
  );
  // The session has to end after the request has left and before its answer is released. The
  // answer then meets an aborted signal, and job 7 isn't stored.
  beginSession();
  await company.release();
  await late;
  quillavenState.offlineMode = true;
  await expect(job.syncJobs()).rejects.toBe(false);
  expect(await stored('1')).toHaveLength(count);
});

// Each case gives the change made on the device and the rows that must be left when the older
// answer arrives. A completed job has no row.
test.each<[string, (id: number) => Promise<unknown>, object[]]>([
  ['completed', (id) => finish.promise(id), []],
  ['given back', (id) => updateEx(id, { assignedTo: 0 }), [{ assignedTo: 0, title: 'Job 7' }]],
  ['changed', (id) => keep(id, { title: 'Roof' }), [{ assignedTo: 31, title: 'Roof' }]],
])(
  'a job that is %s stays so, though the server was asked for it before, and comes with the next answer',
  async (_, change, changed) => {
    await keep(7);
    const data = [{ id: 7, title: 'Tap', assignedTo: 31, deleted: '0' }];
    const answer = { body: { data, syncTime: 5 } };
    await company.reply('sync', 'jobV9', { ...answer, held: true });
    const late = job.syncJobs();
    await vi.waitFor(async () => expect(await company.requests('sync', 'jobV9')).toHaveLength(1));
    // The change falls between the question and the answer, so `storeJobs` skips the job and tells
    // false. The time therefore stays 0, and the next call asks for the same changes again.
    await change(7);
    await company.release();
    await late;
    expect(await stored('"assignedTo", "title"')).toEqual(changed);

    // The office may have given it to the same worker again before it answered.
    expect((await timestamp.get()).jobs).toBe(0);
    await company.reply('sync', 'jobV9', answer);
    await job.syncJobs();
    expect(await stored('"assignedTo", "title"')).toEqual([{ assignedTo: 31, title: 'Tap' }]);
    expect((await timestamp.get()).jobs).toBe(5);
  },
);

test('of two answers the one that was asked for later holds, whichever comes last', async () => {
  const asked = (): Promise<unknown[]> => company.requests('sync', 'jobV9');
  const answer = (title: string): object => ({
    body: { data: [{ id: 7, title, assignedTo: 31, deleted: '0' }], syncTime: 5 },
  });
  await company.reply('sync', 'jobV9', { ...answer('Old'), held: true });
  await company.reply('sync', 'jobV9', answer('New'));
  const late = job.syncJobs();
  // The first call must have taken the held reply before the second one asks, or the two answers
  // would change places.
  await vi.waitFor(async () => expect(await asked()).toHaveLength(1));
  await job.syncJobs();
  // The newer answer has noted job 7 with its own, later asking time. The old one was asked for
  // before that and is skipped.
  await company.release();
  await late;
  expect(await stored('"title"')).toEqual([{ title: 'New' }]);
});

test('answers that were on their way when the job changed are fetched anew', async () => {
  const ofJob = { forms: [513] };
  await keep(2101, ofJob);
  await company.reply('file', 'job/4120/2101/513/', { body: { 1: 'old' }, held: true });
  const slow = job.downloadPromise(2101, 513);
  await vi.waitFor(async () => expect(await company.requests('file')).toHaveLength(1));
  // The job gets a new row while its answers are under way. On arrival the row ids differ, so the
  // form is downloaded a second time, and only that download marks the job.
  await keep(2101, ofJob);
  await company.release();
  await slow;
  await vi.waitFor(async () => expect(await stored('"downloaded"')).toEqual([{ downloaded: 1 }]));
  expect(JSON.stringify(await job.loadJobData.promise(2101, 513))).toContain('hot water');
});
