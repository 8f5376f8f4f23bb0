/*
 * Guards the work that exists on this device alone against each repair action. One test puts
 * unsent work of many kinds on the device, takes a snapshot of files and rows, runs the action,
 * and expects an equal snapshot; then it submits a form and synchronises, since data that survives
 * but can't be sent would be lost all the same. The other runs an action in the middle of a
 * submission and looks at the archive that arrives. The actions are called as they are, with only
 * the confirmation answered in advance.
 */
import { afterAll, beforeEach, expect, test, vi } from 'vitest';
import { myNS, quillaven } from '../../namespace';
import { dialogs } from '../../platform/dialogs';
import { type FilePath, filePath } from '../../platform/files/path';
import { sampleCompany, type TestCompany } from '../../testing/company';
import { freshDevice } from '../../testing/device';
import { saveForm } from '../../testing/saved-forms';
import { api } from '..';
import { continiousSyncMethod, endContiniousSync } from '../continuous-send-back';
import { close, promiseExecuteQuery } from '../db/connection';
import { unsentDeletions } from '../db/form/unsent-deletions';
import { addHistory } from '../db/job/history';
import { time } from '../db/job/time';
import { rebuild } from '../db/layout/rebuild';
import { dataFiles, getListOfFiles, inFolder } from '../file-tree/data-files';
import { JOB_CLOCK } from '../file-tree/paths';
import { submitSavedForm } from '../upload/submit-saved-form';
import { uploadQueue } from '../upload/upload-queue';
import { cleanFiles } from './clean-files';
import { askAndClear } from './clear-data';
import { logs } from './submit-logs';

let company: TestCompany;

beforeEach(async () => {
  await close();
  freshDevice();
  quillaven.api = { ...api } as typeof quillaven.api;
  company = await sampleCompany();
  Object.assign(myNS.session, { companyID: 4120, userID: 31 });
  Object.assign(myNS.settings, { username: 'sam', password: 'spanner' });
  // Stands for Yes; with another answer askAndClear would return early and its cases would prove
  // nothing.
  vi.spyOn(dialogs, 'confirm').mockResolvedValue(1);
});
// The tests start the continuous synchronisation, which has to end before the database closes
// under it.
afterAll(async () => {
  endContiniousSync();
  await close();
});

/** What a worker leaves in the folder of a form: answers, copies, a photo, a drawing with its pages. */
const ofForm = {
  'data.json': '{"a":1}',
  'data.1700000000000.json': '{}',
  'dump.json': '{"a":2}',
  '4.0.jpg': 'photo',
  '5.0.canvas.json': '{"pages":[]}',
  '5.0.0.png': 'page',
};

/** Everything that the server hasn't got yet. */
async function work(): Promise<{ folders: string[]; waiting: number }> {
  // Forms in different states: just begun, with status 1 and tied to a job, marked for submission,
  // and owned by another worker than the one signed in.
  const begun = await saveForm(513, ofForm);
  const done = await saveForm(513, ofForm, { status: 1, jobID: 71 });
  const waiting = await saveForm(513, { 'data.json': '{"w":1}' }, { toSubmit: 1 });
  const another = await saveForm(513, ofForm, { userID: 32 });
  // Changes to forms that the server already holds have no row in the database, so cleaning can
  // only recognise them by the files in their folders.
  for (const [folder, name] of [
    ['submitted-8', 'dump2.json'],
    ['submitted-9', '6.0.jpg'],
    ['misc', 'unlinked-4120-71.json'],
  ] as const) {
    await dataFiles.write(inFolder(folder, name), 'changed');
  }
  await dataFiles.write(JOB_CLOCK, '{"activity":"drive"}');
  await promiseExecuteQuery(
    `INSERT INTO "job" ("jobID", "companyID", "assignedTo", "title", "forms") VALUES (71, 4120, 31, 'Tap', '[]')`,
  );
  await time.add.promise(71, 100, 160, 'drive', 'On route.', '', '', '', '', '', '');
  await addHistory.promise(71, 3, 'Accepted Job.', '', '');
  await promiseExecuteQuery('UPDATE "job_history" SET "date" = 100');
  await unsentDeletions.add(40022);
  // Points into the folder of the begun form, so the queue and that folder have to survive
  // together.
  uploadQueue.add(
    'photo',
    'https://storage.example/',
    filePath(begun.storeID, '4.0.jpg'),
    {},
    undefined,
    undefined,
    undefined,
    false,
    { formID: begun.id },
  );
  const folders = [begun, done, waiting, another].map(({ storeID }) => storeID);
  return { folders: [...folders, 'submitted-8', 'submitted-9', 'misc'], waiting: waiting.id };
}

/**
 * Reads the contents and not just the names, so that a file which is emptied or overwritten counts
 * as a loss too.
 */
async function kept(folders: string[]): Promise<object> {
  const files: Record<string, string> = {};
  const read = async (path: FilePath): Promise<void> => {
    files[path] = await (await dataFiles.read(path)).text();
  };
  await read(JOB_CLOCK);
  for (const folder of folders) {
    for (const { fullPath } of await getListOfFiles(folder)) await read(fullPath);
  }
  // Jobs are compared by chosen columns, because cleaning rightly resets their "downloaded" mark.
  const rows = (table: string, columns = '*'): Promise<object[]> =>
    promiseExecuteQuery(`SELECT ${columns} FROM "${table}"`);
  const uploads = [...uploadQueue.waiting].map(({ id }) => id);
  return {
    files,
    uploads,
    forms: await rows('user_form'),
    jobs: await rows('job', '"jobID", "title", "assignedTo"'),
    times: await rows('job_time'),
    history: await rows('job_history'),
    deletions: await unsentDeletions.list(),
  };
}

test.for([
  ['Clean Files', () => cleanFiles(() => {})],
  ['Clear & Resync', askAndClear],
  ['Rebuild Database', rebuild.promise],
  ['Submit Logs', () => logs.submit('')],
] as const)(
  '%s loses nothing that only this device has, and all of it can still be sent',
  async ([, run]) => {
    const { folders, waiting } = await work();
    const before = await kept(folders);
    await run();
    expect(await kept(folders)).toEqual(before);
    // The snapshot has covered this upload; it leaves the queue before the real sending begins.
    uploadQueue.remove('photo');

    const { syncSFID } = await submitSavedForm(waiting);
    expect(syncSFID).toBeGreaterThan(0);
    await continiousSyncMethod();
    // Tried again until it passes: as long as no request has come in, there is no text to search
    // and the callback throws.
    await vi.waitFor(async () => {
      const [sent] = await company.requests('sync', 'timeData');
      const told = JSON.stringify(sent);
      expect([told.includes('On route.'), told.includes('Accepted Job.')]).toEqual([true, true]);
    });
  },
);

test.for([
  ['Clean Files', () => cleanFiles(() => {})],
  ['Clear & Resync', askAndClear],
  ['Rebuild Database', rebuild.promise],
] as const)('%s leaves a form that is on its way to arrive whole', async ([, run]) => {
  const { id } = await saveForm(513, ofForm, { toSubmit: 1 });
  // Holding this reply stops the submission halfway. The action starts only once the request has
  // been seen, so it meets a form that is truly under way.
  await company.reply('request', 'uploadV2-md5', { held: true });
  const arrival = submitSavedForm(id);
  await vi.waitFor(async () =>
    expect(await company.requests('request', 'uploadV2-md5')).toHaveLength(1),
  );
  await run();
  await company.release();
  await arrival;
  const [archive] = await company.stored();
  // An empty zip archive takes 22 bytes, so more than 100 shows that the form's files were still
  // there to be packed and sent.
  expect(archive?.content.size).toBeGreaterThan(100);
});
