import type { AnswerRecord } from '../types';

/** Gives an answer an empty value where storage has left none, or a list in place of a record. */
export function mendValue(answer: AnswerRecord, emptyValue: object): void {
  const { value } = answer;
  if (!value || typeof value !== 'object' || Array.isArray(value)) answer.value = emptyValue;
}
