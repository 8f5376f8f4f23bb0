/*
 * Lets the writer of an e-mail pick a client's contact and adds that contact's addresses to the
 * open composer. `emailAddExtra` opens the list, and a tap on a row leads to `emailExtraCallback`,
 * which loads the client and closes the list again. The outcome lands in two fields of the
 * composer that must stay in step: the recipients, and the JSON text that ties addresses to
 * contact ids.
 */
import { crm } from '../../api/crm';
import type { ClientRecord } from '../../api/db/crm/client';
import type { Contact } from '../../api/db/crm/contact';
import { withReport } from '../../api/db/error-report';
import { sameId } from '../../core/values';
import { on, toShow } from '../../page-kit';
import { dialogs } from '../../platform/dialogs';
import { hasClients } from '../contacts/has-clients';
import { createVirtualListPopup, VLISTRENDER } from '../list-popup/virtual-list-popup';
import { addRecipients, readContactIDs } from './recipients';

/**
 * Looked up at each call, and null when no composer is open; `addContact` then leaves everything
 * as it is.
 */
const field = (id: string): HTMLInputElement | HTMLTextAreaElement | null =>
  document.querySelector(`#generic-email-popup #${id}`);

/** Lets people pick a client's contact, who gets the open e-mail too. */
export async function emailAddExtra(): Promise<void> {
  if (!(await toShow(hasClients()))) return;
  const contacts = await toShow(withReport(crm.loadClientContactList()));
  VLISTRENDER.closePopup();
  const { element } = createVirtualListPopup(
    'Clients',
    contacts,
    '<button type="button" class="link vlist-close-modal">Close</button>',
    VLISTRENDER.renderClientContactListNoSwipe,
  );
  on(element, 'click', '.vlist-close-modal', VLISTRENDER.closePopup);
  on(element, 'click', '.vlist-client-select', emailExtraCallback);
}

/** Takes the contact of a tapped row. */
export async function emailExtraCallback(_event: Event, row: HTMLElement): Promise<void> {
  const { clientid = '', contactid = '' } = row.dataset;
  const client = await toShow(withReport(crm.loadClient(clientid)));
  const contact = contactOf(client, contactid);
  if (contact) addContact(contact, contactid);
  VLISTRENDER.closePopup();
}

/**
 * Falls back to the client's primary contact when the row's id isn't among the contacts. With
 * neither there, nothing is added.
 */
function contactOf({ contacts, details }: ClientRecord, contactID: string): Contact | undefined {
  return (
    contacts.find(({ id }) => sameId(id, contactID)) ??
    contacts.find(({ id }) => sameId(id, details.primaryContact))
  );
}

function addContact({ cacheData }: Contact, contactID: string): void {
  const to = field('emailpopupTo');
  const extraIDs = field('emailpopupToExtraID');
  if (!to || !extraIDs) return;

  // Either property marks an entry as e-mail. A null value turns into empty text and drops out.
  const addresses = cacheData
    .filter(({ type, datatype }) => type === 'Email' || datatype === 'Email')
    .map(({ value }) => String(value ?? '').trim())
    .filter(Boolean);
  if (addresses.length === 0) {
    void dialogs.alert('Selected contact has no emails associated with it.');
  }
  const before = { to: to.value, contactIDs: readContactIDs(extraIDs.value) };
  const after = addRecipients(before, addresses, contactID);
  to.value = after.to;
  extraIDs.value = JSON.stringify(after.contactIDs);
}
