/** What becomes of the answer to a choice when somebody taps one of its options. */
import type { ChoiceValue } from '../../fields/formMultiple/answer';
import type { LastChoice } from '../../types';

/** The option that was tapped, as it stands on the page. */
export interface Tapped {
  key: string;
  text: string;
  isOn: boolean;
}

export interface Chosen {
  value: ChoiceValue;
  last: LastChoice;
  /** Options that aren't chosen any more. */
  ended: string[];
  begun?: string;
}

export function choose(
  choiceType: string,
  value: ChoiceValue,
  last: LastChoice | undefined,
  tapped: Tapped,
): Chosen | undefined {
  if (choiceType === 'checkbox') return chooseSeveral(value, last, tapped);
  // Another option of the group has been tapped since. That tap is handled by itself.
  if (!tapped.isOn) return undefined;
  const { key, text } = tapped;
  const { other, ...chosen } = value;
  const [stored] = Object.keys(chosen);
  if (choiceType === 'dropdown') {
    const previous = last === undefined ? stored : String(last);
    return {
      value: { other: without(other, Object.keys(chosen)), [key]: text },
      last: key,
      ended: previous === undefined ? [] : [previous],
      begun: key,
    };
  }
  // What was chosen before the form was opened isn't taken back.
  const ended = last === undefined ? [] : [stored ?? String(last)];
  return { value: { other: {}, [key]: text }, last: key, ended, begun: key };
}

function chooseSeveral(
  value: ChoiceValue,
  last: LastChoice | undefined,
  { key, text, isOn }: Tapped,
): Chosen {
  const marks = typeof last === 'object' ? last : {};
  const ended = Object.keys(marks).filter((marked) => marks[marked] === 2);
  const chosen = isOn ? { ...value, [key]: text } : value;
  return {
    value: { ...without(chosen, ended), other: without(value.other, ended) },
    last: without(marks, ended),
    ended,
    ...(isOn && { begun: key }),
  };
}

/** Remembers whether a tap switched its option on or off; the first also what was chosen earlier. */
export function mark(
  value: ChoiceValue,
  last: LastChoice | undefined,
  { key, isOn }: Tapped,
): LastChoice {
  const { other, ...chosen } = value;
  const earlier = last === undefined ? Object.keys(chosen) : [];
  return { ...Object.fromEntries(earlier.map((one) => [one, 1])), [key]: isOn ? 1 : 2 };
}

const without = <Value>(record: Record<string, Value> = {}, keys: string[]) =>
  Object.fromEntries(Object.entries(record).filter(([key]) => !keys.includes(key)));
