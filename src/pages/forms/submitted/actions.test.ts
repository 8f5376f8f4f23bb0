/*
 * Clicks through the actions for a submitted form (PDF, print, e-mail and clone) on the real list
 * page, with scripted server replies. Each test scripts what it needs, clicks an injected link,
 * then polls for the popup, spy call, request or stored file that should follow. Alerts, printing
 * and the opening of a form are spied on, so a test sees their arguments and nothing native
 * starts. The spies are shared by the tests, while the company is made anew for each one.
 */
import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { close } from '../../../api/db/connection';
import { saved } from '../../../api/db/form/saved';
import { dataFiles, getListOfFiles, inFolder } from '../../../api/file-tree/data-files';
import { myNS } from '../../../namespace';
import { closePopup, openPopups, pages } from '../../../page-kit';
import { dialogs } from '../../../platform/dialogs';
import { printer } from '../../../platform/printer';
import { allHeard } from '../../../testing/all-heard';
import type { TestCompany } from '../../../testing/company';
import { deviceWithForms, newCompany } from '../../../testing/saved-forms';
import { formPage } from '../../form/formPage';
import { formsNLPage } from '../formsNLPage';

const alert = vi.spyOn(dialogs, 'alert').mockResolvedValue();
const print = vi.spyOn(printer, 'print').mockResolvedValue();
const openForm = vi.spyOn(formPage, 'open').mockResolvedValue();
let company: TestCompany;

beforeAll(async () => {
  // The list page opens a clone only if its form ID is in the catalogue. Without 513 here, the
  // clone tests would get an alert instead of a call to openForm.
  await deviceWithForms({ 513: { title: 'Job report', version: 7 } });
  Object.assign(window, { formPage });
});
beforeEach(async () => {
  company = await newCompany();
  // Tests read calls by index, such as mock.calls[0], so calls left from an earlier test would
  // shift them.
  vi.clearAllMocks();
  for (const popup of openPopups()) popup.close();
  await formsNLPage.open();
});
afterAll(close);

/** An action of the row of form 40021. */
function action(name: string): void {
  // The page listens for clicks by class, so the link must sit inside it for the click to bubble
  // up. The handlers read the form's id from the link's dataset.
  const link = document.createElement('a');
  link.className = `submitted-${name}`;
  link.dataset.id = '40021';
  document.getElementById('formPage_submittedForm')?.append(link);
  link.click();
}

const element = <Type extends HTMLElement>(selector: string): Type =>
  document.querySelector(selector) as Type;
const popupsOpen = (): number => openPopups().length;

/**
 * With a single report in the list nothing is asked. Where no such reply is scripted, the list
 * holds two: Customer copy, then Office copy.
 */
const oneReport = (title: string): Promise<void> =>
  company.reply('form', 'getReports', {
    body: { list: [{ title, url: `${company.address}file/report/40021.pdf` }] },
  });

test('a single report is shown and printed at once, of several one is chosen', async () => {
  await oneReport('F1 Minimal Report');
  action('pdf');
  const shown = (): string | null | undefined => element('.pdf-viewer .title')?.textContent;
  await expect.poll(shown).toBe('F1 Minimal Report');
  for (const popup of openPopups()) popup.close();
  await oneReport('F1 Minimal Report');
  action('print');
  // This one title is swapped for a plain "Report"; other titles become the file name as they are.
  await expect.poll(() => print.mock.calls[0]?.[1]).toBe('Report.pdf');
  expect(print.mock.calls[0]?.[0].size).toBeGreaterThan(1000);
  // Viewing fetches the address as it stands. Printing adds redir=1, with "?" in front because the
  // address has no query yet.
  expect((await company.requests('file', 'report/40021.pdf')).map(({ fields }) => fields)).toEqual([
    { sid: myNS.session.sessionID },
    { redir: '1', sid: myNS.session.sessionID },
  ]);

  action('print');
  await expect.poll(popupsOpen).toBe(1);
  // The option's value is the index in the list of reports, so 1 means Office copy.
  element<HTMLSelectElement>('#cnewnote_popup select').value = '1';
  element('.dialog-go').click();
  await expect.poll(() => print.mock.calls[1]?.[1]).toBe('Office copy.pdf');
  // Printing leaves the question open for the next report, so the test has to close it itself.
  expect(popupsOpen()).toBe(1);
  closePopup('cnewnote_popup');

  action('pdf');
  await expect.poll(popupsOpen).toBe(1);
  element('.dialog-go').click();
  // Read straight after the click: the question closes at once, while the download is still
  // awaited.
  expect(popupsOpen()).toBe(0);
  await expect.poll(shown).toBe('Customer copy');
});

test('a report that can’t be had is told of', async () => {
  await company.reply('form', 'getReports', { body: { list: [] } });
  action('pdf');
  await expect.poll(() => alert.mock.calls).toEqual([['This form has no reports.']]);
  await oneReport('Office copy');
  // The download works here and only the printer fails, yet people get the same message for both.
  print.mockRejectedValueOnce(new Error('No printer.'));
  action('print');
  await expect.poll(() => element('.toast')?.textContent).toBe('Error downloading file.');
});

test('the report that is chosen goes out by e-mail, under its title', async () => {
  action('email');
  await expect.poll(() => element('#emailpopupReport')).not.toBeNull();
  const rows = [...(element('#li_email_message').parentElement?.children ?? [])];
  // The row for the report goes in just before the message's, which makes it the last but one.
  expect(rows.at(-2)?.textContent).toMatch(/^\s*Report\s+Customer copy\s*Office copy\s*$/);
  element<HTMLSelectElement>('#emailpopupReport').selectedIndex = 1;
  element<HTMLTextAreaElement>('#emailpopupTo').value = 'amy@harbour.example';
  element('.emailpopup-go').click();
  await expect.poll(popupsOpen).toBe(0);
  const [sent] = await company.requests('form', 'emailReport');
  expect(sent?.fields).toMatchObject({
    sfid: '40021',
    to: 'amy@harbour.example',
    subject: 'Your Report',
    content: '',
    bcc: 'false',
    report: 'Office copy',
  });
});

/**
 * One field's answers, with a single instance under 0. `more` adds properties beside the value.
 */
const answer = (type: string, value: unknown, more: object = {}): object => ({
  0: { id: 1, repeatedCount: 0, type, visible: true, value, ...more },
});

/**
 * Photo 1 has no copyFrom and photo 2 already has 7, so a test can tell a mark that was set from
 * one that was kept.
 */
const source = (files: string[]): object => ({
  data: { id: 40021, formID: 513, version: 7, title: 'New bathroom tap' },
  storeData: {
    3: answer('formText', { text: 'Done' }),
    4: answer('formPhoto', {
      img: { 1: { file: 'a.jpg' }, 2: { file: 'b.jpg', copyFrom: 7 } },
      url: '',
    }),
    5: answer('formCanvas', { sketch: { jsonPayload: '5.0.canvas.1.json' } }),
    6: answer('formSignature', { base64: 'data:' }, { hasBase64: true }),
    7: answer('formPayment', { transactionID: 'ch_1', amountPaid: 55, amount: '55.00' }),
  },
  resources: { url: `${company.address}file/upload/40021/`, files },
});

/** Clones with these boxes ticked, and gives the new form's row and answers. */
async function clone(...boxes: string[]): Promise<{ row: object; answers: Record<string, never> }> {
  action('clone');
  // Sets both boxes either way, because the one for drawings starts out ticked.
  for (const name of ['copyPhotos', 'copyCanvas']) {
    element<HTMLInputElement>(`#clone_box [name=${name}]`).checked = boxes.includes(name);
  }
  element('.dialog-go').click();
  await expect.poll(() => openForm.mock.calls.length).toBe(1);
  const [row] = Object.values(await saved.list.promise());
  const file = await dataFiles.read(inFolder(String(row?.timestamp), 'data.json'));
  return { row: row ?? {}, answers: JSON.parse(await file.text()) };
}

test('a clone has the answers and the media that were asked for, and is neither signed nor paid', async () => {
  // Ten files are more than the eight that download at once, so some have to wait their turn.
  const names = Array.from({ length: 10 }, (_, index) => `photo-${index}.jpg`);
  await company.reply('form', 'load', { body: source(names) });
  for (const name of names) await company.reply('file', `upload/40021/${name}`, { body: name });
  const { row, answers } = await clone('copyPhotos', 'copyCanvas');
  expect(row).toMatchObject({ formID: 513, version: 7, jobID: 0, title: 'New bathroom tap' });
  // Photo 1 now points to form 40021, while photo 2 keeps its earlier source, 7.
  expect(answers).toMatchObject({
    3: { 0: { value: { text: 'Done' } } },
    4: { 0: { value: { img: { 1: { copyFrom: '40021' }, 2: { copyFrom: 7 } } } } },
    5: { 0: { value: { sketch: {} } } },
  });
  expect(answers[6]).toEqual(answer('formSignature', { json: [] }));
  // The amount stays; the transaction and what was paid are emptied.
  expect(answers[7]).toMatchObject({
    0: { value: { transactionID: '', amountPaid: 0, amount: '55.00' } },
  });
  const { timestamp, id } = row as { timestamp: string; id: number };
  const kept = (await getListOfFiles(timestamp)).map(({ name }) => name);
  // The folder holds data.json too, so the names needn't match exactly.
  expect(kept).toEqual(expect.arrayContaining(names));
  expect(openForm.mock.calls[0]?.slice(0, 4)).toEqual([513, timestamp, 0, id]);
  expect(openForm.mock.calls[0]?.[5]).toMatchObject({ title: 'New bathroom tap', latitude: '' });
  const [asked] = await company.requests('form', 'load');
  // Photos count 1 and drawings 2, so both together ask for 3.
  expect(asked?.fields).toMatchObject({ id: '40021', resources: '3', clone: '1' });
  expect(document.querySelector('.preloader')).toBeNull();
});

test('a clone leaves behind what isn’t ticked', async () => {
  await company.reply('form', 'load', { body: source([]) });
  action('clone');
  expect(element<HTMLInputElement>('#clone_box [name=copyPhotos]').checked).toBe(false);
  expect(element<HTMLInputElement>('#clone_box [name=copyCanvas]').checked).toBe(true);
  const { answers } = await clone();
  expect(answers).toMatchObject({ 4: { 0: { value: { img: {} } } }, 5: { 0: { value: {} } } });
  // An empty object in toMatchObject matches any object, so only this search of the text proves
  // that the media are gone.
  expect(JSON.stringify([answers[4], answers[5]])).not.toMatch(/a\.jpg|sketch/);
  expect((await company.requests('form', 'load'))[0]?.fields.resources).toBe('0');
});

test('a clone opens over no page that people have gone on to', async () => {
  await company.reply('form', 'load', { body: source([]), held: true });
  action('clone');
  element('.dialog-go').click();
  // The request must be out before the page changes, or the clone wouldn't be caught midway.
  await expect.poll(() => company.requests('form', 'load')).toHaveLength(1);
  pages.open('notes', '<div class="page"></div>');
  await company.release();
  // The new form is still saved; only its opening is skipped, since the list page's signal has
  // been aborted.
  await expect.poll(async () => Object.keys(await saved.list.promise())).toHaveLength(1);
  await allHeard();
  expect(openForm).not.toHaveBeenCalled();
});

test('nobody waits for the rest of a clone once a file of it can’t be had', async () => {
  await company.reply('form', 'load', { body: source(['gone.jpg', 'late.jpg']) });
  await company.reply('file', 'upload/40021/late.jpg', { held: true, body: 'late' });
  action('clone');
  element('.dialog-go').click();
  // It is tried again a few times.
  await expect.poll(() => company.requests('file', 'upload/40021/gone.jpg')).toHaveLength(5);
  // late.jpg is still held back here, so the first failure alone must end the waiting.
  await expect.poll(() => element('.preloader')).toBeNull();
  await company.release();
  const [row] = Object.values(await saved.list.promise());
  const late = inFolder(String(row?.timestamp), 'late.jpg');
  // The download already under way still lands in the new form's folder, whose row was made before
  // the downloads began.
  await expect.poll(async () => (await dataFiles.read(late)).text()).toBe('late');
  await allHeard();
  // Progress reported after the failure mustn't bring the preloader back.
  expect(document.querySelector('.preloader')).toBeNull();
});

test('a clone that can’t be made whole doesn’t open, and people hear of it', async () => {
  await company.reply('form', 'load', { error: 'This form no longer exists.' });
  action('clone');
  element('.dialog-go').click();
  await expect.poll(() => alert.mock.calls).toEqual([['This form no longer exists.']]);
  // Loading fails before a row is begun, so nothing half made stays in the list.
  expect(await saved.list.promise()).toEqual({});
});
