/** When a required answer counts as not given, for types of field that have this in common. */
import { isSetId } from '../../core/values';
import type { AnswerRecord } from '../types';

type Missing = (answer: AnswerRecord) => string | false;

const memberOf = ({ value }: AnswerRecord, name: string): unknown =>
  (value as Record<string, unknown> | undefined)?.[name];

/** Nothing stands under that name: no text, or a record without an entry. */
export const lacksEntries =
  (name: string, message: string): Missing =>
  (answer) =>
    isEmpty(memberOf(answer, name)) && message;

export const isEmpty = (value: unknown): boolean =>
  !value || (typeof value === 'object' && Object.keys(value).length === 0);

export const lacksID =
  (name: string, message: string): Missing =>
  (answer) =>
    !isSetId(memberOf(answer, name)) && message;

export const lacksText: Missing = (answer) => {
  const text = memberOf(answer, 'text');
  return (text === '' || text === 0) && 'Please do not leave empty.';
};
