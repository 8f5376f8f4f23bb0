import { type Id, isSetId } from '../../../core/values';
import type { CalendarEvent } from '../protocol';
import { calendarHelper } from './calendar-helper';
import type { RecurringJob } from './recurring-job';
import { occurrences } from './steps';

/** Nobody waits for a job that has repeated for too long, or that never moves on. */
const RECURRING_JOB_END_DATE_PAST_RECURRING_LIMIT = 10_000;

/** The occurrences of a recurring job between two moments that the diary shows. `key` is its id. */
export function expand(key: Id, record: RecurringJob, from: number, to: number): CalendarEvent[] {
  const duration = Number(record.duration) || 0;
  const isCounted = Number(record.endType) === 0;
  const endAmount = Number(record.endAmount) || 0;
  if (!isCounted && !(endAmount > from + duration && Number(record.startDate) < to)) return [];

  const base = Number(isCounted ? record.nextDate : record.startDate);
  const last =
    !isCounted && isSetId(record.endDate) ? Number(record.endDate) : Number.POSITIVE_INFINITY;
  const count = Math.min(
    isCounted && endAmount > 0 ? endAmount : Number.POSITIVE_INFINITY,
    RECURRING_JOB_END_DATE_PAST_RECURRING_LIMIT,
  );
  const startOf = occurrences(base, record.intervalType, record.intervalAmount, record);
  const assigned = calendarHelper.maintenanceAllAssigned(record);
  const users = assigned.includes(record.assignedTo) ? assigned : [...assigned, record.assignedTo];
  if (!calendarHelper.passesMonthFilter(record.assignedTo, assigned)) return [];

  const events: CalendarEvent[] = [];
  let before = Number.NaN;
  for (let index = 0; index < count; index += 1) {
    if (index === RECURRING_JOB_END_DATE_PAST_RECURRING_LIMIT - 1) {
      console.warn('Warning: RECURRING_JOB_END_DATE_PAST_RECURRING_LIMIT is too high');
    }
    const start = startOf(index);
    // A start that can't be worked out is no number, and ends the search too.
    if (!(start < to && start <= last)) break;
    // A job that doesn't move on, or comes to the same day of a month again, is shown once.
    if (start + duration <= from || start === before) continue;
    before = start;
    const event = calendarHelper.generateRecurringScheduleEndAmount(record, index, users, start);
    if (event && !calendarHelper.isRecurrenceSkipped(key, start)) events.push(event);
  }
  return events;
}
