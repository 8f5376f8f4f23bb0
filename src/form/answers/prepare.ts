/** Answers are made here, empty or with what the company wants in there, and mended before use. */
import { log_form_error } from '../../api/base/log-error';
import type { Id } from '../../core/values';
import { fieldTypeOf } from '../fields/field-type';
import { openForm } from '../open-form';
import type { AnswerData, AnswerRecord, Answers, FormElement, RepeatIndex } from '../types';
import { checkValue, checkVisibility } from './first-state';
import { markUnasked } from './recorded';

/** Sees to it that an element of the open form can be answered at that index. */
export function prepareStore(element: FormElement, repeatIndex: RepeatIndex): void {
  const { id } = element;
  try {
    const answers = ownAnswers(id);
    const field = fieldTypeOf(element.objecttype);
    const stored = answers[repeatIndex];
    const isNew = !isRecord(stored);
    const answer = isNew
      ? newAnswer(
          element,
          repeatIndex,
          checkVisibility(id, repeatIndex),
          field?.empty?.opened?.(element, checkValue(id, repeatIndex)),
        )
      : stored;
    answers[repeatIndex] = answer;
    field?.prepare?.(answer, element, isNew);
  } catch (error) {
    log_form_error(error);
  }
}

/** The same as a form opens that has been handed in: nothing in it fills itself in. */
export function prepareRecorded(element: FormElement, repeatIndex: RepeatIndex): void {
  try {
    const answers = ownAnswers(element.id);
    if (!isRecord(answers[repeatIndex])) answers[repeatIndex] = unanswered(element, repeatIndex);
  } catch (error) {
    log_form_error(error);
  }
}

function ownAnswers(id: Id): Answers {
  openForm.storeData = keyedByPosition(openForm.storeData);
  const answers = keyedByPosition(openForm.storeData[id]);
  openForm.storeData[id] = answers;
  return answers;
}

/** The same in answers for a form that somebody opens later. What is there already stays. */
export function prepareStoreEx(
  answers: AnswerData,
  element: FormElement,
  repeatIndex: RepeatIndex,
): void {
  const { id, objecttype, content } = element;
  try {
    const own = keyedByPosition(answers[id]);
    answers[id] = own;
    own[repeatIndex] ??= newAnswer(
      element,
      repeatIndex,
      content.visible,
      fieldTypeOf(objecttype)?.empty?.prefilled?.(element),
    );
  } catch (error) {
    log_form_error(error);
  }
}

/**
 * Makes or mends the answer to an element of the open form before somebody reads or writes it.
 * False when the form has no such element.
 */
export function checkIfObjectIsValid(id: Id, repeatIndex?: RepeatIndex | null): boolean {
  if (repeatIndex == null) return false;
  const answers = openForm.storeData?.[id];
  if (answers !== undefined) openForm.storeData[id] = withoutGaps(answers);
  const element = openForm.formFlat?.[id];
  if (!element) return false;

  const field = fieldTypeOf(element.objecttype);
  const answer = openForm.storeData[id]?.[repeatIndex];
  if (answer) field?.repair?.(answer);
  else if (field?.empty?.touched) {
    openForm.storeData[id] ??= {};
    openForm.storeData[id][repeatIndex] = openForm.recorded
      ? unanswered(element, repeatIndex)
      : newAnswer(
          element,
          repeatIndex,
          checkVisibility(id, repeatIndex),
          field.empty.touched(element, checkValue(id, repeatIndex)),
        );
  }
  return true;
}

/** For a field that a form has got since it was handed in. */
function unanswered(element: FormElement, repeatIndex: RepeatIndex): AnswerRecord {
  const { none, opened } = fieldTypeOf(element.objecttype)?.empty ?? {};
  const own = (none ?? opened)?.(element, '');
  return markUnasked(
    newAnswer(element, repeatIndex, checkVisibility(element.id, repeatIndex), own),
  );
}

function newAnswer(
  { id, name, objecttype, content }: FormElement,
  repeatedCount: RepeatIndex,
  visible: AnswerRecord['visible'],
  own: Partial<AnswerRecord> = { required: content.required || undefined, value: {} },
): AnswerRecord {
  const { required } = content;
  return { id, repeatedCount, type: objecttype, objectname: name, visible, required, ...own };
}

const isRecord = (kept: unknown): kept is object =>
  typeof kept === 'object' && kept !== null && !Array.isArray(kept);

/** Storage may bring back a list where a record was written, and false where there was nothing. */
const keyedByPosition = <Kept extends object>(kept: Kept | undefined): Kept =>
  isRecord(kept) ? kept : ({ ...(kept as object | undefined) } as Kept);

/** The answers of an element as a record in which nothing else stands. */
export function withoutGaps(answers: Answers): Answers {
  const kept = keyedByPosition(answers);
  for (const index in kept) {
    if (!isRecord(kept[index])) delete kept[index];
  }
  return kept;
}
