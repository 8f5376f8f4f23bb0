/*
 * Drives the job list page against a test database, from stored jobs to the rows, counts and
 * searches on screen. `keep` stores a job, `joblistPage.open` reads and draws the list, and `tap`,
 * `search`, `titles` and `bar` act on or read the page that is active at that moment. The tests
 * share one device, so the jobs, the settings and the recorded calls are reset before each. They
 * start off line, and the test about changes at the office goes on line itself.
 */
import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { api } from '../../api';
import { close, promiseExecuteQuery } from '../../api/db/connection';
import { job } from '../../api/db/job';
import { timestamp } from '../../api/timestamp';
import { myNS, quillaven, quillavenState } from '../../namespace';
import { activePage } from '../../page-kit';
import { dialogs } from '../../platform/dialogs';
import { storeClientTables } from '../../testing/client-tables';
import { sampleCompany } from '../../testing/company';
import { freshDevice } from '../../testing/device';
import { joblistPage } from './joblistPage';
import { jobWithinTimeRange } from './views';

/**
 * Stands in for the screen of a job, so a test can see what `openRow` hands over.
 */
const openScreen = vi.fn(async () => {});
const alert = vi.spyOn(dialogs, 'alert').mockResolvedValue();

beforeAll(async () => {
  freshDevice();
  quillaven.api = { ...api } as typeof quillaven.api;
  quillaven.downloader = { job: async () => {}, isJobFormInQueue: () => true } as never;
  Object.assign(myNS.session, { companyID: 4120, userID: 31, flags: 0, crmFlags: 0x40000 });
  Object.assign(myNS.settings, { username: 'sam', password: 'spanner' });
  Object.assign(window, { jobeditPage: { open: openScreen } });
  await timestamp.init();
  await storeClientTables({
    client: [{ id: 3, companyName: 'Acme', primaryContactPhone: '02 9000 1234' }],
    contact: [
      { id: 5, name: 'Ann', cacheData: '[{"type":"Mobile","value":"0412 345 678","extra":""}]' },
      { id: 6, name: 'Bo', cacheData: '[{"type":"Work Phone","value":"1"}]' },
    ],
  });
});
beforeEach(async () => {
  await sampleCompany();
  quillavenState.offlineMode = true;
  myNS.settings.showTaxiInAll = 1;
  await promiseExecuteQuery('DELETE FROM "job"');
  vi.clearAllMocks();
});
afterAll(close);

/**
 * `fields` come after the defaults and can replace the worker or the title, but `deleted` comes
 * last and stays '0'.
 */
const keep = (id: number, fields: object = {}): Promise<unknown> =>
  job.update.promise({ id, assignedTo: 31, title: `Job ${id}`, ...fields, deleted: '0' });

const page = (): HTMLElement => activePage()?.element as HTMLElement;
const tap = (selector: string): void => page().querySelector<HTMLElement>(selector)?.click();
const titles = (): string[] =>
  [...page().querySelectorAll('.job-row .item-title')].map(({ textContent }) => textContent ?? '');
const bar = (): string[] =>
  [...page().querySelectorAll('.joblist-views > button')].map(({ textContent }) => textContent);
const search = (text: string): void => {
  const input = page().querySelector('input') as HTMLInputElement;
  input.value = text;
  input.dispatchEvent(new Event('input', { bubbles: true }));
};

/**
 * Times of jobs are in seconds, while `setHours` returns milliseconds, hence the division below.
 */
const DAY = 86_400;
const midnight = new Date().setHours(0, 0, 0, 0) / 1000;
const lastSecond = new Date().setHours(23, 59, 59, 0) / 1000;

// A job counts as today's if its span from `dueDate` to `dueDate + duration` touches the day, both
// ends included. Starting 7200 seconds before midnight, a length of 7200 just reaches it and
// '7199' ends one second short. A due date of 0 means no set time and never matches, however long
// the job is.
test.each([
  ['at the first second', midnight, 0, true],
  ['at the last', lastSecond, 0, true],
  ['the day before, without a length', midnight - 1, 0, false],
  ['ending at midnight', midnight - 7200, 7200, true],
  ['ending before midnight', midnight - 7200, '7199', false],
  ['over several days', midnight - 2 * DAY, 5 * DAY, true],
  ['the day after', lastSecond + 1, 3600, false],
  ['at no set time', 0, 5 * DAY, false],
])('a job of today: %s', (_when, dueDate, duration, isToday) => {
  expect(jobWithinTimeRange({ dueDate, duration }, midnight, lastSecond)).toBe(isToday);
});

// Job 1 is due in the very last second of the week view and Job 2 one second later, so the week
// holds Job 3 and Job 1. Job 4 has no due date: it stands first and counts only under 'All'. Job 3
// is assigned to -1, which puts it in the queue.
test('the jobs stand in order under their parts, and queued ones where the worker wants them', async () => {
  await keep(1, { dueDate: lastSecond + 7 * DAY });
  await keep(2, { dueDate: lastSecond + 7 * DAY + 1 });
  await keep(3, { dueDate: midnight, assignedTo: -1 });
  await keep(4);
  await joblistPage.open();
  expect(titles()).toEqual(['Job 4', 'Job 3', 'Job 1', 'Job 2']);
  expect(bar()).toEqual(['All 4', 'Day 1', 'Week 2', 'Queue 1']);
  tap('[data-view=week]');
  expect(titles()).toEqual(['Job 3', 'Job 1']);

  // Switched off, queued jobs leave all views but their own, so 'All' falls from 4 to 3 and 'Week'
  // from 2 to 1. A count of zero shows no number, hence the bare 'Day'.
  myNS.settings.showTaxiInAll = '0';
  await joblistPage.open();
  expect(bar()).toEqual(['All 3', 'Day', 'Week 1', 'Queue 1']);
  tap('[data-view=day]');
  expect(titles()).toEqual([]);
  expect(page().textContent).toContain('Nothing found');
  tap('[data-view=taxi]');
  expect(titles()).toEqual(['Job 3']);
});

test('a row tells what is known of the job, and finds it by any of that', async () => {
  // The markup in the title and the description has to come out as plain text. With 50 of 100
  // paid, the job is still 'Unpaid'.
  await keep(1, {
    title: 'Tap <i>',
    description: 'Ring\nfirst <b>',
    dueDate: 1_709_591_400,
    crmid: 3,
    contactid: 5,
    invoiceNumber: 'INV-7',
    invoiceAmount: 100,
    invoiceAmountPaid: 50,
    deliveryDate: 1_709_591_400,
    forms: '{"513":513}',
  });
  await keep(2, { crmid: 3, contactid: 6, invoiceNumber: 'INV-8', dueDate: 1_800_000_000 });
  await joblistPage.open();
  const [row, other] = page().querySelectorAll<HTMLElement>('.job-row');
  const lines = [...(row?.querySelectorAll('.item-text') ?? [])].map((line) => line.textContent);
  expect(row?.querySelector('.item-title-row')?.textContent?.trim()).toMatch(/^Tap <i>\s+Unpaid$/);
  // The due time is 22:30 UTC on 4 March, so the expected text holds for a zone eleven hours ahead
  // of UTC.
  expect(lines).toEqual([
    'Company: Acme',
    'Contact: Ann',
    'Forms Downloaded: No',
    'Quote/Invoice: INV-7',
    'Due: 5th Mar 2024 9:30 am',
    'Notes: Ring\nfirst <b>',
  ]);
  // Ann's mobile number is turned into its international form. Bo has only a work phone, and the
  // link takes the client's primary number instead.
  const phones = [row, other].map((each) => each?.querySelector('.telephone-link'));
  expect(phones.map((link) => link?.getAttribute('href'))).toEqual([
    'tel:+61412345678',
    'tel:0290001234',
  ]);
  expect(row?.querySelector('.job-edit')).not.toBeNull();
  expect(row?.querySelector('.job-delete')).toBeNull();

  // The search ignores case, and 'ring first' finds the description although a line break parts
  // its words. The list follows the typing with a delay, so the titles are polled.
  for (const text of ['5TH mar', 'ring first', 'inv-7']) {
    search(text);
    await expect.poll(titles).toEqual(['Tap <i>']);
  }
  // The search text outlasts a change of view: the queue has no match, and going back to 'All'
  // shows the one found job again.
  tap('[data-view=taxi]');
  await expect.poll(titles).toEqual([]);
  tap('[data-view=all]');
  await expect.poll(titles).toEqual(['Tap <i>']);
  tap('.searchbar-clear');
  await expect.poll(titles).toHaveLength(2);

  // The event only marks the row in `jobs.list`. The tap after it draws the list again, which
  // brings the mark on screen.
  window.dispatchEvent(new CustomEvent('job.downloaded', { detail: '1' }));
  tap('[data-view=all]');
  expect(page().querySelector('.job-list-offline-status-1')?.textContent).toBe('Yes');
});

test('a tap opens the job, and the list is read anew afterwards', async () => {
  await keep(1, { dueDate: 5 });
  await joblistPage.open();
  // The row has to be taken before the tap, since `openRow` empties the list once the job's screen
  // is open.
  const [row] = Object.values(joblistPage.list);
  tap('.joblist-load-job');
  await vi.waitFor(() => expect(joblistPage.list).toEqual({}));
  expect(openScreen).toHaveBeenCalledExactlyOnceWith(row, expect.anything(), 'joblist');
});

test('jobs that have changed at the office come onto the list on screen', async () => {
  quillavenState.offlineMode = false;
  await joblistPage.open();
  expect(document.querySelector('.toast')?.textContent).toBe('Job list has been updated.');
  expect(titles()).toContain('Leaking hot water unit');
  // The refresh has to keep the view that people are in, so the new title is looked for in the
  // queue.
  tap('[data-view=taxi]');
  await job.updateEx(2103, { title: 'Grease trap' });
  await joblistPage.OnJobSyncedCallback();
  expect(titles()).toEqual(['Grease trap']);
});

test('jobs that can not be read leave the list of before, and the worker hears of it', async () => {
  await keep(1, { crmid: 3 });
  await keep(2);
  await joblistPage.open();
  // Although the list is cleared here, a failed read still brings back the jobs that were last
  // read.
  joblistPage.clearJobList();
  await promiseExecuteQuery('ALTER TABLE "job" RENAME TO "elsewhere"');
  await joblistPage.open();
  expect(titles()).toEqual(['Job 1', 'Job 2']);
  expect(alert).toHaveBeenCalledWith(expect.stringContaining('no such table'));
  // The older jobs are narrowed to the client too: of the two, only Job 1 belongs to client 3.
  const ofClient = await new Promise<object>((done) => joblistPage.generateList(done, 3));
  expect(Object.values(ofClient)).toMatchObject([{ jobID: 1 }]);
  // `beforeEach` deletes from "job", so the table needs its name back for whatever test runs next.
  await promiseExecuteQuery('ALTER TABLE "elsewhere" RENAME TO "job"');
});
