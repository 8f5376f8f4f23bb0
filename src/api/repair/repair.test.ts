/*
 * Runs the worker's repair actions (cleaning files, clearing data and submitting logs) against a
 * device with real files and tables and a test company that records what it is asked. Each test
 * fills the device, runs an action, and then compares the top level of the file tree, the marks in
 * the database, or what the company received. The database is closed and the device renewed before
 * each test, so what one leaves behind can't decide the next.
 */
import { strFromU8, unzipSync } from 'fflate';
import { afterAll, afterEach, beforeEach, expect, test, vi } from 'vitest';
import { myNS, quillaven, quillavenState } from '../../namespace';
import { dialogs } from '../../platform/dialogs';
import { filePath } from '../../platform/files/path';
import { allHeard } from '../../testing/all-heard';
import { sampleCompany, type TestCompany } from '../../testing/company';
import { freshDevice } from '../../testing/device';
import { fillDevice } from '../../testing/full-device';
import { saveForm } from '../../testing/saved-forms';
import { api } from '..';
import { close, promiseExecuteQuery } from '../db/connection';
import { dataFiles } from '../file-tree/data-files';
import { timestamp } from '../timestamp';
import { uploadQueue } from '../upload/upload-queue';
import { cleanFiles } from './clean-files';
import { askAndClear } from './clear-data';
import { logs } from './submit-logs';

let company: TestCompany;
const alert = vi.fn();

beforeEach(async () => {
  await close();
  freshDevice();
  quillaven.api = { ...api } as typeof quillaven.api;
  company = await sampleCompany();
  Object.assign(myNS.session, { companyID: 4120, userID: 31 });
  Object.assign(myNS.settings, { username: 'sam', password: 'spanner' });
  alert.mockClear();
  vi.spyOn(window, 'alert').mockImplementation(alert);
});
afterEach(() => vi.restoreAllMocks());
afterAll(close);

/**
 * Each file holds its own path as its text; the part before the first slash is the top-level name
 * that cleaning decides on.
 */
const write = (names: string[]): Promise<unknown> =>
  Promise.all(
    names.map((name) => dataFiles.write(filePath(...(name.split('/') as [string])), name)),
  );

const topLevel = async (): Promise<string[]> =>
  (await dataFiles.list()).map(({ name }) => name).sort();

test('cleaning keeps all that only this device has, and what is on its way', async () => {
  const begun = await saveForm(7, { 'data.json': '{}' });
  const submitted = await saveForm(7, { 'data.json': '{}' }, { status: 2 });
  await write([
    'forms/7.json',
    'misc/note.txt',
    'job-clock.json',
    `${begun.storeID}.zip`,
    '555/photo.jpg',
    'submitted-8/dump.json',
    'submitted-9/data.json',
  ]);
  // Taken between the two groups of files: what is written above has to survive, what is written
  // below has to go. The exception is the folder of the submitted form, which is already there and
  // is filtered out of the expectation.
  const kept = await topLevel();
  // Beside its answers this form has the mark that they were sent, which sets it apart from
  // submitted-9. The log archive goes too, as no submission of logs is running.
  await write(['submitted-10/data.json', 'submitted-10/data.json.synced', 'ovdData.zip']);
  await write(['jobs/71.7.json', 'user/31/signature.base64', 'saved/31.json', 'r4120/a.pdf']);
  await write([`${submitted.storeID}.zip`, '444/data.json']);
  await promiseExecuteQuery(`INSERT INTO "job" ("jobID", "downloaded") VALUES (71, 1)`);
  await promiseExecuteQuery(`INSERT INTO "resources" ("id", "downloaded") VALUES (3, 1)`);
  // This waiting upload is all that keeps folder 555: cleaning compares the first part of the
  // upload's path with the folder's name.
  uploadQueue.add('waits', 'https://storage.example/', filePath('555', 'photo.jpg'), {});

  const told: number[] = [];
  await cleanFiles((percent) => told.push(percent));
  uploadQueue.remove('waits');

  expect(await topLevel()).toEqual(kept.filter((name) => name !== submitted.storeID));
  // The percentages may repeat but never fall: four entries would tell 0, 0, 25, 50, 75.
  expect(told).toEqual([...told].sort((one, other) => one - other));
  // The files behind these marks are gone, so a mark left at 1 would claim a download that the
  // device no longer has.
  for (const table of ['job', 'resources']) {
    expect(await promiseExecuteQuery(`SELECT "downloaded" FROM "${table}"`)).toEqual([
      { downloaded: 0 },
    ]);
  }
});

test('off line, cleaning leaves what only the server could bring again', async () => {
  await write(['jobs/71.7.json', 'r4120/a.pdf', 'user/31/signature.base64', '444/data.json']);
  await promiseExecuteQuery(`INSERT INTO "job" ("jobID", "downloaded") VALUES (71, 1)`);
  // Off line, jobs, user and r4120 are dropped from the list before the loop, and the marks aren't
  // touched, because the files that they stand for remain. Folder 444 belongs to no form in the
  // list and goes as usual.
  quillavenState.offlineMode = true;
  await cleanFiles(() => {});
  expect(await topLevel()).toEqual(['jobs', 'r4120', 'user']);
  expect(await promiseExecuteQuery('SELECT "downloaded" FROM "job"')).toEqual([{ downloaded: 1 }]);
});

test('a form that cannot be listed or deleted is no success', async () => {
  await write(['444/data.json', '445/data.json']);
  // The real method is taken out before the spy replaces it, so that folder 445 is really deleted.
  // One locked folder must not stop the loop; the failure is only thrown at the end.
  const { removeFolder } = dataFiles;
  vi.spyOn(dataFiles, 'removeFolder').mockImplementation((path) =>
    path === '444' ? Promise.reject(new Error('locked')) : removeFolder(path),
  );
  await expect(cleanFiles(() => {})).rejects.toThrow('could not be deleted');
  expect(await topLevel()).toEqual(['444']);
});

test('the logs arrive with the forms and jobs of the device, once, and without credentials', async () => {
  const { storeID } = await saveForm(7, { 'data.json': '{"a":1}', '4.0.jpg': 'photo' });
  await write(['forms/data/7.json', 'jobs/71.7.json', 'user/31/signature.base64']);
  const submitting = logs.submit('It is slow.');
  // Can be checked without waiting: submit sets its state before its first await. For the same
  // reason the second call below finds a submission running and returns false without asking the
  // server.
  expect(logs.state).toMatchObject({ isRunning: true, text: 'Compressing files...' });
  expect(await logs.submit('Again')).toBe(false);
  expect(await submitting).toBe(true);

  const asked = await company.requests('request', 'logSubmission');
  expect(asked.map(({ fields }) => fields.id)).toEqual([{ note: 'It is slow.' }]);
  const [sent, ...others] = await company.stored();
  // A single upload, with no fields beside the archive, so no credentials travel with it.
  expect([sent?.method, sent?.fields, others]).toEqual(['PUT', {}, []]);
  const files = unzipSync(new Uint8Array((await sent?.content.arrayBuffer()) as ArrayBuffer));
  // Only folders with a number for a name, forms and jobs are packed, which is why the signature
  // under user is absent.
  expect(new Set(Object.keys(files).filter((name) => !name.endsWith('.nomedia')))).toEqual(
    new Set([`${storeID}/data.json`, `${storeID}/4.0.jpg`, 'forms/data/7.json', 'jobs/71.7.json']),
  );
  expect(strFromU8(files[`${storeID}/data.json`] as Uint8Array)).toBe('{"a":1}');
  expect(logs.state).toEqual({
    isRunning: false,
    text: 'Successfully submitted',
    hasArrived: true,
  });
  expect(await topLevel()).not.toContain('ovdData.zip');
});

test('logs that fail say why, and leave nothing behind', async () => {
  await write(['444/data.json']);
  const failed = { isRunning: false, text: 'Upload failed. Try again.', hasArrived: false };
  const interrupted = expect.stringContaining('Upload interrupted or cancelled.');

  await company.reply('request', 'logSubmission', { error: 'Closed for today.' });
  expect(await logs.submit('')).toBe(false);
  quillavenState.offlineMode = true;
  expect(await logs.submit('')).toBe(false);
  quillavenState.offlineMode = false;
  const { server } = myNS.config;
  const signal = vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false);
  myNS.config.server = 'https://company.example/';
  expect(await logs.submit('')).toBe(false);
  myNS.config.server = server;
  signal.mockRestore();
  // Three failures, three alerts with the same text: the refusal of the server isn't passed on in
  // its own words, and being off line or without a signal is treated like a broken upload.
  expect([logs.state, alert.mock.calls]).toEqual([failed, Array(3).fill([interrupted])]);

  // The worker changes their mind while the server thinks about it, and while the files are packed.
  await company.reply('request', 'logSubmission', { held: true });
  const waiting = logs.submit('');
  // The refused submission made the first request and the two without a connection made none, so a
  // second one means that the server is now being asked.
  await vi.waitFor(async () => expect(await company.requests('request')).toHaveLength(2));
  logs.abort();
  expect(await waiting).toBe(false);
  await company.release();
  // Stopping at the upload ends in the same alert as a failure, so the calls are cleared before
  // the quieter case.
  alert.mockClear();
  // Stopped while the file tree is still being listed: packing notices the signal, resets the text
  // to nothing and raises no alert.
  const packing = logs.submit('');
  logs.abort();
  expect(await packing).toBe(false);
  expect([logs.state.text, alert.mock.calls]).toEqual(['', []]);

  // On a full device packing fails before any upload is tried, so the worker hears about disk
  // space alone. Room is made again even if the check fails, and the half-written archive must be
  // gone as well.
  const makeRoom = await fillDevice();
  try {
    expect(await logs.submit('')).toBe(false);
  } finally {
    await makeRoom();
  }
  expect(alert).toHaveBeenCalledExactlyOnceWith(expect.stringContaining('enough free disk space'));
  expect(logs.state.isRunning).toBe(false);
  expect(await topLevel()).toEqual(['444']);
});

test('clearing leaves saved forms and settings, and has the next synchronisation bring everything', async () => {
  const { id } = await saveForm(7, { 'data.json': '{}' });
  await timestamp.update('resource_cat', 500);
  // The answer is the position of the button in 'Yes,No': first 2, which leaves everything alone,
  // then 1 for all later questions.
  const confirm = vi.spyOn(dialogs, 'confirm').mockResolvedValueOnce(2).mockResolvedValue(1);
  expect(await askAndClear()).toBe(false);
  expect(await timestamp.get()).toMatchObject({ resource_cat: 500 });

  // What the server sends now, it sends in answer to the question from before.
  await company.reply('sync', 'resourceCategory', { held: true });
  // The reply is held until the data has been cleared. If it were still taken in after its
  // release, the resource_cat timestamp would no longer be 0 below.
  await api.sync.perform(['resource_cat']);
  await vi.waitFor(async () => expect(await company.requests('sync')).toHaveLength(1));
  expect(await askAndClear()).toBe(true);
  expect(confirm).toHaveBeenLastCalledWith(expect.stringMatching(/^WARNING/), 'Reset', 'Yes,No');
  await company.release();
  await allHeard();

  expect(await timestamp.get()).toMatchObject({ resource_cat: 0 });
  expect(await api.db.form.saved.get.promise(id)).toMatchObject({ formID: 7 });
  expect(await api.db.config.load.promise()).toMatchObject({ username: 'sam' });
});
