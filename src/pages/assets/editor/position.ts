/** Where the asset stands: from the phone, from a map, or typed. */
import { errors } from '../../../api/network/errors';
import { geo } from '../../../api/network/geo';
import type { MapPoint } from '../../../platform/maps';
import { map as mapPicker } from '../../../shell/maps';
import { type SmallMap, showSmallMap } from '../small-map';
import { fieldOf, setFields } from './fields';

/** By the box in which each is drawn. */
const smallMaps = new WeakMap<Element, SmallMap>();

const boxIn = (form: HTMLElement): HTMLElement => form.querySelector('.asset-map') as HTMLElement;

function placeIn(form: HTMLElement): MapPoint {
  const numberIn = (name: string): number => Number(fieldOf(form, name).value) || 0;
  return { lat: numberIn('latitude'), lng: numberIn('longitude') };
}

/** Where the marker is moved, or the map is tapped, the asset stands. */
export async function showPosition(form: HTMLElement): Promise<void> {
  const box = boxIn(form);
  const small = await showSmallMap(box, () => placeIn(form), { draggable: true });
  if (!small) return;
  smallMaps.set(box, small);
  const { map, marker } = small;
  const writeDown = (): void => {
    const position = marker.getPosition();
    setFields(form, { latitude: position.lat(), longitude: position.lng() });
  };
  marker.addListener('drag', writeDown);
  map.addListener('click', ({ latLng }) => {
    marker.setPosition(latLng);
    writeDown();
  });
}

/**
 * Writes down where the phone is, and tells whether it has. Nothing is written when the form shows
 * another asset by the time the position is known.
 */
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
