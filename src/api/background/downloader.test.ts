/*
 * Drives a `DownloadQueue` with fake timeouts and checks when downloads begin, how they end and
 * what a change of worker or connection does to waiting entries. Each test starts with a fresh
 * device, a signed-in worker and a running queue. Job downloads are replaced by promises that
 * collect in `begun` until the test settles them, while the replaced form download succeeds at
 * once. Tests that use the sample company go back to real timers.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { myNS, quillaven, quillavenState } from '../../namespace';
import { DeviceFullError } from '../../platform/device-full';
import { dialogs } from '../../platform/dialogs';
import { beginSession } from '../../records/session';
import { sampleCompany } from '../../testing/company';
import { freshDevice } from '../../testing/device';
import { api } from '..';
import { close } from '../db/connection';
import { resources } from '../db/resources/resources';
import { exists } from '../file-tree/data-files';
import { DownloadQueue } from './downloader';

/**
 * The queue's pause in milliseconds: the first batch is still missing at 2,499 and there at 2,500.
 */
const GAP = 2500;

/** The forms of job 7 whose downloads have begun, each with what ends it. */
let begun: { formID: unknown; succeed: () => void; fail: (error: unknown) => void }[];
let queue: DownloadQueue;
const downloadForm = vi.fn(async (_form: object): Promise<true> => true);

const formIDs = (): unknown[] => begun.map(({ formID }) => formID);
/**
 * An empty `userID` signs out and empties the company's id too, since `'' && 4120` is the empty
 * text.
 */
const signIn = (userID: number | ''): void => {
  Object.assign(myNS.session, { userID, companyID: userID && 4120 });
  beginSession();
};
/**
 * The async variant also lets promises settle between timeouts, so work that continues after an
 * `await` gets its turn.
 */
const pass = (time: number): Promise<unknown> => vi.advanceTimersByTimeAsync(time);

beforeEach(async () => {
  // The queue of the test before may still be asking what is missing.
  vi.spyOn(console, 'error').mockReturnValue();
  await close();
  freshDevice();
  signIn(31);
  // This has to come before `start`, because a timeout set earlier would run on the real clock.
  // Other clocks, such as `Date`, are left alone.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  begun = [];
  // Both ends of the promise go into `begun`, so a download stays under way until the test calls
  // one of them.
  const downloadPromise = (_jobID: unknown, formID: unknown): Promise<void> =>
    new Promise((succeed, fail) => begun.push({ formID, succeed, fail }));
  // The mock is shared by all tests of the file, so calls from the test before have to be cleared.
  downloadForm.mockClear();
  vi.spyOn(api.job, 'downloadPromise').mockImplementation(downloadPromise);
  vi.spyOn(api.form.download, 'promise').mockImplementation(downloadForm);
  queue = new DownloadQueue();
  queue.start();
});

afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

test('twelve downloads come in batches, each a while after the one before has ended', async () => {
  for (let formID = 1; formID <= 12; formID++) void queue.job(7, formID, 'Site check');
  await pass(GAP - 1);
  expect(begun).toHaveLength(0);
  await pass(1);
  expect(formIDs()).toEqual([1, 2, 3, 4, 5]);

  // Four of the five have ended. The batch still counts as running, so even three pauses bring no
  // new download.
  for (const { succeed } of begun.slice(0, 4)) succeed();
  await pass(3 * GAP);
  expect(begun).toHaveLength(5);
  begun[4]?.succeed();
  // The fifth has closed the batch, and one pause later the next five begin.
  await pass(GAP);
  expect(begun).toHaveLength(10);
  // This also calls `succeed` on the first five again, which does nothing to a settled promise.
  // The last batch holds the two forms that remain.
  for (const { succeed } of begun) succeed();
  await pass(GAP);
  expect(formIDs()).toEqual([1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12]);
});

test('a failure is told to whoever queued it and lets the next batch come', async () => {
  const outcomes = [1, 2, 3, 4, 5, 6].map((formID) => queue.job(7, formID, ''));
  await pass(GAP);
  // Form 3 fails while the other four are still under way, yet form 6 begins one pause later:
  // after a failure the next batch does not wait for the rest.
  begun[2]?.fail('lost');
  await expect(outcomes[2]).rejects.toBe('lost');
  await pass(GAP);
  expect(formIDs()).toEqual([1, 2, 3, 4, 5, 6]);
  // A download of the first batch still answers its own caller after the next batch has begun.
  begun[0]?.succeed();
  await outcomes[0];
});

test('what waits already is not queued again', async () => {
  void queue.job(7, 1, '');
  // Ids match as text or number: `'7'` and `7` name the same entry, `job_7_1`. A repeated job is
  // refused with words.
  await expect(queue.job('7', '1', '')).rejects.toBe('In queue.');
  void queue.form(9, [], 'Site check');
  // A repeated form is not refused here, but the single call checked below shows that it was
  // queued once.
  void queue.form(9, [], 'Site check');
  expect(queue.isFormInQueue(9)).toMatchObject({ id: 'formID_9', title: 'Site check' });
  expect([queue.isJobInQueue('7'), queue.isJobInQueue(8)]).toEqual([true, false]);
  // A form by itself and a form of a job are told apart: form 1 waits as part of job 7, form 9 on
  // its own.
  expect([queue.isFormInQueue(1), queue.isJobFormInQueue(7, 9)]).toEqual([false, false]);

  await pass(GAP);
  expect(downloadForm).toHaveBeenCalledOnce();
  // The entry leaves the queue when its download begins, not when it ends; this one is still open.
  expect(queue.isJobFormInQueue(7, 1)).toBe(false);
  // While it is under way, the same may be asked for anew.
  void queue.job(7, 1, '');
  expect(queue.isJobFormInQueue(7, 1)).toMatchObject({ id: 'job_7_1' });
});

test('off line and without a signal everything stays in the queue', async () => {
  quillavenState.offlineMode = true;
  void queue.form(9, undefined, '');
  await pass(2 * GAP);
  quillavenState.offlineMode = false;
  myNS.config.server = 'https://company.example/';
  const signal = vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false);
  // The form was queued once, at the top. It has to outlast both the offline mode and the missing
  // signal, with two pauses in each.
  await pass(2 * GAP);
  expect(downloadForm).not.toHaveBeenCalled();
  signal.mockRestore();
  await pass(2 * GAP);
  expect(downloadForm).toHaveBeenCalledOnce();
});

test('what waits goes with the worker who signs out', async () => {
  const answers = queue.job(7, 1, '');
  signIn('');
  // The expectation is attached before time passes. The rejection comes during that pause and
  // would otherwise be unhandled.
  await Promise.all([expect(answers).rejects.toBe('Signed out.'), pass(GAP)]);
  // This is queued while nobody is signed in. It must not turn up for the next worker, who gets
  // form 1 alone.
  queue.job(7, 2, '').catch(() => {});
  await pass(2 * GAP);
  expect(begun).toHaveLength(0);

  signIn(32);
  void queue.job(7, 1, '');
  await pass(2 * GAP);
  expect(formIDs()).toEqual([1]);
});

test('what is missing from earlier is queued once after a sign-in, and after a time off line', async () => {
  const { update, access } = api.db.form;
  for (const id of [1, 2, 3]) await update.promise({ id, title: `Form ${id}`, deleted: 0 });
  // Forms 1 and 2 are open to the worker and form 3 is not. With form 1 marked as downloaded
  // below, form 2 is the one that is missing.
  await access.update({ 1: 1, 2: 1 });
  await api.db.promiseExecuteQuery('UPDATE "form" SET "downloaded" = 1 WHERE "id" = 1');
  // Of the five documents only this one should be queued. The others are not required, have no
  // file, are downloaded already or belong to another company.
  const manual = { id: 5, name: 'Manual', file: 'manual.pdf', required: '1' };
  for (const document of [
    manual,
    { ...manual, id: 6, required: '0' },
    { ...manual, id: 7, file: '' },
    { ...manual, id: 8, downloaded: 1 },
    { ...manual, id: 9, companyID: 7 },
  ]) {
    await resources.update.promise(document);
  }

  // With `resource` replaced, the document stays missing, so a further search would show up as
  // another call.
  const queued = vi.spyOn(queue, 'resource').mockReturnValue();
  signIn(31);
  await pass(GAP);
  // The search reads the database, which may take longer than the pause that set it off.
  await vi.waitFor(() => expect(queue.isFormInQueue(2)).toMatchObject({ title: 'Form 2' }));
  expect([queue.isFormInQueue(1), queue.isFormInQueue(3)]).toEqual([false, false]);
  expect(queued).toHaveBeenCalledExactlyOnceWith(5, 'Manual');
  await pass(3 * GAP);
  expect(queued).toHaveBeenCalledOnce();

  // A spell off line makes the queue search once more. Form 2 is found again because its replaced
  // download marked nothing in the database.
  quillavenState.offlineMode = true;
  await pass(GAP);
  quillavenState.offlineMode = false;
  await pass(GAP);
  await vi.waitFor(() => expect(queue.isFormInQueue(2)).toBeTruthy());
  expect(queued).toHaveBeenCalledTimes(2);
});

test("a form joins the queue with the server's icons, or without any", async () => {
  vi.useRealTimers();
  const company = await sampleCompany();
  const icons = { 0: { file: 'tap.png' } };
  // The replies are used in this order: form 1 gets the icons, form 2 the refusal, which leaves
  // its `icons` undefined without failing the download.
  await company.reply('sync', 'getFormIcons', { body: icons });
  await company.reply('sync', 'getFormIcons', { error: 'Closed.' });
  for (const formID of [1, 2]) {
    await queue.form(formID, undefined, '');
    expect(await queue.forceDownloadFromQueue(`formID_${formID}`)).toBe(true);
  }
  const given = downloadForm.mock.calls.map(([form]) => form);
  expect(given).toEqual([
    { id: 1, icons: expect.objectContaining(icons), reconfirm: false },
    { id: 2, icons: undefined, reconfirm: false },
  ]);
});

test('a forced download runs at once; one that fails stays in the queue', async () => {
  const preloader = (): string | undefined =>
    document.querySelector('.preloader')?.textContent?.trim();
  // Nothing waits under this id yet, which gives undefined; a download that was tried and failed
  // gives false.
  expect(await queue.forceDownloadFromQueue('job_7_1')).toBeUndefined();
  void queue.job(7, 1, '').catch(() => {});
  const forced = queue.forceDownloadFromQueue('job_7_1');
  // The preloader is there before any time has passed, so the forced download shows it straight
  // away.
  expect(preloader()).toBe('Download...');
  await pass(GAP);
  expect(begun).toHaveLength(1);
  begun[0]?.fail('lost');
  expect(await forced).toBe(false);
  expect(preloader()).toBeUndefined();

  // The failed entry was kept, so the queue begins it a second time after a pause.
  await pass(GAP);
  expect(begun).toHaveLength(2);
});

test('nobody has to wait for a forced download, and it goes on meanwhile', async () => {
  void queue.job(7, 1, '').catch(() => {});
  const forced = queue.forceDownloadFromQueue('job_7_1');
  // By now the preloader can be cancelled. That answers the forced call with false and takes the
  // preloader away, but the download remains open and is not begun again.
  await pass(8000);
  document.querySelector<HTMLElement>('.preloader-cancel')?.click();
  expect([await forced, document.querySelector('.preloader')]).toEqual([false, null]);
  await pass(GAP);
  expect(begun).toHaveLength(1);
});

test('a document comes down, and of its row only the mark changes', async () => {
  vi.useRealTimers();
  const { address } = await sampleCompany();
  myNS.session.companyID = 4120;
  const manual = {
    id: 4001,
    name: 'Error codes',
    file: 'error-codes.pdf',
    required: '1',
    url: `${address}file/company/4120/error-codes.pdf`,
  };
  await resources.update.promise(manual);
  const done = vi.fn();
  queue.resource(4001, manual.name, done);
  const forced = queue.forceDownloadFromQueue('resource_4001');
  // The row is renamed while the download is under way. Writing the earlier record back afterwards
  // would undo the new name, which the query below would show.
  await resources.update.promise({ ...manual, name: 'Codes of all errors' });
  expect(await forced).toMatchObject({ id: 4001, downloaded: 1 });
  expect(done).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ downloaded: 1 }));

  const row = await api.db.promiseExecuteQuery('SELECT * FROM "resources"');
  expect(row).toMatchObject([{ name: 'Codes of all errors', downloaded: 1, required: 1 }]);
  const found = await resources.fetchByName.promise('Codes of all errors');
  expect(found.file?.size).toBeGreaterThan(0);

  // No row has this id, so the download fails and `done` keeps its single call from before.
  queue.resource(9999, 'Gone', done);
  expect(await queue.forceDownloadFromQueue('resource_9999')).toBe(false);
  expect(done).toHaveBeenCalledOnce();

  queue.resource(4001, manual.name);
  const late = queue.forceDownloadFromQueue('resource_4001');
  // The worker and the company change before the download has ended. It has to fail, and the file
  // must not land among those of company 7.
  signIn(32);
  myNS.session.companyID = 7;
  expect(await late).toBe(false);
  expect(await exists('r7', 'error-codes.pdf')).toBeUndefined();
});

test('what fails in the background asks nothing and goes to the log', async () => {
  vi.useRealTimers();
  const company = await sampleCompany();
  const confirm = vi.spyOn(dialogs, 'confirm').mockResolvedValue(0);
  // The replaced download would succeed whatever the server sends, so the real one is needed to
  // meet the scripted login page.
  vi.mocked(api.form.download.promise).mockRestore();
  quillaven.api = api;
  await company.reply('file', 'form/4120/513/', { html: '<h1>Please log in to this Wi-Fi</h1>' });
  void queue.form(513, [], 'Site check');
  // The `false` makes the forced run behave like one in the background: a failure is logged and no
  // question is asked.
  expect(await queue.forceDownloadFromQueue('formID_513', false)).toBe(false);
  queue.resource(9999, 'Gone');
  expect(await queue.forceDownloadFromQueue('resource_9999', false)).toBe(false);

  expect(confirm).not.toHaveBeenCalled();
  for (const id of ['formID_513', 'resource_9999']) {
    expect(console.error).toHaveBeenCalledWith(expect.stringContaining(id));
  }
});

test('of a full device the worker hears once, however many downloads it costs', async () => {
  const alert = vi.spyOn(dialogs, 'alert').mockResolvedValue();
  for (let formID = 1; formID <= 6; formID++) queue.job(7, formID, '').catch(() => {});
  await pass(GAP);
  for (const { fail } of begun) fail(new DeviceFullError());
  // Ten pauses bring the sixth job and none of the first five again, so a download that met a full
  // device is not repeated in that time.
  await pass(10 * GAP);
  // The last one in `begun` is the sixth job. Its failure comes much later than the others and
  // still brings no second alert.
  begun.at(-1)?.fail(new DeviceFullError());
  await pass(GAP);
  expect(begun).toHaveLength(6);
  expect(alert).toHaveBeenCalledOnce();
});
