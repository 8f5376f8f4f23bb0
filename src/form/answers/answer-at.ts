import type { Asked } from '../fields/field-type';
import type { AnswerRecord, Answers, RepeatIndex } from '../types';

/** The index of the instance that holds an entry: "2" for "2_1". */
export const parentIndex = (repeatIndex: RepeatIndex): string =>
  String(repeatIndex).split('_', 1)[0] as string;

/** Whether an index is that of an entry: a row of a table, a page of a block. */
export const isEntry = (repeatIndex: RepeatIndex | null): boolean =>
  String(repeatIndex).includes('_');

/** The entries that an element has been answered for in one instance of its table. */
export const entriesWithin = (answers: Answers, repeatIndex: RepeatIndex): string[] =>
  Object.keys(answers).filter(
    (index) => isEntry(index) && parentIndex(index) === String(repeatIndex),
  );

/**
 * The index at which an element is answered, as seen from another element's: the same one, else
 * that of the instance around it, else the first.
 */
export function answeredIndex(answers: Answers | undefined, repeatIndex: RepeatIndex): RepeatIndex {
  const indexes = [repeatIndex, parentIndex(repeatIndex)];
  return indexes.find((index) => answers?.[index]) ?? 0;
}

/** The answer that counts at an index. */
export const answerAt = <Value>(
  answers: Answers<Value> | undefined,
  repeatIndex: RepeatIndex,
): AnswerRecord<Value> | undefined => answers?.[answeredIndex(answers, repeatIndex)];

/** The same, where there has to be one. */
export function answerTo<Value>({ element, answers, repeatIndex }: Asked<Value>): Partial<Value> {
  const answer = answerAt(answers, repeatIndex);
  if (!answer) throw new Error(`No answer to element ${element.id} at ${repeatIndex}`);
  return answer.value ?? {};
}

/**
 * The text of fields that hold one. An answer of their own counts when there is anything in it; one
 * that stands for several instances always does, and nothing at all counts as 0.
 */
export function textValues({ answers, repeatIndex }: Asked<{ text?: unknown }>): unknown[] {
  if (!answers) return [];
  const text = answerAt(answers, repeatIndex)?.value?.text;
  if (answers[repeatIndex]) return text ? [text] : [];
  return [text ?? 0];
}
