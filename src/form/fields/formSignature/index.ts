/*
 * Gives an unsigned field an empty list of strokes, whichever way its answer begins, and mends a
 * value with the same.
 */
import { mendValue } from '../../answers/mend';
import type { AnswerRecord } from '../../types';
import { fieldType } from '../field-type';

const unsigned = (): Partial<AnswerRecord> => ({ value: { json: [] } });

export const formSignature = fieldType({
  type: 'formSignature',
  empty: { opened: unsigned, prefilled: unsigned, touched: unsigned },
  repair: (answer): void => mendValue(answer, { json: [] }),
});
