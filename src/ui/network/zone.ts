/*
 * Stores zones of a location and makes them inactive, by commands to the server. Creating and
 * updating send the same payload, and the zone's id in it tells them apart.
 */
import type { AdapterZone, ChangeReply, Id } from '../adapters/types';
import type { Fields } from '../host-page';
import { accepted, sendCommand } from './answers';
import { idMap, rowAction } from './row-action';

export async function create(zone: AdapterZone, locationID?: Id): Promise<AdapterZone> {
  const { id } = await store(zone, locationID);
  // An id the zone already has wins; otherwise the copy takes the reply's. A zone without one,
  // answered with id 57, comes back with 57.
  return { ...zone, id: zone.id || (id as Id) };
}

/**
 * Gives back the very object it was handed; nothing from the reply goes into it.
 */
export async function update(zone: AdapterZone, locationID?: Id): Promise<AdapterZone> {
  await store(zone, locationID);
  return zone;
}

const store = async (zone: AdapterZone, locationID?: Id): Promise<ChangeReply> =>
  accepted(await sendCommand('/', generateStoreZonePayload(zone, locationID)));

/**
 * A missing id goes out as `zoneID` 0 with `id` undefined, while a zone 12 sends 12 in both.
 */
export const generateStoreZonePayload = ({ id, value }: AdapterZone, locationID?: Id): Fields => ({
  type: 'crm/location',
  post: 'editZone',
  global: 'true',
  locationID,
  zoneID: id ?? 0,
  zoneName: value ?? '',
  id: id || undefined,
  _ajax: 'true',
});

/** Makes zones inactive. The server keeps them. */
export const del = (zoneIds: readonly Id[] = []): Promise<ChangeReply> =>
  rowAction(
    'crm_client_location_zones_action',
    'make inactive',
    idMap(zoneIds.map((id) => `1_${id}`)),
  );
