/** A card payment: asked for in a popup, charged by the company server, and kept as a receipt. */

import { log_form_error } from '../../../api/base/log-error';
import { cardPayments, type PaymentResult } from '../../../api/network/catalogue/card-payments';
import {
  cardToken,
  missingOfCard,
  paymentText,
  refusalOf,
} from '../../../api/network/catalogue/card-token';
import { mustWaitToPay, untilConfirmed } from '../../../api/network/catalogue/charging';
import { tellFailure } from '../../../api/network/catalogue/notices';
import { find, openPopup } from '../../../page-kit';
import { dialogs } from '../../../platform/dialogs';
import { currentSession } from '../../../records/session';
import { createCCExpiryPicker } from '../../../shell/payment/card-expiry-picker';
import { sendOnce } from '../../../shell/send-once';
import { answerAt } from '../../answers/answer-at';
import { flushPending } from '../../effects';
import { containerOf } from '../../instances/containers';
import { openForm } from '../../open-form';
import type { Answers } from '../../types';
import { isPaid, type Payment, paymentAround } from './answer';
import formObject_formPayment_payTemplate from './formObject_formPayment_payTemplate.hbs';
import formPayment_receipt from './formPayment_receipt.hbs';

export function openPayment(button: HTMLElement): void {
  if (mustWaitToPay()) return;
  // A tap on the button may be what ends the typing of the price.
  flushPending();
  const { amount = 0 } = paymentAround(button);
  const refusal = refusalOf(amount);
  if (refusal) {
    void dialogs.alert(refusal);
    return;
  }
  openForm.activeElement = button;
  openForm.payElement = button;
  openForm.payPopup = openPopup(
    formObject_formPayment_payTemplate({ email: emailFor(button), amount }),
  );
}

/** The address that has been typed into another field of the form. */
function emailFor(button: HTMLElement): unknown {
  const { id, repeatedCount } = openForm.getElement(button);
  const { emailFrom } = openForm.formFlat[id]?.content ?? {};
  const answers = openForm.storeData[String(emailFrom)] as Answers<{ text?: unknown }> | undefined;
  return answerAt(answers, repeatedCount)?.value?.text ?? '';
}

export const pickExpiry = (input: HTMLElement): void =>
  void createCCExpiryPicker(input as HTMLInputElement).open();

/** Takes the payment that the open popup is about. The card itself goes to the card service alone. */
export async function takePayment(button: HTMLElement): Promise<void> {
  const { payElement: field, payPopup: popup } = openForm;
  if (!field || !popup) return;
  const typed = (id: string): string => find<HTMLInputElement>(popup.element, `#${id}`).value;
  const email = typed('cc_email').trim();
  const card = {
    number: typed('cc_num').trim(),
    expiry: typed('cc_expiry').trim(),
    securityCode: typed('cc_csc'),
    name: typed('cc_name').trim(),
  };
  const missing = email ? missingOfCard(card) : 'Please enter an email address.';
  if (missing) {
    void dialogs.alert(missing, 'Error');
    return;
  }
  const { id, repeatedCount, paymentType } = openForm.getElement(field);
  const payment = `payment in form ${openForm.storeID} ${id} ${repeatedCount}`;
  const details = {
    method: paymentType,
    email,
    name: card.name,
    amount: find(popup.element, '#cc_amount').textContent,
    description: paymentAround(field).description ?? 0,
  };
  const { signal: opening } = openForm;
  const session = currentSession();
  button.toggleAttribute('disabled', true);
  try {
    const stripeToken = await cardToken(card);
    // Whoever has gone back meanwhile doesn't want to pay.
    if (session.signal.aborted || !popup.element.isConnected) return;
    const data = paymentText({ ...details, stripeToken });
    const charge = () => untilConfirmed(cardPayments.sendPaymentBase64.for(session, data));
    const receipt = await sendOnce(charge, popup.element, payment);
    popup.close();
    if (!opening.aborted)
      keepReceipt(field, receipt, { billingName: card.name, billingEmail: email });
    else tellOfLostForm(receipt);
  } catch (reason) {
    // The card service has told what is wrong with the card, which is nothing for the log.
    if (reason && !(reason instanceof Error)) log_form_error(reason);
    tellFailure(reason);
  } finally {
    button.toggleAttribute('disabled', false);
  }
}

function keepReceipt(button: HTMLElement, receipt: PaymentResult, payer: Partial<Payment>): void {
  const { id, repeatedCount } = openForm.getElement(button);
  // The field may have been drawn anew since the button was pressed.
  const field = containerOf(id, repeatedCount) ?? button;
  Object.assign(paymentAround(field), payer);
  const entry = field.querySelector<HTMLElement>('.formPayment-payment');
  if (entry) entry.hidden = true;
  setData(field, receipt);
  // The money has gone: a battery that dies now must not take the receipt along.
  openForm.dump.exec();
}

function tellOfLostForm({ transactionID }: PaymentResult): void {
  void dialogs.alert(
    `The payment went through, but its form has been closed. Please note the transaction ID: ${transactionID}`,
  );
}

/** Stores what the server says of a payment. */
export function setData(node: Element, { transactionID, amountPaid }: PaymentResult): void {
  Object.assign(paymentAround(node), { transactionID, amountPaid });
  updateView(node);
}

/** Shows the receipt in place of what was typed, once there is one. */
export function updateView(node: Element): void {
  try {
    const container = openForm.getContainer(node);
    const { id, repeatedCount } = openForm.getElement(node);
    const payment = openForm.storeData[id]?.[repeatedCount]?.value as Partial<Payment> | undefined;
    if (!container || !payment) throw new Error(`No payment in element ${id} at ${repeatedCount}`);
    const paid = isPaid(payment);
    if (paid) find(container, '.formPayment-payment').hidden = true;
    find(container, '.formPayment-details').innerHTML = paid
      ? formPayment_receipt({ ...payment, description: payment.description || '' })
      : '';
  } catch (error) {
    log_form_error(error);
  }
}

export function mount(inside: HTMLElement): void {
  for (const field of inside.querySelectorAll('.formPayment-object')) updateView(field);
}
