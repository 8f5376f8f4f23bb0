/*
 * Uploads files to a test company and checks what arrives, what `uploadFile` writes into the
 * fields it was given, and how it reports failures. `storageAddress` asks the company for a place
 * in storage, whose answers aren't read; tests that need a certain answer upload to the company's
 * own address instead. The credentials set before each test may reach the company server but not
 * storage.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { myNS } from '../../namespace';
import { digest } from '../../platform/digest';
import { filePath } from '../../platform/files/path';
import { sampleCompany, type TestCompany } from '../../testing/company';
import { freshDevice } from '../../testing/device';
import { lostFile } from '../../testing/lost-files';
import { dataFiles } from '../file-tree/data-files';
import { postPromise } from '../network/gateway';
import { transfers } from './abort';
import { timeLeft } from './progress';
import { type UploadFields, uploadFile } from './upload-file';

const file = new File(['abc'], 'tap.jpg');
const digestOfFile = '900150983cd24fb0d6963f7d28e17f72';
const credentials = { username: 'sam', password: 'spanner' };

let company: TestCompany;

beforeEach(async () => {
  freshDevice();
  company = await sampleCompany();
  Object.assign(myNS.settings, credentials);
  myNS.session.loggedIn = true;
});

const storageAddress = async (): Promise<string> =>
  String((await postPromise({ type: 'upload', post: 'request' }, false)).upload_url);

test('a file is put as it is, and its fields tell afterwards what has been sent', async () => {
  const path = filePath('17', 'tap.jpg');
  await dataFiles.write(path, file);
  const fields = { type: 'form/resume' };
  const told = vi.fn();
  expect(await uploadFile(await storageAddress(), fields, path, { onUpdate: told })).toEqual({});

  const [stored] = await company.stored();
  expect(stored).toMatchObject({ method: 'PUT', contentType: 'application/octet-stream' });
  expect(await stored?.content.text()).toBe('abc');
  const sent = { type: 'form/resume', md5check: digestOfFile, byteSize: 3, _mobile: true };
  expect(fields).toMatchObject({ ...sent, ...credentials });

  // The id isn't known beforehand, so it is taken from the last report. The report of 100% and
  // 'Processing...' must share it.
  const guid = told.mock.lastCall?.[0].guid;
  // 3 of 3 bytes make 100.00 percent, but as megabytes they round to 0.00.
  expect(told).toHaveBeenCalledWith({
    text: 'Uploading file 100.00% <small>(0.00mb out of 0.00mb)</small>',
    phase: 'upload',
    percentage: '100.00',
    time: '',
    guid,
    sentBytes: 3,
    totalBytes: 3,
    sentMb: '0.00',
  });
  expect(told).toHaveBeenLastCalledWith({ text: 'Processing...', phase: 'request', guid });
});

test('answers that are saved again and again while they are sent arrive whole', async () => {
  const path = filePath('17', 'data.json');
  await dataFiles.write(path, 'x'.repeat(4_000_000));
  const address = await storageAddress();
  // Each save writes a different text, so a digest taken from one state and a body read from
  // another wouldn't match.
  const save = (): Promise<void> => dataFiles.write(path, `saved at ${performance.now()}`);
  let isSent = false;
  const fields: UploadFields = {};
  // `finally` ends the saving loop after a failure too; otherwise a failed upload would leave it
  // running.
  const sending = uploadFile(address, fields, path).finally(() => {
    isSent = true;
  });
  while (!isSent) await save();
  await sending;
  const [stored] = await company.stored();
  expect(await digest('md5', stored?.content ?? '')).toBe(fields.md5check);
});

test('nothing is sent in the place of what the phone has lost', async () => {
  const sending = uploadFile(await storageAddress(), {}, lostFile());
  await expect(sending).rejects.toMatchObject({ error: 'Failed to upload, please try again.' });
  expect(await company.stored()).toEqual([]);
});

test('one switch stops what is being sent, or else what is sent next', async () => {
  const aborted = { error: 'Upload aborted.' };
  // Nothing is being sent yet, so the switch stays on and stops the next upload. `failureOf` then
  // turns it off, or the last upload of this test would fail as well.
  transfers.abort();
  await expect(uploadFile(await storageAddress(), {}, file)).rejects.toEqual(aborted);
  expect(transfers.aborted).toBe(false);

  await company.reply('file', 'inbox', { silence: true });
  const sending = uploadFile(`${company.address}file/inbox`, {}, file);
  await vi.waitFor(async () => expect(await company.requests('file', 'inbox')).toHaveLength(1));
  transfers.abort();
  await expect(sending).rejects.toEqual(aborted);
  expect(await uploadFile(await storageAddress(), {}, file)).toEqual({});
});

test('posted fields go with the file, but only the company server learns who sends', async () => {
  const options = { verb: 'POST' };
  await uploadFile(await storageAddress(), { extra: { thumb: 'x' } }, file, options);
  const [stored] = await company.stored();
  expect(stored?.fields).toMatchObject({ extra: { thumb: 'x' }, md5check: digestOfFile });
  // `uploadFile` has put the credentials into the record of fields, but `unsigned` leaves them out
  // of the form that goes to storage.
  for (const name of ['username', 'password', 'sid'])
    expect(stored?.fields).not.toHaveProperty(name);

  await company.reply('form', 'file', { body: { received: 'OK' } });
  const command = { type: 'form', post: 'file' };
  const reply = await uploadFile(company.address, command, file, options);
  expect(reply).toMatchObject({ received: 'OK' });
  const [request] = await company.requests('form', 'file');
  expect(request?.fields).toMatchObject({ ...credentials, md5check: digestOfFile });
});

// The answer is first read as it stands: decoding it first would turn '50%25' into '50%'. The
// second answer isn't JSON until it is decoded.
test.each([
  [{ body: '{"id":"50%25"}' }, { id: '50%25' }],
  [{ body: '%7B%22id%22%3A7%7D' }, { id: 7 }],
])('the answer %j is %j', async (reply, answer) => {
  await company.reply('file', 'inbox', reply);
  expect(await uploadFile(`${company.address}file/inbox`, {}, file)).toEqual(answer);
});

// An answer with an `error` is passed on whole. Text that isn't JSON, decoded or not, becomes the
// error itself, and `null` gets the general words for a server problem. A status of 500 and an
// answer cut short make the transfer fail, and its error goes into `errObject`.
test.each([
  [{ body: { error: 'Too late.', id: 7 } }, { error: 'Too late.', id: 7 }],
  [{ html: '<h1>Busy</h1>' }, { error: '<h1>Busy</h1>' }],
  [{ body: 'null' }, { error: 'The server has a problem. Please try again.' }],
  [{ status: 500 }, { error: 'Failed to upload, please try again.', errObject: { status: 500 } }],
  [{ body: '{"id":7}', cut: true }, { error: 'Failed to upload, please try again.' }],
])('the answer %j is a failure', async (reply, failure) => {
  await company.reply('file', 'inbox', reply);
  const upload = uploadFile(`${company.address}file/inbox`, {}, file);
  await expect(upload).rejects.toMatchObject(failure);
});

// A pace of 0 allows no estimate. 10240 bytes at 1024 a second take 10 seconds; 3725000 at 1000
// take 3725 seconds, which is 3600 + 120 + 5.
test.each([
  [5_000_000, 0, '<br /> computing...'],
  [10_240, 1024, '<br />Time Remaining: 10 secs  ( 1 KB/s)'],
  [3_725_000, 1000, '<br />Time Remaining: 1 hours 2 mins 5 secs  ( 1 KB/s)'],
])('%d bytes at %d a second', (bytes, pace, text) => {
  expect(timeLeft(bytes, pace)).toBe(text);
});
