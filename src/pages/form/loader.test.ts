/*
 * Opens forms through `formloader` in all sorts of situations and checks which answers win, which
 * rows and files remain and what the server was asked. A test first sets up the device with
 * `saveForm` and the server with `company.reply`, then opens the form and mostly reads a single
 * question to see whose answers it got. Company, page and the reply to confirmations are new for
 * each test, and the open form is cleared afterwards. Tests about waiting put fake timers in place
 * before they open anything, as the offer to stop waiting comes only after a while.
 */
import { afterAll, afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import type { ScriptedReply } from '../../../company-server/scripted-replies';
import { downloader } from '../../api/background/downloader';
import { close } from '../../api/db/connection';
import { update } from '../../api/db/form/catalogue';
import { saved } from '../../api/db/form/saved';
import { time } from '../../api/db/job/time';
import { dataFiles, deleteFile } from '../../api/file-tree/data-files';
import { deleteStoreFolder, lockStoreFolder } from '../../api/file-tree/store-folder';
import { formsync } from '../../api/formsync';
import { formCommands } from '../../api/network/catalogue/forms';
import { jobCommands } from '../../api/network/catalogue/jobs';
import { uploadCommands } from '../../api/network/catalogue/uploads';
import { submitSavedForm } from '../../api/upload/submit-saved-form';
import { date } from '../../core/dates';
import { updateLoginDate } from '../../core/login-clock';
import { unixTime } from '../../core/unix-time';
import { untilKept } from '../../form/media';
import { openForm } from '../../form/open-form';
import { saveAnswers } from '../../form/saving/save';
import type { AnswerData } from '../../form/types';
import { myNS, quillavenState } from '../../namespace';
import { activePage, openPopups, pages, preloader } from '../../page-kit';
import { dialogs } from '../../platform/dialogs';
import { filePath } from '../../platform/files/path';
import type { TestCompany } from '../../testing/company';
import { deviceWithForms, newCompany, saveForm } from '../../testing/saved-forms';
import { jobeditPage } from '../job/jobeditPage';
import { prepareForms } from '../job-editor/prefill/prepare-forms';
import { formPage } from './formPage';
import { formloader } from './loader';

const TALK = 523;
/** In the catalogue, and not on the device. */
const LACKING = 526;
/** The talk's second question, and a copy of the form that the sample company holds. */
const TOPIC = 3;
/**
 * The server's ID for that copy, whose topic is 'Ladders after rain'. A saved row with this
 * `syncSFID` belongs to the same form, so a test can tell by the topic whether the device's or the
 * server's answers were taken.
 */
const LADDERS = 40023;

const alert = vi.spyOn(dialogs, 'alert').mockResolvedValue();
const confirm = vi.spyOn(dialogs, 'confirm');
Object.assign(window, { formPage });

let company: TestCompany;

const form = (title: string): object => ({ title, version: 2, downloaded: 1 });
beforeAll(() => deviceWithForms({ [TALK]: form('Toolbox talk'), [LACKING]: form('Van check') }));
beforeEach(async () => {
  company = await newCompany();
  // A reset also drops an answer given with `mockResolvedValueOnce` that no one has used, which
  // would otherwise turn up in the next test. 1 stands for the first button, which `exit` takes
  // for Yes.
  confirm.mockReset().mockResolvedValue(1);
  pages.open('formnl', '<div class="page"></div>');
});
afterEach(() => {
  openForm.clear();
  vi.clearAllMocks();
});
afterAll(close);

/**
 * The text of an answers file with one answer in it: question 3, repeat 0.
 */
const answers = (topic: string): string => {
  const answer = { id: TOPIC, repeatedCount: 0, type: 'formText', objectname: 'topic' };
  return JSON.stringify({ [TOPIC]: { 0: { ...answer, visible: true, value: { text: topic } } } });
};
const topic = (): unknown => (openForm.getValue(TOPIC, 0) as { text: string }).text;
const rows = async (): Promise<unknown[]> => Object.values(await saved.list.promise());

test('a new form gets its row, and leaves nothing behind when it is left at once', async () => {
  // The arguments are the row's ID, the form's, the job's, the server's and then options. 0 stands
  // for none, so this begins a new form.
  await formloader.show(0, TALK);
  expect(activePage()?.name).toBe('form');
  const [row] = await rows();
  expect(row).toMatchObject({ formID: TALK, title: 'Toolbox talk', version: 2 });
  const { storeID } = openForm;
  await vi.waitFor(async () =>
    expect(await dataFiles.kind(filePath(storeID, 'data.json'))).toBe('file'),
  );
  // Once it is sent, the form has a `syncSFID`. Leaving must then delete the server's copy as well
  // as the row and the folder.
  await formsync.pushData();
  const { syncSFID } = openForm;

  // Both questions are answered with 1. As `firstRun` is still true, leaving throws the form away
  // instead of going back to the last save.
  await formPage.exit();
  await vi.waitFor(async () =>
    expect(await company.requests('form/resume', 'delete')).toMatchObject([
      { fields: { id: String(syncSFID) } },
    ]),
  );
  expect(await rows()).toEqual([]);
  expect(await dataFiles.kind(filePath(storeID))).toBeUndefined();
  expect(openForm.inForm).toBe(false);
});

test('only one form opens at a time, and what fails to open goes again', async () => {
  // The second call comes while the first is still busy, and must not make a second row.
  await Promise.all([formloader.show(0, TALK), formloader.show(0, TALK)]);
  expect(await rows()).toHaveLength(1);
  // Each refusal has its own text. That the next call gets its own one, and not silence, shows
  // that a failed opening doesn't block those after it.
  await expect(formloader.show(0)).rejects.toBe('No options provided.');
  await expect(formloader.show(4711)).rejects.toBe("Form doesn't exist in database.");
  quillavenState.offlineMode = true;
  await expect(formloader.show(0, 512)).rejects.toBe('Unable to load form template.');
  // With the starting answers on the device the opening gets one step further, and fails later
  // with another message.
  await dataFiles.write(filePath('forms', '512.default.json'), '{}');
  await expect(formloader.show(0, 512)).rejects.toContain('Error loading save file');
  expect(await rows()).toHaveLength(1);
});

// Replies that arrive well but hold no answers. The last one is an object, so it could pass for
// answers with a question called 'error'.
test.each(['false', 'null', '{"error":"Not allowed."}'])(
  'a form opens for which the server answers %s',
  async (nothing) => {
    await company.reply('file', `form/4120/${TALK}/default/`, { body: nothing });
    await formloader.show(0, TALK);
    expect(topic()).toBe('');
    expect(openForm.storeData).not.toHaveProperty('error');
    await company.reply('file', 'job/4120/2102/513/', { body: nothing });
    await formloader.show(0, 513, 2102);
    expect(openForm.getValue(2, 0)).toEqual({ text: '' });
    // The device has it by now.
    quillavenState.offlineMode = true;
    // Off line the opening has to do with what the first one has left on the device, so a refusal
    // that was stored as answers would come to light here.
    await formloader.show(0, TALK);
    expect(openForm.storeData).not.toHaveProperty('error');
    await formloader.show(0, 513, 2102);
    expect(openForm.storeData).not.toHaveProperty('error');
    // The files outlive the test, and later ones begin the same forms.
    await deleteFile('forms', `${TALK}.default.json`);
    await deleteFile('jobs', '2102.513.json');
  },
);

/**
 * Cut off in the middle, like a file whose writing was interrupted. `JSON.parse` throws on it.
 */
const broken = '{"3":{"0"';

// `data.json` is the last save, `dump.json` and `dump2.json` hold what was typed since, and the
// files with a number are earlier saves. The numbers have to be compared as numbers: 1000 is newer
// than 999, though as text it sorts before it. In the last case the save is empty and the newer of
// the earlier ones is broken, so the server's copy comes before number 7.
test.each<[string, Record<string, string>, string]>([
  [
    'a copy newer than the last save',
    { 'data.json': answers('saved'), 'dump.json': answers('typed') },
    'typed',
  ],
  [
    'the last save when the copy broke off',
    { 'data.json': answers('saved'), 'dump2.json': broken },
    'saved',
  ],
  [
    'the newest of those that it has replaced',
    { 'data.json': broken, 'data.999.json': answers('old'), 'data.1000.json': answers('new') },
    'new',
  ],
  [
    "the server's before an older one",
    {
      'data.json': '',
      'data.json.synced': 'ok',
      'data.7.json': answers('old'),
      'data.8.json': broken,
    },
    'Ladders after rain',
  ],
])('answers are found again: %s', async (_case, files, found) => {
  const { id } = await saveForm(TALK, files, { syncSFID: LADDERS, offlineSave: 1 });
  await formloader.show(id);
  expect(topic()).toBe(found);
  // With `firstRun` false, leaving this form would not throw it away, as it does with one that has
  // just been begun.
  expect(openForm).toMatchObject({ firstRun: false, formSaveID: id, syncSFID: 0 });
  // Callers from outside read on from there.
  expect(openForm.loadStored.timestamp).toBe(openForm.storeID);
  // What was found again doesn't stay on the device alone: it is sent to the server too.
  const [pushed] = await company.stored();
  expect(await pushed?.content.text()).toContain(found);
});

// There is a row but no answers file, and no server ID from which to fetch any. The opening has to
// fail cleanly, with no open form and no waiting sign left over.
test('a form of which nothing is left says so', async () => {
  const { id } = await saveForm(TALK, {});
  await expect(formloader.show(id)).rejects.toBe('Unable to load store data');
  expect(openForm.inForm).toBe(false);
  expect(document.querySelector('.preloader')).toBeNull();
});

// `toSubmit` means that the saved answers go out later without anybody looking at them again. If
// `dump.json` stayed after the exit, the dropped answers could be taken for the newest.
test('what is dropped of a form that waits to be handed in is not handed in', async () => {
  const files = { 'data.json': answers('saved'), 'dump.json': answers('dropped') };
  const { id, storeID } = await saveForm(TALK, files, { toSubmit: 1 });
  await formloader.show(id);
  await formPage.exit();
  await vi.waitFor(async () =>
    expect(await dataFiles.kind(filePath(storeID, 'dump.json'))).toBeUndefined(),
  );
  expect(await dataFiles.kind(filePath(storeID, 'data.json'))).toBe('file');
});

// Dropping goes back to the state at the opening, not always to the last save. What was found in
// `dump.json` had been typed in an earlier session, so only 'dropped' is lost and 'found' stays.
test.each<[string, Record<string, string>, string]>([
  ['as it was saved', { 'data.json': answers('saved') }, 'saved'],
  [
    'with what was never saved before',
    { 'data.json': answers('saved'), 'dump.json': answers('found') },
    'found',
  ],
])('who drops changes finds the form %s', async (_case, files, left) => {
  const { id, storeID } = await saveForm(TALK, files);
  await formloader.show(id);
  openForm.setValue(TOPIC, 0, 'dropped');
  // Writes the typed answer out at once, so that there is something on the device to drop.
  openForm.dump.exec();
  await formPage.exit();
  await lockStoreFolder(storeID, async () => {}); // until it is put back
  await formloader.show(id);
  expect(topic()).toBe(left);
});

test('a form whose opening was cut short begins again', async () => {
  // Makes the row alone, with no answers in its folder, as if the app had ended right after that.
  const { insertID, timestamp } = await saved.new.promise(null, 513, 1, 2102);
  await formloader.show(insertID);
  // The row's timestamp is in milliseconds, while `date` takes seconds. The form must show the
  // time at which it was begun, not that of the second opening.
  const begun = date('h:i a', Number(timestamp) / 1000);
  expect(openForm.formExtraData?.timeCreated).toBe(begun);
  expect(openForm.getValue(2, 0)).toEqual({ text: 'Test emergency lighting' });
  await vi.waitFor(async () =>
    expect(await saved.get.promise(insertID)).toMatchObject({
      contentHash: expect.stringMatching(/./),
    }),
  );
});

test('a copy that the server holds comes onto the device once', async () => {
  await formloader.show(0, 0, 0, LADDERS);
  expect(topic()).toBe('Ladders after rain');
  const [row] = await rows();
  expect(row).toMatchObject({ syncSFID: LADDERS, title: 'Ladders', userID: 31, offlineSave: 0 });
  // `syncSFID` is 0 in the open form, although the row has the server's ID. Leaving hands this 0
  // on to `throwAway`, which is why no deletion reaches the server below.
  expect(openForm).toMatchObject({ storeID: expect.stringMatching(/^\d{13}$/), syncSFID: 0 });
  expect(openForm.editingToken).not.toBe('');
  // Leaving it at once takes away nobody else's work.
  await formPage.exit();
  await vi.waitFor(async () => expect(await rows()).toEqual([]));
  expect(await company.requests('form/resume', 'delete')).toEqual([]);

  await formloader.show(0, 0, 0, LADDERS);
  // Marks the form as worked on, so that it isn't treated as one that was begun by mistake. The
  // second opening has to find the row that is there.
  openForm.firstRun = false;
  await formloader.show(0, 0, 0, LADDERS);
  expect(await rows()).toHaveLength(1);
});

test('a form that was begun in another time zone has the company’s time', async () => {
  const { formData } = await formCommands.getSubmittedFormMetaData.promise(LADDERS);
  // The timestamp is 22:13 in UTC. No zone that is whole hours away makes 01:23 of that, so the
  // text in the reply can't pass for the right time by chance.
  const timestamp = '1700000000000';
  const there = { ...formData, timestamp, timeCreated: '01:23 am' };
  await company.reply('form', 'getMetaData', { body: { formData: there } });
  const begun = date('h:i a', Number(timestamp) / 1000);
  await formloader.show(0, 0, 0, LADDERS);
  expect(openForm.formExtraData?.timeCreated).toBe(begun);
  // Opens the row that the first opening has made, which must have kept the same time.
  await formloader.show(openForm.formSaveID);
  expect(openForm.formExtraData?.timeCreated).toBe(begun);
});

test('two workers of one device keep their answers apart', async () => {
  await formloader.show(0, 0, 0, LADDERS);
  const { storeID, formExtraData } = openForm;
  await saveAnswers();
  const own = answers("Sam's own");
  await dataFiles.write(filePath(storeID, 'data.json'), own);
  // Another worker logs in on the same device and opens the same form of the server. He needs a
  // folder of his own: with a shared one he would see, and overwrite, what Sam has written.
  myNS.session.userID = 32;
  await formloader.show(0, 0, 0, LADDERS);
  // Set back before the checks, so that one that fails doesn't leave the other worker in the
  // session.
  myNS.session.userID = 31;
  expect([topic(), openForm.storeID === storeID]).toEqual(['Ladders after rain', false]);
  expect(openForm.formExtraData?.timeCreated).toBe(formExtraData?.timeCreated);
  expect(await (await dataFiles.read(filePath(storeID, 'data.json'))).text()).toBe(own);
});

test("answers that can't be kept are used all the same", async () => {
  const { id } = await saveForm(TALK, { 'data.json': answers('stale') }, { syncSFID: LADDERS });
  // The first write fails, as on a full device. The server's answers are newer than 'stale' and
  // have to be shown even though the file still holds the old ones.
  const write = vi.spyOn(openForm, 'writeDataJSON').mockRejectedValueOnce('full');
  await formloader.show(id);
  expect(write).toHaveBeenCalledOnce();
  expect(topic()).toBe('Ladders after rain');
});

/**
 * In unix seconds, about a quarter of an hour after the tests are loaded. As the date of a save it
 * beats whatever is saved while they start.
 */
const LATER = Math.floor(Date.now() / 1000) + 999;

// The third entry of each case holds columns of the row. The server's answers win only when
// nothing here is unsent or newer: `offlineSave`, a later `saveDate` or a `dump.json` each keep
// the device's own.
test.each<[string, Record<string, string>, Record<string, number>, string]>([
  ['gives way to newer ones of the server', {}, {}, 'Ladders after rain'],
  ['stays when the server lacks it', {}, { offlineSave: 1 }, 'own'],
  ['stays when it was saved later', {}, { saveDate: LATER }, 'own'],
  ['stays when more was typed later', { 'dump.json': answers('typed') }, {}, 'typed'],
])('what was answered here %s', async (_case, files, columns, found) => {
  updateLoginDate(Date.now() / 1000);
  const own = { 'data.json': answers('own'), ...files };
  const { id } = await saveForm(TALK, own, { syncSFID: LADDERS, ...columns });
  await formloader.show(id);
  expect(topic()).toBe(found);
  // Only the case with `offlineSave: 1` has something that the server lacks, so it sends one
  // upload and the others none.
  const pushed = await company.requests('form/resume', 'uploadResourceV2');
  expect(pushed).toHaveLength(columns.offlineSave ?? 0);
});

test.each<[string, Record<string, string>]>([
  ['saved ones', { 'data.json': answers('own') }],
  [
    'the only ones that can still be read',
    { 'data.json': broken, 'data.8.json': broken, 'data.7.json': answers('own') },
  ],
])('newer answers of which the server has nothing leave %s', async (_case, files) => {
  // Three ways in which a server says that it has no answers. The ID in `data` shows that it knows
  // the form, yet nothing must replace what the device can still read.
  for (const storeData of [null, {}, []]) {
    const { id } = await saveForm(TALK, files, { syncSFID: LADDERS });
    await company.reply('form', 'load', { body: { data: { id: LADDERS }, storeData } });
    await formloader.show(id);
    expect(topic()).toBe('own');
  }
});

const own = { 'data.json': answers('own') };

/** What another phone does last. */
const handInElsewhere = (id: number): Promise<unknown> =>
  uploadCommands.handshakeFormUpload.promise(id);

test('a form that was handed in on another phone opens as such, and nothing takes its place', async () => {
  const { id } = await saveForm(TALK, { 'data.json': answers('begun') }, { syncSFID: LADDERS });
  await formloader.show(id);
  expect(openForm.submittedMode).toBe(false);
  openForm.clear();
  await handInElsewhere(LADDERS);
  // Some servers have nothing in place of an empty list.
  await company.reply('form', 'unsubmittedList', { body: { data: null } });
  // First the row that the device still has, then the server's ID alone. Both have to end in the
  // submitted form, and the check of the rows after the loop shows that neither added one or took
  // the old one away.
  for (const [row, serverID] of [
    [id, LADDERS],
    // As a list has it that was drawn before.
    [0, LADDERS],
  ] as const) {
    pages.open('formnl', '<div class="page"></div>');
    await formloader.show(row, 0, 0, serverID);
    expect(openForm).toMatchObject({ submittedMode: true, syncSFID: LADDERS });
    expect(topic()).toBe('Ladders after rain');
  }
  expect(await rows()).toMatchObject([{ id }]);
});

test('a form that was handed in on another phone is known on a slow line too', async () => {
  const { id } = await saveForm(TALK, own, { syncSFID: LADDERS });
  await handInElsewhere(LADDERS);
  // Held until `release`. The request for the submitted forms can therefore be seen only if it was
  // sent without waiting for this list.
  await company.reply('form', 'unsubmittedList', { held: true });
  const opening = formloader.show(id);
  // One after the other would take too long.
  await vi.waitUntil(async () => (await company.requests('form', 'list')).length > 0);
  await company.release();
  await opening;
  expect(openForm.submittedMode).toBe(true);
});

// The number is the reply to the confirmation: 1 keeps the typed answers, 2 gives them up for the
// submitted form. 0 is a dialog closed without an answer, and has to count as keeping, since the
// typed answers exist nowhere else.
test.each<[string, number, string, boolean]>([
  ['stays', 1, 'typed', false],
  ['stays when nobody answers', 0, 'typed', false],
  ['goes when people say so', 2, 'Ladders after rain', true],
])('what was typed before another phone handed the form in %s', async (...given) => {
  const [, answer, found, submittedMode] = given;
  const files = { 'data.json': answers('saved'), 'dump.json': answers('typed') };
  const { id } = await saveForm(TALK, files, { syncSFID: LADDERS });
  await handInElsewhere(LADDERS);
  // Another hash and a later save tell the device that the server's answers are newer, so that
  // without what was typed they would win.
  const lock = { hasLock: true, contentHash: 'of other answers', lastSave: LATER };
  await company.reply('form', 'requestFormHashWithLock', { body: lock });
  confirm.mockResolvedValueOnce(answer);
  await formloader.show(id);
  expect([topic(), openForm.submittedMode]).toEqual([found, submittedMode]);
});

test('a form that only another phone had leaves no row when it is handed in there', async () => {
  await handInElsewhere(LADDERS);
  await formloader.show(0, 0, 0, LADDERS);
  expect([openForm.submittedMode, await rows()]).toEqual([true, []]);
});

// In the first five cases the device holds something unsent, and `hasUnsent` settles it before the
// server is asked. In the last three the server's lists prove nothing: if the forms in progress
// can't be read, the form counts as still among them, and if the submitted ones can't be read or
// are empty, it counts as not handed in.
test.each<[string, Record<string, string>, Record<string, number>, string?, ScriptedReply?]>([
  ['has answers that the office lacks', own, { offlineSave: 1 }],
  ['has answers that were never saved', { ...own, 'dump.json': answers('typed') }, {}],
  ['has a photo that the office lacks', { ...own, 'a.jpg': 'photo' }, {}],
  ['waits to be handed in', own, { toSubmit: 1 }],
  ['waits for its job to be completed', own, { jobID: 2101, status: 1 }],
  ['can’t be looked up', own, {}, 'unsubmittedList', { error: 'Closed for today.' }],
  ['may not be looked up', own, {}, 'list', { error: 'Not for you.' }],
  ['is looked up in vain', own, {}, 'list', { body: [] }],
])('a form stays as it is on this phone when it %s', async (...given) => {
  const [, files, columns, post = '', reply] = given;
  const { id } = await saveForm(TALK, files, { syncSFID: LADDERS, ...columns });
  await handInElsewhere(LADDERS);
  if (reply) await company.reply('form', post, reply);
  await formloader.show(id);
  expect(openForm).toMatchObject({ submittedMode: false, formSaveID: id });
});

// The form is not among those in progress in any of these replies. That alone must not turn it
// into a submitted one, as it isn't among those handed in either.
test.each([
  ['no forms in progress', {}, { data: [] }],
  ['nothing', {}, []],
  ['the worker’s own forms alone', { jobID: 2101 }, { data: { 7: { id: '7' } } }],
])('a form that nobody has handed in can be, though the server lists %s', async (...given) => {
  const [, columns, body] = given;
  const { id } = await saveForm(TALK, own, { syncSFID: LADDERS, saveDate: LATER, ...columns });
  await company.reply('form', 'unsubmittedList', { body });
  await formloader.show(id);
  expect([topic(), openForm.submittedMode]).toEqual(['own', false]);
  openForm.clear();
  // After the look at it the row can still be handed in under its server ID, and it goes once that
  // is done.
  expect(await submitSavedForm(id)).toMatchObject({ syncSFID: LADDERS });
  expect(await rows()).toEqual([]);
});

test('a form of a job that was handed in on another phone goes on within the job alone', async () => {
  const columns = { syncSFID: LADDERS, jobID: 2101 };
  const { id } = await saveForm(TALK, own, columns);
  await handInElsewhere(LADDERS);
  await formloader.show(id);
  expect(openForm.submittedMode).toBe(true);
  // The job's ID makes the difference: opened from its job, the same row stays a form to be filled
  // in, although the server has it as handed in.
  await formloader.show(id, TALK, 2101, LADDERS);
  expect(openForm.submittedMode).toBe(false);
});

test('a colleague keeps the form that he works on', async () => {
  await expect(formloader.show(0, 0, 0, 40024)).rejects.toBe(
    'Mia Lindqvist currently has edit control, please try again in 120 seconds',
  );
  // `openSubmittedForm` rejects with nothing because it has shown the message itself, while `show`
  // leaves the message to its caller. Hence there is one alert after two refusals.
  await expect(formloader.openSubmittedForm(40024)).rejects.toBeUndefined();
  expect(alert).toHaveBeenCalledOnce();
});

test("off line the device's own forms open, and nothing is asked", async () => {
  const { id } = await saveForm(TALK, { 'data.json': answers('own') }, { syncSFID: LADDERS });
  // Opening the form once on line brings its definition onto the device, which the opening off
  // line below relies on.
  await formloader.show(0, TALK);
  // The first form may still be on its way to the server.
  const asked = (): Promise<unknown> => company.requests('form');
  const before = await asked();
  quillavenState.offlineMode = true;
  await formloader.show(id);
  expect(topic()).toBe('own');
  await expect(formloader.show(0, 0, 0, 40022)).rejects.toBe('Unable to contact server.');
  expect(await asked()).toEqual(before);
});

// The server's status 2 becomes 0 in the row. Any status above 0 would make the form count as
// finished, and nobody could go on with it.
test('a form that the office has denied is taken up again, and stays in the list', async () => {
  const formData = { formID: TALK, version: 2, jobID: 0, title: 'Denied', status: 2 };
  await company.reply('form', 'getMetaData', { body: { formData } });
  await formloader.show(0, 0, 0, LADDERS);
  expect(await rows()).toMatchObject([{ title: 'Denied', status: 0 }]);
});

test("a job's form begins with what the job knows, or goes on with what somebody has begun", async () => {
  // For this job the form has been begun already, and there is no title to be taken from it. The
  // popup below then shows the title that the begun form has.
  expect(await formloader.extractTitle(0, 513, 2101)).toBe(false);
  await formloader.show(0, 513, 2102, 0, { title: 'Job 2102' });
  expect(openForm.getValue(2, 0)).toEqual({ text: 'Test emergency lighting' });
  expect(document.querySelector('.form-submit-button')?.textContent).toBe('Complete');
  await formloader.show(0, 512, 2101, 0, { inPopup: true });
  expect(openPopups().at(-1)?.element.id).toBe('popupForm');
  expect(openForm.formExtraData?.title).toBe('Harbour Street');
});

test("what the designer has hidden stays so in a job's form, however flags are written", async () => {
  const HEIGHTS = 521;
  const answers: Record<string, AnswerData> = {};
  // Fills the `answers` object that it is given, which then goes into the new job as its form
  // data.
  await prepareForms([HEIGHTS], { answers, questions: {} });
  const job = { title: 'Roof', jobForm: { [HEIGHTS]: HEIGHTS }, formData: answers };
  const { id } = await jobCommands.editJob.promise(0, job);
  await formloader.show(0, HEIGHTS, id);
  const fields = [...(activePage()?.element.querySelectorAll('li > .object-container') ?? [])];
  const shown = fields.filter((field) => field.checkVisibility());
  expect(shown.map((field) => field.getAttribute('objectname'))).toEqual([
    'rule',
    'access',
    'height',
  ]);
  const { harness } = openForm.formAssoc;
  // The flags are texts here, and '0' is truthy in JavaScript. Read as plain flags, they would
  // show the question, or demand an answer that nobody can give. `validate` has to pass, though
  // the question is required, because it is hidden.
  expect(openForm.storeData[String(harness)]?.[0]).toMatchObject({ visible: '0', required: '1' });
  expect(openForm.objects.formObject.validate(String(harness), 0)).toBe(true);
});

test('a submitted form offers what was never sent of it', async () => {
  // Submitted forms have no row. Their unsent answers lie in a folder named after the server's ID,
  // where the opening finds them.
  await dataFiles.write(filePath('submitted-40023', 'dump.json'), answers('unsent'));
  await formloader.openSubmittedForm(LADDERS, { inCompliance: true });
  expect(topic()).toBe('unsent');
  expect(openForm).toMatchObject({ submittedMode: true, syncSFID: LADDERS, formSaveID: LADDERS });
  expect(formPage.submittedModeCompliance).toBe(true);
  // 2 turns the offer down, so the server's answers are shown. The register flag from the opening
  // before must be gone too, as it decides where leaving leads.
  confirm.mockResolvedValueOnce(2);
  await formloader.openSubmittedForm(LADDERS);
  expect([topic(), openForm.submittedModeCompliance]).toEqual(['Ladders after rain', false]);
  await formloader.show(0, TALK);
  expect(formPage.submittedMode).toBe(false);
});

test('a form of which the server has a copy goes on without a signal', async () => {
  // The browser says that there is no signal, while the app's own `offlineMode` stays as it is.
  // That has to be enough to go on without asking for the lock.
  const signal = vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false);
  const { id } = await saveForm(TALK, { 'data.json': answers('begun') }, { syncSFID: LADDERS });
  await formloader.show(id);
  expect([topic(), await company.requests('form', 'requestFormHashWithLock')]).toEqual([
    'begun',
    [],
  ]);
  signal.mockRestore();
});

/** After a wait that is long enough for the offer. */
function stopWaiting(): void {
  // The test must have put fake timers in place before it opened the form. Eight seconds are
  // enough for the button to appear, and real time comes back before the click, so that what
  // follows it runs as usual.
  vi.advanceTimersByTime(8000);
  vi.useRealTimers();
  document.querySelector<HTMLElement>('.preloader-cancel')?.click();
}

test('who stops waiting for a silent server goes on with what the device has', async () => {
  const { id } = await saveForm(TALK, { 'data.json': answers('begun') }, { syncSFID: LADDERS });
  await company.reply('form', 'requestFormHashWithLock', { silence: true });
  // Only these two are faked. `Date` and the rest go on as usual, so that the opening gets as far
  // as its request.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  const opening = formloader.show(id);
  await vi.waitUntil(async () => (await company.requests('form')).length > 0);
  stopWaiting();
  await opening;
  expect([topic(), document.querySelector('.preloader')]).toEqual(['begun', null]);
});

test('a form opens with its lock though the lists of forms never come', async () => {
  const { id } = await saveForm(TALK, own, { syncSFID: LADDERS, saveDate: LATER });
  await company.reply('form', 'unsubmittedList', { silence: true });
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  const opening = formloader.show(id);
  await vi.waitUntil(async () => (await company.requests('form', 'unsubmittedList')).length > 0);
  // Two seconds short of the wait in `stopWaiting`, and nobody clicks: the lists are given up by
  // themselves, and the opening goes on to the lock.
  vi.advanceTimersByTime(6000);
  vi.useRealTimers();
  await opening;
  expect([topic(), openForm.editingToken]).toEqual(['own', expect.stringMatching(/./)]);
});

test('who stops waiting for a form that the device lacks hears that it can’t be had', async () => {
  await company.reply('file', `form/4120/${LACKING}/default/`, { silence: true });
  // With `shouldAdvanceTime` the fake clock also runs on with real time, so that short waits
  // within the opening still end without help.
  vi.useFakeTimers({ shouldAdvanceTime: true });
  // The expectation is attached before the wait, so that the rejection finds a handler whenever it
  // comes.
  const opening = expect(formloader.show(0, LACKING)).rejects.toBe('Unable to load form template.');
  await vi.waitUntil(async () => (await company.requests('file')).length > 0);
  stopWaiting();
  await opening;
  expect(document.querySelector('.preloader')).toBeNull();
});

test('who stops waiting for a form whose definition isn’t one hears that it can’t be had', async () => {
  const { id } = await saveForm(TALK, own);
  // The file is there and can be parsed, but it defines no form. The opening therefore asks the
  // server for a better one, and that is the request held below.
  await dataFiles.write(filePath('forms', `${TALK}.json`), '{}');
  await company.reply('file', `form/4120/${TALK}/`, { held: true });
  vi.useFakeTimers({ shouldAdvanceTime: true });
  const opening = expect(formloader.show(id)).rejects.toContain('Error loading save file');
  await vi.waitUntil(async () => (await company.requests('file', `form/4120/${TALK}/`))[0]);
  stopWaiting();
  await opening;
  expect(document.querySelector('.preloader')).toBeNull();
  await company.release();
});

test('who stops waiting for the rules of a saved form gets it without them', async () => {
  const { id } = await saveForm(TALK, own);
  await formloader.show(id);
  openForm.clear();
  // The first opening has put everything onto the device. Now the rules alone have to be fetched
  // again, and the form is loaded before they arrive.
  await deleteFile('forms', `${TALK}.event.json`);
  await company.reply('file', `form/4120/${TALK}/event/`, { held: true });
  vi.useFakeTimers({ shouldAdvanceTime: true });
  const opening = formloader.show(id);
  await vi.waitUntil(() => openForm.loaded);
  stopWaiting();
  await opening;
  expect(topic()).toBe('own');
  await company.release();
});

test('who stops waiting for the newest version of a form begins with the one on the device', async () => {
  await formloader.show(0, TALK);
  openForm.clear();
  // Marks the form on the device as out of date, so that the next opening asks for the newest
  // version first.
  await update.entry(TALK, { downloaded: 0 });
  await company.reply('file', `form/4120/${TALK}/`, { held: true });
  vi.useFakeTimers({ shouldAdvanceTime: true });
  const opening = formloader.show(0, TALK);
  await vi.waitUntil(async () => (await company.requests('file', `form/4120/${TALK}/`))[0]);
  stopWaiting();
  await opening;
  expect([openForm.inForm, document.querySelector('.preloader')]).toEqual([true, null]);
  await company.release();
  // The download goes on after people have stopped waiting for it. Waiting for its end here keeps
  // it from reaching into the next test.
  await vi.waitUntil(() => !downloader.isFormInQueue(TALK));
});

test('who begins a form of a job sees that its answers are still on their way, and may stop waiting', async () => {
  await company.reply('file', 'job/4120/2105/513/', { silence: true });
  vi.useFakeTimers({ shouldAdvanceTime: true });
  const title = expect(formloader.extractTitle(0, 513, 2105)).rejects.toContain('job-form data');
  await vi.waitFor(async () => expect(await company.requests('file')).toHaveLength(1));
  vi.advanceTimersByTime(8000);
  // Clicked while the fake timers are still in place, unlike in `stopWaiting`. They go at the end
  // of this test.
  document.querySelector<HTMLElement>('.preloader-cancel')?.click();
  await title;
  expect(document.querySelector('.preloader')).toBeNull();
  vi.useRealTimers();
});

// With neither form is there anything on the device to fall back on, so whoever stops waiting gets
// an error and not an empty form.
test.each([
  ['submitted form', 'load', () => formloader.openSubmittedForm(LADDERS)],
  ['form of another device', 'load', () => formloader.show(0, 0, 0, LADDERS)],
])('nobody has to wait for a %s', async (_case, post, open) => {
  await company.reply('form', post, { held: true });
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  const opening = expect(open()).rejects.toBe('Unable to contact server.');
  await vi.waitUntil(async () => (await company.requests('form', post)).length > 0);
  stopWaiting();
  await opening;
  expect(document.querySelector('.preloader')).toBeNull();
  await company.release();
});

test.each([
  ['submitted form', 'load', () => formloader.openSubmittedForm(LADDERS)],
  ['form of another device', 'getMetaData', () => formloader.show(0, 0, 0, LADDERS)],
])('a late %s opens over no page that people have gone on to', async (_case, post, open) => {
  await company.reply('form', post, { held: true });
  const opening = open();
  await vi.waitUntil(async () => (await company.requests('form', post)).length > 0);
  // As after any command that fails.
  preloader.hide();
  pages.open('notes', '<div class="page"></div>');
  await company.release();
  // The opening ends without an error, but it leaves the page alone and opens no form, as people
  // are on 'notes' by now.
  await opening;
  expect([activePage()?.name, openForm.inForm]).toEqual(['notes', false]);
});

test('a copy whose opening was cut short is no new form', async () => {
  // Two steps fail, the update of the new row and the loading of the answers. What is left is a
  // row that knows too little, as if the app had ended in between.
  const update = vi.spyOn(saved.update, 'promise').mockRejectedValueOnce('The app has ended.');
  await company.reply('form', 'load', { error: 'The app has ended.' });
  await expect(formloader.show(0, 0, 0, LADDERS)).rejects.toBeDefined();
  update.mockRestore();
  const [id] = Object.values(await saved.list.promise()).map((row) => row.id);
  // Opened by its row this time. It has to fetch the server's answers, and not begin empty like a
  // new form whose opening was cut short.
  await formloader.show(id ?? 0);
  expect(topic()).toBe('Ladders after rain');
});

test.each([{}, { data: null }, { data: [] }])(
  'a form of another phone waits for its answers when the server says %j',
  async (body) => {
    await company.reply('form', 'load', { body });
    await expect(formloader.show(0, 0, 0, LADDERS)).rejects.toBeDefined();
    // The failed try must leave nothing behind that passes for empty answers, or this one would
    // open a blank form.
    await formloader.show(0, 0, 0, LADDERS);
    expect(topic()).toBe('Ladders after rain');
  },
);

test('a submitted form that is only read keeps nobody out and leaves nothing behind', async () => {
  // Unsent answers lie ready, and an opening for work would offer them. One that is only for
  // reading must show the server's and ask nothing.
  await dataFiles.write(filePath('submitted-40023', 'dump.json'), answers('unsent'));
  // Popups of earlier tests may still be open, and the check at the end expects none at all.
  for (const popup of openPopups()) popup.close();
  const asked = (await company.requests()).length;
  await formloader.openSubmittedForm(LADDERS, { inPopup: true, readOnly: true });
  expect(topic()).toBe('Ladders after rain');
  const popup = openPopups().at(-1)?.element as HTMLElement;
  expect(popup.textContent).toContain('can only be read');
  const controls = popup.querySelectorAll<HTMLElement>('.form-save-button, .form-submit-button');
  expect([...controls].every((button) => button.hidden)).toBe(true);
  const title = popup.querySelector<HTMLInputElement>('#form_title');
  expect(title?.readOnly).toBe(true);
  popup.querySelector<HTMLElement>('.navbar .back')?.click();
  expect([openPopups(), confirm.mock.calls]).toEqual([[], []]);
  // Compares the commands sent since the opening. `load` alone means that no lock was asked for,
  // which would keep a colleague from working on the form.
  const since = (await company.requests()).slice(asked).map(({ fields }) => fields.post);
  expect(since).toEqual(['load']);
});

test('a submitted form offers what was saved without a signal, until the server has it', async () => {
  // An earlier test has left a `dump.json` in this folder, which would bring up the offer at once.
  await deleteStoreFolder(`submitted-${LADDERS}`);
  await formloader.openSubmittedForm(LADDERS);
  // Saves without a change. The answers equal the server's, so there is nothing to offer. From
  // then on the count of questions goes 0, 1 after a change, still 1 once it is sent, and 2 after
  // the next change.
  await saveAnswers();
  await formloader.openSubmittedForm(LADDERS);
  expect(confirm).not.toHaveBeenCalled();
  openForm.setValue(TOPIC, 0, 'Ropes');
  await saveAnswers();
  await formloader.openSubmittedForm(LADDERS);
  expect(confirm).toHaveBeenCalledOnce();
  await formsync.pushData();
  await formloader.openSubmittedForm(LADDERS);
  expect(confirm).toHaveBeenCalledOnce();
  openForm.setValue(TOPIC, 0, 'Harnesses');
  await saveAnswers();
  await formloader.openSubmittedForm(LADDERS);
  expect(confirm).toHaveBeenCalledTimes(2);
});

test('whoever fills in a locked form gets out of it with the code alone', async () => {
  myNS.settings.securityKey = '2468';
  window.formsNLPage = { open: vi.fn() };
  await formloader.show(0, TALK, 0, 0, { kiosk: true });
  const type = (code: string): void => {
    for (const digit of code) {
      [...document.querySelectorAll('.keypad button')]
        .find((key) => key.textContent === digit)
        ?.dispatchEvent(new MouseEvent('click', { bubbles: true }));
    }
  };
  formPage.saveExit();
  // Four digits make a full code, so this is refused at once and the keypad is emptied. Without
  // that, the right code typed next would be added to the wrong one.
  type('1111');
  expect(alert).toHaveBeenCalledWith('Incorrect code.', 'Error');
  expect(openForm.inForm).toBe(true);
  type('2468');
  expect(openForm.securityKeypadModal).toBeNull();
  await vi.waitFor(() => expect(window.formsNLPage?.open).toHaveBeenCalledOnce());
  expect(confirm).not.toHaveBeenCalled();
  // The row is still there because the code led to a save, not to leaving without one.
  expect(await rows()).toHaveLength(1);
});

test('the time in which a form of a job lay closed is no work', async () => {
  const openJob = vi.fn().mockResolvedValue(undefined);
  window.joblistPage = { openJob } as never;
  window.jobeditPage = jobeditPage;
  // The row says that the form was begun 18 hours ago. If the time were counted from there, the
  // job would get 64,800 seconds of work, while the check at the end allows fewer than 600.
  const startTime = unixTime() - 18 * 3600;
  const { id } = await saveForm(
    TALK,
    { 'data.json': answers('saved') },
    { jobID: 2102, startTime },
  );
  await formloader.show(id);
  const ended = vi.fn();
  const { save } = openForm;
  // Lets the real save run and notes when its callback has been called. Only then is it certain
  // that the second tap has had its chance to leave once more.
  const saving = vi.spyOn(openForm, 'save').mockImplementation((done, ...how) => {
    save(() => ended(done?.()), ...how);
  });
  quillavenState.offlineMode = true;
  // Impatient taps are one.
  formPage.saveExit();
  formPage.saveExit();
  // Both saves end, but the first has left the form and so aborted its signal. The second
  // therefore leaves nothing, and the job opens once and gets one entry of time.
  await vi.waitFor(() => expect(ended).toHaveBeenCalledTimes(2));
  saving.mockRestore();
  await expect.poll(() => time.getTimes.promise(2102)).toMatchObject([{ type: 'form' }]);
  expect(openJob).toHaveBeenCalledOnce();
  const [session] = await time.getTimes.promise(2102);
  expect(Number(session?.endTime) - Number(session?.startTime)).toBeLessThan(600);
});

test('whoever saves and leaves takes along what is still being added', async () => {
  await formloader.show(0, TALK);
  // Takes the `resolve` of the promise below, so that the test decides when the file counts as
  // kept.
  let isKept = (): void => {};
  void untilKept(
    new Promise<void>((resolve) => {
      isKept = resolve;
    }),
  );
  formPage.saveExit();
  await expect
    .poll(() => document.querySelector('.preloader')?.textContent)
    .toContain('Adding files...');
  // `saveExit` waits for the file before it saves. Leaving earlier would save the answers without
  // it.
  expect(openForm.inForm).toBe(true);
  isKept();
  await vi.waitFor(() => expect(openForm.inForm).toBe(false));
});
