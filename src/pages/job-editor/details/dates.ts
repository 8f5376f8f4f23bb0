import type { Instant } from '../../../core/dates';
import { readTime } from '../../../core/read-time';
import { unixTime } from '../../../core/unix-time';
import { loadedPage } from '../../../page-kit';
import { control, editor, put } from '../editor';
import { shownDate, shownTime } from '../fetched-job';

const HOUR = 3600;

type Moment = 'due' | 'endDue' | 'delivery' | 'start';

export const putMoment = (name: Moment, instant: Instant): void =>
  put({ [`${name}Date`]: shownDate(instant), [`${name}Time`]: shownTime(instant) });

/** What stands in the fields, in unix seconds; false when they name no moment. */
export function readMoment(name: Moment): number | false {
  const day = control(`${name}Date`).value;
  return day !== '' && readTime(`${day} ${control(`${name}Time`).value}`);
}

/** A job begins now, or at this time on the day that the diary shows, and takes an hour. */
export function startDates(): void {
  const now = unixTime();
  const shownDay = editor.backpage === 'calendar' && loadedPage('diarydashboardPage')?.date;
  const start = (shownDay && readTime(`${shownDay} ${shownTime(now)}`)) || now;
  for (const name of ['due', 'delivery', 'start'] as const) putMoment(name, start);
  // As the fields will be read: when the clocks go back, they show the same time twice.
  putMoment('endDue', (readMoment('due') || start) + HOUR);
}
