import type { NamedPlace, StoredAddress } from '../../../api/db/crm/location';

const parts = ['address1', 'address2', 'city', 'postcode', 'state', 'country'] as const;

/** The parts of an address, as a place holds them. */
export const partsOf = (place: Partial<StoredAddress>): Partial<StoredAddress> =>
  Object.fromEntries(parts.map((name) => [name, place[name]]));

/** In one line, without what is empty. A place without an address goes by its name. */
export const addressOf = (place: Partial<NamedPlace>): string =>
  Object.values(partsOf(place)).filter(Boolean).join(' ') || (place.siteName ?? '');
