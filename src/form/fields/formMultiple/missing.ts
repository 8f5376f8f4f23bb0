import { containerOf } from '../../instances/containers';
import type { AnswerRecord, FormElement } from '../../types';
import type { ChoiceValue } from './answer';

/** A list always has something chosen; some options of it stand for no choice at all. */
export function missing(answer: AnswerRecord, { content }: FormElement): string | false {
  const { other, ...chosen } = (answer.value ?? {}) as ChoiceValue;
  const lacks = content.choiceType === 'dropdown' ? showsNoChoice(answer, chosen) : isNone(chosen);
  return lacks && 'Please select an option.';
}

const isNone = (chosen: object): boolean => Object.keys(chosen).length === 0;

function showsNoChoice(
  { id, repeatedCount }: AnswerRecord,
  chosen: Record<string, unknown>,
): boolean {
  const key = containerOf(id, repeatedCount)?.querySelector('select')?.value;
  return key !== undefined && (key === '-1' || chosen[key] === '-');
}
