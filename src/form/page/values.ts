/** Template helpers that put an answer, or what it does to its field, into the markup. */
import type { Id } from '../../core/values';
import { attribute, encoded } from '../../shell/template-helpers';
import { getTemplate } from '../../shell/templates';
import { isLocked, isShown } from '../answers/flags';
import { fieldTypeOf } from '../fields/field-type';
import { openForm } from '../open-form';
import type { AnswerRecord, FormElement, RepeatIndex } from '../types';

/** The answer of exactly this instance. */
const ownAnswer = (id: Id, repeatIndex: RepeatIndex): AnswerRecord | undefined =>
  openForm.storeData?.[id]?.[repeatIndex];

/** The answer in order for reading. One that is only made for it doesn't count yet. */
function givenAnswer({ id }: FormElement, repeatIndex: RepeatIndex): AnswerRecord | undefined {
  const isGiven = ownAnswer(id, repeatIndex) !== undefined;
  openForm.checkIfObjectIsValid(id, repeatIndex);
  return isGiven ? ownAnswer(id, repeatIndex) : undefined;
}

/** The `value` attribute of the field's input; of a calculation the text that it shows. */
export function getValue(element: FormElement, repeatIndex: RepeatIndex): string {
  const answer = givenAnswer(element, repeatIndex);
  const field = fieldTypeOf(element.objecttype);
  return field?.shown ? field.shown(element, answer) : attribute('value', '');
}

/** The text of an answer, for the inside of a box. */
export function getValueRaw(element: FormElement, repeatIndex: RepeatIndex): string {
  const answer = givenAnswer(element, repeatIndex) as AnswerRecord<{ text?: unknown }> | undefined;
  return fieldTypeOf(element.objecttype)?.holdsText ? encoded(answer?.value?.text) : '';
}

export function getValueTemplate(
  template: string,
  element: FormElement,
  repeatIndex: RepeatIndex,
): string {
  const answer = givenAnswer(element, repeatIndex);
  return answer ? getTemplate(template)(answer.value) : '';
}

/** The class of a field that isn't shown. The answer decides; until it does, the definition. */
export function getVisible({ id, content }: FormElement, repeatIndex: RepeatIndex): string {
  const answer = ownAnswer(id, repeatIndex);
  const decides = answer?.visible === undefined ? content : answer;
  if (decides.visible === 'false') decides.visible = false;
  return isShown(decides.visible) ? '' : 'object-hidden';
}

export const getDisabled = ({ content }: FormElement): string =>
  isLocked(content?.locked) ? 'disabled="disabled"' : '';

/** Which instance of which element a piece of markup stands for. */
export const instanceAttributes = ({ id, repeatedCount, name, objecttype }: FormElement): string =>
  `${attribute('form-id', id)} ${attribute('repeatedcount', repeatedCount)} ${attribute('objectname', name)} ${attribute('objecttype', objecttype)}`;
