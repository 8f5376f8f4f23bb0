import type { Id } from '../../../core/values';
import { answerOf } from '../../media';
import { openForm } from '../../open-form';
import type { AnswerRecord } from '../../types';

export interface Payment {
  /** As the server names it; none as long as nothing has been paid. */
  transactionID: Id;
  amountPaid: Id;
  /** Price and tax. */
  amount: Id;
  /** The price. */
  subTotal: Id;
  tax: Id;
  /** 0 until somebody writes one. */
  description: Id;
  billingName: string;
  billingEmail: string;
}

export const unpaid = (): Partial<AnswerRecord<Payment>> => ({
  value: {
    transactionID: '',
    amountPaid: 0,
    amount: 0,
    subTotal: 0,
    tax: 0,
    description: 0,
    billingName: '',
    billingEmail: '',
  },
});

export const isPaid = ({ transactionID }: Partial<Payment>): boolean =>
  transactionID != null && !['', '0'].includes(String(transactionID));

/** The payment of the field around a node, as its answer holds it. */
export const paymentAround = (node: Element): Partial<Payment> =>
  answerOf(openForm.getElement(node))?.value ?? {};
