/*
 * Checks the page that lists new and saved forms, from the tap on a row to what the device and the
 * office hold afterwards. Opening a form and the dialogs are replaced by spies, so the tests read
 * what the page asked for from their calls. Most tests store forms with `saveForm`, bring up the
 * saved ones through `savedForms` and then look at the rows or at the requests that `company`
 * received. Races are staged with a `late` reply, which is held back until `company.release`.
 */
import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { close } from '../../api/db/connection';
import { access, update } from '../../api/db/form/catalogue';
import { saved } from '../../api/db/form/saved';
import { unsentDeletions } from '../../api/db/form/unsent-deletions';
import { dataFiles } from '../../api/file-tree/data-files';
import { uploadCommands } from '../../api/network/catalogue/uploads';
import { submitSavedForm } from '../../api/upload/submit-saved-form';
import { sendDeletions, throwAway } from '../../api/upload/throw-away';
import { uploadQueue } from '../../api/upload/upload-queue';
import { date } from '../../core/dates';
import { quillavenState } from '../../namespace';
import { activePage } from '../../page-kit';
import { dialogs } from '../../platform/dialogs';
import { filePath } from '../../platform/files/path';
import { currentSession } from '../../records/session';
import { allHeard } from '../../testing/all-heard';
import type { TestCompany } from '../../testing/company';
import { deviceWithForms, newCompany, saveForm } from '../../testing/saved-forms';
import { formloader } from '../form-loader';
import { formsNLPage } from './formsNLPage';

const show = vi.spyOn(formloader, 'show').mockResolvedValue();
const alert = vi.spyOn(dialogs, 'alert').mockResolvedValue();
/**
 * Dialogs are answered with 1 unless a test queues another answer for the next one.
 */
const confirm = vi.spyOn(dialogs, 'confirm').mockResolvedValue(1);

let company: TestCompany;

beforeAll(() =>
  deviceWithForms({
    512: { title: 'Site safety check', version: 3 },
    523: { title: 'Toolbox talk', description: 'Who was there', version: 2 },
  }),
);
beforeEach(async () => {
  company = await newCompany();
  // Forgets the calls of earlier tests but keeps the answers set above. It comes before the page
  // opens, so calls made while opening do count.
  vi.clearAllMocks();
  await formsNLPage.open();
});
afterAll(close);

const page = (): HTMLElement => activePage()?.element as HTMLElement;
const rows = (selector: string): HTMLElement[] => [
  ...page().querySelectorAll<HTMLElement>(selector),
];
/**
 * A row that isn't there is passed over in silence; the test then fails at its next expectation,
 * not here.
 */
const tap = (selector: string, place = 0): void => rows(selector)[place]?.click();

/** The tab of saved forms, once the server has answered. */
async function savedForms(): Promise<HTMLElement[]> {
  tap('#nlSaved');
  // Passes at once when there is no loader, so a loader has to be up by the time the tap returns.
  await vi.waitFor(() => expect(document.getElementById('form-page-loader')).toBeNull());
  return rows('.loadForm-click');
}

test('one tap begins a form, and a second one nothing until the first has failed', async () => {
  expect(rows('.newForm-click .item-title').map(({ textContent }) => textContent)).toEqual([
    'Site safety check',
    'Toolbox talk',
  ]);
  show.mockRejectedValueOnce({ msg: 'Closed for today.' });
  // Both taps fall in one turn, before the rejection can be heard. The second therefore meets a
  // form that is still opening, and `show` has only the call for 523.
  tap('.newForm-click', 1);
  tap('.newForm-click', 0);
  expect(show.mock.calls).toEqual([[0, '523']]);
  await vi.waitFor(() => expect(alert).toHaveBeenCalledWith('Closed for today.', 'Error'));
  // The alert has been called by now, but what follows it may still be pending, and the next tap
  // must find the page free again.
  await allHeard();
  tap('.newForm-click', 0);
  expect(show).toHaveBeenLastCalledWith(0, '512');
});

test('forms of the device and of the server stand in one list, each once', async () => {
  // The server's copy of the first is newer, the second hasn't been sent yet.
  const outdated = await saveForm(
    523,
    { 'data.json': '{"1":{}}' },
    { syncSFID: 40023, startTime: 1 },
  );
  const unsent = await saveForm(
    512,
    { 'data.json': '{"1":{}}' },
    { syncSFID: 40022, offlineSave: 1 },
  );
  const own = await saveForm(523, {}, { toSubmit: 1, title: '<b>Own</b>' });
  const list = (await savedForms()).map(({ dataset }) => [
    dataset.loadId,
    dataset.syncSfid,
    dataset.isRemote,
  ]);
  // Three forms on the device and three at the server make four rows, because 40022 and 40023 are
  // on both sides.
  expect(list).toHaveLength(4);
  expect(list).toEqual(
    expect.arrayContaining([
      [String(outdated.id), '40023', '1'],
      [String(unsent.id), '40022', '0'],
      [String(own.id), '0', '0'],
      ['0', '40024', '1'],
    ]),
  );
  // Keys that are whole numbers come first in an object, whatever the order in which they were
  // added. This one isn't, so it keeps its place behind them.
  expect(Object.keys(formsNLPage.saveList).at(-1)).toBe('__40024');
  const text = page().querySelector(`#li-submitted-text-sfid-${own.id}`)?.textContent;
  // The tags are found in the text itself, which shows that the title was escaped: as markup they
  // would be missing from `textContent`.
  expect(text).toMatch(/<b>Own<\/b>\s+Toolbox talk\s+Pending to submit/);
  // `storeID` counts milliseconds and `date` takes seconds, hence the division.
  expect(page().textContent).toContain(
    `Created: ${date('dS M Y h:i a', Number(own.storeID) / 1000)}`,
  );

  tap('[data-sync-sfid="40024"]');
  tap(`[data-load-id="${unsent.id}"]`);
  // A form that only the server holds is opened with 0 for its row and its id there; one with a
  // row is opened with both.
  expect(show.mock.calls).toEqual([
    [0, 0, 0, '40024'],
    [unsent.id, 0, 0, '40022'],
  ]);
});

test('a form stands once in the list, though the app ended before it knew its id at the office', async () => {
  const { id } = await saveForm(523, { 'data.json': '{"1":{}}' });
  const { syncSFID: _, ...row } = await saved.get.promise(id);
  // The copy is sent without going through the row, so the office has an id for the form that the
  // device never stored.
  const copy = await uploadCommands.requestFormUpload.promise({ ...row, startResume: true }, false);
  const ids = (await savedForms()).map(({ dataset }) => [dataset.loadId, dataset.syncSfid]);
  expect(ids).toContainEqual([String(id), '0']);
  expect(ids).not.toContainEqual(['0', String(copy.id)]);
  // The form takes that id when it is next opened.
  expect(await company.requests('form/resume', 'delete')).toEqual([]);
});

test('a form that is handed in while the server is asked for its list isn’t in it', async () => {
  const { id } = await saveForm(523, { 'data.json': '{"1":{}}' });
  const row = await saved.get.promise(id);
  const copy = await uploadCommands.requestFormUpload.promise({ ...row, startResume: true }, false);
  // Ties the row to the copy, so that handing in the row concerns the very form that the list may
  // name.
  await saved.update.promise(id, { syncSFID: copy.id });
  await company.reply('form', 'unsubmittedList', { late: true });
  const list = savedForms();
  // The form is handed in only once the list has been asked for, and the reply is let go after
  // that. In another order nothing would overlap.
  await vi.waitFor(async () =>
    expect(await company.requests('form', 'unsubmittedList')).toHaveLength(1),
  );
  await submitSavedForm(id);
  await company.release();
  expect((await list).map(({ dataset }) => dataset.syncSfid)).not.toContain(String(copy.id));
});

test('off line the list has the forms of the device, without a wait', async () => {
  await saveForm(523, {});
  quillavenState.offlineMode = true;
  // The server's forms stay out, so the one row is the form saved here.
  expect(await savedForms()).toHaveLength(1);
  expect(await company.requests()).toEqual([]);
});

test('a form on its way is taken back before it opens', async () => {
  const { id } = await saveForm(523, {}, { toSubmit: 1 });
  const [row] = await savedForms();
  // The upload never settles, so it stays in the queue until the page takes it out.
  uploadQueue.add(`sfid-zip-${id}`, () => new Promise(() => {}), filePath('a.zip'), {});
  // Answers the first dialog with 2, which leaves the form closed. The second click gets the usual
  // 1: the upload is dropped, `toSubmit` goes back to 0 and the form opens.
  confirm.mockResolvedValueOnce(2);
  await formsNLPage.loadFormClick(row as HTMLElement);
  expect(show).not.toHaveBeenCalled();
  await formsNLPage.loadFormClick(row as HTMLElement);
  expect(show).toHaveBeenCalledOnce();
  expect(uploadQueue.isIDInQueue(`sfid-zip-${id}`)).toBe(false);
  expect(await saved.get.promise(id)).toMatchObject({ toSubmit: 0 });
});

// Opening and deleting share this case, as both have to take the form back first.
test.each(['loadFormClick', 'deleteSave'] as const)(
  'a form that had arrived before it could be taken back is said to be submitted: %s',
  async (act) => {
    const { id } = await saveForm(523, { 'data.json': '{"1":{}}' }, { toSubmit: 1 });
    const [row] = await savedForms();
    await company.reply('request', 'handshake', { late: true });
    const sent = submitSavedForm(id);
    await vi.waitFor(async () =>
      expect(await company.requests('request', 'handshake')).toHaveLength(1),
    );
    const acted = formsNLPage[act](row as HTMLElement);
    // The preloader shows that the page is waiting for the upload. Releasing the reply earlier
    // could let the form arrive before the page has acted.
    await vi.waitUntil(() => document.querySelector('.preloader'));
    await company.release();
    await Promise.all([sent, acted]);
    expect(alert).toHaveBeenCalledWith('The form had already been submitted.');
    expect(show).not.toHaveBeenCalled();
  },
);

test('a form that is deleted while it gets its id leaves no copy at the office', async () => {
  const { id } = await saveForm(523, { 'data.json': '{"1":{}}' });
  const [row] = await savedForms();
  await company.reply('request', 'uploadV2-md5', { late: true });
  // The deletion may make the upload fail. That is caught, as only the request to the office
  // matters here.
  const sent = submitSavedForm(id).catch(() => {});
  await vi.waitFor(async () =>
    expect(await company.requests('request', 'uploadV2-md5')).toHaveLength(1),
  );
  const deleted = formsNLPage.deleteSave(row as HTMLElement);
  await vi.waitUntil(() => document.querySelector('.preloader'));
  await company.release();
  await Promise.all([sent, deleted]);
  // The row had no `syncSFID` when the deletion began, so the id to delete can only come from the
  // upload that was under way. The request may follow after `deleteSave` has ended, hence the
  // wait.
  await vi.waitFor(async () =>
    expect(await company.requests('form/resume', 'delete')).toHaveLength(1),
  );
});

test('a deleted form is gone here and at the office', async () => {
  const { id, storeID } = await saveForm(523, { 'data.json': '{}' }, { syncSFID: 40023 });
  const row = (await savedForms()).find(
    ({ dataset }) => dataset.loadId === String(id),
  ) as HTMLElement;
  // The queued answers are used up in turn, after which dialogs get 1 again. The row has to
  // outlast the first call and go with the second.
  confirm.mockResolvedValueOnce(1).mockResolvedValueOnce(2);
  await formsNLPage.deleteSave(row);
  expect(row.isConnected).toBe(true);
  await formsNLPage.deleteSave(row);
  expect(row.isConnected).toBe(false);
  expect(await dataFiles.kind(filePath(storeID))).toBeUndefined();
  await vi.waitFor(async () =>
    expect(await company.requests('form/resume', 'delete')).toHaveLength(1),
  );
  // Of the server's 40022, 40023 and 40024, the second is gone on both sides, which leaves two.
  expect(await savedForms()).toHaveLength(2);
});

test('a form whose deletion the office hasn’t heard of yet isn’t in the list', async () => {
  // As the app finds it after a restart.
  await unsentDeletions.add(40022);
  expect((await savedForms()).map(({ dataset }) => dataset.syncSfid)).not.toContain('40022');
});

test('a form that is deleted off line goes from the office once there is a line, also after a restart', async () => {
  const { id, storeID } = await saveForm(523, { 'data.json': '{}' }, { syncSFID: 40022 });
  quillavenState.offlineMode = true;
  await throwAway(id, storeID, 40022);
  await allHeard();
  expect(await company.requests('form/resume', 'delete')).toEqual([]);

  quillavenState.offlineMode = false;
  // The first sending fails and must keep the deletion for later, the second gets through and the
  // third finds nothing left: two requests from three calls.
  await company.reply('form/resume', 'delete', { status: 502, html: 'Busy' });
  await sendDeletions();
  await sendDeletions();
  await sendDeletions();
  expect(await company.requests('form/resume', 'delete')).toHaveLength(2);
});

test('forms that arrive while the page is open leave the others where they are', async () => {
  const titles = (): (string | null)[] =>
    rows('.newForm-click .item-title').map(({ textContent }) => textContent);
  await update.all(currentSession(), [{ id: 530, title: 'Asbestos survey', deleted: 0 }]);
  await access.update({ 512: 1, 523: 1, 530: 1 });
  // The page learns of the new form through this event. It adds the form at the end, so that rows
  // don't move under a finger; opening the page again sorts by title.
  window.dispatchEvent(new Event('forms.changed'));
  await expect.poll(titles).toEqual(['Site safety check', 'Toolbox talk', 'Asbestos survey']);
  await formsNLPage.open();
  expect(titles()).toEqual(['Asbestos survey', 'Site safety check', 'Toolbox talk']);
});
