/** When a recurring job takes place. Days and months are counted on the phone's own clock. */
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
  const date = new Date(time * 1000);
  const [year, month, day] = [date.getFullYear(), date.getMonth(), date.getDate()];
  const clock = [date.getHours(), date.getMinutes(), date.getSeconds()] as const;
  if ('days' in step) return unix(new Date(year, month, day + steps * step.days, ...clock));
  const target = month + steps * step.months;
  return unix(new Date(year, target, Math.min(day, daysIn(year, target)), ...clock));
}

const unix = (date: Date): number => Math.floor(date.getTime() / 1000);

const daysIn = (year: number, month: number): number => new Date(year, month + 1, 0).getDate();

/** A record of weekdays, "Mon" to "Sun", which may come as text. */
const skippedDays = (skip: unknown): string[] => Object.keys(recordIn(skip));

/** Counts days and not times: one that the clocks have left out on a day is there again on the next. */
function daysBetweenSkipped(
  base: number,
  amount: number,
  skipped: readonly string[],
): (index: number) => number {
  const weekday = new Date(base * 1000).getDay();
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
 * The days of a month that fall on a weekday, 1 for Monday to 7 for Sunday, each as long after its
 * midnight as the given time is after its own.
 */
export function getWeekDaysOfMonth(milliseconds: number, weekday: number): number[] {
  const time = new Date(milliseconds);
  const [year, month] = [time.getFullYear(), time.getMonth()];
  const midnight = (day: number): number => unix(new Date(year, month, day));
  const sinceMidnight = unix(time) - midnight(time.getDate());
  const first = 1 + ((weekday - new Date(year, month, 1).getDay() + 7) % 7);
  const days: number[] = [];
  for (let day = first; day <= daysIn(year, month); day += 7) {
    days.push(midnight(day) + sinceMidnight);
  }
  return days;
}
