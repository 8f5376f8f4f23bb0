import { attribute, encoded } from '../../../shell/template-helpers';
import { openForm } from '../../open-form';
import type { FormElement, RepeatIndex } from '../../types';
import { fieldType } from '../field-type';

const figures = ['subTotal', 'tax', 'amount'];

export const formPayment = fieldType({
  type: 'formPayment',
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
