/*
 * Builds the sample company's clients with their contacts, addresses, zones and notes. The order
 * of declarations matters: `client` runs while the module loads and searches `contacts` and
 * `locations`, so both must be filled before `clients`. The first match in each list becomes the
 * client's primary one, and its details are copied into the client's entry. Other rows refer to
 * each other by id.
 */
import { atHour, type Entry } from '../entries.ts';
import type { Fields } from '../types.ts';

const detail = (id: number, type: string, datatype: string, value: string, extra = '') => ({
  id,
  type,
  datatype,
  value,
  extra,
});

/**
 * `client` reads these details by position, so the mobile number must stay first and the email
 * second. Contact 801 gets the detail ids 8010 and 8011.
 */
const reachedAt = (id: number, mobile: string, email: string): string =>
  JSON.stringify([
    detail(id * 10, 'Mobile', 'Mobile', mobile, '+61'),
    detail(id * 10 + 1, 'Email', 'Email', email),
  ]);

/**
 * `cacheData` is JSON as text and has to be parsed before use.
 */
const contact = (
  id: number,
  clientID: number,
  firstName: string,
  lastName: string,
  mobile: string,
  email: string,
): Entry => ({
  id,
  clientID,
  name: `${firstName} ${lastName}`,
  firstName,
  lastName,
  title: '',
  cacheData: reachedAt(id, mobile, email),
  note: '',
  dateModified: atHour(9, -30),
});

/**
 * Order decides who is primary: for client 702 Owen stands before Lena and is taken.
 */
export const contacts: Entry[] = [
  contact(801, 701, 'Grace', 'Tan', '491 570 156', 'grace@harbourstrata.example'),
  contact(802, 702, 'Owen', 'Whitlock', '491 570 157', 'facilities@rosewood.example'),
  contact(803, 702, 'Lena', 'Petrov', '491 570 158', 'lena@rosewood.example'),
  contact(804, 703, 'Marco', 'Bellini', '491 570 159', 'marco@northgatebakery.example'),
  contact(805, 704, 'Priya', 'Raman', '491 570 110', 'priya.raman@mail.example'),
  contact(806, 705, 'Dale', 'Hooper', '491 570 313', 'orders@tidewell.example'),
];

const location = (
  id: number,
  clientID: number,
  siteName: string,
  address1: string,
  city: string,
  postcode: string,
): Entry => ({
  id,
  clientID,
  contactID: 0,
  attentionTo: '',
  siteName,
  address1,
  address2: '',
  city,
  state: 'NSW',
  province: '',
  postcode,
  country: 'Australia',
  email: '',
  telephone: '',
  notes: '',
  type: 3,
  cacheData: '[]',
  dateCreated: atHour(9, -400),
  dateModified: atHour(9, -30),
});

/**
 * Here too the first row of a client wins: 702 gets Rosewood House, not Rosewood Gardens.
 */
export const locations: Entry[] = [
  location(901, 701, 'Harbour Street', '14 Harbour Street', 'Balmain', '2041'),
  location(902, 702, 'Rosewood House', '3 Acacia Avenue', 'Ryde', '2112'),
  location(903, 702, 'Rosewood Gardens', '88 Park Road', 'Eastwood', '2122'),
  location(904, 703, 'Bakery', '207 Northgate Parade', 'Hornsby', '2077'),
  location(905, 704, '', '5/61 Wattle Lane', 'Marrickville', '2204'),
  location(906, 705, 'Warehouse', '12 Foundry Street', 'Silverwater', '2128'),
];

/** As the app writes it too. */
export function addressOf({ address1, address2, city, state, postcode, country }: Fields): string {
  // Empty and missing parts are dropped before joining, so no stray commas or spaces appear; an
  // address without any parts gives an empty string.
  const joined = (parts: unknown[], between: string): string => parts.filter(Boolean).join(between);
  // Postcode and country form one part: location 901 reads "14 Harbour Street, Balmain, NSW, 2041
  // Australia".
  const end = joined([postcode, country], ' ');
  return joined([joined([address1, address2], ' '), city, state, end], ', ');
}

/**
 * The two flags follow from `clientType`, so exactly one of them is '1'.
 */
const client = (
  id: number,
  companyName: string,
  clientType: 'Customer' | 'Supplier',
  billingTerms: string,
  latestNote: string,
): Entry => {
  // Every client needs a contact in the list. Without one, the text "undefined" would reach
  // `JSON.parse`, which throws and stops the module from loading.
  const contact = contacts.find((row) => row.clientID === id);
  // A location may be missing: the address is then empty and its id undefined.
  const location = locations.find((row) => row.clientID === id);
  const details = JSON.parse(String(contact?.cacheData));
  return {
    id,
    companyName,
    status: 'Active',
    source: 'Referral',
    clientType,
    primaryAddress: addressOf(location ?? {}),
    primaryAddressID: location?.id,
    primaryContact: contact?.id,
    primaryContactName: contact?.name,
    primaryContactPhone: `+61 ${details[0].value}`,
    primaryContactEmail: details[1].value,
    billingTerms,
    latestNote,
    iscustomer: clientType === 'Customer' ? '1' : '0',
    issupplier: clientType === 'Supplier' ? '1' : '0',
    dateModified: atHour(9, -30),
  };
};

/**
 * Documents, assets and notes of the sample use these ids, so keep them when changing a row.
 */
export const clients: Entry[] = [
  client(701, 'Harbour Street Strata', 'Customer', '14 Days', 'The gate code changes every month.'),
  client(
    702,
    'Rosewood Aged Care',
    'Customer',
    '30 Days',
    'Sign in at reception and ask for Owen.',
  ),
  client(703, 'Northgate Bakery', 'Customer', '7 Days', 'Ovens run until 11 am, no water before.'),
  client(704, 'Priya Raman', 'Customer', 'On Completion', ''),
  client(
    705,
    'Tidewell Pump Supplies',
    'Supplier',
    '30 Days',
    'Orders before noon leave the same day.',
  ),
];

/**
 * A location can have several zones or none; 902 has two.
 */
export const zones: Entry[] = [
  { id: 951, locationID: 902, value: 'Kitchen' },
  { id: 952, locationID: 902, value: 'Plant room' },
  { id: 953, locationID: 904, value: 'Bakehouse' },
];

/** `type` is a sum: 2 a job's note, 4 a location's, whose name or number stands in `extra1`. */
export const notes: Entry[] = [
  {
    id: 1001,
    clientID: 701,
    note: 'The gate code changes every month.',
    createdbyname: 'Sam Okafor',
    createdBy: 'Sam Okafor',
    dateCreated: atHour(15, -12),
    date: atHour(15, -12),
    type: 1,
    extra1: '',
  },
  {
    id: 1002,
    clientID: 702,
    locationID: 902,
    note: 'The stopcock is behind the laundry door.',
    createdbyname: 'Mia Lindqvist',
    createdBy: 'Mia Lindqvist',
    dateCreated: atHour(11, -5),
    date: atHour(11, -5),
    type: 4,
    extra1: '{"location":"Rosewood House"}',
  },
];
