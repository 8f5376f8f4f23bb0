/*
 * Lets the worker choose between a call and a text message from the job's timer. The call goes to
 * the phone number held in `visit`, while the text goes to the mobile number in the record of the
 * job's contact, so the two numbers can differ. The message is only filled in here and handed to
 * `writeSMS`, because its text still lacks the time.
 */
import { load as loadContact } from '../../../api/db/crm/contact';
import { mobileNumber } from '../../../api/db/crm/contact-details';
import { attrEncode } from '../../../core/text';
import { isSetId } from '../../../core/values';
import { myNS } from '../../../namespace';
import { openActionSheet, toShow } from '../../../page-kit';
import { otherApps } from '../../../platform/other-apps';
import { writeSMS } from '../../../shell/messages/write-sms';
import { visit } from '../visit';

/** The worker won't be there in time: calls or texts the client. */
export function offerLateNotice(): void {
  const { primaryContactPhone } = visit;
  const call = { text: 'Call', onTap: () => otherApps.open(`tel:${primaryContactPhone}`) };
  // Without a phone number the sheet begins with SMS.
  openActionSheet([
    ...(primaryContactPhone ? [call] : []),
    { text: 'SMS', onTap: writeLateNotice },
    { text: 'Cancel' },
  ]);
}

async function writeLateNotice(): Promise<void> {
  const { job, jobID } = visit;
  if (!job) return;
  const { contactid = 0, leadID, invoiceID } = job;
  // A look-up that fails counts as no number: the message then opens with an empty recipient
  // instead of not at all.
  const to = await toShow(mobileOf(contactid).catch(() => ''));
  writeSMS({ to, text: lateNotice(), contactID: contactid, leadID, invoiceID, jobID });
}

/** The contact's number as it is texted; empty when none is known. */
async function mobileOf(contactID: number): Promise<string> {
  // A job without a contact comes here with 0, and the `&&` keeps such an id from being looked up.
  const contact = isSetId(contactID) && (await loadContact.promise(contactID));
  return contact ? mobileNumber(contact.cacheData) : '';
}

/** The worker adds the time. */
const lateNotice = (): string =>
  [
    'DELAYED ARRIVAL NOTIFICATION',
    'Unfortunately on current schedule, we will miss our expected arrival time.',
    'We apologize for any inconvenience caused.',
    'Expected arrival time is now ',
    '',
    'Best Regards',
    attrEncode(String(myNS.settings.tradingName)),
  ].join('<br>');
