import { geo, type Point } from '../../../api/network/geo';
import { isOn } from '../../../core/values';
import { quillavenState } from '../../../namespace';
import { currentSession } from '../../../records/session';
import { moveWorker } from '../map/job-map';
import { visit } from '../visit';
import { onStep } from './steps';
import { addSession, ROUTE_UPDATE } from './time-entries';

/** So long the trail rests between one position and the next. */
const REST = 5_000;
/** The office gets to know one position out of so many. */
const TOLD = 5;

/** The session of the worker whom the trail follows. There is one trail at a time. */
let followed: AbortSignal | undefined;

/** Follows the worker until `stopGeoCoords` is set. */
export function followWorker(): void {
  visit.stopGeoCoords = false;
  geoCoords();
}

/** Begins the trail, unless one goes on. */
export function geoCoords(): void {
  const { signal } = currentSession();
  if (followed === signal) return;
  followed = signal;
  void look(signal);
}

async function look(signal: AbortSignal): Promise<void> {
  const isOver = (): boolean => signal.aborted || visit.stopGeoCoords || geo.isSwitchedOff();
  const point = isOver() ? undefined : await geo.getCoords.promise().catch(() => undefined);
  if (isOver()) {
    if (followed === signal) followed = undefined;
    return;
  }
  setTimeout(look, REST, signal);
  if (point) follow(point);
}

function follow(point: Point): void {
  visit.startLatLng ??= point;
  visit.currentLatLng = point;
  moveWorker(point);
  visit.geoCoordCount += 1;
  if (visit.geoCoordCount % TOLD === 0) addSession('job', ROUTE_UPDATE);
}

onStep((step) => {
  if (step === 'endWork') visit.stopGeoCoords = true;
  if (step === 'startDrive') followWorker();
  if (step === 'startWork' && !isOn(quillavenState.offlineMode)) followWorker();
});
