import { type ClientLocation, location as locations } from '../../../api/db/crm/location';
import { type Id, isSetId } from '../../../core/values';
import { closePopup, find, on, pageToShow } from '../../../page-kit';
import type { ListRecord } from '../../../shell/list-popup/row-renderers';
import { createVirtualListPopup } from '../../../shell/list-popup/virtual-list-popup';
import type { NewLocation } from '../../../shell/record-pickers/location';
import { addressText } from '../../client/address';
import { control, editor, editorForm, type LocationEntry, put } from '../editor';
import tJobEntry from '../tJobEntry.hbs';
import { chooseZone, popupateZoneList } from './zone';

const LIST = 'job-location-list';

/** No place at all. */
const none: LocationEntry = { id: 0, text: '-', siteName: '' };
const newPlace: LocationEntry = { id: 'new_addr', text: 'New Location', siteName: '' };

/** People write the same address with and without blanks and signs; a hyphen stands between numbers. */
const plainAddress = (text: string): string => text.toLowerCase().replace(/[\s./\\!-,]/g, '');

/** The client's places as they are offered; of two with the same address the first counts. */
export function locationEntries(places: readonly ClientLocation[]): LocationEntry[] {
  const entries = new Map<string, LocationEntry>();
  for (const place of places) {
    const text = addressText(place);
    if (text && !entries.has(text)) {
      entries.set(text, { id: place.id, text, siteName: place.siteName });
    }
  }
  return [...entries.values()];
}

/**
 * The entry to begin with: that of the address in the field. A job that has an address of its own
 * keeps it; for a client who has just been picked it is the first.
 */
export function firstChoice(
  entries: readonly LocationEntry[],
  noted: string,
  own?: { id: Id },
): LocationEntry {
  const same = entries.find(({ text }) => plainAddress(text) === plainAddress(noted));
  if (same) return same;
  if (!own) return entries[0] ?? none;
  return noted ? { id: own.id, text: noted, siteName: '' } : none;
}

/**
 * Lets people choose among the places of the client, if there is one. `keepsAddress` when the address
 * in the field belongs to the job, not to a client who was picked before.
 */
export async function changeLocationIntoDropdown(keepsAddress = false): Promise<void> {
  const { crmDetails, jobData } = editor;
  if (!isSetId(crmDetails.crmID) || crmDetails.crmID === 'false') return;
  const form = editorForm();
  const field = control('location');
  const noted = field.value;
  field.readOnly = true;
  find(form, '#job_zone_row').hidden = false;

  // A company may have no list of places.
  const places = await locations.fetch.promise(crmDetails.crmID).catch(() => undefined);
  if (!form.isConnected || editor.crmDetails !== crmDetails) return;
  editor.locationCache = places ?? {};
  editor.locations = locationEntries(Object.values(editor.locationCache));
  if (!places) return;
  const own = keepsAddress ? { id: (jobData.crmlocationid as Id | undefined) || 0 } : undefined;
  const chosen = firstChoice(editor.locations, noted, own);
  if (chosen !== none && !editor.locations.includes(chosen)) editor.locations.push(chosen);
  await selectJobLocationDropdown(chosen);
}

/** Before a client is picked the field takes any address. */
export function typeLocation(address: string): void {
  editor.location = undefined;
  control('location').readOnly = false;
  put({ location: address });
}

export async function selectJobLocationDropdown(entry: LocationEntry): Promise<void> {
  if (entry === newPlace) {
    const { crmID } = editor.crmDetails;
    await selectJobLocationDropdown(none);
    (await pageToShow('clientEditLocationPage')).openModal('job', crmID, 0);
    return;
  }
  const form = editorForm();
  editor.location = entry;
  put({ location: entry === none ? '' : entry.text });
  showSiteName(entry.siteName);
  const zone = control<HTMLSelectElement>('zone').value;
  await popupateZoneList(entry.id);
  if (editor.location === entry && form.isConnected) chooseZone(zone);
}

export function showSiteName(siteName: string): void {
  put({ pickupSiteName: siteName });
  find(editorForm(), '#job_siteName_row').hidden = !siteName;
}

/** A place that has been added on the way. */
export function saveNewLocation(place: NewLocation): void {
  const entry = { id: place.id, text: addressText(place), siteName: '' };
  editor.locations.push(entry);
  void selectJobLocationDropdown(entry);
}

/** The places that the client has, to choose from. Without a client people type in the field. */
export function openLocationList(): void {
  if (!control('location').readOnly) return;
  closePopup(LIST);
  const entries = [none, ...editor.locations, newPlace];
  const renderRow = (index: number, entry: ListRecord): string =>
    tJobEntry({ ...entry, id: index, isChosen: entry === editor.location });
  const popup = createVirtualListPopup('Location', entries, '', renderRow, LIST, '', 68);
  on(popup.element, 'click', '.job-entry', (_event, { dataset }) => {
    popup.close();
    const entry = entries[Number(dataset.id)];
    if (entry) void selectJobLocationDropdown(entry);
  });
}
