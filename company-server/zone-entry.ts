import type { Entry } from './entries.ts';

/** The list that holds the zones of all locations. */
const ZONES = -1;

/** A zone as devices keep it: an entry of a list, under its location. */
export const zoneEntry = ({ id, locationID, value }: Entry, companyID: number): Entry => ({
  id,
  companyID,
  listID: ZONES,
  id1: locationID,
  id2: 0,
  value,
  deleted: '0',
});
