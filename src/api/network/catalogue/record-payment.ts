import { type Id, isOn } from '../../../core/values';
import { CARD_SCRIPT_ADDRESS } from '../../../deployment';
import { quillavenState } from '../../../namespace';
import { preloader } from '../../../page-kit';
import { type Card, cardPayment } from '../../../platform/card-payment';
import { dialogs } from '../../../platform/dialogs';
import { log_error } from '../../log-error';
import type { Failure } from '../gateway';
import { cardPayments } from './card-payments';
import { type Asks, family, type OnFailure, type OnReply, type Row } from './command';
import { errorAlert } from './notices';

/** The payment popup as its form reader gives it, and what the caller says the payment is for. */
export interface PaymentFields {
  paymentAmount: string;
  paymentDate: string;
  paymentPaidTo: string;
  paymentPaySource?: 'CASH' | 'EFT' | 'CHEQUE' | 'CARD';
  paymentReference: string;
  /** A card payment made elsewhere is recorded, one made here is taken. */
  paymentPayCreditCard?: 'RECORD' | 'TAKE';
  pay_cc_email: string;
  pay_cc_sendEmail?: unknown;
  pay_cc_name: string;
  pay_cc_num: string;
  /** As in 07/27. */
  pay_cc_expiry: string;
  pay_cc_csc: string;
  desc: string;
}

export interface RecordedPayment {
  /** What has been paid on the document by now, and by this payment. */
  totalPayAmount: Id;
  amountPaid: Id;
  date: Id;
}

const record = family('crm/invoice').once.callback(
  'addPayment2V3',
  (id: Id, payload: Row): Asks<RecordedPayment> => ({ id, payload }),
);

const requestKey = (): Promise<{ key: string }> =>
  new Promise((resolve, reject) => {
    cardPayments.requestStripeKey(resolve, reject);
  });

/** Records a payment on an accounts document. A card that is taken now becomes a token first. */
export async function addPayment2(
  invoiceID: Id,
  fields: PaymentFields,
  success?: OnReply<RecordedPayment>,
  fail?: OnFailure,
): Promise<void> {
  if (isOn(quillavenState.offlineMode)) {
    errorAlert();
    return;
  }
  const payload: Row = {
    paymentAmount: fields.paymentAmount,
    paymentDate: fields.paymentDate,
    paymentPaidTo: fields.paymentPaidTo,
    paymentPaySource: fields.paymentPaySource,
    paymentReference: fields.paymentReference,
    paymentPayCreditCard: fields.paymentPayCreditCard,
    paymentEmail: fields.pay_cc_email,
    sendEmail: fields.pay_cc_sendEmail,
  };
  if (fields.paymentPaySource === 'CARD' && fields.paymentPayCreditCard === 'TAKE') {
    const token = await tokenFor(fields);
    if (!token) return;
    payload.b64 = paymentText({
      method: 'Stripe',
      email: fields.pay_cc_email,
      sendEmail: fields.pay_cc_sendEmail,
      name: fields.pay_cc_name,
      stripeToken: token,
      amount: fields.paymentAmount,
      invoiceID,
      description: fields.desc,
    });
  }
  record(invoiceID, payload, success, fail);
}

/** Without a token the worker has been told why. */
async function tokenFor(fields: PaymentFields): Promise<string | undefined> {
  const missing =
    (!fields.pay_cc_num && 'Please enter a valid credit card number.') ||
    (!fields.pay_cc_expiry && 'Please enter an expiry date.');
  if (missing) {
    dialogs.alert(missing, 'Error');
    return;
  }

  const endPreloader = preloader.show('Processing...');
  try {
    const { key } = await requestKey();
    return await cardPayment.createToken({ script: CARD_SCRIPT_ADDRESS, key }, cardOf(fields));
  } catch (reason) {
    const isCardService = reason instanceof Error;
    if (isCardService) log_error(reason);
    errorAlert(isCardService ? { msg: reason.message } : (reason as Failure | undefined));
  } finally {
    endPreloader();
  }
}

function cardOf(fields: PaymentFields): Card {
  const [expiryMonth = '', expiryYear = ''] = fields.pay_cc_expiry.split('/');
  return {
    // People and their phones write it in groups.
    number: fields.pay_cc_num.replace(/\D/g, ''),
    expiryMonth,
    expiryYear,
    securityCode: fields.pay_cc_csc,
    name: fields.pay_cc_name,
  };
}

/** The form in which the server reads the details of a card payment. */
const paymentText = (details: Row): string => btoa(encodeURIComponent(JSON.stringify(details)));
