import { crm as clients } from '../../../api/crm';
import { isSetId } from '../../../core/values';
import { find } from '../../../page-kit';
import { emailContact } from '../../../shell/messages/email-contact';

/** Writes to the contact that a tapped "Email" names; what the e-mail is about comes with it. */
export function email({ dataset }: HTMLElement): void {
  const { key: to, pcontact: contactID = '', leadId: leadID, jobId: jobID = 0 } = dataset;
  const { element } = emailContact(contactID, to, { leadID, jobID });
  if (to || !isSetId(contactID)) return;
  const field = find<HTMLTextAreaElement>(element, '#emailpopupTo');
  clients.getEmailFromContactIDPromise(contactID).then(
    (address) => {
      field.value ||= address;
    },
    () => {},
  );
}
