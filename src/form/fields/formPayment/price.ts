import type { Id } from '../../../core/values';
import { openForm } from '../../open-form';
import type { RepeatIndex } from '../../types';

/** Hands a new price to the payments that take theirs from the element. */
export function feedPayments(id: Id, repeatIndex: RepeatIndex, price: unknown): void {
  for (const paymentID of Object.values(openForm.formPaymentCalc[id] ?? {})) {
    const index = openForm.objects.formObject.getRepeatedIndex(paymentID, repeatIndex);
    const input = document.getElementById(`form_Payment_price_${paymentID}_${index}`);
    if (!(input instanceof HTMLInputElement)) continue;
    input.value = String(price);
    input.dispatchEvent(new Event('change', { bubbles: true }));
  }
}
