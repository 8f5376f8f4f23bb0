/*
 * Hands saved forms in to a test company and then looks at both sides: the commands and files that
 * reached the server, and the row and folder left on the device. Each test builds its form with
 * `savedForm` and starts `submitSavedForm`. Where timing matters, it holds back one server reply,
 * changes something in the middle of the upload and lets it go on with `release`.
 */
import { unzipSync } from 'fflate';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { myNS, quillaven, quillavenState } from '../../namespace';
import { dialogs } from '../../platform/dialogs';
import { beginSession } from '../../records/session';
import { sampleCompany, type TestCompany } from '../../testing/company';
import { freshDevice } from '../../testing/device';
import { fillDevice } from '../../testing/full-device';
import { api } from '..';
import { saved } from '../db/form/saved';
import { getListOfFiles, writeFile } from '../file-tree/data-files';
import type { UploadProgress } from './progress';
import { isOnItsWay, takeBack } from './submit-saved-form';

freshDevice();

let company: TestCompany;

beforeEach(async () => {
  quillaven.api = { ...api } as typeof quillaven.api;
  Object.assign(myNS.session, { userID: 31, companyID: 4120 });
  vi.spyOn(console, 'error').mockReturnValue();
  company = await sampleCompany();
});

// This runs after a failed test too, so an offline switch or an open form can't spill into the
// next one.
afterEach(() => {
  quillavenState.offlineMode = false;
  Object.assign(api.form, { inForm: false, formSaveID: 1 });
  vi.restoreAllMocks();
});

/** A saved form with these files in its folder. */
async function savedForm(
  files: Record<string, string> = {},
): Promise<{ id: number; folder: string }> {
  const { insertID: id, timestamp: folder } = await saved.new.promise(null, 513, 7, 0);
  // `hasChanged` later compares this hash: while the row still says 'abc' and the form isn't open,
  // it counts as untouched and leaves the device.
  await saved.update.promise(id, { contentHash: 'abc', toSubmit: 1 });
  // The given files come last, so a test can replace the answers, as the one with an empty
  // `data.json` does.
  const all = { 'data.json': '{"5":{"0":{"value":{"text":"Tap"}}}}', ...files };
  for (const [name, text] of Object.entries(all)) await writeFile(folder, name, text);
  return { id, folder };
}

/**
 * A folder that can't be listed counts as empty, so `[]` also stands for one that is gone.
 */
const namesIn = async (folder: string): Promise<string[]> =>
  (await getListOfFiles(folder).catch(() => [])).map(({ name }) => name).sort();

const isOnDevice = (id: number): Promise<boolean> =>
  saved.get.promise(id).then(
    () => true,
    () => false,
  );

test('a saved form goes up with what the server lacks, then leaves the device', async () => {
  // `sent.jpg` has its mark, so both stay out of the archive. `new.jpg` has none and goes in.
  // `data.json` goes in although it is marked, and the mark of `gone.m4a`, which has no file, is
  // left out.
  const { id, folder } = await savedForm({
    'sent.jpg': 'photo',
    'sent.jpg.synced': 'ok',
    'new.jpg': 'another',
    'data.json.synced': 'ok',
    'gone.m4a.synced': 'ok',
  });
  const news: UploadProgress[] = [];
  // Both calls start before either has ended, so `singleFlight` gives them one run and the very
  // same row. The call below listens to the progress; the three commands further down show that
  // nothing was sent twice.
  const calls = [api.upload.submitSavedForm(id), api.upload.submitSavedForm(id)];
  api.upload.form(id, undefined, undefined, (progress) => news.push(progress));
  const [row, again] = await Promise.all(calls);

  expect(again).toBe(row);
  expect(news[0]).toEqual({ text: 'Zipping Data', phase: 'request' });
  const [archive, ...others] = await company.stored();
  expect(others).toEqual([]);
  const packed = unzipSync(new Uint8Array(await (archive?.content ?? new Blob()).arrayBuffer()));
  expect(Object.keys(packed).sort()).toEqual([
    '.nomedia',
    'data.json',
    'data.json.synced',
    'new.jpg',
  ]);
  const commands = (await company.requests('request')).map(({ post, fields }) => [post, fields.id]);
  expect(commands).toEqual([
    ['uploadV2-md5', undefined],
    ['handshake', undefined],
    ['finish-md5', String(row?.syncSFID)],
  ]);
  expect(await api.network.request.getSubmittedFormPromise(row?.syncSFID ?? 0)).toMatchObject({
    storeData: { 5: { 0: { value: { text: 'Tap' } } } },
  });
  expect([await isOnDevice(id), await namesIn(folder)]).toEqual([false, []]);
  await expect(api.file.openFileRead(`${folder}.zip` as never)).rejects.toThrow();
  expect(document.querySelector('.toast')?.textContent).toBe(
    `Successfully submitted #${row?.syncSFID}.`,
  );
});

test('answers that nobody has saved since the power went are sent too', async () => {
  // `data.json` still says 'Tap' here; the server must get 'Newer' from the dump instead.
  const { id } = await savedForm({ 'dump2.json': '{"5":{"0":{"value":{"text":"Newer"}}}}' });
  const { syncSFID } = await api.upload.submitSavedForm(id);
  expect(await api.network.request.getSubmittedFormPromise(syncSFID)).toMatchObject({
    storeData: { 5: { 0: { value: { text: 'Newer' } } } },
  });
});

test('a form that is taken back stays, however far it was', async () => {
  const { id } = await savedForm();
  await company.reply('request', 'uploadV2-md5', { held: true });
  const stopped = expect(api.upload.submitSavedForm(id)).rejects.toBe('Upload aborted');
  await vi.waitFor(async () => expect(await company.requests('request')).toHaveLength(1));
  expect(isOnItsWay(id)).toBe(true);
  // `takeBack` waits for the running hand-in to settle, so it is awaited only after the held reply
  // has been let go.
  const takingBack = takeBack(id);
  await company.release();
  await takingBack;
  await stopped;
  expect(isOnItsWay(id)).toBe(false);
  expect([await company.stored(), await saved.get.promise(id)]).toMatchObject([
    [],
    { toSubmit: 0 },
  ]);
});

test.each([
  ['uploadV2-md5', 'Did not receive an upload url from the server. Try again.'],
  ['handshake', { msg: 'Later.' }],
  ['finish-md5', { msg: 'Later.' }],
])('a refused %s leaves the form on the device, to be sent again', async (post, failure) => {
  const { id, folder } = await savedForm();
  // The refusal is spent on the first attempt: the second one, at the end, sends the same command
  // and gets through.
  await company.reply('request', post, { error: 'Later.' });
  const outcome = api.upload.submitSavedForm(id);
  if (typeof failure === 'string') await expect(outcome).rejects.toBe(failure);
  else await expect(outcome).rejects.toMatchObject(failure);
  expect(await saved.get.promise(id)).toMatchObject({ toSubmit: 1 });
  // This holds for a refused `finish-md5` too, when the archive is already in storage: no
  // `.synced` mark is left that would count a file as sent.
  expect(await namesIn(folder)).toEqual(['.nomedia', 'data.json']);
  await api.upload.submitSavedForm(id);
  expect(await isOnDevice(id)).toBe(false);
});

test('a form without answers, without a row or without a signal is refused, and nothing is lost', async () => {
  // The photo is marked as sent, and yet it must survive the refusal.
  const { id, folder } = await savedForm({ 'data.json': '', 'a.jpg': 'a', 'a.jpg.synced': 'ok' });
  await expect(api.upload.submitSavedForm(id)).rejects.toBe('Could not get path.');
  expect(await namesIn(folder)).toContain('a.jpg');
  await expect(api.upload.submitSavedForm(999)).rejects.toContain('Could not get form data.');
  await saved.update.promise(id, { timestamp: '' });
  await expect(api.upload.submitSavedForm(id)).rejects.toBe('Could not get path.');

  const other = await savedForm();
  quillavenState.offlineMode = true;
  await expect(api.upload.submitSavedForm(other.id)).rejects.toContain('upload url');
  expect(await isOnDevice(other.id)).toBe(true);
});

test('what is answered while a form goes up stays on the device', async () => {
  const { id, folder } = await savedForm();
  await company.reply('request', 'finish-md5', { held: true });
  const sending = api.upload.submitSavedForm(id);
  // Once the archive is in storage, the hand-in has read its row, so the new hash below differs
  // from the 'abc' it went out with.
  await vi.waitFor(async () => expect(await company.stored()).toHaveLength(1));
  await saved.update.promise(id, { contentHash: 'changed' });
  await company.release();
  await sending;
  expect(await saved.get.promise(id)).toMatchObject({ toSubmit: 0, contentHash: 'changed' });
  expect(await namesIn(folder)).toContain('data.json');

  // This time the hash is 'changed' from start to end. The open form alone makes `hasChanged`
  // answer true and keeps the row.
  Object.assign(api.form, { inForm: true, formSaveID: id });
  await api.upload.submitSavedForm(id);
  expect(await isOnDevice(id)).toBe(true);
});

test('what has arrived is never sent again, though the device was too full to note it', async () => {
  const { id } = await savedForm();
  vi.spyOn(dialogs, 'alert').mockResolvedValue();
  await company.reply('request', 'uploadV2-md5', { held: true });
  // The error comes from the second attempt of `forget` to delete the row, after the folder has
  // gone.
  const sending = expect(api.upload.submitSavedForm(id)).rejects.toThrow('no room');
  await vi.waitFor(async () =>
    expect(await company.requests('request', 'uploadV2-md5')).toHaveLength(1),
  );
  // The device is filled only now, since saving the form above needs room itself.
  const makeRoom = await fillDevice();
  await company.release();
  await sending.finally(makeRoom);
  expect(await company.requests('request', 'finish-md5')).toHaveLength(1);
  // The row is still there, as its deletion failed, but its folder is gone, so this attempt ends
  // before it sends anything.
  await expect(api.upload.submitSavedForm(id)).rejects.toBe('Could not get path.');
});

test('nothing goes up in the name of the next worker', async () => {
  const { id } = await savedForm();
  await company.reply('request', 'uploadV2-md5', { held: true });
  const sending = expect(api.upload.submitSavedForm(id)).rejects.toBeDefined();
  await vi.waitFor(async () => expect(await company.requests('request')).not.toEqual([]));
  // The session changes between the first command and the handshake, which must then not go out.
  beginSession();
  await company.release();
  await sending;
  expect(await company.requests('request', 'handshake')).toEqual([]);
  expect(await isOnDevice(id)).toBe(true);
});
