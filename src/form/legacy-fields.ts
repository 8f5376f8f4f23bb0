/**
 * Fields by name, with the answers that they have right now: what expressions in older form
 * definitions may call, as the global `formObject`.
 */
import type { Id } from '../core/values';
import { answerAt } from './answers/answer-at';
import { fieldTypeOf } from './fields/field-type';
import { openForm } from './open-form';
import type { AnswerRecord, Answers, RepeatIndex } from './types';

interface Field {
  id: Id;
  repeatedCount: RepeatIndex;
  type: string;
  visible: unknown;
  value: unknown;
  getValue(): unknown;
  setValue(value: unknown): void;
  _setVisible(visible: boolean | string): void;
}

/**
 * An id of 0 is still an id, hence the comparison with undefined. Unknown names and fields without
 * answers both give an empty object, so callers can read from the result without a check.
 */
const answersTo = (name: string): Answers => {
  const id = openForm.formAssoc?.[name];
  return (id !== undefined && openForm.storeData?.[id]) || {};
};

/**
 * Takes value and visible from the record once. After setValue, getValue still reads the value
 * from before, so whoever wants a later answer has to look the field up again.
 */
function makeObject({ id, repeatedCount, type, visible, value }: AnswerRecord): Field {
  const { formObject } = openForm.objects;
  const field: Field = {
    id,
    repeatedCount,
    type,
    visible,
    value,
    getValue: () => fieldTypeOf(type)?.legacyValue?.(value),
    setValue: (next): void => void formObject.setValue(id, repeatedCount, next),
    _setVisible(next): void {
      // The text 'false' would count as true in a condition, so both words become booleans.
      // Anything else is passed on as it came.
      field.visible = next === 'true' || (next !== 'false' && next);
      formObject.setVisible(id, repeatedCount, field.visible);
    },
  };
  return field;
}

function returnObject(name: string, repeatIndex: RepeatIndex): Field | false {
  const answer = answerAt(answersTo(name), repeatIndex);
  return answer ? makeObject(answer) : false;
}

/**
 * The field stands under 0 whatever index was asked for.
 */
function returnObjectSP(name: string, repeatIndex: RepeatIndex): { 0: Field } | false {
  const field = returnObject(name, repeatIndex);
  return field && { 0: field };
}

/**
 * Keys stay the repeat indexes: answers at 0 and 3 come back under 0 and 3, not 0 and 1.
 */
const returnObjectsByName = (name: string): Record<RepeatIndex, Field> =>
  Object.fromEntries(
    Object.entries(answersTo(name)).map(([index, answer]) => [index, makeObject(answer)]),
  );

export const legacyFields = { returnObjectsByName, returnObject, returnObjectSP, makeObject };
