/** What is to be paid: typed by hand, or fed from another field. */
import { type Id, isOn } from '../../../core/values';
import { find } from '../../../page-kit';
import { openForm } from '../../open-form';
import type { RepeatIndex } from '../../types';
import { isPaid, paymentAround } from './answer';

/** Half a cent counts as one, also where the machine keeps a trace less than that. */
const money = (amount: number): string => (amount + 1e-8).toFixed(2).replace(/^-(?=0\.00$)/, '');

/** As machines write what is very small or very large: 3e-7. */
const exponential = /^\s*-?\d*\.?\d+e[-+]?\d+\s*$/i;

/** Digits and points are what counts. A text that is no price then is none. */
const priceIn = (text: string): number =>
  Math.abs(Number(exponential.test(text) ? text : text.replace(/[^\d.]/g, ''))) || 0;

/** What other fields have put into the inputs. It may be a credit; nobody types one. */
const fed = new WeakMap<HTMLInputElement, string>();

const isCredit = (input: HTMLInputElement): boolean =>
  fed.get(input) === input.value && /^[^\d.]*-/.test(input.value);

export function enterAmount(input: HTMLInputElement): void {
  const container = openForm.getContainer(input);
  const payment = paymentAround(input);
  // What has been charged stays, whatever happens to the field that fed it.
  if (!container || isPaid(payment)) return;
  const { includeTax, taxAmount } = openForm.formFlat[openForm.getElement(input).id]?.content ?? {};
  const price = priceIn(input.value) * (isCredit(input) ? -1 : 1);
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
    input.value = String(price);
    fed.set(input, input.value);
    input.dispatchEvent(new Event('change', { bubbles: true }));
  }
}
