import { attribute, encoded } from '../../../shell/template-helpers';
import { link } from '../../definition/links';
import { openForm } from '../../open-form';
import type { FormElement, RepeatIndex } from '../../types';
import { fieldType, silent } from '../field-type';
import { paymentAround, unpaid } from './answer';
import './payment-field.css';
import formObject_formPayment from './formObject_formPayment.hbs';
import formObjectElem_formPayment from './formObjectElem_formPayment.hbs';
import { mount, openPayment, pickExpiry, setData, takePayment, updateView } from './pay';
import { enterAmount } from './price';

const figures = ['subTotal', 'tax', 'amount'];

const enterDescription = (text: HTMLTextAreaElement): void => {
  paymentAround(text).description = text.value;
};

const records = 'activeElement';

export const formPayment = fieldType({
  type: 'formPayment',
  ...silent,
  row: formObject_formPayment,
  cell: formObjectElem_formPayment,
  empty: { opened: unpaid, prefilled: unpaid },
  /** The new form asks the same price, and nobody has paid it. */
  copied({ value }): void {
    const nobody = { transactionID: '', amountPaid: 0, billingName: '', billingEmail: '' };
    if (value) Object.assign(value, nobody);
  },
  index({ id, content }: FormElement, { formPaymentCalc }): void {
    link(formPaymentCalc, content.amountFrom, id);
  },
  actions: [
    {
      action: 'enterDescription',
      on: 'change',
      at: 'formPayment-description',
      records,
      run: enterDescription,
    },
    { action: 'enterAmount', on: 'change', at: 'formPayment-price', records, run: enterAmount },
    { action: 'expiryDate', on: 'click', at: 'cc_expiry', now: pickExpiry },
    { action: 'open', on: 'click', at: 'formPayment-begin', now: openPayment },
    { action: 'process', on: 'click', at: 'formPayment-process', now: takePayment },
  ],
  operations: { setData, updateView },
  attributes: ['paymentType'],
  mount,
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
