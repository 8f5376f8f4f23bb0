/** The jobs and the recurring jobs of a period, as the calendar shows them. */

import { COMPLETED } from '../../api/db/job/job-row';
import type { Row } from '../../api/network/catalogue/command';
import { diaryAlert } from '../../api/network/catalogue/notices';
import { schedulerCommands } from '../../api/network/catalogue/scheduler';
import { NO_CONNECTION } from '../../api/network/errors';
import type { Failure } from '../../api/network/gateway';
import { daysLater } from '../../core/company-clock';
import { type Id, isOn, isSetId } from '../../core/values';
import { quillavenState } from '../../namespace';
import { GLOBAL_TOAST } from '../../page-kit';
import { calendarWindow } from './frame';
import type { CalendarEvent, Diary } from './protocol';
import { timesOf, titleOf } from './recurrence/calendar-helper';
import { expand } from './recurrence/expand';
import type { RecurringJob } from './recurrence/recurring-job';
import { diary } from './state';
import { allowedFilter } from './user-filter';

/** A job may have begun so many days before the period and still go on in it. */
const LONGEST_JOB = 28;

const unixText = (date: Date, days: number): string =>
  String(Math.trunc(daysLater(Math.trunc(date.valueOf() / 1000), days)));

/** Gives a question for the reply: whether the calendar that asked is still there. */
function sameCalendar(): () => boolean {
  const asked = calendarWindow();
  return () => calendarWindow() === asked;
}

/** A lost line is nothing to stop the worker for. Off line everybody knows. */
function tellNoEvents(failure?: Failure): void {
  if (isOn(quillavenState.offlineMode)) return;
  if (failure?.msg) diaryAlert(failure);
  else GLOBAL_TOAST.show(NO_CONNECTION);
}

let asked = 0;

/** How often the calendar has asked for its jobs. */
export const timesAsked = (): number => asked;

export const eventSources = {
  async loadJobs(start, end, _from, _to, answer) {
    asked += 1;
    const isWanted = sameCalendar();
    const [from, to] = [unixText(start, -LONGEST_JOB), unixText(end, 1)];
    const reply = await schedulerCommands.getJobs
      .promise(allowedFilter(), from, to)
      .catch(tellNoEvents);
    if (reply && isWanted()) answer(Object.values(reply.jobs ?? {}).map(jobEvent));
  },

  async loadMaintenanceJobs(_calendar, start, end, from, to, answer) {
    const isWanted = sameCalendar();
    const asked = schedulerCommands.getMaintenanceJobs.promise(
      allowedFilter(),
      unixText(start, -1),
      unixText(end, 1),
    );
    const reply = await asked.catch(tellNoEvents);
    if (!reply || !isWanted()) return;
    diary.maintenanceSkips = Object.values(reply.skips ?? {});
    const records = Object.entries(reply.jobs ?? {}) as unknown as [Id, RecurringJob][];
    answer(records.flatMap(([id, record]) => expand(id, record, Number(from), Number(to))));
  },
} satisfies Partial<Diary['network']>;

function jobEvent(job: Row): CalendarEvent {
  const { id, assignedTo, maintenanceID, status, dueDate, duration } = job as Record<string, Id>;
  return {
    id: id as Id,
    eventType: 'job',
    jobid: id,
    assignedTo,
    isMaintenance: isSetId(maintenanceID),
    maintenanceID,
    ...timesOf(Number.parseInt(String(dueDate), 10), duration as Id),
    title: titleOf(job),
    color: Number(status) === COMPLETED ? '#cccccc' : 'yellow',
    textColor: 'black',
  };
}
