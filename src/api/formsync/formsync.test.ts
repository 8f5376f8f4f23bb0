import { afterAll, afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { ScriptedReply } from '../../../company-server/scripted-replies';
import { quillavenPause, quillavenResume } from '../../core/life-cycle-chains';
import { updateLoginDate } from '../../core/login-clock';
import { queue } from '../../form/saving/questions';
import { myNS, quillaven, quillavenState } from '../../namespace';
import { pages } from '../../page-kit';
import { beginSession, currentSession } from '../../records/session';
import { allHeard } from '../../testing/all-heard';
import { sampleCompany, type TestCompany } from '../../testing/company';
import { freshDevice } from '../../testing/device';
import { fastClock } from '../../testing/fast-clock';
import { api } from '..';
import { close } from '../db/connection';
import { type SavedForm, saved } from '../db/form/saved';
import { events } from '../events';
import { dataFiles, exists, inFolder } from '../file-tree/data-files';
import { lockStoreFolder } from '../file-tree/store-folder';
import { form } from '../form';
import { unsubmittedList } from '../network/catalogue/forms';
import { credentialFor, stepTaken } from '../network/steps-left';
import { isOnItsWay } from '../upload/submit-saved-form';
import { uploadQueue } from '../upload/upload-queue';
import { formsync } from '.';
import { withoutDuplicates } from './server-copies';

let company: TestCompany;

freshDevice();
quillaven.api = api as typeof quillaven.api;
formsync.start();
updateLoginDate(1_700_000_000);

beforeEach(async () => {
  company = await sampleCompany();
  Object.assign(myNS.settings, { username: 'sam', password: 'spanner' });
  Object.assign(myNS.session, { userID: 31, companyID: 4120 });
  quillavenState.offlineMode = false;
  vi.spyOn(console, 'error').mockReturnValue();
});
afterEach(() => {
  vi.restoreAllMocks();
  form.inForm = false;
});
afterAll(close);

/** A form that was begun on this device, with these files in its folder, open on its page. */
async function openForm(files: Record<string, string> = {}, columns = {}): Promise<number> {
  const { insertID, timestamp } = await saved.new.promise(null, 523, 1, 0, 'Ladders');
  await saved.update.promise(insertID, { contentHash: 'a', offlineSave: 1, ...columns });
  for (const [name, text] of Object.entries({ 'data.json': '{"1":{}}', ...files })) {
    await dataFiles.write(inFolder(timestamp, name), text);
  }
  const opening = { formSaveID: insertID, storeID: timestamp, formGUID: crypto.randomUUID() };
  Object.assign(form, opening, {
    inForm: true,
    submittedMode: false,
    syncSFID: 0,
    editingToken: '',
  });
  pages.open('form', '<div class="page"></div>');
  return insertID;
}

const rowOf = (id: number): Promise<SavedForm> => saved.get.promise(id);
const sent = async (): Promise<string[]> =>
  (await company.requests('form/resume', 'uploadResourceV2')).map(({ fields }) =>
    String(fields.itemName),
  );
/** Begins a pass, and lets it find what there is to do: the database answers one after another. */
async function pass(): Promise<void> {
  document.dispatchEvent(new Event('form:startsync'));
  await saved.listAll.promise();
}

test('answers get the form an id on the server, and arrive there with its row', async () => {
  const id = await openForm();
  await Promise.all([formsync.pushData(), formsync.pushMetaData().catch(() => {})]);

  const row = await rowOf(id);
  expect(row).toMatchObject({ synced: 1, offlineSave: 0 });
  expect(row.saveDate).toBeGreaterThanOrEqual(1_700_000_000);
  expect(row.syncSFID).toBe(form.syncSFID);
  expect(form.editingToken).not.toBe('');
  expect(await company.requests('request', 'uploadV2')).toHaveLength(1);
  const [command] = await company.requests('form/resume', 'uploadResourceV2');
  expect(command?.fields).toMatchObject({ sfID: String(row.syncSFID), byteSize: '8' });
  expect(JSON.parse(String(command?.fields.extra))).toMatchObject({ id, contentHash: 'a' });
  expect(await exists(row.timestamp, 'data.json.synced')).toBeDefined();
});

/** The copies that the server has of the form, with its answers or without. */
async function copies(id: number): Promise<unknown[]> {
  const { timestamp } = await rowOf(id);
  const { data } = await unsubmittedList.promise();
  return (data as unknown as SavedForm[]).filter((copy) => copy.timestamp === timestamp);
}

test('a form whose id got lost on its way has one copy on the server, not two', async () => {
  const id = await openForm();
  await company.reply('request', 'uploadV2', { cut: true });
  await formsync.pushData();
  expect(await copies(id)).toMatchObject([{ id: (await rowOf(id)).syncSFID }]);

  // As when the app ended before it had noted the answer.
  const { syncSFID, ...row } = await rowOf(id);
  await saved.update.promise(id, { syncSFID: 0 });
  const { data } = await unsubmittedList.promise();
  const listed = await withoutDuplicates(currentSession(), [await rowOf(id)], data);
  expect(listed.map((form) => form.id)).not.toContain(syncSFID);
  // An older build has left an empty one besides.
  await api.network.request.requestFormUpload.promise({ ...row, syncSFID: 0 }, false);
  expect(await copies(id)).toHaveLength(2);
  await formsync.pushData();
  expect((await rowOf(id)).syncSFID).toBe(syncSFID);
  expect(await copies(id)).toMatchObject([{ id: syncSFID }]);
});

test('a form that is handed in though its id got lost arrives once', async () => {
  const id = await openForm();
  form.inForm = false;
  const { timestamp } = await rowOf(id);
  await company.reply('request', 'uploadV2-md5', { cut: true });
  const { syncSFID } = await api.upload.submitSavedForm(id);
  const { data } = await unsubmittedList.promise();
  expect(data.filter((copy) => (copy as unknown as SavedForm).timestamp === timestamp)).toEqual([]);
  expect(syncSFID).toBeGreaterThan(0);
});

/** Hands a form in of which the server may have a copy, each minute anew, and tells after how many it arrives. */
async function minutesUntilSent(list: ScriptedReply, slot?: ScriptedReply): Promise<number> {
  const letPass = clock();
  const id = await queueForm();
  await company.reply('request', 'uploadV2-md5', { error: 'Later.' });
  await api.upload.submitSavedForm(id).catch(() => {});
  for (let times = 0; times < 20; times++) {
    await company.reply('form', 'unsubmittedList', list);
    if (slot) await company.reply('request', 'uploadV2-md5', slot);
  }
  for (let minutes = 0; minutes < 4; minutes++) {
    const sent = await api.upload.submitSavedForm(id).catch(() => undefined);
    if (sent) return minutes;
    letPass(60);
  }
  await saved.update.promise(id, { toSubmit: 0 });
  return Number.POSITIVE_INFINITY;
}

test.each([
  ['a refusal', 0, { error: 'Not yours.' }],
  ['an answer without a list', 0, { body: { data: null } }],
  ['error pages', 2, { status: 500, body: 'Fatal error' }],
  ['empty answers', 2, { status: 500, body: '' }],
  ['a broken line', 2, { lost: true }],
])(
  '%s in place of the list of copies: a form arrives after %d minutes',
  async (_, minutes, reply) => {
    expect(await minutesUntilSent(reply)).toBe(minutes);
  },
);

test('a form arrives though the server never tells of its copies', async () => {
  const id = await queueForm();
  await company.reply('request', 'uploadV2-md5', { error: 'Later.' });
  await api.upload.submitSavedForm(id).catch(() => {});
  for (let times = 0; times < 5; times++) {
    await company.reply('form', 'unsubmittedList', { held: true });
  }
  const questions = async (): Promise<number> =>
    (await company.requests('form', 'unsubmittedList')).length;
  const before = await questions();
  fastClock.start();
  try {
    const sending = api.upload.submitSavedForm(id);
    await vi.waitUntil(async () => (await questions()) > before);
    await vi.advanceTimersByTimeAsync(2 * 60_000);
    expect(await sending).toMatchObject({ id });
  } finally {
    fastClock.end();
    await company.release();
  }
});

test('a server that has nothing but error pages makes no copy after the other', async () => {
  const page = { status: 504, body: 'Gateway time-out' };
  await minutesUntilSent(page, page);
  // The first was refused.
  expect(await company.requests('request', 'uploadV2-md5')).toHaveLength(2);
});

test.each([
  ['form/resume', 'delete', { error: 'Locked.' }],
  ['form/resume', 'delete', { status: 500, body: 'Fatal error' }],
  ['form', 'load', { error: 'Locked.' }],
  ['form', 'load', { status: 500, body: 'Fatal error' }],
])('a spare copy for which %s %s gets %j leads to no third', async (type, post, reply) => {
  const id = await openForm();
  await formsync.pushData();
  form.inForm = false;
  const { syncSFID, ...row } = await rowOf(id);
  await api.network.request.requestFormUpload.promise({ ...row, syncSFID: 0 }, false);
  await saved.update.promise(id, { syncSFID: 0 });
  await company.reply(type, post, reply);
  expect(await api.upload.submitSavedForm(id)).toMatchObject({ syncSFID });
});

test.each([{}, { storeData: null }])('a copy that is answered with %j stays', async (body) => {
  const id = await openForm();
  await formsync.pushData();
  const row = await rowOf(id);
  await api.network.request.requestFormUpload.promise({ ...row, syncSFID: 0 }, false);
  for (let times = 0; times < 3; times++) await company.reply('form', 'load', { body });
  const { data } = await unsubmittedList.promise();
  expect(await withoutDuplicates(currentSession(), [row], data)).toEqual(data);
  await saved.update.promise(id, { syncSFID: 0 });
  await formsync.pushData();
  expect(await copies(id)).toHaveLength(2);
});

test('a form that is handed in while it gets its id on the server keeps that id', async () => {
  const id = await openForm();
  await company.reply('request', 'uploadV2', { held: true });
  await company.reply('request', 'uploadV2-md5', { held: true });
  const push = formsync.pushData().catch(() => {});
  await vi.waitFor(async () =>
    expect(await company.requests('request', 'uploadV2')).toHaveLength(1),
  );
  form.inForm = false;
  const handingIn = api.upload.submitSavedForm(id);
  await company.release('request', 'uploadV2');
  await push;
  await expect(formsync.pushData()).rejects.toThrow('handed in');
  await company.release();
  const { syncSFID } = await handingIn;
  const [command] = await company.requests('request', 'uploadV2-md5');
  expect(command?.fields).toMatchObject({ data: { syncSFID: String(syncSFID) } });
});

test.each([
  ['opened again', 'uploadV2', formsync.pushData],
  ['handed in', 'uploadV2-md5', api.upload.submitSavedForm],
])(
  'a form that is %s while its id is late keeps its copy on the server',
  async (_case, post, goOn) => {
    const id = await openForm();
    await company.reply('request', 'uploadV2', { late: true });
    const first = formsync.pushData().catch(() => {});
    await vi.waitFor(async () =>
      expect(await company.requests('request', 'uploadV2')).toHaveLength(1),
    );
    formsync.clearSubmitBus();
    form.formGUID = crypto.randomUUID();
    form.inForm = post === 'uploadV2';
    await company.reply('request', post, { late: true });
    const second = goOn(id);
    // So many answers later it has asked as well, unless it waits.
    for (let count = 0; count < 9; count++) await unsubmittedList.promise(false);
    await company.release('request', 'uploadV2');
    await first;
    await company.release();
    await second;
    const done = (await company.requests()).map(({ fields }) => fields.post);
    expect(done.lastIndexOf('delete')).toBeLessThan(done.lastIndexOf(post));
  },
);

test('the last of several saves reaches the server, and all who wait hear of it', async () => {
  const id = await openForm();
  await company.reply('form/resume', 'uploadResourceV2', { held: true });
  const first = formsync.pushData();
  await vi.waitFor(async () => expect(await company.stored()).toHaveLength(1));
  const fullPath = inFolder(String(form.storeID), 'data.json');
  await dataFiles.write(fullPath, '{"1":{"0":"later"}}');
  const again = (): Promise<void> =>
    formsync.addUpload({ name: 'data.json', fullPath, id }, {}, true);
  const all = Promise.all([first, again(), again()]);
  await company.release();
  await all;
  const files = await company.stored();
  expect(files).toHaveLength(2);
  expect(await files[1]?.content.text()).toContain('later');
  expect(await rowOf(id)).toMatchObject({ offlineSave: 0 });
});

test('what was saved while answers were on their way still counts as unsent', async () => {
  const id = await openForm();
  await company.reply('form/resume', 'uploadResourceV2', { held: true });
  const push = formsync.pushData();
  await vi.waitFor(async () => expect(await company.stored()).toHaveLength(1));
  await saved.update.promise(id, { contentHash: 'b', offlineSave: 1 });
  await company.release();
  await push;
  expect(await rowOf(id)).toMatchObject({ offlineSave: 1 });
});

test.each([
  ['storage breaks down', 'storage', 'data.json', { status: 500 }],
  ['the server refuses', 'form/resume', 'uploadResourceV2', { error: 'Closed.' }],
  ['the server lacks the file', 'form/resume', 'uploadResourceV2', { body: { received: 'NO' } }],
])('answers stay unsent when %s', async (_case, type, post, reply) => {
  const id = await openForm({}, { syncSFID: 40023 });
  await company.reply(type, post === 'data.json' ? '40023/data.json' : post, reply);
  await expect(formsync.pushData()).rejects.toBeDefined();
  const row = await rowOf(id);
  expect(row).toMatchObject({ offlineSave: 1 });
  expect(await exists(row.timestamp, 'data.json.synced')).toBeUndefined();
});

test('answers of a form that the server holds change no row that happens to have its number', async () => {
  const id = await openForm();
  Object.assign(form, { submittedMode: true, formSaveID: id, syncSFID: 40023 });
  await formsync.pushData();
  expect(await sent()).toEqual(['data.json']);
  expect(await rowOf(id)).toMatchObject({ offlineSave: 1, syncSFID: 0 });
});

test('a form that the server holds needs no folder before something in it has changed', async () => {
  await openForm();
  const opened = { submittedMode: true, storeID: 'submitted-40023', syncSFID: 40023 };
  Object.assign(form, opened, { editingToken: 'mine' });
  // A pass begins only when the one before has ended.
  await vi.waitFor(async () => {
    await pass();
    expect((await company.requests('form', 'pingEditingSubmittedForm')).length).toBeGreaterThan(2);
  });
  expect(console.error).not.toHaveBeenCalled();
});

test('an id that comes when another form is open gets into no row, and its copy goes', async () => {
  for (const row of await saved.listAll.promise()) await saved.delete.promise(row.id);
  const id = await openForm();
  await company.reply('request', 'uploadV2', { held: true });
  const late = expect(formsync.pushData()).rejects.toThrow('Another form');
  await vi.waitFor(async () =>
    expect(await company.requests('request', 'uploadV2')).toHaveLength(1),
  );
  formsync.clearSubmitBus();
  const other = await openForm();
  await company.release();
  await late;
  expect([(await rowOf(id)).syncSFID, (await rowOf(other)).syncSFID, form.syncSFID]).toEqual([
    0, 0, 0,
  ]);
  expect(await company.requests('form/resume', 'delete')).toHaveLength(1);
});

test('a copy that the server has had before stays, whatever form is open by now', async () => {
  const id = await openForm();
  await formsync.pushData();
  await saved.update.promise(id, { syncSFID: 0 });
  await company.reply('request', 'uploadV2', { held: true });
  const late = expect(formsync.pushData()).rejects.toThrow('Another form');
  await vi.waitFor(async () =>
    expect(await company.requests('request', 'uploadV2')).toHaveLength(2),
  );
  await openForm();
  await company.release();
  await late;
  expect(await copies(id)).toHaveLength(1);
});

test('a pass sends the media that the server lacks, once, and keeps the edit lock', async () => {
  await openForm(
    {
      'old.jpg': 'x',
      'old.jpg.synced': 'ok',
      'new.jpg': 'x',
      'dump.json': '{}',
      '4.0.canvas.17.json': '{}',
      'notes.json': '{}',
      'plan.zip': 'x',
    },
    { syncSFID: 40023 },
  );
  form.editingToken = 'mine';
  await pass();
  const both = (): void => {
    expect(uploadQueue.isIDInQueue('new.jpg')).toBe(true);
    expect(uploadQueue.isIDInQueue('4.0.canvas.17.json')).toBe(true);
  };
  await vi.waitFor(both);
  await pass();
  uploadQueue.start();
  await vi.waitFor(async () =>
    expect((await sent()).toSorted()).toEqual(['4.0.canvas.17.json', 'new.jpg']),
  );
  const [ping] = await company.requests('form', 'pingEditingSubmittedForm');
  expect(ping?.fields).toMatchObject({ id: '40023', token: 'mine' });
  expect(form.syncSFID).toBe(0);
});

test('a photo that changes while it is on its way counts as unsent', async () => {
  await openForm({ 'a.jpg': 'x', 'b.jpg': 'x' }, { syncSFID: 40023 });
  const folder = String(form.storeID);
  const sending = ['a.jpg', 'b.jpg'].map((name) =>
    formsync.addUpload({ name, fullPath: inFolder(folder, name) }, {}, true),
  );
  await lockStoreFolder(folder, async () => {
    await vi.waitFor(async () => expect(await sent()).toHaveLength(2));
    await dataFiles.write(inFolder(folder, 'a.jpg'), 'drawn on');
  });
  await Promise.all(sending);
  const marked = ['a.jpg', 'b.jpg'].map((name) => exists(folder, `${name}.synced`));
  expect(await Promise.all(marked)).toEqual([undefined, expect.any(File)]);
});

/** A form that waits to be handed in, and nobody works on a form. */
async function queueForm(): Promise<number> {
  const id = await openForm({}, { toSubmit: 1 });
  form.inForm = false;
  pages.open('dashboard', '<div class="page"></div>');
  return id;
}

const isGone = async (id: number): Promise<void> => {
  await expect(saved.get.promise(id)).rejects.toBe(false);
};

test('what waits to be handed in goes out by turns, and nothing goes while a form is open', async () => {
  const letPass = clock();
  const refused = await queueForm();
  const fine = await queueForm();
  await company.reply('request', 'uploadV2-md5', { error: 'Too large.' });
  quillavenState.offlineMode = true;
  await pass();
  quillavenState.offlineMode = false;
  form.isOpening = true;
  await pass();
  form.isOpening = false;
  expect(await company.requests('request', 'uploadV2-md5')).toEqual([]);
  await pass();
  await vi.waitFor(async () =>
    expect(await company.requests('request', 'uploadV2-md5')).toHaveLength(1),
  );
  await vi.waitFor(async () => {
    await pass();
    await isGone(fine);
  });
  letPass(8.5);
  await vi.waitFor(async () => {
    await pass();
    await isGone(refused);
  });
  expect(await company.requests('request', 'finish-md5')).toHaveLength(2);
});

/** Lets so many seconds pass for what rests. */
function clock(): (seconds: number) => void {
  const now = performance.now.bind(performance);
  let ahead = 0;
  vi.spyOn(performance, 'now').mockImplementation(() => now() + ahead * 1000);
  return (seconds) => {
    ahead += seconds;
  };
}

/** Has the next form tried that waits to be handed in, and tells how many tries there have been. */
async function sendNext(): Promise<number> {
  await pass();
  await vi.waitUntil(async () => !(await saved.listAll.promise()).some(({ id }) => isOnItsWay(id)));
  return (await company.requests('request', 'uploadV2-md5')).length;
}

const [SLOT, FINISH, STORAGE] = ['request uploadV2-md5', 'request finish-md5', 'storage 40023.zip'];

test.each([
  [SLOT, 'no address', { body: { id: 40023 } }, [1, 1, 2, 2, 3]],
  [FINISH, 'an error page', { status: 500, body: 'Fatal error' }, [1, 1, 2, 2, 3]],
  [FINISH, 'a refusal', { error: 'Closed.' }, [1, 1, 2, 2, 3]],
  [FINISH, 'empty answers', { status: 500, body: '' }, [1, 1, 2, 2, 3]],
  [FINISH, 'a broken line', { lost: true }, [1, 2, 3, 4, 5]],
  [STORAGE, 'a refusal', { error: 'No room.' }, [1, 1, 2, 2, 3]],
  [STORAGE, "a Wi-Fi's page", { html: '<h1>Sign in</h1>' }, [1, 1, 2, 2, 3]],
  [STORAGE, 'a broken line', { lost: true }, [1, 2, 3, 4, 5]],
])('a form for which %s gives %s is tried again: %j', async (command, _case, reply, tries) => {
  const letPass = clock();
  const id = await queueForm();
  await saved.update.promise(id, { syncSFID: 40023 });
  const [type = '', post = ''] = command.split(' ');
  for (let times = 0; times < 25; times++) await company.reply(type, post, reply);
  const sent: number[] = [];
  for (const seconds of [0, 0, 8.5, 8.5, 8.5]) {
    letPass(seconds);
    sent.push(await sendNext());
  }
  expect(sent).toEqual(tries);
  await saved.update.promise(id, { toSubmit: 0 });
});

test('a form that rests holds up no other, and goes at once when people send it', async () => {
  const resting = await queueForm();
  await company.reply('request', 'finish-md5', { error: 'Closed.' });
  await sendNext();
  for (const fine of [await queueForm(), await queueForm()]) {
    await sendNext();
    await isGone(fine);
  }
  await queue(resting);
  await sendNext();
  await isGone(resting);
});

test('a photo that the server has not taken rests, and holds up no other', async () => {
  const letPass = clock();
  await openForm({ 'a.jpg': 'x' }, { syncSFID: 40023 });
  const goesUp = (name: string): Promise<void> =>
    vi.waitFor(async () => {
      await pass();
      expect(uploadQueue.isIDInQueue(name)).toBe(true);
    });
  await company.reply('form/resume', 'uploadResourceV2', { body: { received: 'NO' } });
  await goesUp('a.jpg');
  uploadQueue.start();
  await vi.waitUntil(async () => (await sent()).length === 1);
  await allHeard();
  await dataFiles.write(inFolder(String(form.storeID), 'b.jpg'), 'x');
  await goesUp('b.jpg');
  expect(uploadQueue.isIDInQueue('a.jpg')).toBe(false);
  letPass(8.5);
  await goesUp('a.jpg');
});

test('what waits goes out only for its own worker, once they have signed in whole', async () => {
  const id = await queueForm();
  for (const userID of [0, 32]) {
    myNS.session.userID = userID;
    await pass();
  }
  myNS.session.userID = 31;
  credentialFor({ userID: 31, two_fa_required: 1 }, 'hash');
  await pass();
  expect(await company.requests('request', 'uploadV2-md5')).toEqual([]);
  await stepTaken('two_fa_required', 31);
  await pass();
  await vi.waitFor(() => isGone(id));
  expect(await company.requests('request', 'uploadV2-md5')).toHaveLength(1);
});

test('what one worker has begun to send never goes on in the name of the next', async () => {
  const id = await openForm();
  await company.reply('request', 'uploadV2', { held: true });
  const push = expect(formsync.pushData()).rejects.toThrow();
  await vi.waitFor(async () =>
    expect(await company.requests('request', 'uploadV2')).toHaveLength(1),
  );
  const handingIn = expect(api.upload.submitSavedForm(id)).rejects.toBeTruthy();
  beginSession();
  myNS.session.userID = 32;
  await company.release();
  await Promise.all([push, handingIn]);
  expect(await company.requests('form/resume')).toEqual([]);
  expect(await company.requests('request', 'uploadV2-md5')).toEqual([]);
});

test('the passes rest while a form is handed in, and go on after a failure too', async () => {
  const look = vi.spyOn(saved.list, 'toSubmit').mockResolvedValue({ id: 0 });
  pages.open('dashboard', '<div class="page"></div>');
  // The passes hear a little later that the forms before have arrived, and set their timer anew.
  const heard = new Promise((resolve) =>
    document.addEventListener('form:onSubmitFinish', resolve, { once: true }),
  );
  events.OnFormSubmitFinish();
  await heard;
  // That timer is the platform's own, which a fake clock can't stop.
  document.dispatchEvent(new Event('form:onSubmitStart'));
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  try {
    const looksWithin = async (time: number): Promise<number> => {
      look.mockClear();
      await vi.advanceTimersByTimeAsync(time);
      return look.mock.calls.length;
    };
    events.StartSync();
    expect(await looksWithin(500)).toBe(1);
    expect(await looksWithin(17_000)).toBe(2);
    events.OnFormSubmitStart();
    await looksWithin(500);
    expect(await looksWithin(30_000)).toBe(0);
    events.OnFormSubmitCancel();
    expect(await looksWithin(9000)).toBe(1);
    quillavenPause();
    expect(await looksWithin(30_000)).toBe(0);
    quillavenResume();
    expect(await looksWithin(8500)).toBe(1);
  } finally {
    vi.useRealTimers();
  }
});
