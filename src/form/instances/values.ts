import { log_form_error } from '../../api/base/log-error';
import type { Id } from '../../core/values';
import { answeredIndex, entriesWithin } from '../answers/answer-at';
import { follow } from '../effects';
import { fieldTypeOf, isRepeating } from '../fields/field-type';
import { openForm } from '../open-form';
import type { Answers, RepeatIndex } from '../types';
import { parentOf } from './repeats';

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

/** What stands in the rows of a table is answered in all of them from outside. */
function answeredIndexes(id: Id, answers: Answers, repeatIndex: RepeatIndex): RepeatIndex[] {
  const index = answeredIndex(answers, repeatIndex);
  if (answers[index] || !isRepeating(parentOf(id))) return [index];
  return entriesWithin(answers, repeatIndex);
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
    const answers = openForm.storeData[id];
    if (!answers) throw new Error(`No answer to element ${id}`);
    const indexes =
      repeatIndex === null ? Object.keys(answers) : answeredIndexes(id, answers, repeatIndex);
    const field = fieldTypeOf(element.objecttype);
    const isNew = follow(`answer to ${id} at ${repeatIndex}`, () => {
      for (const index of indexes) input = field?.setValue?.(id, index, value) ?? null;
    });
    if (!isNew) throw new Error(`Element ${element.name} is answered in a circle`);
  } catch (error) {
    log_form_error(error);
  }
  return input;
}
