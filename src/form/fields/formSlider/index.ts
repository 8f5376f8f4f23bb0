/*
 * Draws a slider's value attribute from its answer, or from the minimum while there is no answer.
 */
import { attribute } from '../../../shell/template-helpers';
import type { AnswerRecord, FormElement } from '../../types';
import { fieldType } from '../field-type';

export const formSlider = fieldType({
  type: 'formSlider',
  shown: ({ content }: FormElement, answer?: AnswerRecord): string =>
    attribute('value', answer ? answer.value : content.slideMin),
});
