/** How a text field is drawn: which template its settings choose, and what stands in its input. */

import { ConvertTimeformat, dateFormat, timeFormat } from '../../../core/dates';
import { customDatePlugin } from '../../../core/device-kind';
import { rewriteTime } from '../../../core/read-time';
import { attribute } from '../../../shell/template-helpers';
import { getTemplate } from '../../../shell/templates';
import { isMultiline } from '../../answers/flags';
import { openForm } from '../../open-form';
import type { AnswerRecord, FormElement } from '../../types';
import type { TextValue } from './answer';
import { formatOf, typedOf } from './format';
import { show, type TextInput } from './input';
import { keepDrawn } from './shown';

interface TextField extends FormElement {
  /** The type of a single-line input. */
  textType?: string;
  extraClass?: string;
}

const inputTypes: Record<string, string> = {
  number: 'number',
  currency: 'number',
  email: 'email',
  tel: 'tel',
};

/** The end of the template's name. */
function variantOf(element: TextField): string {
  const { content } = element;
  const choiceType = String(content.choiceType);
  content.parseText ??= '0';
  element.extraClass = '';
  if (isMultiline(content.multiline)) return '_textarea';
  if (choiceType === 'location') return '_location';
  if (choiceType === 'date' || choiceType === 'time') {
    return `_${choiceType}${customDatePlugin ? '_android' : ''}`;
  }
  element.textType = inputTypes[choiceType] ?? 'text';
  if (element.textType === 'number') element.extraClass = 'formText-numberFormat';
  return '';
}

export const row = (element: FormElement): string =>
  getTemplate(`formObject_formText${variantOf(element)}`)(element);

export const cell = (element: FormElement): string =>
  getTemplate(`formObjectElem_formText${variantOf(element)}`)(element);

export function shown({ content }: FormElement, answer?: AnswerRecord): string {
  const value = answer?.value as TextValue | undefined;
  if (!value?.text) return '';
  const { choiceType } = content;
  if (choiceType !== 'date' && choiceType !== 'time') return attribute('value', value.text);
  const typed = typedOf(content, { ...value, text: String(value.text) });
  if (choiceType === 'date') return attribute('value', shownDate(typed));
  const time = rewriteTime(timeFormat(), `2010-01-01 ${ConvertTimeformat(typed)}`);
  // What a format has made stays as it is.
  if (time && !openForm.recorded && !formatOf(content)) value.text = time;
  return attribute('value', time || typed);
}

/** What the date parser can't read isn't shown, and stays stored as it was. */
function shownDate(text: string): string {
  const day = rewriteTime(dateFormat(), text);
  return customDatePlugin || !day ? day : text;
}

/** Some inputs show a stored text only when it is put in by hand. */
export function mount(inside: HTMLElement): void {
  const particular = 'input:is([type=date], [type=time], [type=number]).formText-input';
  for (const input of inside.querySelectorAll<HTMLInputElement>(particular)) {
    if (!input.value && input.defaultValue) show(input, input.defaultValue);
  }
  if (openForm.recorded) inside.querySelectorAll<TextInput>('.formText-input').forEach(keepDrawn);
}
