/*
 * Keeps the locations of two sample clients in memory and offers the operations of a location
 * adapter on them. Reads search the current list; create, update and delete build a new list and
 * put it in place of the old one, so the sample list stays intact and reset can start from it
 * again. The helpers above the list build its photos, notes and contact details.
 */
import type { AdapterLocation, Id, LocationAdapter } from '../types';
import { newId, replaceRecord, withoutRecords } from './records';

/** The client's name for the site is in `name`, and its postcode in `zip`. */
interface TestLocation extends AdapterLocation {
  name?: string;
  zip?: string;
  phone?: string;
  clientID?: Id;
}

/**
 * The file name is built from the id and the name: photo(1, 'front door.jpg') gives
 * '41.1724895924.front_door.jpg'.
 */
const photo = (id: number, name: string) => ({
  id,
  formID: 6,
  description: '',
  file: `${40 + id}.1724895924.${name.replaceAll(' ', '_')}`,
  name,
  categoryID: -5,
  subCategoryID: 0,
});

/**
 * The place is stored as JSON text in extra1, so a reader has to parse it. dateCreated is in unix
 * seconds.
 */
const note = (id: number, text: string, dateCreated: number, location: string) => ({
  name: 'Sam Porter',
  userName: 'admin',
  id,
  note: text,
  type: 4,
  extra1: JSON.stringify({ location }),
  extra2: '',
  id1: 6,
  id2: 0,
  dateCreated,
});

const details = (email: string, mobile: string) => [
  { id: '1', type: 'Email', value: email, extra: '', datatype: 'Text' },
  { id: '2', type: 'Mobile', value: mobile, extra: '+61', datatype: 'Text' },
];

/**
 * Clients 1 and 2 own two locations and one. The third has no zones, photos, notes or details,
 * which shows how a bare record behaves.
 */
export const defaultList: TestLocation[] = [
  {
    id: 1,
    name: 'Location 1',
    street1: '12 Wharf Road',
    street2: '',
    city: 'Newport',
    state: 'NSW',
    zip: '2106',
    phone: '02 5550 1190',
    clientID: 1,
    zones: [
      { id: 1, value: 'Front Room' },
      { id: 2, value: 'Kitchen' },
      { id: 3, value: 'Garage' },
    ],
    resources: [photo(1, 'front door.jpg'), photo(2, 'meter box.jpg')],
    notes: [
      note(2, 'Test Location Note 2', 1724895924, '12 Wharf Road, Newport NSW 2106'),
      note(1, 'Test Location Note', 1724809524, '12 Wharf Road, Newport NSW 2106'),
    ],
    custom: details('wharf@harbour.example', '491570156'),
  },
  {
    id: 2,
    name: 'Location 2',
    street1: '3 Mill Lane',
    street2: '',
    city: 'Avalon',
    state: 'NSW',
    zip: '2107',
    country: 'Australia',
    clientID: 1,
    zones: [
      { id: 4, value: 'Front Room' },
      { id: 5, value: 'Kitchen' },
      { id: 6, value: 'Garage' },
    ],
    resources: [photo(3, 'roof north.jpg'), photo(4, 'roof south.jpg')],
    notes: [
      note(3, 'Test Location Note 2', 1724895924, '3 Mill Lane, Avalon NSW 2107'),
      note(4, 'Test Location Note', 1724809524, '3 Mill Lane, Avalon NSW 2107'),
    ],
    custom: details('mill@harbour.example', '491570157'),
  },
  {
    id: 3,
    name: 'Location 3',
    street1: '88 Station Street',
    street2: '',
    city: 'Fairfield',
    state: 'VIC',
    zip: '3078',
    country: 'Australia',
    clientID: 2,
  },
];

/**
 * Only the array is copied; the records are shared with defaultList. Writing to a record in place
 * would therefore survive a reset, so replace records instead.
 */
let locations = [...defaultList];

const locationTestAdapter = {
  /** Forgets what has been changed. */
  reset() {
    locations = [...defaultList];
    return locations;
  },
  // The comparison is strict: the client '1' has no locations here, the client 1 has two.
  list: async (clientID) => locations.filter((location) => location.clientID === clientID),
  // The owner must match strictly, but the location's id may be text or a number.
  read: async (locationID, clientID) =>
    locations.find(
      ({ id, clientID: owner }) => owner === clientID && String(id) === String(locationID),
    ),
  async create(location, clientID) {
    // The new id and the client come after the spread, so they win over whatever the given
    // location holds.
    const created = { ...location, id: newId(locations), clientID };
    locations = [...locations, created];
    return created;
  },
  async update(location, clientID) {
    // A location of another client, or an unknown id, leaves the list as it was. The caller gets
    // its record back in either case.
    locations = replaceRecord<TestLocation>(
      locations,
      location,
      (stored) => stored.clientID === clientID,
    );
    return location;
  },
  async delete(locationIDs = []) {
    // Ids are compared strictly and the client isn't considered; ids that aren't found are
    // ignored.
    locations = withoutRecords(locations, locationIDs);
    return undefined;
  },
} satisfies LocationAdapter;

export default locationTestAdapter;
