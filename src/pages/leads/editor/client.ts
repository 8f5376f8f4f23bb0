/*
 * Handles the client part of the lead form. What is loaded with the lead goes from the shared
 * `editor` state to the name field and the contact rows; what people choose in the list goes from
 * the tapped row into the form's own fields. Both ways end in the same two helpers, so the name
 * and the rows change together.
 */
import { crm } from '../../../api/crm';
import { readContactDetails } from '../../../api/db/crm/contact-details';
import { withReport } from '../../../api/db/error-report';
import { closePopup, fillForm, on, toShow } from '../../../page-kit';
import { contactRows } from '../../../shell/contacts/contact-rows';
import { hasClients } from '../../../shell/contacts/has-clients';
import { mayViewContacts } from '../../../shell/contacts/may-view-contacts';
import { createVirtualListPopup, VLISTRENDER } from '../../../shell/list-popup/virtual-list-popup';
import { editor, inEditor } from './state';

/** The list from which people choose. */
const CLIENTS = 'lead-client-list';

/** A lead is for a client of the company, or brings a new one along. */
export function radioClientType(): void {
  const isNew = inEditor<HTMLInputElement>('[name="clientType"][value="new"]').checked;
  for (const part of inEditor('#form-newlead').querySelectorAll<HTMLElement>('.leadnew-new')) {
    part.hidden = !isNew;
  }
  inEditor('.leadnew-existing').hidden = isNew;
}

/** The lead's client, and how to reach the contact there. */
export function showClient(): void {
  const { id, leadData } = editor;
  const { clientName, contactName, clientID = 0, contactID = 0, cacheData } = leadData;
  // Without a client name the field keeps what it has. A client without a contact reads "Acme - ".
  if (typeof clientName === 'string') showNames(clientName, contactName);
  const about = { callType: 'lead', callID: id, leadID: id } as const;
  const subject = { ...about, clientid: clientID, contactid: contactID };
  showContactRows(contactRows(readContactDetails(cacheData), subject));
}

function showNames(client: string, contact?: string | null): void {
  inEditor<HTMLInputElement>('#leadContactName').value = `${client} - ${contact ?? ''}`;
}

function showContactRows(rows: string): void {
  const list = inEditor('#lead-cacheData');
  list.innerHTML = rows;
  list.hidden = rows === '';
}

/** Lets people choose a contact of any client. */
export async function searchBilling(): Promise<void> {
  // The permission comes first, so that nobody without it waits for the check on clients.
  if (!mayViewContacts() || !(await toShow(hasClients()))) return;
  const contacts = await toShow(withReport(crm.loadClientContactList()));
  // A list that is still open under this name has to go before another one is made with it.
  closePopup(CLIENTS);
  const { renderClientContactListNoSwipe } = VLISTRENDER;
  const { element } = createVirtualListPopup(
    'Clients',
    contacts,
    '',
    renderClientContactListNoSwipe,
    CLIENTS,
  );
  on(element, 'click', '.vlist-client-select', (_event, row) => selectBilling(row));
}

/**
 * The ids come from the row's data attributes, the names from its text. `textContent` gives a name
 * such as "Acme <i>" back as it was written.
 */
export function selectBilling(row: HTMLElement): void {
  const textOf = (name: string): string => row.querySelector(`.${name}`)?.textContent ?? '';
  const { clientid: clientID, contactid: contactID } = row.dataset;
  const [clientName, contactName] = [textOf('companyName'), textOf('contactName')];
  fillForm(inEditor('#form-newlead'), { clientID, contactID, clientName, contactName });
  showNames(clientName, contactName);
  // The rows belong to the client before, so they are emptied and hidden.
  showContactRows('');
  closePopup(CLIENTS);
}
