/*
 * Defines the calculated field without templates or reports: its starting answer of "0", its place
 * among the elements to calculate, and the text it shows. New values are handed to the `setValue`
 * registered for this type.
 */
import { formatNumber } from '../../../core/numbers';
import { encoded } from '../../../shell/template-helpers';
import { textValues } from '../../answers/answer-at';
import { mendValue } from '../../answers/mend';
import { openForm } from '../../open-form';
import type { AnswerRecord, FormElement } from '../../types';
import { fieldType } from '../field-type';

export const formCalculate = fieldType({
  type: 'formCalculate',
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
  setValue(id, repeatIndex, value): null {
    // Without a registered `setValue` the value is dropped silently.
    openForm.objects.formCalculate.setValue?.(id, repeatIndex, value);
    return null;
  },
  /** It has no input; this is its text. */
  shown({ content }: FormElement, answer?: AnswerRecord): string {
    const text = (answer?.value as { text?: unknown } | undefined)?.text;
    if (text == null) return '0.00';
    const { preText = '', postText = '', decimalSpaces } = content;
    // The spaces stay when the surrounding texts are empty. Those texts come from the settings, so
    // the whole is encoded before it goes into the page.
    return encoded(`${preText} ${formatNumber(text, decimalSpaces)} ${postText}`);
  },
});
