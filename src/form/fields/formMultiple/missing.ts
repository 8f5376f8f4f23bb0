import { containerOf } from '../../instances/containers';
import type { AnswerRecord, FormElement } from '../../types';
import type { ChoiceValue } from './answer';

/** A list may show nothing, or an option that stands for no choice at all. */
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
  const list = containerOf(id, repeatedCount)?.querySelector('select');
  if (!list) return false;
  return list.selectedIndex === -1 || list.value === '-1' || chosen[list.value] === '-';
}
