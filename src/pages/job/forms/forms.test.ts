/*
 * Checks how a job's forms are listed and what a tap on one leads to, using the page and the
 * database but a stubbed form loader. A test first saves begun forms and arranges the office's
 * replies, then calls openJob(), because opening the job reads the saved forms and asks about the
 * web forms at once. Taps go through select(), which waits for selectForm() to finish. The outcome
 * is read from the rows on screen, the job's time entries, the recorded requests, and the spies on
 * the loader and the alerts.
 */
import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { downloader } from '../../../api/background/downloader';
import { close, promiseExecuteQuery } from '../../../api/db/connection';
import { getList } from '../../../api/db/form/catalogue';
import { saved } from '../../../api/db/form/saved';
import { job } from '../../../api/db/job';
import { syncJobs } from '../../../api/job/refresh';
import { myNS, quillaven, quillavenState } from '../../../namespace';
import { activePage } from '../../../page-kit';
import { dialogs } from '../../../platform/dialogs';
import type { TestCompany } from '../../../testing/company';
import { deviceWithForms, newCompany, saveForm } from '../../../testing/saved-forms';
import { formloader } from '../../form-loader';
import { jobeditPage } from '../jobeditPage';

const JOB = 2101;

const show = vi.spyOn(formloader, 'show').mockResolvedValue();
/**
 * With false there is no title of the form's own, so begin() falls back on the job's title joined
 * to the form's.
 */
const ownTitle = vi.spyOn(formloader, 'extractTitle').mockResolvedValue(false);
const alert = vi.spyOn(dialogs, 'alert').mockResolvedValue();

let company: TestCompany;

beforeAll(() =>
  deviceWithForms({
    512: { title: 'Safety check' },
    513: { title: 'Site report' },
    514: { title: 'Hand-over' },
    515: { title: 'Survey', isWeb: 1 },
  }),
);
beforeEach(async () => {
  company = await newCompany();
  // The tests share one job id, so forms and time entries left from the previous test would change
  // its statuses and its log.
  await saved.deleteOfJob.promise(JOB);
  await promiseExecuteQuery('DELETE FROM "job_time"');
  vi.clearAllMocks();
});
afterAll(close);

const begin = (formID: number, status: number): Promise<{ id: number }> =>
  saveForm(formID, {}, { jobID: JOB, status, title: `Form ${formID}` });

/** Opens the job with these forms on it, and with the others that this worker may not fill in. */
async function openJob(fields: object = {}): Promise<void> {
  // 999 is unknown to the device and gets no row. 512 is also a safety form, so it is left out of
  // the ordinary list.
  const forms = { 514: 514, 513: 513, 512: 512, 999: 999 };
  await job.update.promise({
    id: JOB,
    assignedTo: 31,
    title: 'Fence',
    deleted: 0,
    downloaded: 1,
    safetyRule: 2,
    forms: JSON.stringify(forms),
    safetyForms: '{"512":512}',
    ...fields,
  });
  await jobeditPage.open((await job.load.promise(JOB)) || null, await getList.promise());
}

const page = (): HTMLElement => activePage()?.element as HTMLElement;
const rows = (list = 'jobedit_formlist'): HTMLElement[] => [
  ...page().querySelectorAll<HTMLElement>(`#${list} .item-link`),
];
const texts = (list?: string): string[] =>
  rows(list).map((row) =>
    [...row.querySelectorAll('.item-title, .job-status')]
      .map((part) => part.textContent)
      .join(': '),
  );
/**
 * The hidden attribute is set on the section around a list, so visibility has to be asked of the
 * browser, not read from the list itself.
 */
const isShown = (id: string): boolean => page().querySelector(`#${id}`)?.checkVisibility() ?? false;
const entries = async (): Promise<string[]> =>
  (await job.time.getTimes.promise(JOB)).map(({ type, note }) => `${type}: ${note}`);

/** Taps the form and waits until that has led to something. */
async function select(row: HTMLElement | undefined): Promise<void> {
  await jobeditPage.selectForm(row as HTMLElement);
}

test('each form stands in one list, with how far the latest that was begun of it is', async () => {
  await begin(513, 1);
  // Status 0 is in progress and 1 is completed. The later row wins, so the list says In-Progress
  // although an earlier copy was finished.
  await begin(513, 0);
  await begin(514, 2);
  await openJob({ webForms: '{"515":515}' });
  expect([texts(), texts('jobedit_safetyformlist'), texts('jobedit_webformlist')]).toEqual([
    ['Site report: In-Progress', 'Hand-over: Submitted'],
    ['Safety check: Not Started'],
    ['Survey: Not Started'],
  ]);
  expect(isShown('jobedit_formlist')).toBe(true);
  // Opening a job with begun forms starts the work by itself, which makes this entry without a tap
  // on the start button.
  expect(await entries()).toEqual(['job: Started']);
});

test('the office tells how far the client is with the forms on the web', async () => {
  const known = (formID: number, fields: object): object => ({
    formID,
    title: `Web ${formID}`,
    isWeb: '0',
    finished: '0',
    id: 0,
    ...fields,
  });
  // Arranged before the job opens, because the lists send this question while they are first
  // drawn.
  await company.reply('job', 'checkWebforms', {
    body: {
      payload: [
        known(515, { finished: '1', lastEmailUnixTimestamp: 9, lastEmailDateFormat: '5 Mar' }),
        known(601, { isWeb: '1' }),
        known(602, { id: 44 }),
        known(603, {}),
      ],
    },
  });
  // The job's web forms may be a plain list as well as a map, since just the values are read. The
  // office then adds 601 to 603, while 515 keeps its title from the catalogue.
  await openJob({ webForms: '[515]' });
  await vi.waitFor(() =>
    expect(texts('jobedit_webformlist')).toEqual([
      'Survey: Submitted',
      'Web 601: In-Progress',
      'Web 602: Pending your review.',
      'Web 603: Not Started',
    ]),
  );
  expect(rows('jobedit_webformlist')[0]?.textContent).toContain('Last Emailed: 5 Mar');
});

test('other forms wait for the safety forms', async () => {
  await openJob();
  // Nothing has been begun, so work has not started and the forms stay hidden until the button is
  // clicked.
  expect(isShown('jobedit_formlist')).toBe(false);
  page().querySelector<HTMLElement>('.jobedit-startjob')?.click();
  await select(rows()[0]);
  expect(alert).toHaveBeenCalledExactlyOnceWith(
    'For your safety, please complete Safety forms first to access Job Forms.',
    'Safety First',
  );
  expect(show).not.toHaveBeenCalled();
  await select(rows('jobedit_safetyformlist')[0]);
  // The id is text here because it is read from the row's attribute; a form that is taken up again
  // passes the number from its saved row.
  expect(show).toHaveBeenLastCalledWith(0, '512', JOB, 0, { title: 'Fence - Safety check' });

  // A safety form in progress still holds the others back, so the count of opened forms stays at
  // one.
  await begin(512, 0);
  await select(rows()[0]);
  expect(show).toHaveBeenCalledOnce();
  // The saved forms are read again from the database at each tap, so the change counts without
  // reopening the job.
  await promiseExecuteQuery('UPDATE "user_form" SET "status" = 1');
  await select(rows()[0]);
  expect(show).toHaveBeenCalledTimes(2);
});

test('a form is begun under the title that the job has for it, or taken up where it was left', async () => {
  const { id } = await begin(513, 0);
  await begin(514, 2);
  // Rule 1 is not among the rules that make other forms wait. It is given as text to show that it
  // is compared as a number.
  await openJob({ safetyRule: '1' });
  jobeditPage.stopGeoCoords = false;
  await select(rows()[0]);
  expect(show.mock.lastCall).toEqual([id, 513, JOB, 0]);
  expect(jobeditPage.stopGeoCoords).toBe(true);
  // Form 514 is already submitted, so the tap ends without opening it or adding a time entry.
  await select(rows()[1]);
  expect(show).toHaveBeenCalledOnce();

  ownTitle.mockResolvedValueOnce('North fence');
  show.mockRejectedValueOnce('Unable to contact server.');
  await select(rows('jobedit_safetyformlist')[0]);
  expect(show.mock.lastCall?.[4]).toEqual({ title: 'North fence' });
  expect(alert).toHaveBeenCalledExactlyOnceWith('Unable to contact server.', 'Job');
  // The last entry has the joined title, not "North fence", because it is written before the
  // form's own title is looked up. It also stays although the form failed to open.
  expect(await entries()).toEqual([
    'job: Started',
    'job: Resumed Form 513',
    'job: Started Fence - Safety check',
  ]);
});

test('a queued job is accepted before its forms open', async () => {
  await openJob({ assignedTo: -1, safetyRule: 1 });
  await company.reply('request', 'job', { error: 'Somebody else has taken it.' });
  await select(rows()[0]);
  expect(alert).toHaveBeenLastCalledWith('Somebody else has taken it.', 'Job');
  await select(rows()[0]);
  expect(show).toHaveBeenCalledOnce();
  // One request was refused and one accepted. begin() sends no third, as it is told that the job
  // has just been accepted.
  expect(await company.requests('request', 'job')).toHaveLength(2);

  quillavenState.offlineMode = true;
  await select(rows()[0]);
  // The opened job still counts as queued, so it has to be accepted again, which fails off line
  // and gives the second alert.
  expect(show).toHaveBeenCalledOnce();
  expect(alert).toHaveBeenCalledTimes(2);
  myNS.session.userID = 31;
});

test('a job that was accepted for one of its forms is the worker’s from then on', async () => {
  const queued = 2103;
  quillaven.downloader = downloader;
  await syncJobs();
  const before = await job.load.promise(queued);
  expect(before).toMatchObject({ assignedTo: -1 });
  await jobeditPage.open(before || null, await getList.promise());
  await select(rows()[0]);
  // The tap does not wait for the sync that follows acceptance, so the new owner reaches the
  // database some time later.
  await vi.waitFor(async () =>
    expect(await job.load.promise(queued)).toMatchObject({ assignedTo: 31 }),
  );
});

test('who has gone on to another job before a form could open stays there', async () => {
  await openJob({ assignedTo: -1, safetyRule: 1 });
  await company.reply('request', 'job', { held: true });
  const selected = select(rows()[0]);
  // Makes sure that the acceptance is under way and unanswered before the other job opens;
  // otherwise the test could miss the moment it is about.
  await vi.waitFor(async () => expect(await company.requests('request', 'job')).toHaveLength(1));
  await job.update.promise({ id: 7, title: 'Roof', assignedTo: 31, deleted: 0, downloaded: 1 });
  await jobeditPage.open((await job.load.promise(7)) || null);
  await company.release();
  await selected;
  expect(show).not.toHaveBeenCalled();
});

test('others list the forms of a job in elements of their own', async () => {
  await openJob();
  const ids = ['webFormForms', 'safetyFirstForms', 'jobedit_formlistparent'];
  const lists = ['jobedit_webformlist', 'jobedit_safetyformlist', 'jobedit_formlist'];
  page().innerHTML = [...ids, ...lists].map((id) => `<ul id="calendar${id}" hidden></ul>`).join('');
  const shownJob = { id: JOB, forms: { 513: 513 }, safetyForms: { 512: 512 } };
  // Status 3 is past the end of the table of statuses and is capped to its last entry, Submitted.
  const submitted = [{ id: 40022, formID: 513, status: 3 }];
  jobeditPage.attachForms('calendar', shownJob, submitted, await getList.promise());
  expect(texts('calendarjobedit_formlist')).toEqual(['Site report: Submitted']);
  // The prefix is also part of the class, so the job screen's own tap handler does not match these
  // rows.
  expect(page().querySelectorAll('.calendarjobedit-select-form')).toHaveLength(2);
  // The job names no web forms, so that section is hidden; the other two have one form each and
  // are uncovered.
  expect(ids.map((id) => document.getElementById(`calendar${id}`)?.hidden)).toEqual([
    true,
    false,
    false,
  ]);
});
