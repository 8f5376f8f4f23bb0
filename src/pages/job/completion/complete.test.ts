/*
 * Completes jobs through the button or `submit` against a test company that answers for the
 * office. `openJob` stores a job with forms that are ready to go in and opens its page. Replies
 * are queued with `company.reply` before the run that is to meet them, and each serves one
 * request. A held reply stops the run at a known point until `release`, which gives a test time to
 * press again, leave the page or change what is stored. The outcome is read from the alerts, the
 * button, the requests and the device's own tables.
 */
import { afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { promiseExecuteQuery } from '../../../api/db/connection';
import { getList } from '../../../api/db/form/catalogue';
import { saved } from '../../../api/db/form/saved';
import { job } from '../../../api/db/job';
import { getListOfFiles } from '../../../api/file-tree/data-files';
import { quillavenState } from '../../../namespace';
import { pages } from '../../../page-kit';
import { dialogs } from '../../../platform/dialogs';
import type { TestCompany } from '../../../testing/company';
import { deviceWithForms, newCompany, saveForm } from '../../../testing/saved-forms';
import { jobeditPage } from '../jobeditPage';

let company: TestCompany;
let jobID = 2101;

const form = (title: string) => ({ title, version: 1 });
beforeAll(() => deviceWithForms({ 512: form('Safety'), 513: form('Report') }));

beforeEach(async () => {
  vi.spyOn(console, 'error').mockReturnValue();
  vi.spyOn(dialogs, 'alert').mockResolvedValue();
  Object.assign(window, { dashboardPage: { open: vi.fn() }, joblistPage: { open: vi.fn() } });
  company = await newCompany();
  // The job ids come round again, and one test reads the newest row of the whole table, so entries
  // of earlier tests must be gone.
  await promiseExecuteQuery('DELETE FROM "job_time"');
});
afterEach(() => {
  // The test with the silent server leaves its fake timers on. `offlineMode` is shared too and
  // would keep the next test off line.
  vi.useRealTimers();
  quillavenState.offlineMode = false;
  vi.restoreAllMocks();
});

/** Opens a job with these forms on it, each ready to go in. */
async function openJob(...formIDs: number[]): Promise<{ id: number; storeID: string }[]> {
  // Two ids take turns, beginning with 2105. A second call within one test therefore opens a
  // different job from the first.
  jobID = jobID === 2101 ? 2105 : 2101;
  // Keys that look like numbers come out in ascending order: 513 and 512 give
  // `{"512":512,"513":513}`. The order in which the first test expects the forms to go in, 513
  // before 512, can't come from this list.
  const forms = JSON.stringify(Object.fromEntries(formIDs.map((id) => [id, id])));
  const fields = { title: 'Tap', assignedTo: 31, deleted: 0, downloaded: 1 };
  await job.update.promise({ ...fields, id: jobID, forms });
  const begun: { id: number; storeID: string }[] = [];
  // The forms are saved one after the other, so the order of the arguments is also that of the
  // saved records.
  for (const formID of formIDs) {
    const answers = { 'data.json': `{"5":{"0":{"value":{"text":"${formID}"}}}}` };
    begun.push(await saveForm(formID, answers, { jobID, status: 1, title: `Form ${formID}` }));
  }
  await jobeditPage.open((await job.load.promise(jobID)) || null, await getList.promise());
  return begun;
}

const button = (): HTMLElement => document.querySelector('.job-complete button') as HTMLElement;
const said = (): unknown[] => vi.mocked(dialogs.alert).mock.calls.map(([text]) => text);
/**
 * A job that is closed no longer loads from the device. This tells nothing about the office, whose
 * side is seen in the requests.
 */
const isClosed = async (): Promise<boolean> => (await job.load.promise(jobID)) === false;
const finished = async (): Promise<unknown[]> =>
  (await company.requests('request', 'finish-md5')).map(({ fields }) => fields.id);

test('hands in one form after the other, closes the job and leaves nothing behind', async () => {
  const [first, second] = await openJob(513, 512);
  button().click();
  // The second click follows before the first run has got anywhere. It must neither stop that run
  // nor start another: one message, one close request and one call of the dashboard are expected.
  button().click();
  await vi.waitFor(() => expect(window.dashboardPage?.open).toHaveBeenCalledOnce());
  expect(said()).toEqual(['Job submission successful.']);
  const closed = await company.requests('job', 'close');
  expect(closed.map(({ fields }) => fields.id)).toEqual([String(jobID)]);
  expect([await isClosed(), await saved.jobLoad.promise(jobID)]).toEqual([true, {}]);
  for (const begun of [first, second]) {
    // The folders may still be on their way out when the dashboard opens, so this waits until
    // listing them fails.
    await vi.waitFor(() => expect(getListOfFiles(String(begun?.storeID))).rejects.toBeDefined());
  }

  // The id under which each form was finished must come back as the second extra value of its
  // success entry.
  const [one, other] = await finished();
  const entries = await promiseExecuteQuery(
    `SELECT "type", "note", "extraValue1", "extraValue2" FROM "job_time"
     WHERE "jobID" = ? AND "note" <> 'Started' ORDER BY "id"`,
    [jobID],
  );
  expect(entries.map((row) => Object.values(row as object).map(String))).toEqual([
    ['job-form-submit-start', 'Started to submit form Form 513', '513', ''],
    ['job-form-submit-success', 'Successfully submitted form Form 513', '513', one],
    ['job-form-submit-start', 'Started to submit form Form 512', '512', ''],
    ['job-form-submit-success', 'Successfully submitted form Form 512', '512', other],
    ['job', 'Job Closed.', '', ''],
  ]);
});

test('a line that breaks in the middle costs a press, and what went in is not sent again', async () => {
  const [, second] = await openJob(512, 513);
  // The first reply lets form 512 in, the second refuses form 513.
  await company.reply('request', 'finish-md5', {});
  await company.reply('request', 'finish-md5', { error: 'Later.' });
  await expect(jobeditPage.submit()).rejects.toBeDefined();
  const notSent = expect.stringMatching(
    /^A form could not be sent, so the job "Tap" is not completed/,
  );
  expect([said(), button().textContent, await isClosed()]).toEqual([[notSent], 'ABORT', false]);
  expect(document.querySelector('.je_submit_label')?.textContent).toBe('');
  expect(await saved.get.promise(second?.id ?? 0)).toMatchObject({ status: 1 });

  // After the failure the button still says ABORT. This press only sets it back to COMPLETE, and
  // it takes one more to try again.
  await expect(jobeditPage.submit()).rejects.toBeUndefined();
  expect([said(), button().textContent]).toEqual([[notSent, 'Aborted upload.'], 'COMPLETE']);
  await jobeditPage.submit();
  expect(await isClosed()).toBe(true);
  // Two uploads belong to the first run and one to the last, for form 513 alone. Form 512 was in
  // and doesn't go up again.
  expect(await company.requests('request', 'uploadV2-md5')).toHaveLength(3);
});

test.each([
  ['off line', true, 0],
  ['when the line breaks before the job is closed', false, 5],
])('says at once that the job is not completed: %s', async (_when, isOffLine, lost) => {
  // Without forms there is nothing to hand in, so the run comes straight to closing the job.
  await openJob();
  quillavenState.offlineMode = isOffLine;
  // Several lost replies are queued so that a repeated request finds the line broken as well.
  for (let times = 0; times < lost; times++) await company.reply('job', 'close', { lost: true });
  const confirm = vi.spyOn(dialogs, 'confirm');
  await expect(jobeditPage.submit()).rejects.toBeUndefined();
  expect(said()).toEqual([expect.stringMatching(/^There is no connection.* not completed/)]);
  expect([confirm.mock.calls, button().textContent, await isClosed()]).toEqual([
    [],
    'ABORT',
    false,
  ]);
});

test('nobody has to wait until a silent server has closed the job', async () => {
  await openJob();
  await company.reply('job', 'close', { silence: true });
  // The fake clock also moves along with the real one, so that work which waits for short timers
  // still gets done. Only the eight seconds below are skipped.
  vi.useFakeTimers({ shouldAdvanceTime: true });
  // The expectation is attached before the run can fail. Otherwise its rejection would have no
  // handler while the test waits for other things.
  const outcome = expect(jobeditPage.submit()).rejects.toBeUndefined();
  await vi.waitFor(async () => expect(await company.requests('job', 'close')).toHaveLength(1));
  vi.advanceTimersByTime(8000);
  // By now the waiting screen offers a button, with which the worker gives up the wait.
  document.querySelector<HTMLElement>('.preloader button')?.click();
  await outcome;
  expect(said()).toEqual([expect.stringMatching(/^The server doesn't answer.* not completed/)]);
  expect([document.querySelector('.preloader'), await isClosed()]).toEqual([null, false]);
});

test.each([
  ['uploadV2-md5', 0],
  ['finish-md5', 1],
])('stops during %s, and the next press goes on from there', async (post, arrived) => {
  await openJob(512, 513);
  await company.reply('request', post, { held: true });
  const first = expect(jobeditPage.submit()).rejects.toBeDefined();
  await vi.waitFor(async () => expect(await company.requests('request', post)).toHaveLength(1));
  expect(button().textContent).toBe('ABORT');
  await expect(jobeditPage.submit()).rejects.toBeUndefined();
  expect(button().textContent).toBe('COMPLETE');
  // The next run begins while the request of the stopped one is still held, so the two overlap
  // until `release`.
  const next = jobeditPage.submit();
  await vi.waitFor(() => expect(button().textContent).toBe('ABORT'));
  await company.release();
  await next;
  await first;
  expect(await isClosed()).toBe(true);
  // When the finish is what was held, that request still counts for the first form: the next run
  // adds only the one for the second.
  expect(await finished()).toHaveLength(2);
  // Stopped during the upload, the first form has to go up again: 1 + 2 = 3. Stopped during the
  // finish, its upload is kept and only the second form follows: 1 + 1 = 2.
  expect(await company.requests('request', 'uploadV2-md5')).toHaveLength(3 - arrived);
});

test('a safety form that was not begun leaves the job open, after the others have gone in', async () => {
  const [begun] = await openJob(513);
  // Form 512 is required by the job on the page, but no answers were ever saved for it.
  jobeditPage.job = { ...jobeditPage.job, safetyForms: { 512: 512 } } as typeof jobeditPage.job;
  await expect(jobeditPage.submit()).rejects.toBeUndefined();
  expect([said(), button().textContent, await isClosed()]).toEqual([[], 'COMPLETE', false]);
  expect(await saved.get.promise(begun?.id ?? 0)).toMatchObject({ status: 2 });
  expect(document.querySelector('#jobedit_formlist')?.textContent).toContain('Submitted');
});

test('a refused close says why, and only that is tried again', async () => {
  await openJob(513);
  await company.reply('job', 'close', { error: 'Ask the office.' });
  await expect(jobeditPage.submit()).rejects.toBeUndefined();
  // The job has come anew.
  jobeditPage.init();
  // The button still says ABORT after `init`, so the state of the completion outlives a redrawn
  // page.
  expect([said(), button().textContent]).toEqual([['Ask the office.'], 'ABORT']);
  // As after any failed run, the first press only resets the button. The one after it closes the
  // job, and the single finish request below shows that the form wasn't handed in twice.
  await expect(jobeditPage.submit()).rejects.toBeUndefined();
  await jobeditPage.submit();
  expect([await finished(), await isClosed()]).toEqual([[expect.anything()], true]);
});

test('what is answered while the forms go up keeps the job open', async () => {
  const [begun] = await openJob(513);
  await company.reply('request', 'finish-md5', { held: true });
  const outcome = expect(jobeditPage.submit()).rejects.toBeDefined();
  await vi.waitFor(async () => expect(await finished()).toHaveLength(1));
  // The answers change after their upload and before the office confirms it. The confirmation is
  // then about older content and must not mark the form as submitted, so its status stays 1.
  await saved.update.promise(begun?.id ?? 0, { contentHash: 'newer' });
  await company.release();
  await outcome;
  expect(await saved.get.promise(begun?.id ?? 0)).toMatchObject({ status: 1 });
  expect(await isClosed()).toBe(false);
});

test('a form that the office adds while the others go up keeps the job open until it is filled in', async () => {
  await openJob(513);
  await company.reply('request', 'finish-md5', { held: true });
  const outcome = expect(jobeditPage.submit()).rejects.toBeUndefined();
  await vi.waitFor(async () => expect(await finished()).toHaveLength(1));
  const fields = { title: 'Tap', assignedTo: 31, deleted: 0, downloaded: 1 };
  // The new list goes to the stored job and not through the page. The run has to notice it after
  // the forms are in and before it closes the job.
  await job.update.promise({ ...fields, id: jobID, forms: '{"513":513,"512":512}' });
  await company.release();
  await outcome;
  expect([said(), button().textContent, await isClosed()]).toEqual([
    ['All required forms must be Submitted before Job can be Completed.'],
    'COMPLETE',
    false,
  ]);
});

test('goes on when the worker leaves, and belongs to its own job', async () => {
  await openJob(513);
  const leftJob = jobID;
  await company.reply('request', 'finish-md5', { held: true });
  const outcome = jobeditPage.submit();
  await vi.waitFor(async () => expect(await finished()).toHaveLength(1));
  pages.open('joblist', '<div class="page"></div>');
  await openJob();
  expect([jobeditPage.inCompleteJob, button().textContent]).toEqual([false, 'Complete']);
  await company.release();
  await outcome;
  // The two values mean opposite things. The job that was left no longer loads, so it is closed,
  // while `isClosed` looks at the job opened since and finds it still there.
  expect([await job.load.promise(leftJob), await isClosed()]).toEqual([false, false]);
  // The entries of the run go to the job that was left and must not show up in the visit to the
  // new one.
  expect(jobeditPage.driveSession).toEqual([]);
  const last = await promiseExecuteQuery(
    'SELECT "jobID" FROM "job_time" ORDER BY "id" DESC LIMIT 1',
  );
  expect(last).toEqual([{ jobID: leftJob }]);
});

test('a worker who comes back while it goes on is taken away from the closed job', async () => {
  await openJob(513);
  await company.reply('request', 'finish-md5', { held: true });
  // The click matters here, as the dashboard is opened by the button's handler and not by
  // `submit`. The handler belongs to the page that is left below, yet it still acts because the
  // same job is on the screen again at the end.
  button().click();
  await vi.waitFor(async () => expect(await finished()).toHaveLength(1));
  pages.open('joblist', '<div class="page"></div>');
  await jobeditPage.open();
  expect([jobeditPage.inCompleteJob, button().textContent]).toEqual([true, 'ABORT']);
  await company.release();
  await vi.waitFor(() => expect(window.dashboardPage?.open).toHaveBeenCalledOnce());
  expect(await isClosed()).toBe(true);
});

test('asks on the way out whether a job that is filled in is to be completed', async () => {
  // 1 is the first of the two buttons, 'Yes'.
  const confirm = vi.spyOn(dialogs, 'confirm').mockResolvedValue(1);
  await openJob(513);
  await jobeditPage.exit();
  expect(confirm).toHaveBeenCalledWith(expect.any(String), 'Submit Job?', 'Yes,No');
  await vi.waitFor(() => expect(window.joblistPage?.open).toHaveBeenCalledOnce());
  expect(await isClosed()).toBe(true);

  const [begun] = await openJob(513);
  // With status 0 the form isn't ready to go in, so the way out leads to the job list without a
  // question. The count of `confirm` stays at one.
  await saved.update.promise(begun?.id ?? 0, { status: 0 });
  await jobeditPage.open();
  await jobeditPage.exit();
  expect(confirm).toHaveBeenCalledOnce();
  expect(window.joblistPage?.open).toHaveBeenCalledTimes(2);
});
