import { isOn } from '../../core/values';
import { myNS } from '../../namespace';
import type { JobRow } from './rows';

/** A part of the jobs, by its button. `taxi` is the queue. */
export type View = 'all' | 'day' | 'week' | 'taxi';

export const viewNames: Readonly<Record<View, string>> = {
  all: 'All',
  day: 'Day',
  week: 'Week',
  taxi: 'Queue',
};

const WEEK = 604_800;

/** Whether a job is due or goes on between two moments, both included. */
export function jobWithinTimeRange(
  { dueDate, duration }: { dueDate?: number | string; duration?: number | string },
  rangeStart: number,
  rangeEnd: number,
): boolean {
  const due = Number(dueDate);
  if (!due || !rangeStart || !rangeEnd) return false;
  const length = Math.max(0, Number.parseInt(String(duration), 10) || 0);
  return due <= rangeEnd && due + length >= rangeStart;
}

/** The day is that of the phone's own clock; a week is this day and the seven after it. */
export function jobsOf(view: View): (job: JobRow) => boolean {
  if (view === 'taxi') return ({ taxi }) => taxi;
  const withQueue = isOn(myNS.settings.showTaxiInAll);
  if (view === 'all') return ({ taxi }) => withQueue || !taxi;

  const start = new Date().setHours(0, 0, 0, 0) / 1000;
  const dayEnd = Math.floor(new Date().setHours(23, 59, 59, 0) / 1000);
  const end = view === 'day' ? dayEnd : dayEnd + WEEK;
  return (job) => (withQueue || !job.taxi) && jobWithinTimeRange(job, start, end);
}

export function countViews(jobs: readonly JobRow[]): Record<View, number> {
  const count = (view: View): number => jobs.filter(jobsOf(view)).length;
  return { all: count('all'), day: count('day'), week: count('week'), taxi: count('taxi') };
}
