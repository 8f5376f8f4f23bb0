import { clockAt, companyTime, type Entry, find, momentOf, now, sameId, save } from './entries.ts';
import type { SampleData } from './sample/index.ts';
import type { Fields } from './types.ts';

/** Where no count ends a series, the phone shows it up to this moment. */
const FAR_AWAY = 4_102_444_800;

const COUNTED = '0';
const DATED = '1';

/** How a job repeats, as the job editor's form tells it. The last day is one of the series. */
export function recurrenceOf(form: Fields): Fields {
  const { intervalType, intervalAmount, earlyCreateAmount, skip, endType, endNum } = form;
  const dayAfter = endType === DATED && companyTime(String(form.endDate), 1);
  return {
    intervalType,
    earlyCreateAmount,
    endType,
    skip: skip ?? {},
    intervalAmount: Number(intervalAmount) || 1,
    endAmount: endType === COUNTED ? Number(endNum) || 0 : FAR_AWAY,
    endDate: dayAfter ? dayAfter - 1 : undefined,
  };
}

/** Makes a job the first of a new series. */
export function startSeries(job: Entry, recurrence: Fields, data: SampleData): void {
  const { dueDate } = job;
  const series = { ...job, ...recurrence, startDate: dueDate, nextDate: dueDate, jobNumber: '' };
  job.maintenanceID = save(data.maintenance, 0, series).id;
  data.skips.push({ maintenanceID: Number(job.maintenanceID), skipDate: Number(dueDate) });
}

/** Makes one date of a series a job of its own. */
export function takeOut(series: Entry, date: number, changes: Fields, data: SampleData): void {
  const { startDate, nextDate, endDate, skip, ...job } = series;
  data.skips.push({ maintenanceID: series.id, skipDate: date });
  const made = save(data.jobs, 0, { ...job, ...changes, maintenanceID: series.id });
  Object.assign(made, { parentID: made.id, jobNumber: `J-${made.id}` });
}

/** Moves all dates of a series, one of them to `start`. */
function shiftSeries(series: Entry, seconds: number, start: number, data: SampleData): void {
  series.startDate = Number(series.startDate) + seconds;
  series.nextDate = Number(series.nextDate) + seconds;
  for (const skip of data.skips) {
    if (sameId(skip.maintenanceID, series.id)) skip.skipDate += seconds;
  }
  if (!Number(series.repeatType)) return;
  // It takes place on such a weekday of the month, as on the second Tuesday.
  const day = new Date(clockAt(start) * 1000);
  series.repeatType = Math.ceil(day.getUTCDate() / 7);
  series.repeatTypeDayOfWeek = (day.getUTCDay() + 6) % 7;
}

/** Moves the jobs that a series has made, from one date on, and the dates to come. */
export function moveRest(id: unknown, from: number, seconds: number, data: SampleData): void {
  for (const job of jobsOf(id, from, data)) {
    Object.assign(job, { dueDate: Number(job.dueDate) + seconds, dateModified: now() });
  }
  const series = find(data.maintenance, id);
  if (series) shiftSeries(series, seconds, from + seconds, data);
}

/** The jobs that a series has made, from one date on. */
export const jobsOf = (id: unknown, from: number, { jobs }: SampleData): Entry[] =>
  jobs.filter((job) => sameId(job.maintenanceID, id) && Number(job.dueDate) >= from);

/** Moves all dates of a series by as much as the one that is at `start` now. */
export function moveSeries(series: Entry, start: number, data: SampleData): void {
  const next = Number(series.nextDate);
  const distance = (date: number): number => Math.abs(date - next);
  let first = start;
  while (distance(before(first, series)) < distance(first)) first = before(first, series);
  shiftSeries(series, first - next, start, data);
}

const daysApart: Record<string, number> = { 0: 1, 1: 7, 2: 14 };
const monthsApart: Record<string, number> = { 3: 1, 4: 3, 5: 6, 6: 12, 7: 1, 8: 2 };

/** The date before this one in a series. */
function before(date: number, { intervalType, intervalAmount }: Entry): number {
  const day = new Date(clockAt(date) * 1000);
  const apart = (steps: Record<string, number>): number =>
    Number(intervalAmount) * (steps[String(intervalType)] ?? 0);
  day.setUTCMonth(day.getUTCMonth() - apart(monthsApart), day.getUTCDate() - apart(daysApart));
  return momentOf(day.getTime() / 1000);
}
