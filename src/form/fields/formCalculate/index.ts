import { formatNumber } from '../../../core/numbers';
import { encoded } from '../../../shell/template-helpers';
import type { AnswerRecord, FormElement } from '../../types';
import { fieldType } from '../field-type';

export const formCalculate = fieldType({
  type: 'formCalculate',
  /** It has no input; this is its text. */
  shown({ content }: FormElement, answer?: AnswerRecord): string {
    const text = (answer?.value as { text?: unknown } | undefined)?.text;
    if (text == null) return '0.00';
    const { preText = '', postText = '', decimalSpaces } = content;
    return encoded(`${preText} ${formatNumber(text, decimalSpaces)} ${postText}`);
  },
});
