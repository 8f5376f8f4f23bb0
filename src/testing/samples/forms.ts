/** Forms in every state: as the company has them, begun on this device, and handed in. */
import type { ListedForm } from '../../api/db/form/catalogue';
import { emptyRow } from '../../api/db/rows/server-records';
import type { SavedEntry } from '../../pages/forms/saved-list';
import type { SubmittedRow } from '../../pages/forms/submitted/rows';

/**
 * The empty row comes first, so the values given here win and columns not named keep their empty
 * value.
 */
const form = (id: number, version: string, title: string, description: string): ListedForm => ({
  ...emptyRow('form'),
  id,
  title,
  description,
  version,
  downloaded: 1,
});

export const newForms: Record<string, ListedForm> = {
  _501: form(501, '1', 'Site check', 'Before the work begins'),
  _502: form(
    502,
    '2',
    'Gas fitting test',
    'For every new or changed installation: pressure before and after, the burners, the flue, the room’s air, and what was said to the people who live there. Two signatures.',
  ),
  _503: form(503, '3', 'Vehicle check', 'On Mondays'),
};

/**
 * The title falls back to the form's name. The hash repeats the id up to 64 characters, the length
 * of a SHA-256 digest in hex: 64 ones for id 1. With an id of one digit, timestamp is startTime in
 * milliseconds: id 2 gives 1605488972000 and 1605488972.
 */
const saved = (id: number, formID: number, formName: string, title = formName): SavedEntry => ({
  id,
  formID,
  formName,
  title,
  description: '',
  jobID: 0,
  userID: 31,
  version: 1,
  status: 0,
  latest: 1,
  offlineSave: 1,
  remote: 0,
  syncSFID: 0,
  synced: 0,
  toSubmit: 0,
  contentHash: String(id).repeat(64).slice(0, 64),
  data: '',
  timestamp: `160548897${id}000`,
  startTime: 1605488970 + id,
  startTimeString: '16th Nov 2020 11:49 am',
  dateCreated: '16th Nov 2020',
  timeCreated: '11:49 am',
  timezone: '+1100',
  latitude: '',
  longitude: '',
  location: '',
});

export const savedForms: Record<string, SavedEntry> = {
  _1: saved(1, 501, 'Site check'),
  _2: saved(2, 502, 'Gas fitting test', 'Flat 12B'),
  _3: saved(3, 503, 'Vehicle check', 'White van'),
};

/**
 * The status text and the tag class aren't worked out from the status, so a caller has to pass
 * three values that belong together. The id appears twice, as a number in the row and as text in
 * its header.
 */
const submitted = (
  id: number,
  status: number,
  statusText: string,
  tagClass: string,
): SubmittedRow => ({
  id,
  title: 'Site check',
  status,
  statusText,
  tagClass,
  header: [
    { type: 'ID', value: String(id) },
    { type: 'Date Created', value: '12 Oct 2020' },
    { type: 'User', value: 'Sam Porter' },
    { type: 'Location', value: '12 Wharf Road, Newport' },
  ],
});

export const submittedForms: SubmittedRow[] = [
  submitted(40021, 5, 'Ok', ''),
  submitted(40022, 1, 'Accepted', 'tag-green'),
  submitted(40023, 0, 'Pending', 'tag-orange'),
];
