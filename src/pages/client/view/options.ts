/*
 * Offers what can be begun for a client and hands each choice to the page that does it, together
 * with the client's id.
 */
import { openActionSheet, pageToShow } from '../../../page-kit';
import { card, editContact } from './card';

/** What people begin for the client. */
export function openOptions(): void {
  // Read once as the sheet opens, so most actions keep to that client; `newNote` reads `card.id`
  // when it runs.
  const { id, viewData } = card;
  const { companyName, primaryContact = 0 } = viewData.details;
  // Returns a handler and opens nothing yet; the kind is fixed now, the editor opens on the tap.
  const newDocument = (kind: 'invoice' | 'quote') => (): void =>
    void window.invoiceEditPage?.open(0, kind, 'clientview', {
      billingname: companyName,
      clientid: id,
    });
  openActionSheet([
    { text: 'Edit Billing Details', onTap: () => void window.clientnewPage?.open(id) },
    { text: 'New Person', onTap: () => editContact(0) },
    { text: 'New Note', onTap: newNote },
    {
      text: 'New Job',
      onTap: async () => (await pageToShow('jobnewPage')).newFromCRM(id, primaryContact),
    },
    { text: 'New Invoice', onTap: newDocument('invoice') },
    { text: 'New Quote', onTap: newDocument('quote') },
    {
      text: 'New Lead',
      onTap: async () => (await pageToShow('leadnewPage')).newFromCRM(id, primaryContact),
    },
    { text: 'Close Menu', danger: true },
  ]);
}

export async function newNote(): Promise<void> {
  const notes = await pageToShow('notelistPage');
  // Must be set before `newNote` is called on the page, so that the note is begun with this
  // client.
  notes.options = { clientID: card.id };
  notes.newNote();
}
