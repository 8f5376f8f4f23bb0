import { log_error } from '../base/log-error';
import type { ServerRecord } from '../db/rows/server-records';
import { type Listener, state } from '../sync-state/sync-state';
import { type EventCode, eventTypes } from './event-types';

/** A record that is being brought, and its place in the list, counted from 1. */
export interface Progress {
  position: number;
  count: number;
  record: ServerRecord;
}

const starts: readonly string[] = [
  eventTypes.FORM_DOWNLOAD_START,
  eventTypes.JOB_DOWNLOAD_START,
  eventTypes.RESOURCE_DOWNLOAD_START,
  eventTypes.TABLE_DOWNLOAD_START,
];
const ends: readonly string[] = [eventTypes.FINISHED, eventTypes.CANCELLED, eventTypes.TIMEOUT];

const progress: Readonly<Record<string, (told: Progress) => unknown[]>> = {
  [eventTypes.FORM_DOWNLOAD_PROGRESS]: ({ position, count, record }) => [
    'Form',
    position,
    count,
    record.title,
    record,
  ],
  [eventTypes.JOB_DOWNLOAD_PROGRESS]: ({ position, count, record }) => [
    'Jobs',
    position,
    count,
    record.title,
    record,
  ],
  // The file itself follows later: 0 of 1 have come.
  [eventTypes.RESOURCE_DOWNLOAD_PROGRESS]: ({ position, count, record }) => [
    'Resources',
    position,
    count,
    0,
    1,
    record.file,
    record,
  ],
};

/** What the listeners of a code are called with; nothing for a code that nobody hears of. */
function argumentsFor(code: string, data: unknown): unknown[] | undefined {
  if (starts.includes(code)) return [code, code, data];
  if (ends.includes(code)) return [data];
  return progress[code]?.(data as Progress);
}

/** A listener that throws keeps those after it from hearing of the event; the run goes on. */
export function tell(code: EventCode, data: object): void {
  const told = argumentsFor(code, data);
  if (!told) return;
  try {
    for (const listener of state.events[code] ?? []) listener(...told);
  } catch (error) {
    log_error(error);
  }
}

export function attachListener(code: string, listener: Listener): void {
  state.events[code] = [...(state.events[code] ?? []), listener];
}

/** Every run ends with this, so screens attach their listeners anew before the next one. */
export function clean(): void {
  state.inSync = false;
  state.events = {};
}
