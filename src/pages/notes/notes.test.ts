/*
 * Drives the note list, the box for writing a note and the timing of phone calls through the page
 * itself, against a sample company that answers the requests. Tests click and type as people do,
 * then compare the rows drawn, the fields that reached the server and the messages shown. Replies
 * can be held back and released, which lets a test close a box or open another list while a
 * request is under way. The session, the spies and the company are shared, so each test starts
 * from the reset in beforeEach.
 */
import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { close } from '../../api/db/connection';
import type { Note, NoteOwner } from '../../api/network/catalogue/notes';
import { quillavenEndCall, quillavenPause, quillavenResume } from '../../core/life-cycle-chains';
import { getTemplate } from '../../core/templates';
import { myNS, quillavenState } from '../../namespace';
import { GLOBAL_TOAST, openPopups, pages } from '../../page-kit';
import { dialogs } from '../../platform/dialogs';
import { allHeard } from '../../testing/all-heard';
import { sampleCompany, type TestCompany } from '../../testing/company';
import { freshDevice } from '../../testing/device';
import { resourcelistPage } from '../documents/resourcelistPage';
import { notelistPage } from './notelistPage';

/**
 * Replaced so that it resolves at once; the tests read its recorded calls instead of closing an
 * alert.
 */
const alert = vi.spyOn(dialogs, 'alert').mockResolvedValue();
const toast = vi.spyOn(GLOBAL_TOAST, 'show');
let company: TestCompany;

beforeAll(() => {
  freshDevice();
  Object.assign(myNS.session, { companyID: 4120, userID: 31 });
  Object.assign(myNS.settings, { username: 'sam', password: 'spanner' });
  myNS.settings.timezoneValue = 'Australia/Sydney';
});
// The call tests leave fake timers behind, so real ones come back before anything is awaited.
// Popups left open are closed because the helpers take the first match in the document, and
// clearing the mocks drops their recorded calls but keeps what they return.
beforeEach(async () => {
  vi.useRealTimers();
  company = await sampleCompany();
  quillavenState.offlineMode = false;
  for (const popup of openPopups()) popup.close();
  vi.clearAllMocks();
  // The list has no page of its own: init looks for #notelistOpen_pageContent, and without this
  // template it would return without loading anything.
  pages.open('client', `<div class="page">${getTemplate('tClientViewNotes')()}</div>`);
});
afterAll(close);

/**
 * The cast hides that nothing may match; composer relies on getting null once the box is gone.
 */
const find = <E extends HTMLElement>(selector: string): E => document.querySelector(selector) as E;
const squeezed = (node: Element): string => (node.textContent ?? '').replace(/\s+/g, ' ').trim();
const rows = (): string[] =>
  [...document.querySelectorAll('#notelistOpen_newContent li')].map(squeezed);
const composer = (): HTMLElement | null => find('#cnewnote_popup');
const fields = (): string[] =>
  [...document.querySelectorAll('#cnewnote_popup .field')].map(squeezed);
const send = (text: string): void => {
  find<HTMLTextAreaElement>('#popupNote').value = text;
  find('.dialog-go').click();
};
/**
 * Fields arrive as text, so a jobID of 2101 is expected as '2101'.
 */
const sent = async (): Promise<Record<string, unknown>[]> =>
  (await company.requests('note', 'addV2')).map(({ fields }) => fields);

// Each row gives changes to a plain note, the options of the list, a text to be found, and then
// the exact contents of all b and i elements. Those last values also prove the escaping: an "<i>"
// in the data has to come back as text within the bold part, not as an element. Type 5 is 4 + 1,
// so its location bit is set, and the job row keeps its job number although the list belongs to a
// location.
test.each<[string, Partial<Note>, NoteOwner, string, ...string[]]>([
  ['a note', {}, {}, 'By: Mia 05 Mar 2024 02:02pm Note: Ring <b>'],
  ["the system's", { createdbyname: '', dateCreated: '0' }, {}, 'By: System Note: Ring <b>'],
  ['one without a text', { note: '' }, {}, 'By: Mia 05 Mar 2024 02:02pm'],
  ["a job's", { type: '2', extra1: '<i>12' }, { locationID: 9 }, '(Job #<i>12) Ring', 'Job #<i>12'],
  [
    "a location's",
    { type: 5, extra1: '{"location":"<i>A"}' },
    { clientID: 7 },
    '(<i>A) Ring',
    '<i>A',
  ],
  [
    "a location's among its own",
    { type: 4, extra1: '{"location":"A"}' },
    { locationID: 9 },
    ': Ring',
  ],
  ["one of a location that can't be read", { type: 4, extra1: '{A' }, {}, ': Ring'],
])('%s tells who wrote what about which record', (_name, changes, options, text, ...bold) => {
  // This moment is 03:02 UTC, which the Sydney setting turns into 02:02pm.
  const note = { note: 'Ring <b>', createdbyname: 'Mia', dateCreated: 1_709_607_720 };
  const list = document.createElement('ul');
  notelistPage.options = options;
  list.innerHTML = notelistPage.generateListHTML([{ ...note, type: 1, extra1: '', ...changes }]);
  expect(squeezed(list)).toContain(text);
  expect([...list.querySelectorAll('b, i')].map((part) => part.textContent)).toEqual(bold);
});

test('a note that is added to a list shows there, and its opener hears of it', async () => {
  const onNewNote = vi.fn();
  notelistPage.open({ jobID: 2101 }, onNewNote);
  // The empty list has to be shown first, so that the row found later can only be the new note.
  await expect.poll(() => find('#notelist-searchbar-not-found').hidden).toBe(false);
  find('.notelist-newNote').click();
  // Only white space: composeNote trims for this check alone, so nothing is sent and the box stays
  // open for the next text.
  send(' \n');
  expect([toast.mock.lastCall?.[0], onNewNote.mock.calls.length]).toEqual([
    'Note must be filled in.',
    0,
  ]);
  // The outer spaces go to the server and to the callback as typed; only the check for an empty
  // note trims.
  send(' Ring twice ');
  await expect.poll(rows).toEqual([expect.stringMatching(/^By: Sam .+ Ring twice$/)]);
  expect(await sent()).toEqual([
    expect.objectContaining({ options: { jobID: '2101' }, note: ' Ring twice ', leadID: '0' }),
  ]);
  expect([toast.mock.lastCall?.[0], composer()]).toEqual(['Note successfuly saved.', null]);
  expect(onNewNote).toHaveBeenCalledExactlyOnceWith(' Ring twice ');

  // Callbacks are kept by the options object itself. This new object has none, so the opener of
  // the list isn't told of the note.
  const elsewhere = notelistPage.newNotePromise({ locationID: 902 });
  send('Locked');
  await elsewhere;
  expect(onNewNote).toHaveBeenCalledOnce();
  const cancelled = notelistPage.newNotePromise({ locationID: 902 });
  find('.dialog-close').click();
  await expect(cancelled).rejects.toBeUndefined();
});

test('notes of a client that people have left come too late', async () => {
  await company.reply('note', 'listV2', { held: true, body: { data: [{ note: 'Old' }] } });
  notelistPage.open({ clientID: 702 });
  // The request for client 702 must be out before the next list opens, so that it is the one that
  // takes the held reply.
  await expect.poll(() => company.requests('note', 'listV2')).toHaveLength(1);
  notelistPage.open({ clientID: 701 });
  await expect.poll(() => rows().length).toBe(1);
  await company.release();
  // Gives the late reply time to be handled; checking at once would pass even if its row were
  // added afterwards.
  await allHeard();
  expect(rows()).toEqual([expect.stringContaining('The gate code changes')]);
});

test('a note whose box was left before it was saved joins the list', async () => {
  notelistPage.open({ clientID: 701 });
  await expect.poll(() => rows().length).toBe(1);
  await company.reply('note', 'addV2', { held: true });
  notelistPage.newNote();
  send('Beware');
  await expect.poll(sent).toHaveLength(1);
  // Closing rejects the promise of newNote, so init isn't called when the save succeeds. The row
  // comes from tellIfLeft instead, which reports changed records that the list follows.
  find('.dialog-close').click();
  await company.release();
  await expect.poll(rows).toContainEqual(expect.stringContaining('Beware'));
});

test('notes and documents are searched each by themselves', async () => {
  notelistPage.open({ clientID: 702 });
  await resourcelistPage.openInCRMContainer(find('#documentlistOpen_newContent'), null, {
    jobID: 2104,
  });
  await expect.poll(() => rows().length).toBe(1);
  find('[data-crmtab="resource"]').click();
  const input = find<HTMLInputElement>('#resourcelistSearch');
  input.value = 'nowhere';
  input.dispatchEvent(new Event('input', { bubbles: true }));
  const notices = ['#documentlist-searchbar-not-found', '#notelist-searchbar-not-found'];
  // The search for documents finds nothing and shows its own notice, while the notes keep their
  // row and their notice stays hidden.
  expect(notices.map((notice) => find(notice).hidden)).toEqual([false, true]);
});

test('a note that does not reach the server stays in its box', async () => {
  await company.reply('note', 'addV2', { error: 'This client is locked.' });
  const saved = vi.fn();
  notelistPage.newNoteNoPage(
    701,
    0,
    saved,
    false,
    {},
    [],
    [{ type: 'label', title: 'Contact', text: 'Ana' }],
  );
  expect(fields()).toEqual(['Contact Ana', 'Note']);
  send('Call first');
  await expect.poll(() => alert.mock.lastCall).toEqual(['This client is locked.', 'Error']);
  // The second try fails on the device and never becomes a request, which is why the successful
  // third one is at index 1 below.
  quillavenState.offlineMode = true;
  find('.dialog-go').click();
  await expect.poll(() => alert.mock.calls.length).toBe(2);
  expect([find<HTMLTextAreaElement>('#popupNote').value, saved.mock.calls.length]).toEqual([
    'Call first',
    0,
  ]);
  quillavenState.offlineMode = false;
  find('.dialog-go').click();
  await expect.poll(() => saved.mock.calls.length).toBe(1);
  // The note isn't written during a call, so its duration is 0 whatever callDuration still holds.
  expect((await sent())[1]).toMatchObject({
    options: { clientID: '701' },
    other: { duration: '0' },
  });
});

/**
 * The arguments follow the order of CallSubject: '8' is the id, '701' the client and '11' the
 * contact. The link isn't used by registerNoteCall, so any element will do.
 */
const call = (leadID = '57', name = 'Ana <b>'): void =>
  notelistPage.registerNoteCall(
    find('.page'),
    'lead',
    '8',
    leadID,
    '701',
    '11',
    '0290001234',
    '',
    '',
    name,
  );

test('the note of a call tells how long it took, also when the app slept meanwhile', async () => {
  // setTimeout stays real, so that polling and the replies go on while the clock and the ticks are
  // under control.
  vi.useFakeTimers({ toFake: ['Date', 'performance', 'setInterval', 'clearInterval'] });
  call();
  expect(fields()).toEqual(['Contact Ana <b>', 'Note', 'Call Duration 00:00', 'Lead ID 57']);
  vi.advanceTimersByTime(65_000);
  expect(find('#notePhonecall').textContent).toBe('01:05');
  quillavenPause();
  // Moves the date without firing a tick, as when the app sleeps. The length is then 65 + 6000 =
  // 6065 seconds, shown as 101:05 because minutes aren't turned into hours.
  vi.setSystemTime(Date.now() + 6_000_000);
  quillavenEndCall();
  // The end of the call has cleared the interval, so these nine seconds must not count.
  vi.advanceTimersByTime(9000);
  expect(find('#notePhonecall').textContent).toBe('101:05');
  send('Call back');
  await expect.poll(sent).toHaveLength(1);
  const about = { type: 'lead', id: '8', phoneNumber: '0290001234', contactID: '11' };
  expect((await sent())[0]).toMatchObject({
    options: { clientID: '701' },
    leadID: '57',
    note: 'Call back',
    other: { ...about, duration: '6065' },
  });
});

test('a call of whose end nobody hears lasts until its note is saved, with what the app slept', async () => {
  vi.useFakeTimers({ toFake: ['Date', 'performance', 'setInterval', 'clearInterval'] });
  // Without a name and a lead both labels are left out.
  call('', '');
  expect(fields()).toEqual(['Note', 'Call Duration 00:00']);
  vi.advanceTimersByTime(2000);
  quillavenPause();
  vi.setSystemTime(Date.now() + 600_000);
  quillavenResume();
  vi.advanceTimersByTime(40_000);
  // Sending calls leaveCall, which stops the ticks and removes the handler for the end of the
  // call. The duration stays at 2 + 600 + 40 = 642, and the ten seconds and the end that follow
  // change nothing.
  send('Nobody there');
  vi.advanceTimersByTime(10_000);
  quillavenEndCall();
  await expect.poll(composer).toBeNull();
  expect([notelistPage.callDuration, (await sent())[0]?.other]).toEqual([
    642,
    expect.objectContaining({ duration: '642' }),
  ]);
});
