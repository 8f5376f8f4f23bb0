/*
 * Sets the client of a job, either from a listed contact or from a client added on the way. Both
 * routes go through takeClient, which puts a new details object into the editor and fills the
 * form, and both end by offering the client's places. That object also serves as a token: work
 * that finishes late compares it with editor.crmDetails and stops if another client has been taken
 * since.
 */
import { log_error } from '../../../api/base/log-error';
import { crm } from '../../../api/crm';
import { type Client, clientName, client as clients } from '../../../api/db/crm/client';
import type { ListedContact } from '../../../api/db/crm/client-lists';
import { withReport } from '../../../api/db/error-report';
import { sameId } from '../../../core/values';
import { find, on, toShow } from '../../../page-kit';
import { hasClients } from '../../../shell/contacts/has-clients';
import { mayViewContacts } from '../../../shell/contacts/may-view-contacts';
import { VLISTRENDER } from '../../../shell/list-popup/virtual-list-popup';
import { addClient } from '../../../shell/record-pickers/add-client';
import { pickFromList } from '../../../shell/record-pickers/pick-from-list';
import { changeLocationIntoDropdown, typeLocation } from '../details/location';
import { type ClientDetails, editor, editorForm, noClient, put } from '../editor';

/** A client by name, with the contact where that is somebody else. */
const clientText = ({ billingName, contactName }: ClientDetails): string =>
  !contactName || contactName === billingName ? billingName : `${billingName} - ${contactName}`;

/** How the forms of a job say that its client can be reached. */
export const numbersOf = (
  client?: Partial<Pick<Client, 'primaryContactPhone' | 'primaryContactEmail'>>,
): Pick<ClientDetails, 'Mobile' | 'Email'> => ({
  Mobile: client?.primaryContactPhone ?? '',
  Email: client?.primaryContactEmail ?? '',
});

/** Makes somebody the client of the job. */
export function takeClient(client: Partial<ClientDetails>, shown?: string): ClientDetails {
  // An undefined or null value would overwrite the default from noClient when spread, so such
  // entries are left out; 0 and '' are kept.
  const known = Object.entries(client).filter(([, value]) => value !== undefined && value !== null);
  const details: ClientDetails = { ...noClient, ...Object.fromEntries(known) };
  editor.crmDetails = details;
  put({ crmid: details.crmID, contactid: details.contactID });
  // Without a given text, a company 'Acme' with the contact 'Mia' reads 'Acme - Mia', and a person
  // whose two names are equal reads just 'Mia'. An empty text that was given still counts.
  find<HTMLInputElement>(editorForm(), '#jobBilling').value = shown ?? clientText(details);
  return details;
}

/** Lets people pick a contact of any client, or add a client. */
export async function searchBilling(): Promise<void> {
  // The permission comes first, so nothing is asked about clients for people who may not see
  // contacts.
  if (!mayViewContacts() || !(await toShow(hasClients()))) return;
  const contacts = await toShow(withReport(crm.loadClientContactList()));
  pickFromList<() => unknown>(
    {
      id: 'job-client-list',
      title: 'Clients',
      records: contacts,
      renderRow: VLISTRENDER.renderClientContactListNoSwipe,
      newLink: 'vlist-new-client',
    },
    (list, pick) => {
      on(list, 'click', '.vlist-client-select', (_event, { dataset }) => {
        // One client can be listed with several contacts, so both ids must match to find the row
        // that was clicked.
        const contact = contacts.find(
          ({ id, contactID }) =>
            sameId(id, dataset.clientid) && sameId(contactID, dataset.contactid),
        );
        // The list hands back an action instead of a record, because a listed contact and a new
        // client are taken over differently. It runs once the list's promise resolves; a rejection
        // leaves the job as it was.
        if (contact) pick(() => selectBilling(contact));
      });
      on(list, 'click', '.vlist-new-client', () => {
        addClient().then(
          ({ details }) => pick(() => takeNewClient(details)),
          () => {},
        );
      });
    },
  ).then(
    (take) => take(),
    () => {},
  );
}

/** A person without a company goes by their own name. */
export async function selectBilling(contact: ListedContact): Promise<void> {
  const taken = takeClient({
    crmID: contact.id,
    billingName: contact.companyName || contact.name,
    contactID: contact.contactID,
    contactName: contact.name,
  });
  // The name is already in the form while the client loads. A failed load is logged and leaves
  // phone and email empty, and the places are still offered.
  const client = await clients.load.simple(contact.id).catch(log_error);
  if (editor.crmDetails !== taken) return;
  // Changed in place: a new object would no longer be the one that editor.crmDetails holds.
  Object.assign(taken, numbersOf(client || undefined));
  await changeLocationIntoDropdown();
}

async function takeNewClient(
  client: Awaited<ReturnType<typeof clients.load.simple>>,
): Promise<void> {
  takeClient(
    {
      crmID: client.id,
      billingName: clientName(client),
      contactID: client.primaryContact,
      contactName: client.primaryContactName,
      ...numbersOf(client),
    },
    clientName(client),
  );
  // The address has to be in the field first, since the next call reads it there to find the
  // matching place.
  typeLocation(client.primaryAddress ?? '');
  await changeLocationIntoDropdown();
}
