/*
 * Describes a slider with a number box beside it. An answer begins at the slider's minimum, is
 * stored by setData when people move either input, and is set by setValue from elsewhere.
 * Calculations and reports turn the stored value into a number, as inputs deliver text.
 */
import '../../../shell/slider-boxes';
import { attribute } from '../../../shell/template-helpers';
import { sum } from '../../answers/amount';
import { answerAt } from '../../answers/answer-at';
import type { AnswerRecord, FormElement } from '../../types';
import { type Asked, fieldType } from '../field-type';
import { setData, setValue } from './set-value';
import './slider-field.css';
import formObject_formSlider from './formObject_formSlider.hbs';
import formObjectElem_formSlider from './formObjectElem_formSlider.hbs';

const records = 'activeElement';
const delay = 500;

export const formSlider = fieldType({
  type: 'formSlider',
  row: formObject_formSlider,
  cell: formObjectElem_formSlider,
  empty: {
    // Opened and prefilled answers begin where the slider stands, at slideMin. One that begins by
    // being touched starts from 0.
    opened: ({ content }: FormElement) => ({ value: content.slideMin }),
    prefilled: ({ content }: FormElement) => ({ value: content.slideMin }),
    touched: () => ({ value: 0 }),
  },
  // Gives a list of one number, so "40" becomes [40], or an empty list where the instance has no
  // answer.
  values({ answers, repeatIndex }: Asked): unknown[] {
    const answer = answerAt(answers, repeatIndex);
    return answer ? [Number(answer.value)] : [];
  },
  amount: sum,
  missing: undefined, // it always stands somewhere
  isAskedByRules: false,
  setValue,
  legacyValue: (value): unknown => value,
  report: { text: ({ value }): number => Number(value) || 0 },
  actions: [
    { action: 'change', on: 'input', at: 'formSlider-value', records, delay, run: setData },
    { action: 'change', on: 'change', at: 'formSlider-input', records, delay, run: setData },
  ],
  operations: { setData, setValue },
  // An answer wins even when its value is 0. The minimum stands in only where there is no answer
  // at all.
  shown: ({ content }: FormElement, answer?: AnswerRecord): string =>
    attribute('value', answer ? answer.value : content.slideMin),
});
