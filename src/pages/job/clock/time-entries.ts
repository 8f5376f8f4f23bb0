import { log_error } from '../../../api/base/log-error';
import { transactionError } from '../../../api/db/error-report';
import { addTimeEntry, time } from '../../../api/db/job/time';
import { geo, type Point } from '../../../api/network/geo';
import { clockSetBy, steadyTime } from '../../../core/steady-clock';
import type { Id } from '../../../core/values';
import { currentSession, type Session } from '../../../records/session';
import { type TimeEntry, visit } from '../visit';
import { keepClock } from './kept-clock';

/** The note of an entry that tells where the worker is by now. What they are doing goes on. */
export const ROUTE_UPDATE = 'Route update.';

/** Records what the worker has done since the entry before, until now. */
export function addSession(
  type: string,
  note: string,
  extraValue1: Id = '',
  extraValue2: Id = '',
): void {
  const startTime = segmentStart();
  const { startLatLng, currentLatLng } = visit;
  addSessionEx(type, startTime, startLatLng, currentLatLng, note, extraValue1, extraValue2);
}

/** The same from a given `steadyTime` on, and for given positions. Without any it is where the worker is found next. */
export function addSessionEx(
  type: string,
  startTime: number,
  start: Point | null,
  current: Point | null,
  note: string,
  extraValue1: Id = '',
  extraValue2: Id = '',
): void {
  const now = steadyTime();
  // The office reads both ends on the clock as it is set now.
  const setBy = clockSetBy();
  const entry = { type, startTime: startTime + setBy, endTime: now + setBy, note };
  visit.driveSession.push(entry);
  const details = { start, current, extraValue1, extraValue2 };
  storeTimeEntry(currentSession(), visit.jobID, entry, details);
  if (note !== ROUTE_UPDATE) visit.startOnRouteTime = now;
  keepClock();
}

interface Details {
  /** The first position of the visit and the latest. */
  start?: Point | null;
  current?: Point | null;
  /** The form and its submission, where the entry is about one. */
  extraValue1: Id;
  extraValue2: Id;
}

/** Keeps an entry for any job until the office has it. */
export function storeTimeEntry(
  session: Session,
  jobID: Id,
  { type, startTime, endTime, note }: TimeEntry,
  { start, current, extraValue1, extraValue2 }: Details,
): void {
  const stored = addTimeEntry(session, jobID, {
    startTime,
    endTime,
    type,
    note,
    extraValue1,
    extraValue2,
    startLat: start?.lat ?? '',
    startLng: start?.lng ?? '',
    endLat: current?.lat ?? '',
    endLng: current?.lng ?? '',
  });
  const located = start ? stored : stored.then(fillPositions);
  // A driver is not to be told of the same trouble every half minute.
  located.catch(note === ROUTE_UPDATE ? log_error : transactionError);
}

async function fillPositions(id: number): Promise<void> {
  const point = await geo.getCoords.promise().catch(() => undefined);
  if (!point) return;
  const { lat, lng } = point;
  await time.update(id, { startLat: lat, startLng: lng, endLat: lat, endLng: lng });
}

/** When what the worker does now began; now when nothing is timed. */
const segmentStart = (): number => visit.startOnRouteTime || steadyTime();

/** How many seconds the worker has been doing what they do now. */
export const runningSince = (): number => steadyTime() - segmentStart();

/** The seconds of all entries of a type, and of what the worker does now. */
export function calculate(type: string): number {
  const ended = visit.driveSession.filter((entry) => entry.type === type);
  const sum = ended.reduce((total, { startTime, endTime }) => total + endTime - startTime, 0);
  return sum + runningSince();
}
