import { GEOCODING_ADDRESS, MAPS_KEY } from '../../deployment';
import { myNS } from '../../namespace';
import type { AddressComponent } from '../../platform/maps';
import { position } from '../../platform/position';
import { addressText } from './address-text';
import { errors } from './errors';
import { requestText, type TransportFailure } from './form-request';

export interface Point {
  lat: number;
  lng: number;
}

interface GeocodingReply {
  status?: string;
  results: { address_components: AddressComponent[]; geometry: { location: Point } }[];
}

const FIX_TIMEOUT = 30_000;
const ADDRESS_TIMEOUT = 10_000;
const PLACE_TIMEOUT = 60_000;
const PERMISSION_DENIED = 1;

/** Some companies don't want to know where their workers are. Then nobody is called back. */
const isSwitchedOff = (): boolean =>
  (myNS.session.companyFlags & myNS.companyFlags.FLAG_GEOLOCATION_DISABLED) !== 0;

/** One position fix with all that the phone knows of it. */
function getFullCoordinates(
  success: (fix: GeolocationPosition) => void,
  fail: (failure: unknown) => void = errors.failMsg,
): void {
  if (!isSwitchedOff()) currentFix().then(success, fail);
}

async function currentFix(): Promise<GeolocationPosition> {
  const enableHighAccuracy = Number(myNS.settings.satellite) !== 0;
  try {
    return await position.current({ timeout: FIX_TIMEOUT, enableHighAccuracy });
  } catch (error) {
    const { code, message } = error as GeolocationPositionError;
    throw code === PERMISSION_DENIED ? 'Could not access Geo-location services.' : message || error;
  }
}

let running: Promise<Point> | undefined;

/** The position as a point. Whoever asks while the phone is looking shares its answer. */
function getCoords(success: (point: Point) => void, fail?: (failure: unknown) => void): void {
  if (isSwitchedOff()) return;
  running ??= currentFix()
    .then(({ coords }) => ({ lat: coords.latitude, lng: coords.longitude }))
    .finally(() => {
      running = undefined;
    });
  running.then(success, fail ?? (() => {}));
}

/** The address at a position, as text; nobody is called when there is none. */
async function resolveCoordsToAddress(
  lat: number | string,
  lng: number | string,
  success: (address: string) => void,
  dropStreet = false,
): Promise<void> {
  if (isSwitchedOff()) return;
  const reply = await geocode({ latlng: `${lat},${lng}` }, ADDRESS_TIMEOUT).catch(
    (failure: TransportFailure) => {
      errors.fail(failure, failure.reason);
      return undefined;
    },
  );
  if (reply?.status?.toUpperCase() !== 'OK') return;
  success(addressText(reply.results[0]?.address_components ?? [], dropStreet));
}

/** The position of an address. */
async function resolveAddress(
  address: string,
  success: (point: Point) => void,
  fail?: (failure: unknown) => void,
): Promise<void> {
  const reply = await geocode({ address }, PLACE_TIMEOUT).catch(() => undefined);
  const place = reply?.results?.[0];
  if (reply?.status === 'OK' && place) success(place.geometry.location);
  else if (reply?.status === 'ZERO_RESULTS')
    fail?.({ error: reply.status, msg: `Could not resolve address ${address}` });
  else if (reply) fail?.(reply);
}

/** Gives nothing when the answer can't be read. Without a key nobody hears where the worker is. */
async function geocode(
  question: Record<string, string>,
  timeout: number,
): Promise<GeocodingReply | undefined> {
  if (!MAPS_KEY) return { status: 'REQUEST_DENIED', results: [] };
  const query = new URLSearchParams({ ...question, sensor: 'true', key: MAPS_KEY });
  const request: RequestInit = { cache: 'no-store' };
  const { body } = await requestText(`${GEOCODING_ADDRESS}?${query}`, request, timeout);
  try {
    return JSON.parse(body ?? '');
  } catch {
    return undefined;
  }
}

export const geo = {
  isSwitchedOff,
  getFullCoordinates,
  getCoords,
  resolveCoordsToAddress,
  resolveAddress,
};
