/*
 * Drives the saving of an open form from outside and checks what it leaves in the store folder, in
 * the form's row and on the screen. Before each test a form with one text question is shown and
 * tied to a new row and to the folder named by that row's timestamp. The tests then change the
 * answers in memory, call the form's own methods and read the files back. Much of the writing goes
 * on after a call has returned, so results are often polled for.
 */
import { afterEach, beforeEach, expect, it, type MockInstance, test, vi } from 'vitest';
import { saved } from '../../api/db/form/saved';
import { dataFiles, getListOfFiles, inFolder, writeFile } from '../../api/file-tree/data-files';
import { formsync } from '../../api/formsync';
import { logOut } from '../../api/network/log-out';
import { quillavenPause } from '../../core/life-cycle-chains';
import { myNS, quillavenState } from '../../namespace';
import { openPopups, pages } from '../../page-kit';
import { dialogs } from '../../platform/dialogs';
import { digest } from '../../platform/digest';
import { freshDevice } from '../../testing/device';
import { answersTo, section, showForm, text } from '../../testing/open-form';
import { openForm } from '../open-form';

freshDevice();

const question = text('Name');
let folder: string;
let alert: MockInstance<typeof dialogs.alert>;

/** A form that is open, with a row and a store folder. */
beforeEach(async () => {
  Object.assign(myNS.session, { userID: 31, companyID: 4120 });
  const { insertID, timestamp } = await saved.new.promise(null, 1, 1, 0);
  await showForm([section([question])], answersTo(question, { 0: { text: 'Café €~\x7f' } }));
  folder = timestamp;
  Object.assign(openForm, { storeID: timestamp, formSaveID: insertID });
  // It has to settle: the notice about a failed save holds back further ones until its dialog is
  // closed, and that flag outlives a test.
  alert = vi.spyOn(dialogs, 'alert').mockResolvedValue();
  vi.spyOn(console, 'error').mockReturnValue();
});

afterEach(() => {
  openForm.clear();
  // The open form is one object for all tests, so what a test has switched on is switched off by
  // hand.
  Object.assign(openForm, { submittedMode: false, kioskMode: 0, firstRun: false });
  for (const popup of openPopups()) popup.close();
  document.querySelector('.toast')?.remove();
  quillavenState.offlineMode = false;
  vi.useRealTimers();
  vi.restoreAllMocks();
});

/**
 * Settles only when the save calls back. A save that fails, or one whose wait for the server is
 * given up, doesn't, so tests of those pass a callback of their own.
 */
const save = (...options: [toast?: boolean, push?: boolean, leaving?: boolean]): Promise<void> =>
  new Promise((resolve) => openForm.save(resolve, ...options));
/**
 * Changes the record directly, with no event from the page: whatever notices it has to compare the
 * data.
 */
const answer = (name: string): void => {
  const record = openForm.storeData[question.id]?.[0];
  if (record) record.value = { text: name };
};
const read = async (name: string): Promise<string> =>
  (await dataFiles.read(inFolder(folder, name))).text();
const names = async (pattern = /./): Promise<string[]> =>
  (await getListOfFiles(folder))
    .map(({ name }) => name)
    .filter((name) => pattern.test(name) && name !== '.nomedia')
    .sort();
const dumps = (): Promise<string[]> => names(/^dump/);
/**
 * Matches numbered copies such as data.17.json, but not data.json itself.
 */
const backups = (): Promise<string[]> => names(/^data\.\d+\.json$/);

test('a save leaves the answers, a copy of those before, and their digest with the form', async () => {
  // An autosave from before, which the save has to clear away: only data.json may be left.
  await writeFile(folder, 'dump.json', '{}');
  await save();
  const first = await read('data.json');
  expect(first).toContain('Caf\\u00e9 \\u20ac~\\u007f');
  expect(first).toBe(openForm.getSerializedFormData());
  expect(await names()).toEqual(['data.json']);
  expect(await saved.get.promise(openForm.formSaveID)).toMatchObject({
    contentHash: await digest('sha256', first),
    offlineSave: 1,
  });
  expect(document.querySelector('.toast')?.textContent).toBe('Saved');

  answer('Sam');
  await save();
  const [backup = ''] = await backups();
  expect([await read(backup), (await read('data.json')).includes('"Sam"')]).toEqual([first, true]);
});

// The save follows the key event at once, so a value still pending must be flushed before the text
// is taken.
test('what was typed last is saved too', async () => {
  const input = document.querySelector<HTMLInputElement>('.formText-input');
  if (input) input.value = 'Typed';
  input?.dispatchEvent(new KeyboardEvent('keyup', { bubbles: true }));
  await save();
  expect(await read('data.json')).toContain('"Typed"');
});

test('without a form on show nothing is written over the saved answers', async () => {
  await save();
  const before = await read('data.json');
  pages.open('joblist', '<div class="page"></div>');
  answer('Other');
  const done = vi.fn();
  openForm.save(done);
  // The copy is made before the save finds that no form is on show, so its arrival tells that the
  // save got that far.
  await expect.poll(backups).toHaveLength(1);
  await expect(openForm.writeDataJSON(folder, { 1: {} })).rejects.toBe("Form isn't open.");
  expect([await read('data.json'), done.mock.calls.length]).toEqual([before, 0]);

  expect(await openForm.writeDataJSON(folder, { 1: {} }, true)).toBe(true);
  expect(await read('data.json')).toBe('{"1":{}}');
  // Empty answers are refused even when forced. This is the one failure here that is told; a form
  // that isn't open is only rejected.
  await expect(openForm.writeDataJSON(folder, '' as never, true)).rejects.toBe(false);
  expect(alert).toHaveBeenCalledExactlyOnceWith(
    'Error occured during save. Please try again.',
    'Error',
  );
});

test('while the next form is loading, nothing is written over its answers', async () => {
  await save();
  const before = await read('data.json');
  const { storeID } = openForm;
  openForm.init(2);
  // The new form is pointed at the old folder, so that anything written too early would land on
  // the saved answers.
  Object.assign(openForm, { storeID });
  openForm.dump.exec();
  openForm.save();
  await expect.poll(backups).toHaveLength(1);
  expect([await read('data.json'), await dumps()]).toEqual([before, []]);
});

test('autosaves take turns, and none is older than a save', async () => {
  // Which of the two names is due depends on what was written before, so it is asked for and not
  // assumed.
  const next = openForm.dump.alternate ? ['dump2.json', 'dump.json'] : ['dump.json', 'dump2.json'];
  for (const name of next) {
    answer(name);
    openForm.dump.exec();
    await expect.poll(dumps).toEqual([name]);
    expect(await read(name)).toContain(name);
  }
  // Each of the two autosaves asked for has left a numbered copy as well.
  await expect.poll(backups).toHaveLength(2);

  // The autosave is still under way when the save begins. If it outlasted the save, older answers
  // would stand beside data.json.
  answer('before');
  openForm.dump.exec();
  answer('saved');
  const saving = save();
  await saving;
  expect([await dumps(), (await read('data.json')).includes('"saved"')]).toEqual([[], true]);

  // A save takes its text before it first waits, so "after" isn't in it. The autosave that holds
  // it must therefore survive the save.
  const another = save();
  answer('after');
  openForm.dump.exec();
  await another;
  await expect.poll(dumps).toHaveLength(1);
  const [name = ''] = await dumps();
  expect(await read(name)).toContain('"after"');
});

// No autosave is asked for: the look that comes round every second finds the change. Unlike an
// autosave on request it leaves no numbered copy.
test('an answer is kept soon after it was given, and nobody is told', async () => {
  await save();
  document.querySelector('.toast')?.remove();
  answer('Given');
  await expect.poll(dumps).toHaveLength(1);
  const [name = ''] = await dumps();
  expect(await read(name)).toContain('"Given"');
  expect([await backups(), document.querySelector('.toast')]).toEqual([[], null]);
});

test('nothing is said of the form over a sketch, which may not be saved', async () => {
  const sketch = document.createElement('div');
  sketch.className = 'form-sketch';
  document.body.append(sketch);
  // The toast, if there were one, would be up by now, as the worker is told before the callback
  // runs.
  await save();
  sketch.remove();
  expect(document.querySelector('.toast')).toBeNull();
});

test('an app that goes to the background keeps what has been answered', async () => {
  // Nothing has been answered since the form was drawn, so the regular look has no reason to
  // write; the autosave comes from the pause.
  quillavenPause();
  await expect.poll(dumps).toHaveLength(1);
});

test('a save that fails is told, changes nothing and is tried again', async () => {
  await save();
  const before = await saved.get.promise(openForm.formSaveID);
  answer('Lost?');
  openForm.dump.exec();
  // The autosave has to be there before writing breaks, or its survival would show nothing.
  await expect.poll(dumps).toHaveLength(1);
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  const write = vi.spyOn(dataFiles, 'write').mockRejectedValue(new Error('broken'));
  const done = vi.fn();
  openForm.save(done);
  // With fake timers each check moves the clock on by the interval. At 1 ms the waiting doesn't
  // use up the time until the next try.
  await vi.waitFor(() => expect(alert).toHaveBeenCalled(), { interval: 1 });
  expect(done).not.toHaveBeenCalled();
  expect(await dumps()).toHaveLength(1);
  expect(await saved.get.promise(openForm.formSaveID)).toEqual(before);

  write.mockRestore();
  // A failed save starts the timer again: 60,000 ms until a save is asked for, and 2,500 ms more
  // for the debounce.
  vi.advanceTimersByTime(62_500);
  await vi.waitFor(async () => expect(await read('data.json')).toContain('Lost?'), { interval: 1 });
});

test('requests for a save come together, and saves follow each other while a form is on show', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  // Saving is replaced, so no finished save starts the timer anew and the counts come from the
  // timers alone.
  const saves = vi.spyOn(openForm, 'save').mockReturnValue();
  openForm.firstRun = true;
  openForm.startSaveFormTimer();
  for (let times = 0; times < 3; times += 1) openForm.saveForm();
  vi.advanceTimersByTime(2500);
  expect([saves.mock.calls.length, openForm.firstRun]).toEqual([1, false]);
  // The clock stands at 62,500 now: the timer set at 0 asked at 60,000, and the debounce ran out
  // just here.
  vi.advanceTimersByTime(60_000);
  expect(saves).toHaveBeenCalledTimes(2);

  pages.open('joblist', '<div class="page"></div>');
  openForm.startSaveFormTimer();
  // Away from the form the round ends without a save but starts the next one itself, which is why
  // the following 62,500 ms bring a save with no further call.
  vi.advanceTimersByTime(62_500);
  expect(saves).toHaveBeenCalledTimes(2);
  pages.open('form', '<div class="page"></div>');
  vi.advanceTimersByTime(62_500);
  expect(saves).toHaveBeenCalledTimes(3);
  openForm.startSaveFormTimer();
  openForm.stopSaveFormTimer();
  // Long enough for three rounds of 62,500 ms, had the timer not been stopped.
  vi.advanceTimersByTime(200_000);
  expect(saves).toHaveBeenCalledTimes(3);
});

// A push that fails doesn't keep the worker in the form, and offline none is tried. Only giving up
// the wait does: the queue is purged and the callback never comes.
it('waits for the server when a form is left, as long as the worker does', async () => {
  const pushData = vi.spyOn(formsync, 'pushData').mockRejectedValueOnce('no line');
  const purge = vi.spyOn(formsync, 'purge');
  await save(true, true, true);
  expect(document.querySelector('.preloader')).toBeNull();

  quillavenState.offlineMode = true;
  await save(true, true, true);
  expect(pushData).toHaveBeenCalledOnce();

  quillavenState.offlineMode = false;
  pushData.mockReturnValue(new Promise(() => {}));
  const done = vi.fn();
  openForm.save(done, true, true, true);
  await vi.waitFor(() => expect(document.querySelector('.preloader-cancel')).toBeTruthy());
  document.querySelector<HTMLElement>('.preloader-cancel')?.click();
  await expect.poll(() => document.querySelector('.preloader')).toBeNull();
  expect([purge.mock.calls.length, done.mock.calls.length]).toEqual([1, 0]);
});

it('lists the media of the folder and sends the list', async () => {
  const pushMetaData = vi.spyOn(formsync, 'pushMetaData').mockResolvedValue();
  // The marker a.jpg.synced is no medium and stays off the list, as do the answers and the
  // autosave.
  const media = ['a.jpg', 'a.jpg.synced', 'b.m4a'];
  for (const name of ['data.json', 'dump.json', '.image-list.synced', ...media]) {
    await writeFile(folder, name, 'x');
  }
  openForm.writeMeta();
  // The second call replaces the first within the quiet time, so one list is pushed.
  openForm.writeMeta();
  await vi.waitFor(() => expect(pushMetaData).toHaveBeenCalledOnce());
  expect(JSON.parse(await read('.image-list')).sort()).toEqual(['a.jpg', 'b.m4a']);
  expect(await names(/list/)).toEqual(['.image-list']);
});

it('writes into the folder of a form that the server holds, and into no row', async () => {
  const row = await saved.get.promise(openForm.formSaveID);
  // The form still has the number of a real row, so a save that wrongly wrote to it would show
  // below.
  folder = `submitted-${openForm.formSaveID}`;
  Object.assign(openForm, { submittedMode: true, storeID: folder });
  await save();
  expect(await names()).toEqual(['data.json']);
  expect(await saved.get.promise(openForm.formSaveID)).toEqual(row);
});

// The place in the list becomes the key and empty places are dropped, so four entries leave the
// keys 1 and 3.
it('turns answers that came back as a list into a record', () => {
  openForm.storeData = [null, { 0: {} }, null, { 0: {} }] as never;
  openForm.storeDataFix();
  expect(openForm.storeData).toEqual({ 1: { 0: {} }, 3: { 0: {} } });
});

test('who is signed out over a form loses none of its answers', async () => {
  answer('Leaks');
  logOut();
  // With the form page gone the regular look writes nothing more, so the answer has to be kept as
  // the worker is signed out or the page changes.
  pages.open('index', '<div class="page"></div>');
  await expect.poll(dumps).toHaveLength(1);
  const [name = ''] = await dumps();
  expect(await read(name)).toContain('Leaks');
});
