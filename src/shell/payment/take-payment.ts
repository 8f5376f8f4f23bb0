import { mustWaitToPay } from '../../api/network/catalogue/charging';
import { tellFailure } from '../../api/network/catalogue/notices';
import type { PaymentFields, RecordedPayment } from '../../api/network/catalogue/record-payment';
import { readyPayment } from '../../api/network/catalogue/record-payment';
import { readAmount } from '../../core/numbers';
import type { Id } from '../../core/values';
import { find, GLOBAL_TOAST, type Popup, readForm } from '../../page-kit';
import { dialogs } from '../../platform/dialogs';
import { currentSession } from '../../records/session';
import { sendOnce } from '../send-once';
import { createPaymentpopup } from './payment-popup';

interface PaidDocument {
  id: Id;
  /** As people know it: INV-00031. */
  number: string | number;
  /** "invoice", "quote", "expense" or "purchase". */
  kind: string;
  /** What is still owed, with two decimals. */
  owed: string;
  /** Where word of the payment goes, unless the worker writes another address. */
  email?: string | false | null;
}

/**
 * Lets people record or take a payment for a document. The popup closes when the payment is in.
 *
 *     takePayment({ id, number, kind: 'invoice', owed: '352.00', email }, ({ totalPayAmount }) => …)
 */
export async function takePayment(
  { id, number, kind, owed, email }: PaidDocument,
  onPaid: (payment: RecordedPayment) => void = () => {},
): Promise<Popup> {
  const popup = await createPaymentpopup(owed, kind, pay, email);
  return popup;

  async function pay(): Promise<void> {
    if (mustWaitToPay()) return;
    const answers = readForm(find(popup.element, 'form'));
    const fields = { ...answers, desc: `Payment for ${number}` } as unknown as PaymentFields;
    if (!Number(fields.paymentAmount)) {
      void dialogs.alert('Please enter the amount paid.', 'Error');
      return;
    }
    const { signal } = currentSession();
    let payment: RecordedPayment;
    try {
      const charge = await readyPayment(id, fields);
      // Whoever has gone back in time doesn't want to pay.
      if (popup.signal.aborted) return;
      // In another popup, another amount is another payment.
      const text = `payment ${id} ${readAmount(fields.paymentAmount)}`;
      payment = await sendOnce(charge, popup.element, text);
    } catch (failure) {
      if (!signal.aborted) tellFailure(failure);
      return;
    }
    if (signal.aborted) return;
    GLOBAL_TOAST.show('Payment added.');
    popup.close();
    onPaid(payment);
  }
}
