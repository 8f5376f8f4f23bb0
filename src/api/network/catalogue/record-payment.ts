import { type Id, isOn } from '../../../core/values';
import { quillavenState } from '../../../namespace';
import { currentSession } from '../../../records/session';
import { log_error } from '../../base/log-error';
import { cardToken, missingOfCard, paymentText, refusalOf } from './card-token';
import { untilConfirmed } from './charging';
import { type Asks, commandOf, family, type OnFailure, type OnReply, type Row } from './command';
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

const record = family('crm/invoice').once.command(
  'addPayment2V3',
  (id: Id, payload: Row): Asks<RecordedPayment> => ({ id, payload }),
);

/**
 * What the server hears of a payment, empty answers included. A card that is taken now becomes a token
 * first.
 */
async function payloadOf(invoiceID: Id, fields: PaymentFields): Promise<Row> {
  const sendEmail = fields.pay_cc_sendEmail ?? '';
  const payload: Row = {
    paymentAmount: fields.paymentAmount,
    paymentDate: fields.paymentDate,
    paymentPaidTo: fields.paymentPaidTo,
    paymentPaySource: fields.paymentPaySource ?? '',
    paymentReference: fields.paymentReference,
    paymentPayCreditCard: fields.paymentPayCreditCard ?? '',
    paymentEmail: fields.pay_cc_email,
    sendEmail,
  };
  if (fields.paymentPaySource === 'CARD' && fields.paymentPayCreditCard === 'TAKE') {
    payload.b64 = paymentText({
      method: 'Stripe',
      email: fields.pay_cc_email,
      sendEmail,
      name: fields.pay_cc_name,
      stripeToken: await tokenOf(fields),
      amount: fields.paymentAmount,
      invoiceID,
      description: fields.desc,
    });
  }
  return payload;
}

async function tokenOf(fields: PaymentFields): Promise<string> {
  const card = {
    number: fields.pay_cc_num,
    expiry: fields.pay_cc_expiry,
    securityCode: fields.pay_cc_csc,
    name: fields.pay_cc_name,
  };
  const msg = refusalOf(fields.paymentAmount) ?? missingOfCard(card);
  if (msg) throw { msg };
  try {
    return await cardToken(card);
  } catch (reason) {
    if (reason instanceof Error) log_error(reason);
    throw reason;
  }
}

/** The callbacks belong to the command. What keeps it from being sent, the worker is told here. */
async function recordPayment(
  invoiceID: Id,
  fields: PaymentFields,
  success?: OnReply<RecordedPayment>,
  fail?: OnFailure,
): Promise<void> {
  if (isOn(quillavenState.offlineMode)) return errorAlert();
  const { signal } = currentSession();
  const payload = await payloadOf(invoiceID, fields).catch(errorAlert);
  if (payload && !signal.aborted) record(invoiceID, payload, success, fail);
}

/** Gives what takes the payment. A card is looked at first, for which people may not want to wait. */
export async function readyPayment(
  invoiceID: Id,
  fields: PaymentFields,
): Promise<() => Promise<RecordedPayment>> {
  const session = currentSession();
  const payload = await payloadOf(invoiceID, fields);
  return () => untilConfirmed(record.for(session, invoiceID, payload));
}

/** Records a payment on an accounts document, or takes it. */
export const addPayment2 = commandOf(
  recordPayment,
  async (invoiceID: Id, fields: PaymentFields): Promise<RecordedPayment> =>
    (await readyPayment(invoiceID, fields))(),
);
