/*
 * Keeps sample zones in memory for the test environment. Changes replace the module's list instead
 * of altering it, so every user of the adapter sees them, and there is no reset.
 */
import type { AdapterZone, Id, ZoneAdapter } from '../types';
import { newId, replaceRecord, withoutRecords } from './records';

interface TestZone extends AdapterZone {
  locationID?: Id;
}

let defaultList: TestZone[] = [
  { id: 1, value: 'Front Room', locationID: 1 },
  { id: 2, value: 'Bedroom 1', locationID: 1 },
  { id: 3, value: 'Bedroom 2', locationID: 1 },
  { id: 4, value: 'Garage', locationID: 2 },
];

/** Keeps its changes until the page loads anew. */
const zoneTestAdapter = {
  // Without a location, or with 0, all zones are listed.
  list: async (locationID) =>
    defaultList.filter((zone) => !locationID || zone.locationID === locationID),
  read: async (id) => defaultList.find((zone) => zone.id === id),
  async create(zone, locationID) {
    // The new id and the location win over those in the given zone.
    const created = { ...zone, id: newId(defaultList), locationID };
    defaultList = [...defaultList, created];
    return created;
  },
  async update(zone) {
    // The stored zone is replaced whole: a zone passed without its locationID no longer shows up
    // under any location.
    defaultList = replaceRecord(defaultList, zone);
    return zone;
  },
  async delete(zoneIDs = []) {
    defaultList = withoutRecords(defaultList, zoneIDs);
    return undefined;
  },
} satisfies ZoneAdapter;

export default zoneTestAdapter;
