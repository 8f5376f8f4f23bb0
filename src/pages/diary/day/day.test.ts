/*
 * Runs the diary's day list against five jobs stored on the device and a sample company that
 * answers for the server. The jobs are stored once for both tests, and the second test moves
 * "First" to tomorrow, so it has to run after the first. Due times are reckoned from the start of
 * today, so the tests are not tied to one date.
 */
import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { close } from '../../../api/db/connection';
import { job } from '../../../api/db/job';
import { daysLater } from '../../../core/company-clock';
import { date } from '../../../core/dates';
import { readTime } from '../../../core/read-time';
import { myNS } from '../../../namespace';
import { openPopups } from '../../../page-kit';
import { dialogs } from '../../../platform/dialogs';
import { currentSession } from '../../../records/session';
import { sampleCompany, type TestCompany } from '../../../testing/company';
import { freshDevice } from '../../../testing/device';
import { pick } from '../../../testing/pick';
import { diarydashboardPage } from './diarydashboardPage';

const HOUR = 3600;

freshDevice();
const today = Number(readTime(date('Y-m-d')));
const tomorrow = daysLater(today, 1);

let company: TestCompany;
const alert = vi.spyOn(dialogs, 'alert').mockResolvedValue();
/**
 * Browsers refuse `showPicker` without a tap; here it returns quietly, and its calls can be
 * counted.
 */
const openPicker = vi.spyOn(HTMLInputElement.prototype, 'showPicker').mockReturnValue();

beforeAll(async () => {
  Object.assign(myNS.session, { companyID: 4120, userID: 31, flags: 1 });
  Object.assign(myNS.settings, { username: 'sam', password: 'spanner' });
  const common = { deleted: 0, assignedTo: 31 };
  // The due times sit on the edges of the day. "Last" is due one second before tomorrow and counts
  // as today's; "Night" is due one second before today and does not, although its eight hours run
  // into today.
  await job.update.all(currentSession(), [
    { id: 2101, ...common, title: 'First', dueDate: today, deliveryPhone: '0299' },
    { id: 2102, ...common, title: 'Last', dueDate: tomorrow - 1, deliveryLocation: 'Dock' },
    { id: 2103, ...common, title: 'Queued', dueDate: today + HOUR, assignedTo: -1 },
    { id: 2104, ...common, title: 'Night', dueDate: today - 1, duration: 8 * HOUR },
    { id: 2105, ...common, title: 'Later', dueDate: tomorrow + 9 * HOUR },
  ]);
});
beforeEach(async () => {
  for (const popup of openPopups()) popup.close();
  company = await sampleCompany();
  // The first test leaves this at '0', which would hide "Queued" from the second.
  myNS.settings.showTaxiInAll = 1;
  vi.clearAllMocks();
});
afterAll(close);

const rows = (): string[] =>
  [...document.querySelectorAll('.diary-day-jobs .item-title')].map(({ textContent }) =>
    String(textContent),
  );
const day = (): string | undefined =>
  document.querySelector<HTMLInputElement>('.diary-day-date input')?.value;

test('a day lists what is due on it; people pick another, and come back to it from the editor', async () => {
  await diarydashboardPage.open();
  await vi.waitFor(() => expect(openPicker).toHaveBeenCalledOnce());
  // Rows go by due time, not by id: "Queued" (2103) at 01:00 comes before "Last" (2102) at
  // 23:59:59.
  expect([day(), rows()]).toEqual([date('d M Y'), ['First', 'Queued', 'Last']]);
  const texts = document.querySelector('.diary-day-jobs')?.textContent;
  expect(texts).toContain('Delivery Location: Dock');
  // "First" has a delivery phone but no delivery location, and without a location no delivery line
  // is shown.
  expect(texts).not.toContain('0299');

  pick(document.querySelector('.diary-day-date input'), date('Y-m-d', tomorrow));
  expect(rows()).toEqual(['Later']);
  await diarydashboardPage.backFromView();
  expect([day(), rows()]).toEqual([date('d M Y', tomorrow), ['Later']]);
  // Coming back keeps the picked day, so the picker is not asked for a second time.
  expect(openPicker).toHaveBeenCalledOnce();

  myNS.settings.showTaxiInAll = '0';
  await diarydashboardPage.open();
  expect(rows()).toEqual(['First', 'Last']);
});

test('a job that is moved to another day leaves the list once the office knows', async () => {
  await diarydashboardPage.open();
  const swipe = document.querySelector<HTMLElement>('.diary-day-jobs .job-reschedule');
  swipe?.click();
  const field = (name: string): HTMLInputElement =>
    document.querySelector(`.popup [name="${name}"]`) as HTMLInputElement;
  const send = (): void => field('date').form?.requestSubmit();
  send();
  await vi.waitFor(() => expect(alert).toHaveBeenCalledWith('Please enter a date.', 'Error'));

  field('date').value = date('Y-m-d', tomorrow);
  // A value set by script fires no event, so the change that updates the weekday is sent by hand.
  field('date').dispatchEvent(new Event('change', { bubbles: true }));
  expect(document.querySelector('#reschedule-day')?.textContent).toBe(date('D', tomorrow));
  field('time').value = '09:30';
  send();
  await expect.poll(rows).toEqual(['Queued', 'Last']);
  const [sent] = await company.requests('job', 'reschedule');
  const payload = { date: date('Y-m-d', tomorrow), time: '09:30' };
  expect(sent?.fields).toMatchObject({
    id: '2101',
    payload: { ...payload, reason: 'No reason provided.' },
  });
});
