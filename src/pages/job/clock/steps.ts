/**
 * The clock of a job. Each step leads from one activity to the next, and what the worker did until
 * then becomes a time entry. It has no screen: buttons, timer and trail listen.
 */
import { steadyTime } from '../../../core/steady-clock';
import { type Activity, visit } from '../visit';
import { forgetClock } from './kept-clock';
import { addSession } from './time-entries';

interface Step {
  from: Activity;
  to: Activity;
  type: string;
  /** Unless the worker gives a reason. */
  note: string;
  /** The time before the step is recorded by no entry. */
  beginsAnew?: true;
}

const steps = {
  startDrive: { from: 'nothing', to: 'drive', type: 'job', note: 'On route.', beginsAnew: true },
  pauseDrive: { from: 'drive', to: 'driveBreak', type: 'pause', note: 'Pause starts' },
  resumeDrive: { from: 'driveBreak', to: 'drive', type: 'pause', note: 'Job Resumed' },
  arrive: { from: 'drive', to: 'nothing', type: 'drive', note: 'Arrived.' },
  cancelDrive: { from: 'drive', to: 'nothing', type: 'cancel', note: 'Cancelled' },
  startWork: { from: 'nothing', to: 'work', type: 'job', note: 'Started' },
  pauseWork: {
    from: 'work',
    to: 'workBreak',
    type: 'pause',
    note: 'Pause starts',
    beginsAnew: true,
  },
  resumeWork: { from: 'workBreak', to: 'work', type: 'pause', note: 'Resumed.' },
  endWork: { from: 'work', to: 'nothing', type: 'job', note: 'Session ended.' },
} satisfies Record<string, Step>;

export type StepName = keyof typeof steps;

const listeners = new Set<(step: StepName) => void>();

/** Calls the listener after each step, in the order in which they came. */
export const onStep = (listener: (step: StepName) => void): unknown => listeners.add(listener);

/** Answers whether the step was due: a second tap on a button takes none. */
export function takeStep(name: StepName, reason = ''): boolean {
  const { from, to, type, note, beginsAnew }: Step = steps[name];
  if (visit.activity !== from) return false;
  if (beginsAnew) visit.startOnRouteTime = steadyTime();
  visit.activity = to;
  addSession(type, reason || note);
  if (to === 'nothing') forgetClock();
  for (const listener of listeners) listener(name);
  return true;
}
