import { visit } from './visit';

/** Leaves the job for where it was opened. */
export function exit(): void {
  visit.stopGeoCoords = true;
  if (visit.from === 'calendar') void window.calendarPage?.open();
  else void window.joblistPage?.open();
}
