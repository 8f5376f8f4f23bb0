/*
 * Turns a tap on a link behind a swiped row into a new lead, job, note, quote, invoice or message.
 * The class of the link chooses the action, and its data attributes say whom it is for, so no
 * action needs the record itself. For leads, jobs, notes and documents data-key is the client; for
 * messages it is the contact.
 */
import { on, pageToShow } from '../../../page-kit';
import { emailContact } from '../../../shell/messages/email-contact';

/** What people do with a client after a swipe, by the class of the link that they tap. */
const actions: Record<string, (link: HTMLElement) => unknown> = {
  'client-newlead': newLead,
  'client-newnote': newNote,
  'client-newquote': (link) => newDocument('quote', link),
  'client-newinvoice': (link) => newDocument('invoice', link),
  'client-newjob': async ({ dataset: { key = 0, contact = 0 } }) =>
    (await pageToShow('jobnewPage')).newFromCRM(key, contact, 'clientlist'),
  'client-sms': async (link) => (await pageToShow('invoicelistPage')).smsModal(link),
  'client-email': email,
};

/**
 * The listeners sit on the list and not on its rows, so rows drawn later are covered. Call it once
 * for each list element.
 */
export function bindRowActions(list: HTMLElement): void {
  for (const [name, act] of Object.entries(actions)) {
    on(list, 'click', `.${name}`, (_event, link) => act(link));
  }
}

export async function newLead({ dataset }: HTMLElement): Promise<void> {
  const { key = 0, contact = 0 } = dataset;
  (await pageToShow('leadnewPage')).newFromCRM(key, contact);
}

export async function newNote(link: HTMLElement): Promise<void> {
  const notes = await pageToShow('notelistPage');
  const contact = { type: 'label', title: 'Contact', text: billingName(link) } as const;
  notes.newNoteNoPage(link.dataset.key ?? 0, 0, null, false, {}, [], [contact]);
}

/**
 * The 0 stands for a document that doesn't exist yet.
 */
function newDocument(kind: 'quote' | 'invoice', link: HTMLElement): void {
  const client = { billingname: billingName(link), clientid: link.dataset.key };
  window.invoiceEditPage?.open(0, kind, 'clientlist', client);
}

function email({ dataset }: HTMLElement): void {
  emailContact(dataset.key ?? 0, dataset.email);
}

/**
 * Takes the name from the drawn row as plain text, or an empty text if the row has none.
 */
const billingName = (link: HTMLElement): string =>
  link.closest('li')?.querySelector('.billing-name')?.textContent ?? '';
