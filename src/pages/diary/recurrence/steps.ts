/** When a recurring job takes place. Days and months are counted on the company's clock. */
import { daysLater, instantOf, wallClock } from '../../../core/company-clock';
import { recordIn } from '../../../core/values';
import type { RecurringJob } from './recurring-job';

type Step = { days: number } | { months: number };

/** By the number under which the job editor keeps an interval. */
const intervals: Record<string, Step> = {
  0: { days: 1 },
  1: { days: 7 },
  2: { days: 14 },
  3: { months: 1 },
  4: { months: 3 },
  5: { months: 6 },
  6: { months: 12 },
  7: { months: 1 },
  8: { months: 2 },
};

const DAILY = '0';
const MOST_SKIPPED = 6;
const LAST_OF_MONTH = 5;
const weekdays = ['Sun', 'Mon', 'Tue', 'Wed', 'Thu', 'Fri', 'Sat'];

export type Recurrence = Pick<RecurringJob, 'skip' | 'repeatType' | 'repeatTypeDayOfWeek'>;

/**
 * Gives the start of each occurrence, counted from `base`. Ask for one after the other: on skipped
 * weekdays each depends on the one before.
 */
export function occurrences(
  base: number,
  intervalType: unknown,
  intervalAmount: unknown,
  record: Recurrence,
): (index: number) => number {
  const amount = Number(intervalAmount) || 0;
  const skipped = String(intervalType) === DAILY ? skippedDays(record.skip) : [];
  const step = intervals[String(intervalType)] ?? { days: 0 };
  // Counted from the base: what the 31st has lost in a short month is there again in the next.
  const starts =
    skipped.length > 0
      ? daysBetweenSkipped(base, amount, skipped)
      : (index: number) => later(base, step, index * amount);
  return (index) => onWeekdayOfMonth(starts(index), record);
}

/** The same time of day so many steps later. A month that is too short ends with its last day. */
function later(time: number, step: Step, steps: number): number {
  if (steps === 0) return time;
  if ('days' in step) return daysLater(time, steps * step.days);
  const date = shownAt(time);
  const [year, month, day] = [date.getUTCFullYear(), date.getUTCMonth(), date.getUTCDate()];
  const target = month + steps * step.months;
  date.setUTCMonth(target, Math.min(day, daysIn(year, target)));
  return instantOf(date.getTime() / 1000);
}

/** What the clock shows, carried as if it were UTC. */
const shownAt = (time: number): Date => new Date(wallClock(time) * 1000);

const daysIn = (year: number, month: number): number =>
  new Date(Date.UTC(year, month + 1, 0)).getUTCDate();

/** A record of weekdays, "Mon" to "Sun", which may come as text. */
const skippedDays = (skip: unknown): string[] => Object.keys(recordIn(skip));

/** Counts days and not times: one that the clocks have left out on a day is there again on the next. */
function daysBetweenSkipped(
  base: number,
  amount: number,
  skipped: readonly string[],
): (index: number) => number {
  const weekday = shownAt(base).getUTCDay();
  const isSkipped = (days: number): boolean =>
    skipped.includes(weekdays[(weekday + days) % 7] ?? '');
  const offSkipped = (days: number): number => {
    let free = days;
    while (free < days + MOST_SKIPPED && isSkipped(free)) free += 1;
    return free;
  };
  const first = { index: 0, days: offSkipped(0) };
  let reached = first;
  return (wanted) => {
    let { index, days } = wanted < reached.index ? first : reached;
    for (; index < wanted; index += 1) days = offSkipped(days + amount);
    reached = { index, days };
    return later(base, { days: 1 }, days);
  };
}

/** Moves a job that repeats on the second Tuesday, or the last Sunday, to that day of its month. */
function onWeekdayOfMonth(time: number, { repeatType, repeatTypeDayOfWeek }: Recurrence): number {
  const place = Number(repeatType);
  if (![1, 2, 3, 4, LAST_OF_MONTH].includes(place)) return time;
  const days = getWeekDaysOfMonth(time * 1000, Number(repeatTypeDayOfWeek) + 1);
  return (place === LAST_OF_MONTH ? days.at(-1) : days[place - 1]) ?? time;
}

/**
 * The days of a month that fall on a weekday, 1 for Monday to 7 for Sunday, each at the time of day of
 * the given time.
 */
export function getWeekDaysOfMonth(milliseconds: number, weekday: number): number[] {
  const time = milliseconds / 1000;
  const date = shownAt(time);
  const today = date.getUTCDate();
  const first = 1 + ((today - 1 + weekday - date.getUTCDay() + 7) % 7);
  const days: number[] = [];
  for (let day = first; day <= daysIn(date.getUTCFullYear(), date.getUTCMonth()); day += 7) {
    days.push(daysLater(time, day - today));
  }
  return days;
}
