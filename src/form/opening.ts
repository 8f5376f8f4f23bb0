import { openForm } from './open-form';
import type { AnswerRecord, Instance } from './types';

/**
 * Tells later whether an answer is still there. Its form may have been left by then, or its row or
 * section deleted.
 */
export function sameAnswer({ id, repeatedCount }: Instance): () => boolean {
  const { signal } = openForm;
  const answer = openForm.storeData[id]?.[repeatedCount];
  return () => !signal.aborted && openForm.storeData[id]?.[repeatedCount] === answer;
}

/** The answer of the instance that a node belongs to, ready to be written; none when there is no such field. */
export function answerAround<Value>(
  node: Element,
): (AnswerRecord<Value> & { value: Value }) | undefined {
  const { id, repeatedCount } = openForm.getElement(node);
  if (!openForm.checkIfObjectIsValid(id, repeatedCount)) return undefined;
  return openForm.storeData[id]?.[repeatedCount] as AnswerRecord<Value> & { value: Value };
}
