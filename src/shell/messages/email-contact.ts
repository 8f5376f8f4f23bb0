import { crmCommands } from '../../api/network/catalogue/crm';
import { type Id, isSetId } from '../../core/values';
import type { Popup } from '../../page-kit';
import { writeEmail } from './write-email';

/** What an e-mail is about, as far as that is known. The office files it there. */
interface Subject {
  leadID?: Id;
  jobID?: Id;
}

/** Lets people write to a contact of a client. */
export function emailContact(contactID: Id, to = '', { leadID, jobID }: Subject = {}): Popup {
  const lead = isSetId(leadID) ? leadID : 0;
  const about = jobID === undefined ? undefined : { jobID };
  return writeEmail({
    to,
    send: (mail) => {
      const { subject, content } = mail;
      return crmCommands.sendEmail.promise(
        contactID,
        lead,
        mail.to,
        subject,
        content,
        false,
        about,
      );
    },
  });
}
