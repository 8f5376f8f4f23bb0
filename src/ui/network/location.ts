/*
 * Reads a client's locations from a REST path and changes them through form commands. `list`
 * insists on a list and cleanses each row, while `create` and `update` share `store`, which builds
 * the payload and has the answer accepted.
 */
import type {
  AdapterCreateLocationParam,
  AdapterDeleteLocationResponse,
  AdapterLocation,
  ChangeReply,
  Id,
} from '../adapters/types';
import { generateCustomFieldsPayload } from '../helpers/detail-rows';
import { LocationHelpers } from '../helpers/location-helpers';
import type { Fields } from '../host-page';
import { accepted, readRecord, sendCommand } from './answers';
import { get } from './http-client';
import { rowsOf } from './lists';
import { clientRowAction } from './row-action';

/**
 * Encoding keeps an ID within its own part of the path: `a/b` becomes `a%2Fb`.
 */
const pathOf = (clientID: Id): string =>
  `/api/rest/v2/crm/client/${encodeURIComponent(clientID)}/location/`;

/**
 * An empty result means that the client has no locations; a reply without a list throws in
 * `rowsOf`.
 */
export async function list(clientID: Id): Promise<AdapterLocation[]> {
  const path = `${pathOf(clientID)}?includeMeta=1`;
  const { payload } = accepted(await get<{ payload?: AdapterLocation[] }>(path));
  return rowsOf(payload).map(LocationHelpers.cleanse);
}

/** Nothing when the server is out of reach or has no such location. */
export const read = (id: Id, clientID: Id): Promise<AdapterLocation | undefined> =>
  readRecord(`${pathOf(clientID)}?locationID=${encodeURIComponent(id)}&includeMeta=1`);

export async function create(
  location: AdapterCreateLocationParam & { id?: Id },
  clientID: Id,
): Promise<AdapterLocation> {
  const { id } = await store(location, clientID);
  // The empty lists come first, so those of the location replace them. Its own ID wins if it has
  // one: with an ID of 0 and a reply of 12, the result has 12.
  return { zones: [], resources: [], notes: [], ...location, id: location.id || (id as Id) };
}

/**
 * The caller's own object comes back, without anything the server may have changed.
 */
export async function update(location: AdapterLocation, clientID: Id): Promise<AdapterLocation> {
  await store(location, clientID);
  return location;
}

const store = async (location: AdapterLocation, clientID: Id): Promise<ChangeReply> =>
  accepted(await sendCommand('/crm/client/', generateStoreLocationPayload(location, clientID)));

/**
 * Missing address parts become empty strings, since `formBody` leaves out undefined but sends an
 * empty text. The ID works the other way: 0 or an empty one becomes undefined, as for a location
 * not yet stored.
 */
export const generateStoreLocationPayload = (location: AdapterLocation, clientID: Id): Fields => ({
  type: 'client/location',
  post: 'edit',
  clientID,
  siteName: location.siteName ?? '',
  billing: {
    address1: location.street1 ?? '',
    address2: location.street2 ?? '',
    city: location.city ?? '',
    state: location.state ?? '',
    postcode: location.postcode ?? '',
    country: location.country ?? '',
    contactid: location.contactid ?? 0,
  },
  contact: [{ detail: generateCustomFieldsPayload(location) }],
  id: location.id || undefined,
  _ajax: 'true',
});

/**
 * Without a list of IDs, the action is called with an empty one.
 */
export const del = (
  locationIDs: readonly Id[] = [],
  clientID?: Id,
): Promise<AdapterDeleteLocationResponse> =>
  clientRowAction('crm_client_location_action', 'delete', locationIDs, clientID);
