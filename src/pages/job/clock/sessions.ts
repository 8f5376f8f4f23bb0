import { log_error } from '../../../api/base/log-error';
import { transactionError } from '../../../api/db/error-report';
import { time } from '../../../api/db/job/time';
import { geo, type Point } from '../../../api/network/geo';
import { clockSetBy, steadyTime } from '../../../core/steady-clock';
import type { Id } from '../../../core/values';
import { type Session, visit } from '../visit';
import { keepClock } from './kept-clock';

/** Where the worker is by now. What goes on meanwhile goes on. */
export const ROUTE_UPDATE = 'Route update.';

/** Records what the worker has done since the session before, until now. */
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
  const session = { type, startTime: startTime + setBy, endTime: now + setBy, note };
  visit.driveSession.push(session);
  storeSession(visit.jobID, session, [extraValue1, extraValue2], [start, current]);
  if (note !== ROUTE_UPDATE) visit.startOnRouteTime = now;
  keepClock();
}

/** Keeps a session of any job for the office. */
export function storeSession(
  jobID: Id,
  { type, startTime, endTime, note }: Session,
  extraValues: [Id, Id],
  [start, current]: [Point | null, Point | null] = [null, null],
): void {
  const stored = time.add.promise(
    jobID,
    startTime,
    endTime,
    type,
    note,
    ...extraValues,
    start?.lat ?? '',
    start?.lng ?? '',
    current?.lat ?? '',
    current?.lng ?? '',
  );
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

/** When the session that runs began; now when none does. */
const segmentStart = (): number => visit.startOnRouteTime || steadyTime();

/** The seconds of the session that runs now. */
export const runningSince = (): number => steadyTime() - segmentStart();

/** The seconds of all sessions of a type, and of the one that runs. */
export function calculate(type: string): number {
  const ended = visit.driveSession.filter((session) => session.type === type);
  const sum = ended.reduce((total, { startTime, endTime }) => total + endTime - startTime, 0);
  return sum + runningSince();
}
