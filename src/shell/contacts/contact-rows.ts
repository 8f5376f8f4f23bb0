import type { ContactDetail } from '../../api/db/crm/contact-details';
import { numberWithCode } from '../../core/dialling-codes';
import type { Template } from '../../core/templates';
import type { Id } from '../../core/values';
import '../template-helpers';
import tSwipeCall from './tSwipeCall.hbs';
import tSwipeCallSMS from './tSwipeCallSMS.hbs';
import tSwipeEmail from './tSwipeEmail.hbs';

/** What a call or a message to the contact is about. */
interface Subject {
  callType: 'job' | 'lead';
  callID: Id;
  leadID: Id;
  clientid: Id;
  contactid: Id;
  invoiceID?: Id;
  jobID?: Id;
  name?: string;
}

/** The row of each kind of detail. Others, which people name as they like, have none. */
const templates = new Map<string, Template>([
  ['Email', tSwipeEmail],
  ['Work Phone', tSwipeCall],
  ['Home Phone', tSwipeCall],
  ['House Phone', tSwipeCall],
  ['Phone', tSwipeCall],
  ['Mobile', tSwipeCallSMS],
  ['Mobile Phone', tSwipeCallSMS],
]);

/** Rows from which people call, text and e-mail a contact; an empty text when there is no way to. */
export function contactRows(details: readonly ContactDetail[], subject: Subject): string {
  return details.map((detail) => contactRow(detail, subject)).join('');
}

function contactRow(detail: ContactDetail, subject: Subject): string {
  const template = templates.get(detail.type);
  const value = String(detail.value ?? '').trim();
  if (!template || !value) return '';
  const fullnumber = template === tSwipeCallSMS ? numberWithCode(detail) : value;
  return template({
    ...subject,
    title: detail.type,
    email: value,
    number: value,
    fullnumber,
  });
}
