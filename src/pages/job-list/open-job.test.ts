/*
 * Follows `openJob` through its three sources: the list of the device, the job fetched from the
 * server, and the details from the diary. The sample company answers the requests, and
 * `company.reply` changes an answer for a single test. What was opened is read from the calls of
 * `openScreen`, and refusals from the rejected promise.
 */
import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { close, promiseExecuteQuery } from '../../api/db/connection';
import { job } from '../../api/db/job';
import { myNS, quillaven, quillavenState } from '../../namespace';
import { pages } from '../../page-kit';
import { dialogs } from '../../platform/dialogs';
import { sampleCompany, type TestCompany } from '../../testing/company';
import { freshDevice } from '../../testing/device';
import { openJob } from './open-job';

let company: TestCompany;
const openScreen = vi.fn(async (..._given: unknown[]) => {});
const alert = vi.spyOn(dialogs, 'alert').mockResolvedValue();

beforeAll(() => {
  freshDevice();
  Object.assign(myNS.session, { companyID: 4120, userID: 31 });
  Object.assign(myNS.settings, { username: 'sam', password: 'spanner' });
  quillaven.downloader = { isJobFormInQueue: () => true } as never;
  Object.assign(window, { jobeditPage: { open: openScreen } });
});
beforeEach(async () => {
  company = await sampleCompany();
  quillavenState.offlineMode = false;
  await promiseExecuteQuery('DELETE FROM "job"');
  vi.clearAllMocks();
});
afterAll(close);

/**
 * Leaves out the middle argument, the forms, and keeps the job's id and the source of each call.
 */
const opened = (): unknown[] =>
  openScreen.mock.calls.map(([row, , source]) => [(row as { jobID: number }).jobID, source]);

const NOT_ASSIGNED =
  'Job ID #7 is not assigned to you, please have this job re-assigned to you, resync and then try this action again.';

// Job 7 is not on the device, and a fetch that fails for lack of a signal ends in the same refusal
// as one the server turns down.
test('a job of the device opens without a signal, any other is refused then', async () => {
  await job.update.promise({ id: 40, assignedTo: 31, deleted: 0 });
  quillavenState.offlineMode = true;
  await openJob('40', 'calendar');
  expect(opened()).toEqual([[40, 'calendar']]);
  await expect(openJob(7)).rejects.toBe(NOT_ASSIGNED);
});

test('a job that the device lacks is fetched and stays', async () => {
  await openJob(2101);
  // Going off line proves that the first opening stored the job, since the second can't fetch it.
  quillavenState.offlineMode = true;
  await openJob(2101);
  expect(opened()).toEqual([
    [2101, 'joblist'],
    [2101, 'joblist'],
  ]);
});

test('a job that is still being looked for opens over no page that people have gone on to', async () => {
  await company.reply('job', 'fetch', { held: true });
  pages.open('form', '<div class="page"></div>');
  const opening = openJob(2101);
  // The other page may open only once the request is under way. That way `openJob` is caught in
  // the middle of its wait and ends quietly, without a rejection.
  await vi.waitUntil(async () => (await company.requests('job', 'fetch')).length === 1);
  pages.open('clientlist', '<div class="page"></div>');
  await company.release();
  await opening;
  expect(openScreen).not.toHaveBeenCalled();
});

// A job of status 2 is refused at the fetch because it belongs to user 32. One of status 4 passes
// there whoever did it, but the device does not list it, so all three steps run and end in the
// message about syncing.
test.each([
  [
    'of somebody else',
    2102,
    { status: 2, assignedTo: '32', assignedToUserName: 'Mia' },
    /^Job is assigned to Mia \(User ID #32\)\.\nYour User ID is #31$/,
  ],
  ['that the server refuses', 7, undefined, NOT_ASSIGNED],
  [
    'that somebody else has completed',
    2102,
    { status: '4', assignedTo: 32 },
    /^Job has not been synced/,
  ],
])('a job %s does not open', async (_whose, id, fields, message) => {
  const job = fields && { id, deleted: '0', ...fields };
  await company.reply('job', 'fetch', job ? { body: { job } } : { error: 'No such job.' });
  await expect(openJob(id)).rejects.toMatch(message);
  expect(openScreen).not.toHaveBeenCalled();
});

test('as a last resort the diary knows the job, or says why not', async () => {
  // Marked as deleted, the fetched job is stored but not listed, which forces the step to the
  // diary. That step sets `deleted` to 0 and takes the due date from `dueDateOriginal`.
  const gone = { body: { job: { id: 2101, assignedTo: 31, deleted: '1' } } };
  await company.reply('job', 'fetch', gone);
  await openJob(2101);
  expect(openScreen.mock.calls[0]?.[0]).toMatchObject({ jobID: 2101, dueDate: expect.any(Number) });

  // The job is on the device by now and has to leave its list again, or it would open at the first
  // step.
  await job.close.promise(2101);
  await company.reply('job', 'fetch', gone);
  await company.reply('scheduler', 'getJob', { error: 'Closed for today.' });
  // The alert has already told people why, so the rejection carries no text that would tell them
  // twice.
  await expect(openJob(2101)).rejects.toBe('');
  expect(alert.mock.calls).toEqual([['Closed for today.']]);
});
