/** Where the asset stands: from the phone, from a map, or typed. */
import { errors } from '../../../api/network/errors';
import { geo } from '../../../api/network/geo';
import type { MapPoint, Marker, ServiceMap } from '../../../platform/maps';
import { map as mapPicker, mapsAddMarker } from '../../../shell/maps';
import { openMaps } from '../../../shell/maps/open-maps';
import { fieldOf, setFields } from './fields';

const CLOSE_UP = 19;

interface SmallMap {
  map: ServiceMap;
  marker: Marker;
}

/** By the box in which each is drawn. */
const smallMaps = new WeakMap<Element, SmallMap>();

const boxIn = (form: HTMLElement): HTMLElement => form.querySelector('.asset-map') as HTMLElement;

function placeIn(form: HTMLElement): MapPoint {
  const numberIn = (name: string): number => Number(fieldOf(form, name).value) || 0;
  return { lat: numberIn('latitude'), lng: numberIn('longitude') };
}

export async function showSmallMap(form: HTMLElement): Promise<void> {
  const box = boxIn(form);
  try {
    const service = await openMaps();
    if (!box.isConnected) return;
    const place = placeIn(form);
    const map = new service.Map(box, { center: place, zoom: CLOSE_UP, mapTypeId: 'satellite' });
    const marker = mapsAddMarker(map, 'Location', { latlng: place, draggable: true });
    smallMaps.set(box, { map, marker });
    const writeDown = (): void => {
      const position = marker.getPosition();
      setFields(form, { latitude: position.lat(), longitude: position.lng() });
    };
    marker.addListener('drag', writeDown);
    map.addListener('click', ({ latLng }) => {
      marker.setPosition(latLng);
      writeDown();
    });
  } catch (reason) {
    box.textContent = (reason as Error).message;
  }
}

/** Writes down where the phone is, and tells whether it has. A later asset in the same form isn't meant. */
export async function fetchPosition(form: HTMLElement): Promise<boolean> {
  const field = fieldOf(form, 'latitude');
  const fix = await geo.getFullCoordinates.promise().catch(errors.failMsg);
  if (!fix || !field.isConnected) return false;
  const { latitude, longitude, altitude } = fix.coords;
  setFields(form, { latitude, longitude, altitude });
  return true;
}

export async function editOnMap(form: HTMLElement): Promise<void> {
  const { lat, lng } = placeIn(form);
  const isKnown = lat !== 0 || lng !== 0;
  if (isKnown || (await fetchPosition(form))) await pickOnMap(form);
}

async function pickOnMap(form: HTMLElement): Promise<void> {
  const box = boxIn(form);
  const { lat, lng } = placeIn(form);
  // Whoever leaves the map changes nothing.
  const picked = await mapPicker.open(lat, lng).catch(() => {});
  if (!picked || !box.isConnected) return;
  setFields(form, { ...picked });
  const place = { lat: picked.latitude, lng: picked.longitude };
  const small = smallMaps.get(box);
  small?.map.panTo(place);
  small?.marker.setPosition(place);
}
