/*
 * Checks the command catalogue from a caller's side, against a sample company that records
 * requests and whose answers a test can replace. Commands are called with callbacks and as
 * promises, on line and off line, to pin down what comes back, who tells the worker of a failure
 * and what the device does meanwhile. Tests switch the off-line state themselves, so each starts
 * from a fresh device, new spies and a new company.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { quillavenState } from '../../../namespace';
import { dialogs } from '../../../platform/dialogs';
import { inAppBrowser } from '../../../platform/in-app-browser';
import { sampleCompany, type TestCompany } from '../../../testing/company';
import { freshDevice } from '../../../testing/device';
import { api } from '../..';
import { catalogue as request } from '.';

let company: TestCompany;

beforeEach(async () => {
  freshDevice();
  // Comes before the spy on the alert: the other way round it would undo that spy too.
  vi.restoreAllMocks();
  vi.spyOn(dialogs, 'alert').mockResolvedValue();
  company = await sampleCompany();
});

/**
 * Has to be awaited before the command goes out. Callers then find the text in the `msg` of their
 * failure.
 */
const refused = async (type: string, post: string): Promise<void> =>
  company.reply(type, post, { error: 'Not today.' });

test('off line, commands that can do without an answer give one at once', async () => {
  // Set before the list below is built, since its calls run as the array is made.
  quillavenState.offlineMode = '1';
  const empty = [
    request.getUnsubmittedForms(),
    request.getSubmittedFormMetaData(1),
    request.fetchJobAsync(1),
    request.fetchNotesPromise(0, {}, ''),
    request.crm.newZonePromise(1, 'Roof'),
    request.assets.getNotes(1),
  ];
  expect(await Promise.all(empty)).toEqual(empty.map(() => ({})));
  // `refusedOffLine` got no reason for this command, so it rejects with undefined; the next one
  // rejects with a bare string, not an Error.
  await expect(request.checkJobWebFormsPromise(1)).rejects.toBeUndefined();
  await expect(request.emailWebFormsPromise(1, [], '', '', '')).rejects.toBe(
    'Cannot send email, in offline mode.',
  );
  // One spy serves as both callbacks, so a single check covers success and failure.
  const called = vi.fn();
  expect(request.closeJob(1, called, called)).toBe(false);
  request.getSubmittedForm(1, called, called);
  expect(await company.requests()).toEqual([]);
  expect(called).not.toHaveBeenCalled();
});

test('an awaited command takes the same arguments, and its caller alone hears of a failure', async () => {
  expect(await request.fetchJob.promise(2101, false)).toMatchObject({ job: { id: 2101 } });
  expect(await request.crm.sendEmail.promise(801, 0, 'a@b.example', 'Hi', 'Text')).toBeTruthy();
  expect(await request.scheduler.getCompanyInfo.promise()).toHaveProperty('data');

  // With callbacks `userList` shows an alert through its notice; the promise form leaves the
  // notice out, so the last check of this test covers this refusal too.
  await refused('user', 'list');
  await expect(request.userList.promise('sam')).rejects.toMatchObject({ msg: 'Not today.' });
  quillavenState.offlineMode = true;
  const unreachable = { msg: 'No network connection could be established.' };
  await expect(request.closeJob.promise(2101)).rejects.toMatchObject(unreachable);
  await expect(request.sync.forms.promise(0)).rejects.toMatchObject(unreachable);
  expect(dialogs.alert).not.toHaveBeenCalled();
});

test('the unsubmitted forms of a server that refuses are none', async () => {
  // The refusal is caught and becomes an empty list, whereas the off-line answer is a record
  // without `data`.
  await refused('form', 'unsubmittedList');
  expect(await request.getUnsubmittedForms()).toEqual({ data: [] });
});

test('commands without a failure callback tell the worker themselves', async () => {
  await refused('user', 'list');
  request.userList('sam');
  await vi.waitFor(() => expect(dialogs.alert).toHaveBeenLastCalledWith('Not today.', 'Error'));

  await refused('scheduler', 'getJob');
  const failed = await new Promise((resolve) =>
    request.scheduler.getJobDetails('job', 2101, undefined, resolve),
  );
  expect(failed).toMatchObject({ msg: 'Not today.' });
  // No waiting here: the alert has to be out by the time the failure callback has run.
  expect(dialogs.alert).toHaveBeenLastCalledWith('Not today.');
});

test('a note shows on the device at once and stays when the server refuses it', async () => {
  const client = vi.spyOn(api.db.crm.client.update, 'promise').mockResolvedValue();
  const job = vi.spyOn(api.db.job, 'updateEx').mockResolvedValue();
  const onScreen = vi.fn(({ detail }: CustomEvent<string>) => detail);
  // On `window` the listener would outlive the test, so `once` takes it off after the first event.
  window.addEventListener('client.note', onScreen, { once: true });
  await refused('note', 'addV2');
  // A promise's executor runs at once, so the device has to be changed by the next line, before
  // the answer is awaited.
  const answer = new Promise((resolve) =>
    request.addNoteV2({ clientID: 701, jobID: 2101 }, 'Call first', 0, {}, undefined, resolve),
  );
  expect(client).toHaveBeenCalledWith(701, { latestnote: 'Call first' });
  expect(job).toHaveBeenCalledWith(2101, { description: 'Call first' });
  expect(onScreen).toHaveReturnedWith('Call first');
  expect(await answer).toMatchObject({ msg: 'Not today.' });

  quillavenState.offlineMode = true;
  expect(request.addNoteV2({ clientID: 701, jobID: 2101 }, 'Lost', 0, {})).toBe(false);
  expect(request.addNote(701, 'Lost', 0, {})).toBe(false);
  await expect(request.addNote.promise(701, 'Lost', 0, {})).rejects.toBeTruthy();
  // Still the single call from the first note: the off-line attempts wrote nothing.
  expect(client).toHaveBeenCalledOnce();
  expect(job).toHaveBeenCalledOnce();
});

test('the accounting software is connected when its page reaches the handshake', async () => {
  const close = vi.fn();
  const open = vi.spyOn(inAppBrowser, 'open').mockReturnValue({ close });
  const connected = vi.fn();
  request.auth.xero(connected);
  await vi.waitFor(() => expect(open).toHaveBeenCalled());

  const [address, onLoadStart] = open.mock.lastCall ?? [];
  expect(address).toBe(`${company.address}file/shook/?api=Xero`);
  // Plays the browser reporting two addresses: the sign-in page changes nothing, the handshake
  // page calls back and closes the browser.
  onLoadStart?.('https://login.example/');
  expect(connected).not.toHaveBeenCalled();
  onLoadStart?.('https://company.example/shook?ok=1');
  expect(connected).toHaveBeenCalledOnce();
  expect(close).toHaveBeenCalledOnce();
  expect(request.auth.inApp).toBeUndefined();
  expect(document.querySelector('.toast')?.textContent).toBe('Successfully connected to Xero.');

  // Now no browser comes back from `open`, and the worker has to be told by an alert.
  open.mockReturnValue(undefined);
  vi.spyOn(dialogs, 'confirm').mockResolvedValueOnce(1);
  request.auth.xero();
  await vi.waitFor(() =>
    expect(dialogs.alert).toHaveBeenCalledWith(expect.stringContaining('allow'), 'Error'),
  );
});
