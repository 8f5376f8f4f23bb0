/** What a rule does, by its method: which elements change, and how. */
import { assignedValue } from '../../../core/expressions/arithmetic';
import { rounded } from '../../../core/numbers';
import type { Id } from '../../../core/values';
import { isEntry } from '../../answers/answer-at';
import { type FieldType, fieldTypeOf } from '../../fields/field-type';
import { openForm } from '../../open-form';
import { listed, type RepeatIndex } from '../../types';
import type { Change } from '../changes';
import { isEqual } from './equal';
import type { Reference, Rule, StatusRule } from './rules-file';

/** False ends the list: the rules after this one don't run. */
export type Outcome = Change[] | false;

/** What has set off a rule. */
export interface Cause {
  /** The new answer; of a choice, the key of the option. */
  changed: unknown;
  at: RepeatIndex;
  /** The element that a rule refers to. */
  find(reference: Reference): Id | false;
}

export const elementsOf = (references: Reference[], { find }: Cause): Id[] =>
  references.map(find).filter((id) => id !== false);

export function answersOf(reference: Reference, { find, at }: Cause): unknown[] {
  const id = find(reference);
  return id === false ? [] : openForm.objects.formObject.getValue(id, at);
}

/** Whether the answers are those with which a rule applies. */
export const applies = ({ when }: Rule, cause: Cause): boolean =>
  Object.entries(when ?? {}).every(([reference, accepted]) => {
    if (!typeOf(cause.find(reference))?.isAskedByRules) return false;
    const answers = answersOf(reference, cause);
    return Object.values(accepted ?? {}).some((one) => answers.some((text) => isEqual(text, one)));
  });

export const typeOf = (id: Id | false): FieldType | undefined =>
  fieldTypeOf(openForm.formFlat[String(id)]?.objecttype);

const shown = (references: Reference[], visible: boolean, cause: Cause): Change[] =>
  elementsOf(references, cause).flatMap((id) =>
    shownAt(id, cause.at).map((at) => ({ id, at, visible })),
  );

/** From outside its table a column is meant as a whole, with the rows that are still to come. */
function shownAt(id: Id, at: RepeatIndex): (RepeatIndex | null)[] {
  const { getRepeatedIndexs, isRepeatable, isRepeatInRepeat } = openForm.objects.formObject;
  if (isEntry(at) || !isRepeatInRepeat(id)) return getRepeatedIndexs(id, at) || [];
  return [isRepeatable(openForm.formSubheaders[id] ?? '') ? at : null];
}

const answered = (values: Record<Reference, unknown>, cause: Cause): Change[] =>
  Object.entries(values).flatMap(([reference, value]) =>
    elementsOf([reference], cause).map((id) => ({ id, at: cause.at, value })),
  );

export const forStatus = (
  { set_value, visible, invisible }: StatusRule,
  cause: Cause,
): Change[] => [
  ...answered(set_value ?? {}, cause),
  ...shown(listed(visible), true, cause),
  ...shown(listed(invisible), false, cause),
];

export function matches({ matches, type, data }: Rule, { changed }: Cause): Outcome {
  const compared = listed(matches?.data).map(({ value }) => isEqual(value, changed));
  const isMatch = matches?.type === 'any' ? compared.includes(true) : compared.at(-1);
  return isMatch && type === 'changeStatus' ? [{ status: data?.status }] : false;
}

export const setVisible =
  (visible: boolean) =>
  (rule: Rule, cause: Cause): Outcome =>
    applies(rule, cause) ? shown(Object.keys(rule.target ?? {}), visible, cause) : [];

export const setValue = (rule: Rule, cause: Cause): Outcome =>
  applies(rule, cause) ? answered((rule.target ?? {}) as Record<Reference, unknown>, cause) : [];

export function calculation({ calculation = '', target }: Rule, cause: Cause): Outcome {
  const value = resultOf(calculation, cause);
  return elementsOf(Object.values(target ?? {}) as Reference[], cause).map((id) => ({
    id,
    at: cause.at,
    value,
  }));
}

/** What can't be worked out yet, for want of an answer, is empty. */
function resultOf(formula: string, cause: Cause): number | '' {
  const withAnswers = (nothing: string): string =>
    formula.replace(/\[([^\]]*)\]/g, (_, name) => String(answersOf(name, cause)[0] ?? nothing));
  try {
    const value = assignedValue(withAnswers('[]'));
    return value !== '' && Number.isFinite(value) ? rounded(value, 8) : '';
  } catch (error) {
    const { message } = error as Error;
    window.alert(`Error with calculation - ${withAnswers('')}\n\n${message}`);
    return '';
  }
}
