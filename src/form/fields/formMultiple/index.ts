/*
 * Defines a choice by its answer alone: how it begins, is mended, counted, set and written out,
 * with template helpers but no templates, page controls or actions.
 */
import { attribute } from '../../../shell/template-helpers';
import { answerTo } from '../../answers/answer-at';
import type { AnswerRecord, FormElement } from '../../types';
import { type Asked, fieldType } from '../field-type';
import { amount } from './amount';
import { type ChoiceValue, empty, index, prepare, repair } from './answer';
import { missing } from './missing';
import {
  formMultipleHelper,
  getActiveColor,
  getValueChecked,
  getValueCheckedColor,
} from './options';
import { setValue } from './set-value';

export const formMultiple = fieldType({
  type: 'formMultiple',
  empty,
  repair,
  prepare,
  index,
  values(asked: Asked<ChoiceValue>): unknown[] {
    // `other` holds added options whether chosen or not, so it must not count as a chosen text.
    const { other, ...chosen } = answerTo(asked);
    return Object.values(chosen);
  },
  amount,
  missing,
  setValue,
  shown(_element: FormElement, answer?: AnswerRecord): string {
    if (!answer) return '';
    // A null value leaves no texts, so `attribute` gets an empty string.
    const { other, ...chosen } = (answer.value ?? {}) as Record<string, unknown>;
    return attribute('value', Object.values(chosen).join());
  },
  helpers: { formMultipleHelper, getActiveColor, getValueChecked, getValueCheckedColor },
});
