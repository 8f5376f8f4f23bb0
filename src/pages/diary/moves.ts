/** What people do to events in the calendar: move them, make them longer, add new ones. */
import { syncJobs } from '../../api/job/refresh';
import { errorAlert } from '../../api/network/catalogue/notices';
import { schedulerCommands } from '../../api/network/catalogue/scheduler';
import { errors } from '../../api/network/errors';
import type { Failure } from '../../api/network/gateway';
import { wallClock } from '../../core/company-clock';
import { dateFormatTokens, timeFormatTokens, zoneDate } from '../../core/dates';
import type { Id } from '../../core/values';
import { closePopup, openActionSheet, pageToShow } from '../../page-kit';
import { dialogs } from '../../platform/dialogs';
import { currentSession } from '../../records/session';
import { timesAsked } from './event-sources';
import { calendarWindow, refetchEvents } from './frame';
import type { CalendarEvent, Diary } from './protocol';
import { mayEdit, mayEditAny } from './rights';

const DAY = 86_400;
const MINUTE = 60;

const REFUSED =
  'Unable to create jobs as you do not have the required privledges. Please update your privledges on the user page in the web-portal.';

export const POPUP = 'popupCalendarJobDetails';

const refuse = (): void => void dialogs.alert(REFUSED, 'Job');

export const moves = {
  dropJob: (event, moved, undo) => moves.resizeJob(event, moved, undo, false),

  resizeJob(event, moved, undo, isResize = false) {
    if (!mayEdit(event.eventType, event.assignedTo)) {
      undo();
      refuse();
      return;
    }
    const times = timesOf(event);
    if (event.eventType === 'job' && !event.isMaintenance) {
      void moveJob(event.jobid as Id, times, undo);
      return;
    }
    undo();
    const choices = event.eventType === 'job' ? choicesOfJob : choicesOfOccurrence;
    const offered = choices(event, times, { moved, isResize }).map(({ text, command }) => ({
      text,
      onTap: () => void send(command).then((failure) => failure ?? refetchEvents()),
    }));
    openActionSheet([...offered, { text: 'Cancel', danger: true }], 'Move Recurring Job');
  },
} satisfies Partial<Diary['network']>;

interface Times {
  dueDate: number;
  duration: number;
}

/** To the minute. How long a job takes is what the clocks show, also in a night in which they change. */
function timesOf({ start, end }: CalendarEvent): Times {
  const dueDate = minuteOf(start);
  const duration = end ? wallClock(minuteOf(end)) - wallClock(dueDate) : DAY;
  return { dueDate, duration };
}

const minuteOf = (time: Date): number =>
  Math.floor(new Date(time).getTime() / 1000 / MINUTE) * MINUTE;

interface Move {
  moved: number;
  isResize: boolean;
}

interface MoveChoice {
  text: string;
  command(): Promise<unknown>;
}

const updateJob = (id: Id, kind: CalendarEvent['eventType'], payload: object): Promise<unknown> =>
  schedulerCommands.updateJob.promise(id, kind, { ...payload });

/** By job, what takes back the moves that the server may lack, the last one first. */
const unconfirmed = new Map<Id, (() => void)[]>();

/** The job stands where people have put it, unless the server says no or can't be asked what it has. */
async function moveJob(id: Id, times: Times, undo: () => void): Promise<void> {
  const before = timesAsked();
  const undos = unconfirmed.get(id) ?? [];
  unconfirmed.set(id, undos);
  undos.unshift(undo);
  const failure = await send(() => updateJob(id, 'job', times));
  if (!failure) {
    undos.splice(undos.indexOf(undo));
    // Whoever has looked at another week meanwhile may have got it back at its old place.
    if (timesAsked() !== before) refetchEvents();
    return;
  }
  // People have moved it on: what becomes of that decides.
  if (undos[0] !== undo) return;
  const lost = undos.splice(0);
  if (failure.type !== errors.POST) for (const takeBack of lost) takeBack();
}

/** A job that was made from a recurring one. */
const choicesOfJob = (
  { jobid, maintenanceID }: CalendarEvent,
  times: Times,
  { moved, isResize }: Move,
): MoveChoice[] => [
  { text: 'This Event Only', command: () => updateJob(jobid as Id, 'job', times) },
  {
    text: 'Move This and All Following Events',
    command: () =>
      schedulerCommands.updateDispatchedRecurring.promise(
        maintenanceID as Id,
        isResize ? times.dueDate : times.dueDate - moved,
        // All keep their time of day, on whichever side of a change of the clocks they are.
        isResize ? times.duration : wallClock(times.dueDate) - wallClock(times.dueDate - moved),
        isResize,
      ),
  },
];

/** An occurrence that is no job yet. `event` has its former times again. */
function choicesOfOccurrence(event: CalendarEvent, { dueDate, duration }: Times): MoveChoice[] {
  const id = event.maintid as Id;
  const formerStart = Math.floor(new Date(event.start).getTime() / 1000);
  return [
    {
      text: 'This Event Only',
      command: () =>
        schedulerCommands.createJobFromMaintenance.promise(id, formerStart, dueDate, duration),
    },
    {
      text: 'Move All',
      command: () => updateJob(id, 'maintenance', { startDate: dueDate, duration }),
    },
  ];
}

let lastSent: Promise<unknown> = Promise.resolve();

/**
 * Sends changes in the order in which people made them, so that the last one holds. Tells people of a
 * failure, and the caller: the calendar then shows what the server has.
 */
async function send(command: () => Promise<unknown>): Promise<Failure | undefined> {
  const { signal } = currentSession();
  const sending = lastSent.then(() => {
    signal.throwIfAborted();
    return command();
  });
  lastSent = sending.catch(() => {});
  try {
    await sending;
    // The next job may be in a basement, and an occurrence of a series has just become a job.
    syncJobs().catch(() => {});
    return undefined;
  } catch (failure) {
    if (!signal.aborted) {
      errorAlert(failure);
      refetchEvents();
    }
    // A broken line comes without one.
    return (failure ?? {}) as Failure;
  }
}

/** A new job for the time that people have picked. */
export async function onCreateJob(start: Date, duration: number): Promise<void> {
  if (!mayEditAny()) {
    refuse();
    return;
  }
  const instant = minuteOf(start);
  const dueDate = zoneDate(dateFormatTokens(), instant);
  const dueTime = zoneDate(timeFormatTokens(), instant);
  const editor = await pageToShow('jobnewPage').catch(() => undefined);
  await editor?.openModal(0, { dueDate, dueTime, duration }, 'job', onSaveJobFromModal);
}

/** The job editor has saved a job. */
export function onSaveJobFromModal(jobID: Id, job: unknown): void {
  closePopup(POPUP);
  calendarWindow()?.addNewJobEvent?.(jobID, job);
}
