/** Whom the document is for, and where. */
import { crm } from '../../../api/crm';
import { type ClientRecord, clientName } from '../../../api/db/crm/client';
import { location as locations, type NamedPlace } from '../../../api/db/crm/location';
import { transactionError, withReport } from '../../../api/db/error-report';
import { isSetId } from '../../../core/values';
import { closePopup, find, on, pageToShow, toShow } from '../../../page-kit';
import { dialogs } from '../../../platform/dialogs';
import { hasClients } from '../../../shell/contacts/has-clients';
import { VLISTRENDER } from '../../../shell/list-popup/virtual-list-popup';
import { addClient } from '../../../shell/record-pickers/add-client';
import { openPickerList } from '../../../shell/record-pickers/pick-from-list';
import { addressText } from '../../client/address';
import type { BackPage } from '../way-back';
import { invoiceOnChangeDate } from './due-date';
import { editForm, editing, isOverJob } from './editing';

const CLIENTS = 'invoice-client-list';
/**
 * Stands for an action among the options, whose other values are address texts or empty.
 */
const NEW_LOCATION = 'new_addr';

/** Whether a job asked for the document: then its client is the job's. */
export const isJobs = (backpage: BackPage): boolean =>
  backpage === 'job-modal' || isOverJob(backpage);

const clientField = (): HTMLInputElement => find(editForm(), '#invoiceBillingID');
const locationField = (): HTMLSelectElement => find(editForm(), '#invoiceLocation');

export async function searchBilling(): Promise<void> {
  if (isJobs(editing.backpage)) return;
  if (!(await toShow(hasClients()))) return;
  const clients = await toShow(withReport(crm.loadClientList()));
  const { element } = openPickerList({
    id: CLIENTS,
    title: 'Clients',
    records: clients,
    renderRow: VLISTRENDER.renderClientListNoSwipe,
    newLink: 'vlist-new-client',
  });
  on(element, 'click', '.vlist-client-select', selectBilling);
  on(element, 'click', '.vlist-new-client', () => {
    addClient().then(
      (client) => {
        // The list closes only once a client has been added. If adding fails or is given up, it
        // stays open for another choice.
        closePopup(CLIENTS);
        void takeClient(client);
      },
      () => {},
    );
  });
}

/**
 * The chosen row carries the client's id in its data-key. A failed load goes to the error handler,
 * and the form then keeps the client it had.
 */
export async function selectBilling(_event: Event, { dataset }: HTMLElement): Promise<void> {
  closePopup(CLIENTS);
  const client = await crm.loadClient(dataset.key ?? 0).catch(transactionError);
  if (client) await takeClient(client);
}

/** A synchronisation may have taken the client away since the list was drawn. */
async function takeClient(client: ClientRecord): Promise<void> {
  const { id } = client.details;
  // The form may also have gone while the client was being loaded or added.
  if (!editForm() || !isSetId(id)) return;
  // This comes before the two calls below, since both read the client from this field: one for the
  // places, the other for the payment terms.
  clientField().value = String(id);
  find<HTMLInputElement>(editForm(), '#invoiceBillingName').value = clientName(client.details);
  await updateLocationsDropdown();
  await invoiceOnChangeDate();
}

function ownAddress(): string {
  // An empty address text counts as none, so the document's primary address takes its place.
  const { addressto, addresses, primaryAddressID } = editing.data || {};
  return addressto || addressText(addresses?.[String(primaryAddressID)] ?? {});
}

/** Offers the places of the client, and the one that the document names. */
export async function updateLocationsDropdown(): Promise<void> {
  const client = clientField();
  // Remembered because the client may change during the wait. If client 5 is replaced by 7 before
  // the places of 5 arrive, the comparison fails and they are dropped.
  const clientID = client.value;
  const select = locationField();
  // That one is there at once, and also where the places can't be read.
  offer(select, [], ownAddress());
  const places = await locations.fetch.promise(clientID).catch(() => ({}));
  // Passes on what is selected now, not the document's own address, so a choice made from the
  // short list during the wait is kept.
  if (client.value === clientID) offer(select, Object.values(places), select.value);
}

function offer(select: HTMLSelectElement, places: Partial<NamedPlace>[], chosen: string): void {
  // Equal addresses are offered once and empty ones not at all: two places at "1 High St", one
  // without an address and an own address "2 Low Rd" give two options between the dash and "New
  // Location".
  const texts = new Set([...places.map(addressText), ownAddress()].filter(Boolean));
  select.replaceChildren(
    new Option('-', ''),
    ...[...texts].map((text) => new Option(text, text)),
    new Option('New Location', NEW_LOCATION),
  );
  // Has to follow the new options, as a select can only take a value that one of them has; with
  // any other, nothing is selected.
  select.value = chosen;
}

export async function invoiceLocationChanged(): Promise<void> {
  const select = locationField();
  if (select.value !== NEW_LOCATION) return;
  // Goes back to the dash even if no place gets saved, so the marker doesn't stay behind as an
  // address and "New Location" can be chosen again. A selection made within the half second is
  // left alone.
  setTimeout(() => {
    if (select.value === NEW_LOCATION) select.value = '';
  }, 500);
  const clientID = clientField().value;
  if (!isSetId(clientID)) {
    void dialogs.alert('Please select a customer.');
    return;
  }
  (await pageToShow('clientEditLocationPage')).openModal('invoice', clientID, 0);
}

/** Takes a place that has been added on the way. */
export function saveNewLocation(place: Partial<NamedPlace>): void {
  // The text serves as label and value, as in the options offered above. Selecting it by script
  // fires no change event.
  const text = addressText(place);
  const option = new Option(text, text);
  locationField().add(option);
  option.selected = true;
}
