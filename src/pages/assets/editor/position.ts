/** Where the asset stands: from the phone, from a map, or typed. */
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

/** Writes down where the phone is. A later asset in the same form isn't meant. */
export function fetchPosition(form: HTMLElement, then = (): void => {}): void {
  const field = fieldOf(form, 'latitude');
  geo.getFullCoordinates(({ coords: { latitude, longitude, altitude } }) => {
    if (!field.isConnected) return;
    setFields(form, { latitude, longitude, altitude });
    then();
  });
}

export function editOnMap(form: HTMLElement): void {
  const { lat, lng } = placeIn(form);
  if (lat === 0 && lng === 0) fetchPosition(form, () => void pickOnMap(form));
  else void pickOnMap(form);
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
