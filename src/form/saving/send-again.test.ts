/*
 * Submits a form that the server already holds, against a test company that records requests and
 * can refuse, delay or withhold its replies. The path runs from the question over the uploads and
 * the edit to the processing; only then is the form left and its folder deleted. Wherever that
 * path breaks off, the form has to stay open with its answers on the device. The page on show, the
 * folder and the company's records tell how far it got.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { getListOfFiles, writeFile } from '../../api/file-tree/data-files';
import { deleteStoreFolder } from '../../api/file-tree/store-folder';
import { formsync } from '../../api/formsync';
import { myNS } from '../../namespace';
import { activePage, openPopups, pages, preloader } from '../../page-kit';
import { dialogs } from '../../platform/dialogs';
import { filePath } from '../../platform/files/path';
import { allHeard } from '../../testing/all-heard';
import { sampleCompany, type TestCompany } from '../../testing/company';
import { freshDevice } from '../../testing/device';
import { answersTo, section, showForm, text } from '../../testing/open-form';
import { writeMedium } from '../media';
import { openForm } from '../open-form';

freshDevice();

/** A form that has been handed in, of a job at that. */
const SUBMITTED = 40021;
const FOLDER = `submitted-${SUBMITTED}`;
const question = text('Name');
let company: TestCompany;

beforeEach(async () => {
  Object.assign(myNS.session, { userID: 31, companyID: 4120 });
  company = await sampleCompany();
  await showForm([section([question])], answersTo(question, { 0: { text: 'Sam' } }));
  Object.assign(openForm, {
    submittedMode: true,
    storeID: FOLDER,
    formSaveID: SUBMITTED,
    syncSFID: SUBMITTED,
    jobID: 2104,
    formExtraData: { title: 'New tap', longitude: '151' },
  });
  // Leaving a form that isn't in a popup opens the dashboard, so this page on show means that the
  // form has been left.
  Object.assign(window, {
    dashboardPage: { open: () => pages.open('dashboard', '<div class="page"></div>') },
  });
  // The folder has the same name in each test, so what the last one left has to go first.
  await deleteStoreFolder(FOLDER);
  // Only audio.m4a is due here: the photo has its marker and data.17.json is a copy. With the
  // data.json that submitting writes, that makes two uploads.
  for (const name of ['photo.jpg', 'photo.jpg.synced', 'audio.m4a', 'data.17.json']) {
    await writeFile(FOLDER, name, 'x');
  }
  vi.spyOn(dialogs, 'alert').mockResolvedValue();
  vi.spyOn(console, 'error').mockReturnValue();
});

afterEach(() => {
  openForm.clear();
  Object.assign(openForm, { submittedMode: false, jobID: 0 });
  for (const popup of openPopups()) popup.close();
  vi.restoreAllMocks();
});

/**
 * A folder that is gone counts as empty, as reading it fails.
 */
const names = async (): Promise<string[]> =>
  (await getListOfFiles(FOLDER).catch(() => [])).map(({ name }) => name).sort();
const waits = (): string | undefined =>
  document.querySelector('.preloader-title')?.textContent ?? undefined;

/**
 * Returns once the question has been answered; the sending goes on, so the tests poll for its
 * results.
 */
async function submit(): Promise<void> {
  expect(await openForm.submit()).toBe(true);
  document.querySelector<HTMLElement>('.form-submit-confirm')?.click();
}

test('what has changed in a form that the server holds goes there, and is processed again', async () => {
  // The titles may change faster than a poll looks, so an observer collects them. The set may hold
  // others too, hence the loose comparison below.
  const titles = new Set<string | undefined>();
  const watch = new MutationObserver(() => titles.add(waits()));
  watch.observe(document.body, { subtree: true, childList: true, characterData: true });
  await submit();
  await expect.poll(() => activePage()?.name).toBe('dashboard');
  watch.disconnect();

  expect((await company.stored()).map(({ name }) => name).sort()).toEqual([
    `${SUBMITTED}/audio.m4a`,
    `${SUBMITTED}/data.json`,
  ]);
  expect([...titles]).toEqual(expect.arrayContaining(['Uploading 0 / 2', 'Uploading 1 / 2']));
  const [edit] = await company.requests('form', 'edit');
  expect(edit?.fields).toMatchObject({ id: String(SUBMITTED), formTitle: 'New tap' });
  expect(String(edit?.fields.payload)).toContain('"Sam"');
  expect(await company.requests('form', 'process')).toHaveLength(1);
  // The folder is deleted after the form has been left, so the dashboard can be there before the
  // folder is empty.
  await expect.poll(names).toEqual([]);
  expect([openForm.inForm, openPopups(), waits()]).toEqual([false, [], undefined]);
});

// One row for each step that can be refused. The first two are told in the app's words, the last
// in the server's own.
test.each([
  ['form/resume', 'uploadResourceV2', 'Failed to send to server'],
  ['form', 'edit', 'Failed to send to server'],
  ['form', 'process', 'Later.'],
])(
  'a refused %s %s leaves the form open, with its answers on the device',
  async (type, post, told) => {
    await company.reply(type, post, { error: 'Later.' });
    await submit();
    await expect.poll(() => vi.mocked(dialogs.alert).mock.calls[0]?.[0]).toContain(told);
    await expect.poll(waits).toBeUndefined();
    // The one popup is the question, which stays so that it can be answered again.
    expect([activePage()?.name, openForm.inForm, openPopups().length]).toEqual(['form', true, 1]);
    expect(openForm.dump.timer).not.toBeNull();
    expect(await names()).toContain('data.json');
    // Processing is asked for only after the uploads and the edit have gone through.
    expect(await company.requests('form', 'process')).toHaveLength(post === 'process' ? 1 : 0);
  },
);

test('who goes on with the form while it is being processed stays in it', async () => {
  await company.reply('form', 'process', { late: true });
  await submit();
  await vi.waitFor(async () => expect(await company.requests('form', 'process')).toHaveLength(1));
  // As after any other command that fails.
  preloader.hide();
  // Cancelling ends the wish to leave but not the request. When the reply comes, the form isn't
  // left and its folder isn't deleted.
  document.querySelector<HTMLElement>('.form-submit-cancel')?.click();
  await company.release();
  // Without this wait the checks could pass before the late reply has had any effect.
  await allHeard();
  expect([activePage()?.name, openForm.inForm]).toEqual(['form', true]);
  expect(await names()).toContain('data.json');
});

test('a sketch that was changed while it was on its way goes up once more', async () => {
  const sketch = { name: 'sketch.png', fullPath: filePath(FOLDER, 'sketch.png') };
  await writeFile(FOLDER, sketch.name, 'first');
  await company.reply('form/resume', 'uploadResourceV2', { late: true });
  // Not awaited yet: its reply is held back until the release further down.
  const pushed = formsync.addUpload(sketch, {}, true);
  await vi.waitFor(async () =>
    expect(await company.requests('form/resume', 'uploadResourceV2')).toHaveLength(1),
  );
  // The sketch changes while its first content is under way, so that upload can't count for the
  // new one.
  await writeMedium(FOLDER, sketch.name, 'second');
  await submit();
  await expect.poll(waits).toContain('Uploading');
  await company.release();
  await pushed;
  await expect.poll(() => activePage()?.name).toBe('dashboard');
  const sent = (await company.stored()).filter(({ name }) => name.endsWith(sketch.name));
  // The first content may have arrived too; what counts is that the last one is the new one.
  expect(await sent.at(-1)?.content.text()).toBe('second');
});

test('a worker who doesn’t want to wait stays in the form', async () => {
  // The company never replies, so only the worker can end the wait. Giving up is no failure, and
  // no alert is shown.
  await company.reply('form/resume', 'requestUploadResourceSubmittedForm', { silence: true });
  await submit();
  await expect.poll(waits).toBe('Uploading 0 / 2');
  document.querySelector<HTMLElement>('.preloader button')?.click();
  await expect.poll(waits).toBeUndefined();
  expect(dialogs.alert).not.toHaveBeenCalled();
  expect([activePage()?.name, await company.stored()]).toEqual(['form', []]);
});
