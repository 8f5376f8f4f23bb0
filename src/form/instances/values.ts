import { log_form_error } from '../../api/log-error';
import type { Id } from '../../core/values';
import { answeredIndex } from '../answers/answer-at';
import { goesInCircles } from '../effects';
import { fieldTypeOf } from '../fields/list';
import { openForm } from '../open-form';
import type { RepeatIndex } from '../types';

/** What an element is answered with, as a list: texts, numbers or ids. */
export function getValue(id: Id, repeatIndex: RepeatIndex, full = false): unknown[] {
  const element = openForm.formFlat?.[id];
  if (!element) return [];
  try {
    const answers = openForm.storeData[id];
    const field = fieldTypeOf(element.objecttype);
    return field?.values?.({ element, answers, repeatIndex, full }) ?? [];
  } catch (error) {
    log_form_error(error);
    return [];
  }
}

/** Answers an element as if somebody had typed it; without an index in every instance. */
export function setValue(
  id: Id,
  repeatIndex: RepeatIndex | null,
  value: unknown,
): HTMLElement | null | false {
  const element = openForm.formFlat?.[id];
  if (!element) return false;
  let input: HTMLElement | null = null;
  try {
    if (goesInCircles(`${id} at ${repeatIndex}`))
      throw new Error(`Element ${element.name} is answered in a circle`);
    const answers = openForm.storeData[id];
    if (!answers) throw new Error(`No answer to element ${id}`);
    const indexes =
      repeatIndex === null ? Object.keys(answers) : [answeredIndex(answers, repeatIndex)];
    const field = fieldTypeOf(element.objecttype);
    for (const index of indexes) input = field?.setValue?.(id, index, value) ?? null;
  } catch (error) {
    log_form_error(error);
  }
  return input;
}
