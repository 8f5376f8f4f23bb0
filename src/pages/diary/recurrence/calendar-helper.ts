import { date } from '../../../core/dates';
import { type Id, isSetId, sameId } from '../../../core/values';
import { calendarWindow } from '../frame';
import { type CalendarEvent, type CalendarWindow, passesMonthFilter } from '../protocol';
import { diary } from '../state';
import type { RecurringJob } from './recurring-job';
import { getWeekDaysOfMonth, occurrences, type Recurrence } from './steps';

let calendar: Partial<CalendarWindow> | null = null;

/** The users to whom a job was sent, where it was sent to several. An empty one may come as a list. */
export const dispatchList = (value: unknown): Record<string, Id> | undefined =>
  value && typeof value === 'object' && !Array.isArray(value) && Object.keys(value).length > 0
    ? (value as Record<string, Id>)
    : undefined;

/** What decides whether and how an occurrence of a recurring job is shown. */
export const calendarHelper = {
  /** The start of an occurrence, counted from `base`. */
  calcMaintUnitStartDate: (
    base: Id,
    intervalType: Id,
    index: number,
    intervalAmount: Id,
    record: Recurrence,
  ): number => occurrences(Number(base), intervalType, intervalAmount, record)(index),

  getWeekDaysOfMonth,

  /** Everybody who has been given the job. */
  maintenanceAllAssigned({ massDispatchList, assignedTo }: RecurringJob): Id[] {
    const users = Object.entries(dispatchList(massDispatchList) ?? {})
      .filter(([key, user]) => key !== 'groups' && Number(user) !== 0)
      .map(([, user]) => user);
    return isSetId(assignedTo) && !users.includes(assignedTo) ? [...users, assignedTo] : users;
  },

  /** Whether the user filter lets somebody's job through. The calendar in its frame decides. */
  passesMonthFilter(assignedTo: Id, users: readonly Id[]): boolean {
    calendar ??= calendarWindow();
    const decide = calendar?.passesMonthFilter ?? passesMonthFilter;
    return decide(diary.userFilterSelected, assignedTo, users);
  },

  /** Every opening of the diary brings a new calendar. */
  clear(): void {
    calendar = null;
  },

  isRecurrenceSkipped: (maintenanceID: Id, start: number): boolean =>
    diary.maintenanceSkips.some(
      (skip) => Number(skip.skipDate) === start && sameId(skip.maintenanceID, maintenanceID),
    ),

  /** The occurrence as the calendar shows it; null when it falls on a skipped weekday or is over. */
  generateRecurringScheduleEndAmount(
    record: RecurringJob,
    index: number,
    users: Id[],
    start: number = calendarHelper.calcMaintUnitStartDate(
      record.nextDate,
      record.intervalType,
      index,
      record.intervalAmount,
      record,
    ),
  ): CalendarEvent | null {
    const { id, skip, nextDate, duration } = record;
    const skipsDay = typeof skip === 'object' && skip && date('D', start) in skip;
    if (skipsDay || start < Number(nextDate)) return null;
    return {
      id: `maintid${id}i${index}`,
      eventType: 'maintenance',
      maintid: id,
      ...timesOf(start, duration),
      title: titleOf(record),
      resourceIds: users,
    };
  },
};

export const timesOf = (start: number, duration: Id): Pick<CalendarEvent, 'start' | 'end'> => ({
  start: new Date(start * 1000),
  end: new Date((start + (Number.parseInt(String(duration), 10) || 0)) * 1000),
});

export const titleOf = ({
  title,
  billingName,
  location,
}: Partial<Record<'title' | 'billingName' | 'location', unknown>>): string =>
  [title, billingName, location].filter(Boolean).join('\n');
