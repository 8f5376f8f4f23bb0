import { GEOCODING_ADDRESS, MAPS_KEY } from '../../deployment';
import { myNS } from '../../namespace';
import type { AddressComponent } from '../../platform/maps';
import { position } from '../../platform/position';
import { callBack, ifAny } from '../base/callbacks';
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

/** Some companies don't want to know where their workers are. */
const isSwitchedOff = (): boolean =>
  (myNS.session.companyFlags & myNS.companyFlags.FLAG_GEOLOCATION_DISABLED) !== 0;

async function findPhone(): Promise<GeolocationPosition> {
  const enableHighAccuracy = Number(myNS.settings.satellite) !== 0;
  try {
    return await position.current({ timeout: FIX_TIMEOUT, enableHighAccuracy });
  } catch (error) {
    const { code, message } = error as GeolocationPositionError;
    throw code === PERMISSION_DENIED ? 'Could not access Geo-location services.' : message || error;
  }
}

const currentPosition = async (): Promise<GeolocationPosition | undefined> =>
  isSwitchedOff() ? undefined : findPhone();

let looking: Promise<GeolocationPosition> | undefined;

async function currentPoint(): Promise<Point | undefined> {
  if (isSwitchedOff()) return undefined;
  looking ??= findPhone().finally(() => {
    looking = undefined;
  });
  const { coords } = await looking;
  return { lat: coords.latitude, lng: coords.longitude };
}

/** The worker hears why there is no answer. */
async function addressAt(
  lat: number | string,
  lng: number | string,
  dropStreet = false,
): Promise<string | undefined> {
  if (isSwitchedOff()) return undefined;
  const reply = await geocode({ latlng: `${lat},${lng}` }, ADDRESS_TIMEOUT).catch(
    (failure: TransportFailure) => {
      errors.fail(failure, failure.reason);
      return undefined;
    },
  );
  if (reply?.status?.toUpperCase() !== 'OK') return undefined;
  return addressText(reply.results[0]?.address_components ?? [], dropStreet);
}

/** Rejects with the service's words when it knows no such address. */
async function pointOf(address: string): Promise<Point | undefined> {
  const reply = await geocode({ address }, PLACE_TIMEOUT).catch(() => undefined);
  if (!reply) return undefined;
  const place = reply.results?.[0];
  if (reply.status === 'OK' && place) return place.geometry.location;
  if (reply.status !== 'ZERO_RESULTS') throw reply;
  throw { error: reply.status, msg: `Could not resolve address ${address}` };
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

type OnFailure = (failure: unknown) => void;

/**
 * Where the phone is, and where addresses are. The promises give nothing when the company has switched
 * positions off or there is no answer; then none of the callbacks is called.
 */
export const geo = {
  isSwitchedOff,
  /** All that the phone knows of its position. */
  getFullCoordinates: Object.assign(
    (
      success: (fix: GeolocationPosition) => void,
      fail: OnFailure = errors.failMsg,
    ): Promise<void> => callBack(currentPosition(), ifAny(success), fail),
    { promise: currentPosition },
  ),
  /** Whoever asks while the phone is looking shares its answer. */
  getCoords: Object.assign(
    (success: (point: Point) => void, fail: OnFailure = () => {}): Promise<void> =>
      callBack(currentPoint(), ifAny(success), fail),
    { promise: currentPoint },
  ),
  /** The address at a position, as text. */
  resolveCoordsToAddress: Object.assign(
    (
      lat: number | string,
      lng: number | string,
      success: (address: string) => void,
      dropStreet?: boolean,
    ): Promise<void> => callBack(addressAt(lat, lng, dropStreet), ifAny(success)),
    { promise: addressAt },
  ),
  /** The position of an address. */
  resolveAddress: Object.assign(
    (address: string, success: (point: Point) => void, fail: OnFailure = () => {}): Promise<void> =>
      callBack(pointOf(address), ifAny(success), fail),
    { promise: pointOf },
  ),
};
