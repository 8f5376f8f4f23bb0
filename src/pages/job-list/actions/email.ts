import { crm as clients } from '../../../api/crm';
import { crm } from '../../../api/network/catalogue/crm';
import { isSetId } from '../../../core/values';
import { find } from '../../../page-kit';
import { writeEmail } from '../../../shell/messages/write-email';

/** Writes to the contact that a tapped "Email" names; what the e-mail is about comes with it. */
export function email({ dataset }: HTMLElement): void {
  const { key: to = '', pcontact: contactID = '', leadId = '', jobId: jobID = 0 } = dataset;
  const leadID = isSetId(leadId) ? leadId : 0;
  const { element } = writeEmail({
    to,
    send: (mail, sent, failed) => {
      const { subject, content } = mail;
      const about = { jobID };
      crm.sendEmail(contactID, leadID, mail.to, subject, content, false, sent, failed, about);
    },
  });
  if (to || !isSetId(contactID)) return;
  const field = find<HTMLTextAreaElement>(element, '#emailpopupTo');
  clients.getEmailFromContactIDPromise(contactID).then(
    (address) => {
      field.value ||= address;
    },
    () => {},
  );
}
