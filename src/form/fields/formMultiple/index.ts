import { attribute } from '../../../shell/template-helpers';
import type { AnswerRecord, FormElement } from '../../types';
import { fieldType } from '../field-type';
import {
  formMultipleHelper,
  getActiveColor,
  getValueChecked,
  getValueCheckedColor,
} from './options';

export const formMultiple = fieldType({
  type: 'formMultiple',
  shown(_element: FormElement, answer?: AnswerRecord): string {
    if (!answer) return '';
    const { other, ...chosen } = (answer.value ?? {}) as Record<string, unknown>;
    return attribute('value', Object.values(chosen).join());
  },
  helpers: { formMultipleHelper, getActiveColor, getValueChecked, getValueCheckedColor },
});
