import { geo, type Point } from '../../../api/network/geo';
import { isMobile } from '../../../core/device-kind';
import { Latest } from '../../../core/latest';
import { find, on, type Page } from '../../../page-kit';
import { type MapsService, mapsService, type ServiceMap } from '../../../platform/maps';
import { otherApps } from '../../../platform/other-apps';
import { mapsAddMarker } from '../../../shell/maps';
import { loadGoogleMapsAPI, openMaps } from '../../../shell/maps/open-maps';
import { visit } from '../visit';
import './job-map.css';

const STREETS = 17;
const JOB = 'Target Job';

/** It ends when the map is hidden, too. */
const showing = new Latest();

export function bindMap({ element, signal }: Page, isNew: boolean): void {
  if (isNew) signal.addEventListener('abort', forgetMap);
  on(element, 'click', '#job_edit_map_link', () => showMap());
  on(element, 'click', '.job-directions', openMapProgram);
}

/** The map is gone with the job's page. */
function forgetMap(): void {
  showing.end();
  visit.gmap = null;
}

/** The link under the job's address: shows the map, or hides it. */
export function showMap(onShown?: () => void): void {
  if (visit.mapshown) hideMap();
  else loadGoogleMapsAPI(() => popupMap(onShown));
}

/** Shows the job on a new map, or hides the one that is shown. */
export function popupMap(onShown?: () => void): void {
  if (visit.mapshown) hideMap();
  else void findJob(onShown);
}

async function findJob(onShown?: () => void): Promise<void> {
  const signal = showing.begin();
  const { location = '' } = visit.job ?? {};
  const destination = await geo.resolveAddress.promise(location).catch(() => undefined);
  const service = mapsService();
  if (!destination || !service || signal.aborted) return;
  drawMap(service, destination);
  onShown?.();
}

function hideMap(): void {
  showing.end();
  setShown(false);
}

function setShown(isShown: boolean): void {
  visit.mapshown = isShown;
  const area = document.getElementById('job_edit_map');
  if (area) area.hidden = !isShown;
  const link = document.getElementById('job_edit_map_link');
  if (link) link.textContent = isShown ? 'Hide Map' : 'Show Map';
}

/** There is one canvas. While the worker drives it stands in the timer. */
const canvas = (): HTMLElement => find(document, '.job-map');

function drawMap(service: MapsService, destination: Point): void {
  setShown(true);
  canvas().hidden = false;
  canvas().scrollIntoView({ block: 'center' });
  const map = new service.Map(canvas(), { center: destination, zoom: STREETS });
  Object.assign(visit, { gmap: map, destination, currMarker: null });
  mapsAddMarker(map, JOB, { latlng: destination });
  void showWayThere(service, map, destination);
}

async function showWayThere(
  service: MapsService,
  map: ServiceMap,
  destination: Point,
): Promise<void> {
  const position = await geo.getCoords.promise().catch(() => undefined);
  if (!position || visit.gmap !== map) return;
  markWorker(map, position, JOB);
  drawRoute(service, map, position, destination);
}

function markWorker(map: ServiceMap, position: Point, title: string): void {
  visit.currMarker ??= mapsAddMarker(map, title, { latlng: position });
  visit.currMarker.setPosition(position);
}

const asText = ({ lat, lng }: Point | typeof visit.destination): string => `${lat},${lng}`;

function drawRoute(service: MapsService, map: ServiceMap, from: Point, to: Point): void {
  const way = { origin: asText(from), destination: asText(to), travelMode: 'DRIVING' } as const;
  new service.DirectionsService().route(way, (directions, status) => {
    if (status === 'OK') new service.DirectionsRenderer({ map, directions });
  });
}

/** The worker is on the way: marker and map follow. */
export function moveWorker(position: Point): void {
  const { gmap } = visit;
  if (!gmap) return;
  markWorker(gmap, position, 'You');
  gmap.panTo(position);
}

/** Moves the map into the timer and shows the way there, if there are maps now. */
export function takeMapAlong(box: HTMLElement): void {
  hideMap();
  box.append(canvas());
  measure();
  openMaps().then(
    () => {
      if (box.isConnected) popupMap();
    },
    () => {},
  );
}

/** Puts the map back where it belongs, and away. */
export function bringMapBack(): void {
  document.getElementById('job_edit_map')?.prepend(canvas());
  hideMap();
  measure();
}

/** A map doesn't see by itself that its canvas has changed. */
function measure(): void {
  if (visit.gmap) mapsService()?.event.trigger(visit.gmap, 'resize');
}

/** Hands the job's position to the phone's own maps; before it is known, the address. */
export function openMapProgram(): void {
  const { destination, job } = visit;
  const isKnown = destination.lat !== '';
  const place = isKnown ? asText(destination) : encodeURIComponent(job?.location ?? '');
  if (isMobile.iOS()) otherApps.open(`maps://?q=${place}`);
  else if (isMobile.Android()) otherApps.open(`geo:0,0?q=${place}`);
}
