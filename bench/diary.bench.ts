/*
 * Times how long the diary takes to show a month, from building the calendar until the events of
 * both its sources are painted. A sample company answers the page's requests with prepared jobs,
 * and showMonth wraps the two loaders to learn when both have answered. The events collected on
 * the way serve the floor, which hands them to the calendar without any request.
 */
import { myNS } from '../src/namespace';
import { calendarPage } from '../src/pages/diary/calendarPage';
import type { CalendarEvent, Diary } from '../src/pages/diary/protocol';
import { buildCalendar } from '../src/pages/diary/widget/calendar';
import { sampleCompany } from '../src/testing/company';
import { freshDevice } from '../src/testing/device';
import { onSlowPhone } from './on-slow-phone';
import { painted, row, time } from './row';

const JOBS = 2000;
const RECURRING = 200;
const HOUR = 3600;

freshDevice();
// The user ID has to match the filter below and the assignedTo of the sample jobs, which all
// belong to user 31.
Object.assign(myNS.session, { companyID: 4120, userID: 31, flags: 1 });
Object.assign(myNS.settings, { username: 'sam', password: 'spanner' });
myNS.settings.calendarSettings = { defaultView: 'month' };
calendarPage.userFilterSelected = { 31: 31 };
const company = await sampleCompany();

/**
 * Midnight on the first of this month in local time, in seconds. Both setters return milliseconds,
 * hence the division.
 */
const monthStart = new Date(new Date().setDate(1)).setHours(0, 0, 0, 0) / 1000;
const visit = { title: 'Service visit', billingName: 'Harbour Street Strata', location: 'Balmain' };
/**
 * 7919 shares no factor with the 672 hours of 28 days, so the jobs visit every hour before one
 * repeats. Job 1 lands 527 hours in, at 23:00 on the 22nd if the clocks don't change. With 28 days
 * they fit into February too.
 */
const jobs = Array.from({ length: JOBS }, (_none, place) => ({
  ...visit,
  id: place + 1,
  assignedTo: 31,
  maintenanceID: 0,
  status: 2,
  duration: HOUR,
  dueDate: monthStart + ((place * 7919) % (28 * 24)) * HOUR,
}));
/** Each has taken place for years: half of them daily except on weekends, the others weekly. */
const recurring = Array.from({ length: RECURRING }, (_none, place) => ({
  ...visit,
  id: place + 1,
  assignedTo: 31,
  intervalType: String(place % 2),
  intervalAmount: 1,
  duration: HOUR,
  endType: 1,
  endAmount: monthStart + 365 * 24 * HOUR,
  nextDate: monthStart,
  startDate: monthStart - (1000 + place) * 24 * HOUR + (place % 24) * HOUR,
  skip: { Sat: 'Sat', Sun: 'Sun' },
}));

let ready: CalendarEvent[] = [];

/** Builds a calendar and waits until it shows the answers of both sources. */
async function showMonth(network: Pick<Diary['network'], 'loadJobs' | 'loadMaintenanceJobs'>) {
  const element = document.createElement('div');
  element.style.height = '800px';
  document.body.replaceChildren(element);
  const shown: CalendarEvent[] = [];
  let answers = 0;
  // The callback of a promise runs at once, so the real function is in place before the calendar
  // asks for anything.
  let resolve = (): void => {};
  const promise = new Promise<void>((done) => {
    resolve = done;
  });
  // An empty answer counts as well. Without that, a month without recurring jobs would never be
  // finished.
  const take = (events: CalendarEvent[]): void => {
    shown.push(...events);
    answers += 1;
    if (answers === 2) resolve();
  };
  // A copy, so that the page's own loaders stay as they are for the next run.
  const host: Diary = {
    ...calendarPage,
    network: {
      ...calendarPage.network,
      loadJobs: (start, end, from, to, answer) =>
        network.loadJobs(start, end, from, to, (events) => {
          // The calendar gets the events before they are counted, so it has both answers by the
          // time the promise resolves.
          answer(events);
          take(events);
        }),
      loadMaintenanceJobs: (calendar, start, end, from, to, answer) =>
        network.loadMaintenanceJobs(calendar, start, end, from, to, (events) => {
          answer(events);
          take(events);
        }),
    },
  };
  const { calendar } = buildCalendar(element, host);
  await promise;
  await painted();
  // A calendar that drew nothing would look fast. Only a month that really has no events may pass.
  if (shown.length > 0 && !element.querySelector('.fc-event')) throw new Error('No events.');
  calendar.destroy();
  return shown;
}

const reply = async (jobsOfMonth: unknown[], series: unknown[]): Promise<void> => {
  await company.reply('scheduler', 'getJobs', { body: { jobs: jobsOfMonth } });
  await company.reply('scheduler', 'getMaintenanceJobs', { body: { jobs: series, skips: [] } });
};

row({
  name: 'A month of 2,000 jobs and 200 recurring ones',
  unit: 'ms',
  async measure() {
    await reply(jobs, recurring);
    return time(async () => {
      ready = await showMonth(calendarPage.network);
    });
  },
  floor: {
    name: 'the calendar with ready events',
    async measure() {
      // Usually filled by the measurement above. If not, it is filled here, before the clock
      // starts.
      if (ready.length === 0) ready = await showMonth(calendarPage.network);
      return time(() =>
        showMonth({
          // The ready events already include the recurring ones, so the other source answers with
          // none. Otherwise they would be shown twice.
          loadJobs: (_start, _end, _from, _to, answer) => answer(ready),
          loadMaintenanceJobs: (_calendar, _start, _end, _from, _to, answer) => answer([]),
        }),
      );
    },
  },
});

async function monthOnSlowPhone(jobsOfMonth: unknown[]): Promise<number> {
  await reply(jobsOfMonth, []);
  return onSlowPhone(() => time(() => showMonth(calendarPage.network)));
}

row({
  name: 'A month with 25 jobs a day, on a slow phone',
  unit: 'ms',
  // These 700 jobs fill all 672 hours once and 28 of them twice, which makes 25 a day on average.
  measure: () => monthOnSlowPhone(jobs.slice(0, 25 * 28)),
  floor: { name: 'one without any', measure: () => monthOnSlowPhone([]) },
});
