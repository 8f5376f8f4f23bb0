import { mustWaitToPay } from '../../api/network/catalogue/charging';
import { tellFailure } from '../../api/network/catalogue/notices';
import type { PaymentFields, RecordedPayment } from '../../api/network/catalogue/record-payment';
import { addPayment2 } from '../../api/network/catalogue/record-payment';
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
      payment = await sendOnce(
        () => addPayment2.promise(id, fields, popup.signal),
        popup.element,
        // People may have closed the popup since. In another one, another amount is another payment.
        `payment ${id} ${readAmount(fields.paymentAmount)}`,
      );
    } catch (failure) {
      // Whoever has gone back in time doesn't want to pay.
      const isUnpaid = popup.signal.aborted && failure === popup.signal.reason;
      if (!signal.aborted && !isUnpaid) tellFailure(failure);
      return;
    }
    if (signal.aborted) return;
    GLOBAL_TOAST.show('Payment added.');
    popup.close();
    onPaid(payment);
  }
}
