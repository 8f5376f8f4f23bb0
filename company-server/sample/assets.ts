/*
 * Describes the sample company's equipment as tables that refer to each other by id. An asset's
 * `schemaID` leads to its type and to that type's columns, and each column's `column` names the
 * field of the asset that holds the value. Notes and attachments point back through `assetID`,
 * though some attachments belong to an invoice instead.
 */
import { atHour, type Entry } from '../entries.ts';

/** Column types by the server's code. */
const TEXT = '0';
/**
 * Such a field holds a time from `atHour`, as `installed` of asset 3001 does.
 */
const DATE = '1';
const CHOICE = '5';

export const assetTypes: Entry[] = [
  { id: 21, title: 'Hot water units', assetType: 2, options: 1 },
  { id: 22, title: 'Pumps', assetType: 2, options: 0 },
];

/** Columns by type and key. */
export const assetColumns: Record<string, Record<string, Entry & { column: string }>> = {
  21: {
    211: { id: 211, title: 'Serial number', column: 'serial', type: TEXT },
    212: { id: 212, title: 'Installed', column: 'installed', type: DATE },
  },
  22: { 221: { id: 221, title: 'Condition', column: 'condition', type: CHOICE } },
};

/**
 * Keyed by the column's id, not the type's: 221 is "Condition" of the pumps, and the 'Worn' of
 * asset 3002 is one of its values.
 */
export const assetChoices: Record<string, { value: string }[]> = {
  221: [{ value: 'Good' }, { value: 'Worn' }, { value: 'Replace' }],
};

/**
 * Fields beyond the common ones depend on the type: `serial` and `installed` for 21, `condition`
 * for 22. Client, location and zone must agree with each other: zone 952 lies in location 902,
 * which belongs to client 702.
 */
export const assets: Entry[] = [
  {
    id: 3001,
    schemaID: 21,
    number: 'HW-0007',
    name: 'Hot water unit, flat 7',
    clientID: 701,
    locationID: 901,
    zoneID: 0,
    imageID: 0,
    latitude: -33.8569,
    longitude: 151.1823,
    altitude: 0,
    serial: 'RX-88120',
    installed: atHour(9, -900),
  },
  {
    id: 3002,
    schemaID: 22,
    number: 'PU-0002',
    name: 'Circulating pump',
    clientID: 702,
    locationID: 902,
    zoneID: 952,
    imageID: 0,
    latitude: -33.8153,
    longitude: 151.1012,
    altitude: 0,
    condition: 'Worn',
  },
];

/** Photos and documents of assets and accounts documents; `files/` has their content. */
export const attachments: Entry[] = [
  {
    id: 3201,
    assetID: 3001,
    kind: 'photo',
    file: 'tap-before.jpg',
    name: 'Valve',
    description: '',
  },
  {
    id: 3202,
    assetID: 3001,
    kind: 'resource',
    file: 'error-codes.pdf',
    name: 'Error codes',
    description: 'From the maker',
  },
  { id: 3203, invoiceID: 31, file: 'tap-before.jpg', name: 'Before', description: 'Old valve' },
  { id: 3204, invoiceID: 31, file: 'error-codes.pdf', name: 'Error codes', description: '' },
];

/** What assets were after each change; the app's own changes come to it. */
export const assetChanges: Entry[] = [];

export const assetNotes: Entry[] = [
  {
    id: 3101,
    assetID: 3002,
    note: 'Runs warm, order a new bearing.',
    userName: 'mia',
    dateCreated: atHour(14, -20),
  },
];
