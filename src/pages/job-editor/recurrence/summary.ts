/** How a job repeats, in words and with its next dates. Days are the phone's own, from midnight. */

import { date } from '../../../core/dates';
import { readTime } from '../../../core/read-time';
import { attrEncode, nth } from '../../../core/text';
import { shownDate } from '../fetched-job';

export interface Recurrence {
  /** 00:00 of the first day. */
  start: number;
  /** What is chosen under "Interval": "Day", "Fortnight" and so on. */
  interval: string;
  frequency: string;
  /** "Mon", "Tue" and so on, in the order of the week. */
  skip: readonly string[];
  /** "0" after a number of jobs, "1" on a date, "2" never. */
  endType: string;
  endNum: string;
  endDate: number | false;
}

interface Step {
  amount: number;
  unit: string;
}

/** Intervals that are counted in another one. */
const multiples: Record<string, Step> = {
  'First of Month': { amount: 1, unit: 'Month' },
  Fortnight: { amount: 2, unit: 'Week' },
  'Bi-Monthly': { amount: 2, unit: 'Month' },
  Quarterly: { amount: 3, unit: 'Month' },
  'Half Year': { amount: 6, unit: 'Month' },
};

const EXAMPLES = 3;
const TRIES = 14;
const MOST_SKIPPED_AT_START = 10;
const MOST_SKIPPED_LATER = 6;

function stepOf({ interval, frequency }: Recurrence): Step {
  const typed = Math.trunc(Number(frequency));
  const times = typed > 0 ? typed : 1;
  const { amount, unit } = multiples[interval] ?? { amount: 1, unit: interval };
  return { amount: amount * times, unit };
}

/** A month that is too short runs over: a month after 31 January comes 3 March. */
const after = (day: number, { amount, unit }: Step): number =>
  readTime(`+${amount} ${unit}`, day) || day;

const isSkipped = (day: number, skip: readonly string[]): boolean => skip.includes(date('D', day));

function offSkippedDays(day: number, step: Step, skip: readonly string[], most: number): number {
  let free = day;
  for (let moved = 0; moved < most && isSkipped(free, skip); moved += 1) free = after(free, step);
  return free;
}

/** How the job repeats, and when it is next due. Both are markup. */
export function describeRecurrence(recurrence: Recurrence): { summary: string; next: string } {
  const { skip } = recurrence;
  const step = stepOf(recurrence);
  const start =
    step.unit === 'Day'
      ? offSkippedDays(recurrence.start, step, skip, MOST_SKIPPED_AT_START)
      : recurrence.start;
  const every = step.amount === 1 ? '' : `${step.amount}${nth(step.amount)}`;
  const skipping = skip.length > 0 ? `skipping every ${skip.join(', ')}` : '';
  const examples = exampleDays(recurrence, start, step).map(shownDate).join(', ');
  return {
    next: `Next job will be on: <strong>${shownDate(after(start, step))}</strong>`,
    summary: `Create a Job every <strong>${every} ${step.unit} ${skipping}</strong> <br />Starting from <strong>${shownDate(start)}</strong> ${ending(recurrence)}. <br /> E.G ${examples}`,
  };
}

function ending({ endType, endNum, endDate }: Recurrence): string {
  const count = endNum.trim();
  if (endType === '2') return '<br /><strong>Ongoing</strong>';
  if (endType === '1' && endDate) return `<br /> Ending on <strong>${shownDate(endDate)}</strong>`;
  if (endType !== '0' || count === '' || count === '0') return '';
  return count === '1'
    ? '<br /> Ending after <strong>1 job</strong>'
    : `<br />Ending after <strong>${attrEncode(count)} jobs</strong>`;
}

function exampleDays(recurrence: Recurrence, start: number, step: Step): number[] {
  const { skip, endType, endNum, endDate } = recurrence;
  const last = endType === '1' && endDate ? endDate : undefined;
  const count = endType === '0' ? Number(endNum) || EXAMPLES : EXAMPLES;
  const days: number[] = [];
  let day = start;
  for (let tries = 0; tries < TRIES && days.length < Math.min(count, EXAMPLES); tries += 1) {
    day = after(day, step);
    if (step.unit === 'Day' && last) day = offSkippedDays(day, step, skip, MOST_SKIPPED_LATER);
    const isLeftOut = last ? day > last : step.unit === 'Day' && isSkipped(day, skip);
    if (!isLeftOut) days.push(day);
  }
  return days;
}
