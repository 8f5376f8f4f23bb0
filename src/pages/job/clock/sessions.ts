import { time } from '../../../api/db/job/time';
import type { Point } from '../../../api/network/geo';
import { unixTime } from '../../../core/unix-time';
import type { Id } from '../../../core/values';
import { visit } from '../visit';

/** Records what the worker has done since the session before, until now. */
export function addSession(
  type: string,
  note: string,
  extraValue1: Id = '',
  extraValue2: Id = '',
): void {
  const startTime = visit.startOnRouteTime || unixTime();
  const { startLatLng, currentLatLng } = visit;
  addSessionEx(type, startTime, startLatLng, currentLatLng, note, extraValue1, extraValue2);
}

/** The same from a given time on, and for given positions. */
export function addSessionEx(
  type: string,
  startTime: number,
  start: Point | null,
  current: Point | null,
  note: string,
  extraValue1: Id = '',
  extraValue2: Id = '',
): void {
  const endTime = unixTime();
  visit.driveSession.push({ type, startTime, endTime, note });
  const positions = [start?.lat, start?.lng, current?.lat, current?.lng].map((part) => part ?? '');
  const [startLat = '', startLng = '', endLat = '', endLng = ''] = positions;
  time.add.query(
    ...([visit.jobID, startTime, endTime, type, note, extraValue1, extraValue2] as const),
    ...([startLat, startLng, endLat, endLng] as const),
  );
  visit.startOnRouteTime = endTime;
}
