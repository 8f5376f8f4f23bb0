import { saved } from '../../api/db/form/saved';
import type { FormDetails } from '../../api/form/state';
import { geo } from '../../api/network/geo';
import { myNS } from '../../namespace';
import { openForm } from '../open-form';

const NO_POSITION =
  'Failed to capture geo-coordinates. Please ensure your location services are enabled.';

/** Shows what the form is, and when and where it was begun. */
export function showHeading(page: HTMLElement): void {
  const { title, description, dateCreated, timeCreated, version } = openForm.formExtraData ?? {};
  show(page, 'form_title', title);
  if (myNS.settings.tradingName) show(page, 'form_title_header', myNS.settings.tradingName);
  show(page, 'form_desc', description);
  show(page, 'form_datecreated', `${dateCreated ?? ''} ${timeCreated ?? ''}`);
  show(page, 'form_form_version', version);
  // Where somebody looks at it later is not where it was begun.
  if ((openForm.isHandedIn || openForm.readOnly) && !openForm.formExtraData?.longitude) return;
  getFormGeocoords(page).catch(() => {}); // a form may be begun anywhere
}

function show(heading: ParentNode, id: string, value: unknown): void {
  const place = heading.querySelector(`#${id}`);
  const text = String(value ?? '');
  if (place instanceof HTMLInputElement || place instanceof HTMLTextAreaElement) place.value = text;
  else if (place) place.textContent = text;
}

/** Shows where the form was begun, and finds it out if nobody has yet. */
export async function getFormGeocoords(heading: ParentNode): Promise<void> {
  const details = openForm.formExtraData ?? {};
  if (!details.longitude) await capturePosition(heading, details);
  else showPlace(heading, details);
}

async function capturePosition(heading: ParentNode, details: FormDetails): Promise<void> {
  const { signal } = openForm;
  const point = await geo.getCoords.promise().catch((failure) => {
    throw failure || NO_POSITION;
  });
  if (!point) throw NO_POSITION;
  if (signal.aborted) return;
  const { lat, lng } = point;
  Object.assign(details, { latitude: lat, longitude: lng });
  show(heading, 'form_longitude', lng);
  show(heading, 'form_latitude', lat);
  await updateRow({ longitude: lng, latitude: lat }).catch(() => Promise.reject(NO_POSITION));
  await findAddress(heading, details);
}

function showPlace(heading: ParentNode, details: FormDetails): void {
  show(heading, 'form_longitude', details.longitude);
  show(heading, 'form_latitude', details.latitude);
  if (!details.location) {
    void findAddress(heading, details);
    return;
  }
  show(heading, 'form_location', details.location);
  const row = heading.querySelector<HTMLElement>('#form_li_location');
  if (row) row.hidden = false;
}

/** Settles when it is known whether there is one. */
async function findAddress(heading: ParentNode, details: FormDetails): Promise<void> {
  const { signal } = openForm;
  const { latitude = '', longitude = '' } = details;
  const address = await geo.resolveCoordsToAddress.promise(latitude, longitude, true);
  if (address === undefined || signal.aborted) return;
  show(heading, 'form_location', address);
  updateRow({ location: address }).catch(() => {});
}

/** A form that the server holds has no row on the device. */
async function updateRow(changes: Record<string, string | number>): Promise<void> {
  if (openForm.submittedMode) return;
  await saved.update.promise(openForm.formSaveID, changes);
}
