import type { Id } from '../core/values';
import { openForm } from './open-form';
import type { AnswerRecord, RepeatIndex } from './types';

/**
 * Tells later whether the form that is open now still is. Answers that arrive late (a position, an
 * upload, a file) are written for this opening or not at all.
 */
export function sameOpening(): () => boolean {
  const { formID, formGUID } = openForm;
  return () => openForm.inForm && openForm.formID === formID && openForm.formGUID === formGUID;
}

interface Instance {
  id: Id;
  repeatedCount: RepeatIndex;
}

/** The same for one answer: its row or section may have been deleted in the open form. */
export function sameAnswer({ id, repeatedCount }: Instance): () => boolean {
  const isSameForm = sameOpening();
  const answer = openForm.storeData[id]?.[repeatedCount];
  return () => isSameForm() && openForm.storeData[id]?.[repeatedCount] === answer;
}

/** The answer of the instance that a node belongs to, ready to be written; none when there is no such field. */
export function answerAround<Value>(
  node: Element,
): (AnswerRecord<Value> & { value: Value }) | undefined {
  const { id, repeatedCount } = openForm.getElement(node);
  if (!openForm.checkIfObjectIsValid(id, repeatedCount)) return undefined;
  return openForm.storeData[id]?.[repeatedCount] as AnswerRecord<Value> & { value: Value };
}
