/*
 * Defines the field that shows a computed result and has no input of its own. `index` collects its
 * elements for the calculations, `added` asks for a first update, and the result is kept as text
 * in the answer. From there `shown` words it for the form and `report` for reports, each with its
 * own rules for decimals.
 */
import { encoded } from '../../../shell/template-helpers';
import { sum } from '../../answers/amount';
import { textValues } from '../../answers/answer-at';
import { mendValue } from '../../answers/mend';
import { calculations } from '../../behaviour/calculations';
import { openForm } from '../../open-form';
import type { AnswerRecord, FormElement } from '../../types';
import { fieldType, silent } from '../field-type';
import './calculation.css';
import { textOf } from '../text-field';
import formObject_formCalculate from './formObject_formCalculate.hbs';
import formObjectElem_formCalculate from './formObjectElem_formCalculate.hbs';
import { reportedResult, shownResult } from './shown-result';

const resultOf = (answer?: AnswerRecord): unknown => textOf(answer?.value);

export const formCalculate = fieldType({
  type: 'formCalculate',
  ...silent,
  row: formObject_formCalculate,
  cell: formObjectElem_formCalculate,
  empty: {
    touched: ({ content }: FormElement) => ({
      visible: content.visible,
      required: undefined,
      value: { text: '0' },
    }),
  },
  repair: (answer): void => mendValue(answer, { text: '0' }),
  index: (element, { formCalcParse }): void => void formCalcParse.push(element),
  values: textValues,
  amount: sum,
  // The value goes to the operation registered for this type; this method stores nothing itself.
  setValue(id, repeatIndex, value): null {
    openForm.objects.formCalculate.setValue(id, repeatIndex, value);
    return null;
  },
  legacyValue: textOf,
  /** What it uses may all stand elsewhere, and then nothing tells it to begin. */
  added({ name }, repeatIndex): void {
    openForm.objects.formCalculate.update(name, repeatIndex);
  },
  report: {
    text: resultOf,
    show(place, answer, { content }): void {
      // A missing result is reported as 0. Setting `textContent` keeps markup in the company's
      // text from being read as HTML.
      place.textContent = reportedResult(content, resultOf(answer) ?? 0);
    },
  },
  operations: calculations,
  /** It has no input; this is its text. */
  shown({ content }: FormElement, answer?: AnswerRecord): string {
    const text = resultOf(answer);
    // Only a missing result gives 0.00; empty text goes on to `shownResult`, which puts a dash.
    // With no `decimalSpaces`, a result of 2.5 keeps one decimal.
    return text == null ? '0.00' : encoded(shownResult(content, text));
  },
});
