/*
 * Defines the client field by how it shows its stored answer: the names as displaySetting wants
 * them, or no attribute while there is no client name at all.
 */
import { attribute } from '../../../shell/template-helpers';
import type { AnswerRecord, FormElement } from '../../types';
import { fieldType } from '../field-type';
import { type ClientValue, displayText } from './display-text';

export const formCRM = fieldType({
  type: 'formCRM',
  shown({ content }: FormElement, answer?: AnswerRecord): string {
    content.displaySetting ??= 'default';
    const client = answer?.value as ClientValue | undefined;
    if (client?.clientName == null) return '';
    return attribute('value', displayText(client, content.displaySetting));
  },
});
