/** What is to be paid: typed by hand, or fed from another field. */

import { readAmount, withoutExponent } from '../../../core/numbers';
import { type Id, isOn } from '../../../core/values';
import { find } from '../../../page-kit';
import { appendError } from '../../instances/containers';
import { openForm } from '../../open-form';
import type { RepeatIndex } from '../../types';
import { tellChange } from '../enter-text';
import { isPaid, paymentAround } from './answer';

/** Half a cent counts as one, also where the machine keeps a trace less than that. */
const money = (amount: number): string => (amount + 1e-8).toFixed(2).replace(/^-(?=0\.00$)/, '');

/** What other fields have put into the inputs. It may be a credit; nobody types one. */
const fed = new WeakMap<HTMLInputElement, string>();

/** "-33", "$ -33" and "AUD -33", but not "Deposit - 33". */
const isCredit = (text: string): boolean => /^(\W*-|[^\d.]*-[^\w\s]?(?=[\d.]))/.test(text);

/** A text that is no amount is no price. */
function priceIn(input: HTMLInputElement): number {
  const amount = readAmount(input.value);
  const price = Math.abs(amount ?? 0);
  if (fed.get(input) === input.value) return isCredit(input.value) ? -price : price;
  const { id, repeatedCount } = openForm.getElement(input);
  if (amount === undefined && input.value.trim()) {
    appendError(id, repeatedCount, 'That isn’t an amount.', input.closest('div'));
  }
  input.value = money(price);
  return price;
}

export function enterAmount(input: HTMLInputElement): void {
  const container = openForm.getContainer(input);
  const payment = paymentAround(input);
  // What has been charged stays, whatever happens to the field that fed it.
  if (!container || isPaid(payment)) return;
  const { includeTax, taxAmount } = openForm.formFlat[openForm.getElement(input).id]?.content ?? {};
  const price = priceIn(input);
  const tax = isOn(includeTax) && money(price * (Number(taxAmount) || 0));
  const amount = money(price + Number(tax));
  if (tax) find(container, '.formPayment-tax').textContent = tax;
  find(container, '.formPayment-total').textContent = amount;
  Object.assign(payment, { tax: tax || 0, subTotal: money(price), amount });
}

/** Hands a new price to the payments that take theirs from the element. */
export function feedPayments(id: Id, repeatIndex: RepeatIndex, price: unknown): void {
  for (const paymentID of Object.values(openForm.formPaymentCalc[id] ?? {})) {
    const index = openForm.objects.formObject.getRepeatedIndex(paymentID, repeatIndex);
    const input = document.getElementById(`form_Payment_price_${paymentID}_${index}`);
    if (!(input instanceof HTMLInputElement)) continue;
    input.value = withoutExponent(String(price));
    fed.set(input, input.value);
    tellChange(input);
  }
}
