import { attribute, encoded } from '../../../shell/template-helpers';
import { link } from '../../definition/links';
import { openForm } from '../../open-form';
import type { AnswerRecord, FormElement, RepeatIndex } from '../../types';
import { fieldType } from '../field-type';

const figures = ['subTotal', 'tax', 'amount'];

const unpaid = (): Partial<AnswerRecord> => ({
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

export const formPayment = fieldType({
  type: 'formPayment',
  empty: { opened: unpaid, prefilled: unpaid },
  index({ id, content }: FormElement, { formPaymentCalc }): void {
    link(formPaymentCalc, content.amountFrom, id);
  },
  helpers: {
    /** A figure of the payment by its name; the subtotal stands in an input. */
    getPayment({ id }: FormElement, repeatIndex: RepeatIndex, name: string): string {
      const payment = openForm.storeData?.[id]?.[repeatIndex]?.value as Record<string, unknown>;
      const stored = payment?.[name];
      if (name === 'description') return encoded(stored || '');
      const figure = stored && figures.includes(name) ? Number(stored).toFixed(2) : '0.00';
      return name === 'subTotal' ? attribute('value', figure) : figure;
    },
  },
});
