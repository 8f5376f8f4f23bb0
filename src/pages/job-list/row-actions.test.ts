/*
 * Taps the buttons of a job's row as people do and checks four places: the alerts and toasts, the
 * requests that reached the sample company, the job's row in the device's tables, and the lines of
 * its history. A single job waits in the queue anew before each test, and the list is already
 * open. A reply given through `company.reply` holds for one request, so a test lets a first tap be
 * refused and sees the next one succeed. Much happens after a tap without anything to await, so
 * the tests poll for the last visible sign and read the tables after it.
 */
import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { close, promiseExecuteQuery } from '../../api/db/connection';
import { saved } from '../../api/db/form/saved';
import { job } from '../../api/db/job';
import { readTime } from '../../core/read-time';
import { myNS, quillavenState } from '../../namespace';
import { activePage, openPopups, pages } from '../../page-kit';
import { dialogs } from '../../platform/dialogs';
import { storeClientTables } from '../../testing/client-tables';
import { sampleCompany, type TestCompany } from '../../testing/company';
import { freshDevice } from '../../testing/device';
import { saveForm } from '../../testing/saved-forms';
import { joblistPage } from './joblistPage';

const JOB = 2101;

let company: TestCompany;
const openScreen = vi.fn(async (..._given: unknown[]) => {});
const alert = vi.spyOn(dialogs, 'alert').mockResolvedValue();
/**
 * The first of the buttons "Yes,No" has the number 1, so each question is answered with yes.
 */
const confirm = vi.spyOn(dialogs, 'confirm').mockResolvedValue(1);

beforeAll(async () => {
  freshDevice();
  // Worker 31 is the one to whom an accepted job belongs afterwards.
  Object.assign(myNS.session, { companyID: 4120, userID: 31, flags: 1 });
  Object.assign(myNS.settings, { username: 'sam', password: 'spanner' });
  Object.assign(window, { jobeditPage: { open: openScreen } });
  const cacheData = '[{"type":"Mobile","value":"1"},{"type":"Email","value":"ann@acme.example"}]';
  await storeClientTables({ contact: [{ id: 5, name: 'Ann', cacheData }] });
});
// The list is opened off line, and the tests begin on line. The mocks are cleared last, so that
// calls made while opening don't count; clearing drops the calls alone and keeps the answers set
// above.
beforeEach(async () => {
  for (const popup of openPopups()) popup.close();
  company = await sampleCompany();
  quillavenState.offlineMode = true;
  await promiseExecuteQuery('DELETE FROM "job"');
  await promiseExecuteQuery('DELETE FROM "job_history"');
  // With -1 the job is open to whoever accepts it; an accepted one has the worker's id, and a
  // rejected one has 0.
  const fields = { assignedTo: -1, title: 'Fence', contactid: 5, deleted: 0 };
  await job.update.promise({ id: JOB, dueDate: 5, ...fields });
  await joblistPage.open();
  quillavenState.offlineMode = false;
  vi.clearAllMocks();
});
afterAll(close);

/**
 * If nothing matches, nothing is tapped and no error is thrown; the expectation that follows is
 * what fails.
 */
const tap = (selector: string): void => document.querySelector<HTMLElement>(selector)?.click();
const toast = (): string | null | undefined => document.querySelector('.toast')?.textContent;
const isListed = (): boolean => activePage()?.element.querySelector('.job-row') !== null;

function write(answers: Record<string, string>): void {
  const form = document.querySelector('#form-dialogPopup') as HTMLFormElement;
  for (const [name, value] of Object.entries(answers)) {
    const field = form.elements.namedItem(name) as HTMLInputElement;
    field.value = value;
    // Setting `value` from code fires no event, so the change is sent by hand. It bubbles to reach
    // listeners further up as well.
    field.dispatchEvent(new Event('change', { bubbles: true }));
  }
}

/**
 * Each row becomes a plain array in the order of the selected columns: job, status, note.
 */
const history = async (): Promise<unknown[]> =>
  (await promiseExecuteQuery('SELECT "jobID", "status", "note" FROM "job_history"')).map(
    (row: object) => Object.values(row),
  );

/**
 * The newest request counts, since a test may send the same post twice.
 */
const payload = async (post: string): Promise<unknown> =>
  (await company.requests('job', post)).at(-1)?.fields.payload;

test('an accepted job is the worker’s and opens at once; a refused one stays in the queue', async () => {
  await company.reply('request', 'job', { error: 'Mia was faster.' });
  tap('.job-taxi-accept');
  await vi.waitFor(() => expect(alert).toHaveBeenCalledWith('Mia was faster.', 'Sorry'));
  // The alert is awaited first: only then has the refusal been dealt with, and an unchanged row
  // means something.
  expect(await job.load.promise(JOB)).toMatchObject({ assignedTo: -1 });

  tap('.job-taxi-accept');
  await expect.poll(toast).toBe('Successfully accepted job.');
  const row = expect.objectContaining({ jobID: JOB, assignedTo: 31 });
  // Exactly once after two taps: the refused attempt opened nothing. It left no line in the
  // history below either.
  expect(openScreen).toHaveBeenCalledExactlyOnceWith(row, expect.anything(), 'joblist');
  expect(await job.load.promise(JOB)).toMatchObject({ assignedTo: 31 });
  expect(await history()).toEqual([[JOB, 3, 'Accepted Job.']]);
  expect(confirm.mock.lastCall).toEqual([
    'Are you sure you wish to accept this job?',
    'Accept?',
    'Yes,No',
  ]);
});

test('a rejected job leaves the list once the office knows; until then the reason stays', async () => {
  tap('.job-reject');
  write({ reason: 'Too far' });
  quillavenState.offlineMode = true;
  tap('.dialog-go');
  await vi.waitFor(() => expect(alert).toHaveBeenCalledOnce());
  quillavenState.offlineMode = false;
  await company.reply('job', 'reject', { error: 'Try later.' });
  // The same popup is sent again without writing the reason anew. That "Too far" still arrives
  // shows that the attempt made off line kept it.
  tap('.dialog-go');
  await vi.waitFor(() => expect(alert).toHaveBeenLastCalledWith('Try later.', 'Error'));
  expect(await payload('reject')).toEqual({ reason: 'Too far' });
  // After two failures the popup is open, the row is listed and the history is empty.
  expect([openPopups().length, isListed(), await history()]).toEqual([1, true, []]);

  // A reason of blanks alone counts as none, and the standard words go to the office and into the
  // history.
  write({ reason: ' ' });
  tap('.dialog-go');
  await expect.poll(isListed).toBe(false);
  expect(openPopups()).toEqual([]);
  expect(await payload('reject')).toEqual({ reason: 'No reason provided.' });
  expect(await job.load.promise(JOB)).toMatchObject({ assignedTo: 0 });
  expect(await history()).toEqual([
    [JOB, 6, 'Job has been rejected by user. Reason: No reason provided.'],
  ]);
});

// Both notations must reach the office as the same payload, 2024-03-05 and 14:05.
test.each([
  ['as the page writes it', '2024-03-05', '14:05'],
  ['as the pickers of a phone write it', '5th Mar 2024', '02:05 pm'],
])('a job moves to another time, %s', async (_how, date, time) => {
  tap('.job-reschedule');
  for (const field of document.querySelectorAll<HTMLInputElement>('#form-dialogPopup input')) {
    // An input of type date or time empties itself when given a value in another notation, so "5th
    // Mar 2024" needs text fields. The blank in the date tells the two cases apart.
    if (date.includes(' ')) field.type = 'text';
  }
  tap('.dialog-go');
  // The date is asked for before the time, and until both are there no request goes out.
  await vi.waitFor(() => expect(alert.mock.lastCall).toEqual(['Please enter a date.', 'Error']));
  write({ date });
  expect(document.querySelector('#reschedule-day')?.textContent).toBe('Tuesday');
  tap('.dialog-go');
  await vi.waitFor(() => expect(alert.mock.lastCall).toEqual(['Please enter a time.', 'Error']));
  expect(await company.requests('job')).toEqual([]);

  write({ time, reason: 'Rain' });
  tap('.dialog-go');
  await expect.poll(toast).toBe('Job has been rescheduled successfully.');
  expect(await payload('reschedule')).toEqual({
    date: '2024-03-05',
    time: '14:05',
    reason: 'Rain',
  });
  await expect
    .poll(() => Object.values(joblistPage.list)[0]?.dueDate)
    .toBe(readTime('2024-03-05 14:05'));
  expect(await history()).toEqual([
    [JOB, 8, 'Job has been rescheduled to 05 Mar 2024 02:05pm. Reason: Rain'],
  ]);
});

test('an archived job goes with the forms that were saved for it', async () => {
  // A saved form belongs to the job, so that the test can see it go along with the job.
  await saveForm(513, {}, { jobID: JOB });
  tap('.job-delete');
  tap('.dialog-go');
  await expect.poll(isListed).toBe(false);
  expect(toast()).toBe('Job has been archived.');
  // `false` stands for a job that isn't found, and an empty object for no saved forms.
  expect(await job.load.promise(JOB)).toBe(false);
  expect(await saved.jobLoad.promise(JOB)).toEqual({});
  expect(await history()).toEqual([
    [JOB, 9, 'Job has been archived by user. Reason: No reason provided.'],
  ]);
});

test('an e-mail to the client is about the job, and finds the address if the row has none', async () => {
  // Looked up at each try, because the popup comes some time after the tap. Until then reading
  // `value` throws, and `waitFor` tries again.
  const to = (): HTMLTextAreaElement =>
    document.querySelector('#emailpopupTo') as HTMLTextAreaElement;
  tap('.job-email');
  // The job was written without an address; this one is in the `cacheData` of contact 5.
  await vi.waitFor(() => expect(to().value).toBe('ann@acme.example'));
  tap('.emailpopup-go');
  await expect.poll(toast).toBe('Email sent.');
  const [request] = await company.requests('crm/email');
  // The fields arrive as text, numbers and booleans included.
  expect(request?.fields).toMatchObject({
    send: { Contact: '5', EmailTo: 'ann@acme.example', leadID: '0', BCC: 'false' },
    other: { jobID: String(JOB) },
  });
});

test('the office’s own record of a job is edited, and the list follows', async () => {
  const openModal = vi.fn();
  Object.assign(window, { jobnewPage: { open() {}, openModal } });
  await company.reply('scheduler', 'getJob', { error: 'Mia has it open.' });
  tap('.job-edit');
  await vi.waitFor(() => expect(alert.mock.lastCall).toEqual(['Mia has it open.']));
  // An empty array in place of a record is treated as a job that can't be loaded, with a message
  // other than the office's own.
  await company.reply('scheduler', 'getJob', { body: { data: [] } });
  tap('.job-edit');
  await vi.waitFor(() => expect(alert.mock.lastCall?.[0]).toMatch(/^This job couldn’t be loaded/));

  const template = { data: { line: [{ item: 9, Quantity: 2 }] } };
  const data = { id: JOB, dueDate: '2024-03-05 14:05', invoiceData: template };
  await company.reply('scheduler', 'getJob', { body: { data } });
  tap('.job-edit');
  await vi.waitFor(() => expect(openModal).toHaveBeenCalledOnce());
  // The editor gets a callback as its fourth argument. Calling it here plays the part of saving.
  const [id, record, mode, onSaved] = openModal.mock.lastCall ?? [];
  expect([id, mode, record.dueDate, record.dueTime]).toEqual([
    JOB,
    'job',
    '05 Mar 2024',
    '02:05 pm',
  ]);
  // The template goes in as an object and comes out as JSON text, its `line` array turned into
  // `lineitems` by index: item 9 with Quantity 2 is entry 0 with itemid 9 and quantity 2.
  expect(JSON.parse(record.invoiceData).data.lineitems).toEqual({ 0: { itemid: 9, quantity: 2 } });
  await job.updateEx(JOB, { title: 'Gate' });
  await onSaved();
  expect(activePage()?.element.querySelector('.item-title')?.textContent).toBe('Gate');
});

test('a row that has gone from the list does nothing', async () => {
  // The link is kept before the list is emptied. Its key then leads to no job, so the action ends
  // without a popup.
  const reject = document.querySelector('.job-reject') as HTMLElement;
  joblistPage.clearJobList();
  pages.open('elsewhere', '<div class="page"></div>');
  joblistPage.swipe.reject(reject);
  expect(openPopups()).toEqual([]);
});
