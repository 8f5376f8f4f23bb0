import { accountCommands } from '../../../api/network/catalogue/accounts';
import { dialogs } from '../../../platform/dialogs';
import { takePayment } from '../../../shell/payment/take-payment';
import { tellIfLeft } from '../../../shell/send-once';
import { ask } from '../ask';
import { documentKinds, money, owed } from '../documents';
import { dataOf, rowOf, showStatus } from './document-row';
import { emailDocument, smsModal } from './messages';
import { tags } from './rows';

export function emailModal(link: HTMLElement): Promise<void> {
  const { id, type } = dataOf(link);
  return emailDocument(id, type);
}

/** The next payment goes by what has been paid then. The status stays until the list comes anew. */
export async function addPayment(link: HTMLElement): Promise<void> {
  const row = rowOf(link);
  const { id, number, type: kind, total, paid, email } = dataOf(link);
  const document = {
    id,
    number,
    kind,
    owed: owed({ total, amountpaid: paid }),
    email: kind === 'invoice' ? email : '',
  };
  await takePayment(document, ({ totalPayAmount }) => {
    // The list has come anew since, and may be from before the payment.
    tellIfLeft(row, 'records');
    row.dataset.paid = String(totalPayAmount);
    const shown = row.querySelector('.document-paid');
    if (shown) shown.textContent = money(totalPayAmount);
  });
}

/** Cancels an invoice or an expense. */
export async function invoiceCancel(link: HTMLElement): Promise<void> {
  const { id, number, type } = dataOf(link);
  const question = `Are you sure you wish to cancel ${number}?`;
  const title = `Cancel ${documentKinds[type].title}`;
  if ((await dialogs.confirm(question, title, 'Yes,No')) !== 1) return;
  if (await ask(accountCommands.invoice.cancel, id)) showStatus(link, tags.cancelled);
}

/** What people do with any document, by the class of what they tap. */
export const commonActions = {
  'document-sms': smsModal,
  'document-email': emailModal,
  'document-pay': addPayment,
  'document-cancel': invoiceCancel,
};
