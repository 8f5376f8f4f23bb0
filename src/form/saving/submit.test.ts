/*
 * Drives openForm.submit() and the buttons of its popups, then checks what became of the form: its
 * row among the saved forms, the files in its folder, the popups and the requests that the test
 * company got. Each test starts with a new row and a form with one answered question, held in the
 * shared variables that beforeEach fills. Much of the work goes on after submit() has resolved, so
 * results that come later are polled for.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { saved } from '../../api/db/form/saved';
import { getListOfFiles, writeFile } from '../../api/file-tree/data-files';
import { lockStoreFolder } from '../../api/file-tree/store-folder';
import { SERVER_PROBLEM } from '../../api/network/errors';
import { wait } from '../../core/wait';
import { myNS, quillaven, quillavenState } from '../../namespace';
import { activePage, openPopup, openPopups, pages } from '../../page-kit';
import { dialogs } from '../../platform/dialogs';
import { allHeard } from '../../testing/all-heard';
import { sampleCompany, type TestCompany } from '../../testing/company';
import { freshDevice } from '../../testing/device';
import { answersTo, section, showForm, text } from '../../testing/open-form';
import { openForm } from '../open-form';

freshDevice();

const question = text('Name');
let company: TestCompany;
let folder: string;
let id: number;
const heard: string[] = [];
const formPage = { saveExit: vi.fn(), open: vi.fn(), submittedModeData: null };

// These listeners are added once and stay for all tests, so heard is emptied after each one
// instead of being replaced.
for (const name of ['form:onSubmitStart', 'form:onSubmitFinish', 'form:onSubmitCancel']) {
  document.addEventListener(name, () => heard.push(name));
}

beforeEach(async () => {
  Object.assign(myNS.session, { userID: 31, companyID: 4120 });
  company = await sampleCompany();
  const { insertID, timestamp } = await saved.new.promise(null, 513, 7, 0);
  // The timestamp of the row also names the form's store folder.
  [id, folder] = [insertID, timestamp];
  await showForm([section([question])], answersTo(question, { 0: { text: 'Sam' } }));
  // With a longitude present the form doesn't lack a position, so the question comes without the
  // button to capture it again.
  Object.assign(openForm, { storeID: folder, formSaveID: id, formExtraData: { longitude: '151' } });
  Object.assign(window, {
    dashboardPage: { open: () => pages.open('dashboard', '<div class="page"></div>') },
    formPage,
  });
  // Resolves at once, so that no test waits for somebody to close a dialog, and records the texts
  // for the checks.
  vi.spyOn(dialogs, 'alert').mockResolvedValue();
  vi.spyOn(console, 'error').mockReturnValue();
});

afterEach(() => {
  openForm.clear();
  // openForm.clear() leaves these three alone, and a job or kiosk mode left over would send the
  // next test down another branch.
  Object.assign(openForm, { submittedMode: false, kioskMode: 0, jobID: 0 });
  for (const popup of openPopups()) popup.close();
  document.querySelector('.toast')?.remove();
  quillavenState.offlineMode = false;
  heard.length = 0;
  vi.restoreAllMocks();
});

const tap = (selector: string): void => document.querySelector<HTMLElement>(selector)?.click();
const popup = (): string | undefined => openPopups().at(-1)?.element.id;
/**
 * False stands for a row that can't be read, which is how a form that has left the device shows.
 */
const row = (): Promise<object | false> => saved.get.promise(id).catch(() => false as const);
/**
 * A folder that can't be listed counts as empty.
 */
const names = async (): Promise<string[]> =>
  (await getListOfFiles(folder).catch(() => [])).map(({ name }) => name);

test('a form goes up while the worker is back at the menu, and then leaves the device', async () => {
  expect(await openForm.submit()).toBe(true);
  expect(popup()).toBe('submit-form-popup');
  expect(document.querySelector('.form-submit-recapture')).toBeNull();
  tap('.form-submit-confirm');
  // The second tap is the impatient one; the single upload request expected below shows that it
  // adds nothing.
  tap('.form-submit-confirm');
  await expect.poll(() => activePage()?.name).toBe('dashboard');
  expect([openPopups(), openForm.inForm, openForm.submitModal]).toEqual([[], false, null]);
  await expect.poll(row).toBe(false);
  await expect.poll(names).toEqual([]);
  expect(await company.requests('request', 'uploadV2-md5')).toHaveLength(1);
  await expect.poll(() => heard).toEqual(['form:onSubmitStart', 'form:onSubmitFinish']);
});

// Without a job (0) the tap ends in the question; with job 2104 the form is completed and no popup
// follows.
test.each([
  ['the question', 0, 'submit-form-popup'],
  ['the job', 2104, undefined],
])('nothing else can be opened between the tap and %s', async (_next, jobID, asks) => {
  Object.assign(window, { joblistPage: { openJob: async () => {} } });
  openForm.jobID = jobID;
  let finish = (): void => {};
  // Holds the folder's lock until finish() is called, which keeps submit() at the saving step
  // while the page is looked at.
  void lockStoreFolder(folder, () => new Promise<void>((resolve) => (finish = resolve)));
  const asked = openForm.submit();
  // The preloader makes the page inert, so nothing on it can be opened meanwhile.
  await expect.poll(() => activePage()?.element.closest('[inert]')).toBeTruthy();
  finish();
  await asked;
  expect([popup(), document.querySelector('.preloader')]).toEqual([asks, null]);
});

test('nobody is asked below a sketch that was tapped first', async () => {
  const sketch = document.createElement('div');
  sketch.className = 'form-sketch';
  const asked = openForm.submit();
  // Added after submit() has begun but before its answers are saved; the look for a sketch comes
  // after the saving, so it is found and undefined comes back.
  document.body.append(sketch);
  expect(await asked).toBeUndefined();
  expect(popup()).toBeUndefined();
  sketch.remove();
});

test.each([
  ['handshake', { error: 'Closed for the day.' }, 'Closed for the day.'],
  ['handshake', { lost: true }, 'Unknown error. Please try again.'],
  ['handshake', { status: 500, body: '' }, SERVER_PROBLEM],
])('a submission whose %s gets %j is told and stays in the queue', async (post, reply, text) => {
  for (let times = 0; times < 5; times++) await company.reply('request', post, reply);
  await openForm.submit();
  tap('.form-submit-confirm');
  await expect.poll(() => vi.mocked(dialogs.alert).mock.calls).toEqual([[text, 'Error']]);
  // Still marked for submission and with its answers on the device, so a failed attempt loses
  // nothing.
  expect(await row()).toMatchObject({ toSubmit: 1 });
  expect(await names()).toContain('data.json');
  await expect.poll(() => heard).toContain('form:onSubmitCancel');
});

test('a form that is not submitted after all is kept as before', async () => {
  // A longitude of 0 is taken as no position, which brings up the button for capturing the
  // coordinates.
  openForm.formExtraData = { longitude: 0 };
  await openForm.submit();
  // The first capture fails and the second works, so both the alert and the message of success are
  // seen.
  vi.spyOn(openForm, 'getFormGeocoords')
    .mockRejectedValueOnce('No position.')
    .mockResolvedValueOnce();
  tap('.form-submit-recapture');
  await expect.poll(() => vi.mocked(dialogs.alert).mock.calls).toEqual([['No position.', 'Error']]);
  tap('.form-submit-recapture');
  await expect
    .poll(() => document.querySelector('.capture-parent')?.textContent)
    .toBe('Successfully captured coordinates.');

  tap('.form-submit-confirm');
  // Cancelling right after confirming has to win: the form stays open and toSubmit stays 0.
  tap('.form-submit-cancel');
  expect([openPopups(), openForm.submitModal]).toEqual([[], null]);
  expect(openForm.dump.timer).not.toBeNull();
  // By then the tap would have counted.
  await wait(200);
  await allHeard();
  expect([activePage()?.name, await row()]).toMatchObject(['form', { toSubmit: 0 }]);

  // The same while the answers are being written.
  await openForm.submit();
  // While the lock is held the answers can't be written, so the cancel arrives in the middle of
  // the saving.
  await lockStoreFolder(folder, async () => {
    tap('.form-submit-confirm');
    await wait(200);
    tap('.form-submit-cancel');
  });
  // An empty turn at the lock lets the write that was held up go first, before the row is read.
  await lockStoreFolder(folder, async () => {});
  await allHeard();
  expect([activePage()?.name, await row()]).toMatchObject(['form', { toSubmit: 0 }]);
});

test('off line the form waits when the worker wants it to', async () => {
  quillavenState.offlineMode = true;
  expect(await openForm.submit()).toBe(false);
  tap('.form-submit-saveexit');
  // Both buttons leave the form through saveExit; only the second one marks the row, so toSubmit
  // is 0 here and 1 further down.
  await expect.poll(() => formPage.saveExit).toHaveBeenCalledTimes(1);
  expect([await row(), popup()]).toMatchObject([{ toSubmit: 0 }, undefined]);
  await openForm.submit();
  tap('.form-submit-inonline');
  await expect.poll(() => formPage.saveExit).toHaveBeenCalledTimes(2);
  expect(await row()).toMatchObject({ toSubmit: 1 });

  // A form that the server already holds gets the same offline popup, but without the choice to
  // send it once on line.
  openForm.submittedMode = true;
  await openForm.submit();
  expect(popup()).toBe('form-submit-offline');
  expect(document.querySelector('.form-submit-inonline')).toBeNull();
});

test('a form on a shared device makes room for the next person', async () => {
  openForm.kioskMode = 1;
  const show = vi.fn(async () => {});
  quillaven.api.formloader = { show } as unknown as typeof quillaven.api.formloader;
  document.body.insertAdjacentHTML('beforeend', '<button class="form-submit-button"></button>');
  tap('.form-submit-button');
  await expect.poll(() => show.mock.calls).toEqual([[0, 1]]);
  expect(document.querySelector('.formText-input')).toBeNull();
  expect(openPopups()).toEqual([]);
  // The upload goes on behind the emptied form, and the row disappears when it is through.
  await expect.poll(row).toBe(false);

  quillavenState.offlineMode = true;
  // Handing in the first form has cleared it, so the offline half needs a form, a row and a folder
  // of its own.
  await showForm([section([question])]);
  const { insertID, timestamp } = await saved.new.promise(null, 513, 7, 0);
  Object.assign(openForm, { storeID: timestamp, formSaveID: insertID, kioskMode: 1 });
  // The stored defaults of form 1, which have to come back as templateData when the form is opened
  // anew.
  await writeFile('forms', '1.default.json', '{"5":{"0":{}}}');
  expect(await openForm.submit()).toBeUndefined();
  expect(formPage.open.mock.calls[0]).toMatchObject([
    1,
    0,
    0,
    0,
    0,
    { templateData: { 5: { 0: {} } }, startTime: 0 },
    {},
  ]);
  expect(await saved.get.promise(insertID)).toMatchObject({ toSubmit: 1 });
});

test('a form of a job is completed and leads back to the job', async () => {
  // The first way back to the job fails, which has to be told without undoing the completion;
  // later calls would succeed.
  const openJob = vi.fn().mockRejectedValueOnce('Taken by Jo.').mockResolvedValue(undefined);
  Object.assign(window, { joblistPage: { openJob } });
  openForm.jobID = 2104;
  expect(await openForm.submit()).toBe(true);
  await expect.poll(() => vi.mocked(dialogs.alert).mock.calls).toEqual([['Taken by Jo.', 'Error']]);
  // Status 1 marks the form complete, while toSubmit stays 0 because it goes in with its job.
  expect(await row()).toMatchObject({ status: 1, toSubmit: 0 });
  expect(await names()).toContain('data.json');

  // A line of the job's list for form 1, whose label is to change from in progress to completed.
  document.body.insertAdjacentHTML(
    'beforeend',
    `<a class="item-link" formid="1"><b class="job-status status-progress">In-Progress</b></a>`,
  );
  await showForm([section([question])]);
  Object.assign(openForm, { storeID: folder, formSaveID: id, jobID: 2104 });
  // With this popup open the way back is to close it and relabel the line, so openJob keeps its
  // one call from before.
  openPopup('<div class="popup" id="popupForm"></div>');
  await openForm.submit();
  await expect
    .poll(() => document.querySelector('.status-complete')?.textContent)
    .toBe('Completed');
  expect([openPopups(), openJob.mock.calls.length]).toEqual([[], 1]);
});
