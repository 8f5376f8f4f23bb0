import { log_error } from '../../../api/base/log-error';
import { crm } from '../../../api/crm';
import { mobileNumber } from '../../../api/db/crm/contact-details';
import { accountCommands, type DocumentWord } from '../../../api/network/catalogue/accounts';
import { crmCommands } from '../../../api/network/catalogue/crm';
import { errorAlert } from '../../../api/network/catalogue/notices';
import { type Id, isOn, isSetId, sameId } from '../../../core/values';
import { quillavenState } from '../../../namespace';
import { activePage } from '../../../page-kit';
import { currentSession } from '../../../records/session';
import { writeEmail } from '../../../shell/messages/write-email';
import { writeSMS } from '../../../shell/messages/write-sms';
import { ask } from '../ask';

/** A contact by its id, or whoever speaks for a client. */
type Recipient = Id | { contactID?: Id | null; clientID: Id };

type MaybeId = Id | false | null;

/** Writes to the contact that a tapped "SMS" names, about what else it names. */
export const smsModal = ({ dataset }: HTMLElement): Promise<void> =>
  _smsModal(dataset.key ?? 0, dataset.leadId, dataset.invoiceId, dataset.jobId);

/** The message begins with what the company says of the document. */
export async function _smsModal(
  recipient: Recipient,
  leadID?: MaybeId,
  invoiceID?: MaybeId,
  jobID?: MaybeId,
): Promise<void> {
  if (isOn(quillavenState.offlineMode)) {
    errorAlert();
    return;
  }
  const { signal } = currentSession();
  const from = activePage();
  const [contact, text] = await Promise.all([
    contactFor(recipient).catch(log_error),
    textAbout(isSetId(invoiceID) ? invoiceID : 0),
  ]);
  if (signal.aborted || from?.signal.aborted) return;
  writeSMS({ contactID: 0, ...contact, text, leadID, invoiceID, jobID });
}

async function contactFor(recipient: Recipient): Promise<{ contactID: Id; to?: string }> {
  const contactID = typeof recipient === 'object' ? await speakerFor(recipient) : recipient;
  const contact = await crm.loadContact(contactID);
  return { contactID, to: contact ? mobileNumber(contact.cacheData) : '' };
}

async function speakerFor({ contactID, clientID }: Exclude<Recipient, Id>): Promise<Id> {
  if (isSetId(contactID)) return contactID;
  const { details, contacts } = await crm.loadClient(clientID);
  const primary = contacts.find(({ id }) => sameId(id, details.primaryContact));
  return (primary ?? contacts[0])?.id ?? 0;
}

/** The company's text for a message about a document. Without one people write their own. */
const textAbout = (invoiceID: Id): Promise<string> =>
  crmCommands.smsText.invoice(invoiceID).then(
    ({ payload }) => payload,
    () => '',
  );

/** Lets people send a document to its client by e-mail. */
export async function emailDocument(id: Id, word: DocumentWord): Promise<void> {
  const from = activePage();
  const draft = await ask(accountCommands.emailText.invoice, id, word);
  if (!draft || from?.signal.aborted) return;
  writeEmail({
    to: draft.client?.primarycontactemail,
    subject: draft.title,
    message: draft.content,
    copyTo: draft.bcc,
    send: ({ to, subject, content, bcc }) =>
      accountCommands.invoice.email.promise(id, to, subject, content, bcc),
  });
}
