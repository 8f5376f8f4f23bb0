/** Picking one of a client's places. */
import { crm } from '../../../api/crm';
import { withReport } from '../../../api/db/error-report';
import { type Id, isSetId } from '../../../core/values';
import { on, pageToShow, toShow } from '../../../page-kit';
import { dialogs } from '../../../platform/dialogs';
import { hasPlaces } from '../../../shell/contacts/has-clients';
import { VLISTRENDER } from '../../../shell/list-popup/virtual-list-popup';
import { openPickerList } from '../../../shell/record-pickers/pick-from-list';
import { openForm } from '../../open-form';
import type { PlaceSettings } from './answer';

/** The client field to which the place field in hand belongs, if it has one. */
function clientField(): { id: Id; at: string } | undefined {
  // The field's action names `activeElementCRM` as the place where the tapped container is
  // recorded, so this depends on a tap having come first.
  const container = openForm.activeElementCRM;
  if (!container) return undefined;
  const { id, repeatedCount } = openForm.getElement(container);
  const { hookedWithCRMElement } = (openForm.formFlat[id]?.content ?? {}) as PlaceSettings;
  return isSetId(hookedWithCRMElement)
    ? { id: hookedWithCRMElement, at: repeatedCount }
    : undefined;
}

/** Whose places the field in hand offers; 0 for everybody's. */
export function getClientID(): Id {
  const field = clientField();
  if (!field) return 0;
  // The client field gives its values as a list with the client's id in front. An empty list
  // counts as 0, the same as having no client field.
  return (openForm.objects.formObject.getValue(field.id, field.at)[0] as Id | undefined) ?? 0;
}

/**
 * Opens the list of places for a tapped field. Choosing a row leads to `takePlace`, and the link
 * for a new place leads to `addPlace`.
 */
export async function listPlaces(container: HTMLElement): Promise<void> {
  const { id, repeatedCount } = openForm.getElement(container);
  if (container.querySelector('input:disabled')) return;
  // Taken before the first wait, so that the check below asks about the form that was open at the
  // tap.
  const { signal } = openForm;
  if (!(await toShow(hasPlaces()))) return;
  const records = await toShow(withReport(crm.loadClientLocations(getClientID())));
  // The form may have closed or the field may have gone while the places were loading. A list
  // opened then would have no field to answer.
  if (signal.aborted || !openForm.checkIfObjectIsValid(id, repeatedCount)) return;
  const { element: list } = openPickerList({
    title: 'Locations',
    records,
    renderRow: VLISTRENDER.renderClientLocationListNoSwipe,
    rowHeight: 100,
    newLink: 'vlist-new-location',
  });
  on(list, 'click', '.vlist-location-select', takePlace);
  on(list, 'click', '.vlist-new-location', addPlace);
}

/** The editor answers the field in hand itself. */
async function addPlace(): Promise<void> {
  const clientID = getClientID();
  // The editor is opened for a particular client, so it can't start from a field that offers
  // everybody's places.
  if (!isSetId(clientID)) {
    void dialogs.alert('Please select a client before adding a new location.', 'Error');
    return;
  }
  const editor = await pageToShow('clientEditLocationPage');
  editor.openModal('form', clientID, 0);
}

/** Answers with the place of a row in the list. A client field that is still empty gets its client. */
export async function takePlace(
  event: Event,
  row = event.currentTarget as HTMLElement,
): Promise<void> {
  // The field, its client and the signal are all read before the first wait. The field in hand can
  // change while the place loads, and the answer belongs to the one for which the row was chosen.
  const container = openForm.activeElementCRM;
  const field = clientField();
  const hadClient = isSetId(getClientID());
  const { signal } = openForm;
  const { locationid = 0, contactid = 0 } = row.dataset;
  const place = await toShow(withReport(crm.loadLocation(locationid)));
  if (signal.aborted) return;
  if (place && container) {
    openForm.objects.formCRMLocation.setData(container, place);
    // A client that was already chosen is left alone. Only a hooked client field that was empty at
    // the tap is filled from the row's `contactid`.
    if (field && !hadClient) {
      const client = await withReport(crm.loadClient(contactid));
      if (signal.aborted) return;
      const clientContainer = openForm.objects.formObject.getObjectDOM(field.id, field.at);
      if (clientContainer) {
        // `selectContact` is given no container, so the client field must be the one in hand
        // before it is called.
        openForm.activeElementCRM = clientContainer;
        const { selectContact } = openForm.events.formCRM.selectClient;
        selectContact(client.details.primaryContact ?? 0, client, true);
      }
    }
  }
  // Also reached when no place came back, so the list closes without an answer. A form closed
  // meanwhile returns earlier.
  VLISTRENDER.closePopup();
}
