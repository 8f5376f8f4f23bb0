/** Picking a client, and what the form takes from it. */
import { crm } from '../../../api/crm';
import type { ClientRecord } from '../../../api/db/crm/client';
import { withReport } from '../../../api/db/error-report';
import { type Id, isSetId, sameId } from '../../../core/values';
import { on, toShow } from '../../../page-kit';
import { hasClients, hasPlaces } from '../../../shell/contacts/has-clients';
import { VLISTRENDER } from '../../../shell/list-popup/virtual-list-popup';
import { addClient } from '../../../shell/record-pickers/add-client';
import { openPickerList } from '../../../shell/record-pickers/pick-from-list';
import { openForm } from '../../open-form';
import type { RepeatIndex } from '../../types';
import { addressOf } from '../formCRMLocation/address';
import { CRMCacheDataToElement } from '../linked-details';
import { type ClientSettings, contactOf } from './answer';

/** Lists the contacts of all clients, or their places. */
export async function listClients(container: HTMLElement): Promise<void> {
  const content = openForm.formFlat[openForm.getElement(container).id]?.content as ClientSettings;
  // A disabled input means that the field can't be answered, so no list opens.
  if (!content || container.querySelector('input:disabled')) return;
  content.searchMode ??= 'default';
  // Taken before the first wait, because openForm may stand for another form afterwards. The same
  // holds for the other functions here that wait.
  const { signal } = openForm;
  const byPlace = content.searchMode === 'location';
  if (!(await toShow(byPlace ? hasPlaces() : hasClients()))) return;
  const records = await toShow(
    withReport<object[]>(byPlace ? crm.loadClientLocationList() : crm.loadClientContactList()),
  );
  if (signal.aborted) return;
  const { element: list } = openPickerList({
    title: 'Clients',
    records,
    renderRow: VLISTRENDER.renderClientContactListNoSwipe,
    newLink: 'vlist-new-client',
  });
  on(list, 'click', '.vlist-client-select', takeClient);
  // The new client is answered with its primary contact. Giving up on adding one rejects, which is
  // swallowed and leaves the list open.
  on(list, 'click', '.vlist-new-client', () => {
    addClient().then(
      (client) => take(client.details.primaryContact ?? 0, client),
      () => {},
    );
  });
}

/** Answers with the client of a row in the list. The place that the row names counts as its own. */
export async function takeClient(
  event: Event,
  row = event.currentTarget as HTMLElement,
): Promise<void> {
  const { signal } = openForm;
  const { clientid = 0, contactid = 0, locationid } = row.dataset;
  const client = await toShow(withReport(crm.loadClient(clientid)));
  if (signal.aborted) return;
  const place = client.locations.find(({ id }) => sameId(id, locationid));
  if (place) {
    // Overwrites the primary address in the loaded record, which selectContact and fillPlace read
    // later. If client 1 has 21 as primary and the row names 22, the form gets place 22 and its
    // address.
    client.details.primaryAddressID = place.id;
    client.details.primaryAddress = addressOf(place);
  }
  // Data attributes are strings, so '11' becomes 11 before it is stored.
  take(Number(contactid), client);
}

function take(contactID: Id, client: ClientRecord): void {
  // It may be gone since the list was read.
  if (isSetId(client.details.id)) selectContact(contactID, client);
  // Closes the list even if the client is gone, in which case the field keeps its answer.
  VLISTRENDER.closePopup();
}

/** Answers the field in hand with a client, and fills the fields that belong to it. */
export function selectContact(contactID: Id, client: ClientRecord, ignoreLocation = false): void {
  // The field that was tapped last, not one that is passed in, so callers must not let another
  // field become active in between.
  const container = openForm.activeElementCRM;
  if (!container) return;
  const { id, repeatedCount } = openForm.getElement(container);
  if (!openForm.checkIfObjectIsValid(id, repeatedCount)) return;
  const content = openForm.formFlat[id]?.content as ClientSettings;
  const { locationElementID } = content;
  // Not awaited: the place arrives after the client's names and details. With ignoreLocation the
  // place field is left as it is, for a client that is not to bring its primary place.
  if (!ignoreLocation && isSetId(locationElementID)) {
    void fillPlace(locationElementID, repeatedCount, client);
  }
  openForm.objects.formCRM.setData(container, contactID, client);

  const contact = contactOf(client, contactID);
  const { primaryAddress = '', billingAddress, companyName = '' } = client.details;
  // Without a billing address the primary one is used, so '1 High St' alone fills both.
  const ofClient = {
    'Primary Address': primaryAddress,
    Address: primaryAddress,
    'Billing Address': billingAddress || primaryAddress,
    'Billing Name': companyName,
    'Contact Name': contact?.name ?? '',
  };
  // Brought into the type and value form of cacheData, so that one call can hand over both kinds.
  const named = Object.entries(ofClient).map(([type, value]) => ({ type, value }));
  // Without any contact the list is empty, which drops the addresses and the company name as well.
  const details = contact ? [...contact.cacheData, ...named] : [];
  CRMCacheDataToElement(id, repeatedCount, content, details);
}

async function fillPlace(id: Id, at: RepeatIndex, client: ClientRecord): Promise<void> {
  const { signal } = openForm;
  const place = await crm.loadLocation(client.details.primaryAddressID ?? 0);
  // A place that can't be found leaves the field untouched, and so does a form that was left
  // during the read.
  if (place && !signal.aborted) openForm.objects.formCRMLocation.setValue(id, at, place);
}
