import type { AnswerRecord, Answers, RepeatIndex } from '../types';

/** The index of the instance that holds an entry: "2" for "2_1". */
export const parentIndex = (repeatIndex: RepeatIndex): string =>
  String(repeatIndex).split('_', 1)[0] as string;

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
