/** The conditions under which a template leaves an element out: `remove_if='["noAnswer", "remark"]'`. */
import { isShown } from '../answers/flags';
import { isEmpty } from '../answers/missing';
import { layersIn } from '../fields/formCanvas/in-report';
import { photosIn } from '../fields/formPhoto/in-report';
import type { RepeatIndex } from '../types';
import { answerOf, answersOf, getAnswers, getAnswersRaw } from './answers';
import { chosenAmong, entriesIn } from './choices';

/** Its name, the name of a field and what else it needs. */
export type Rule = [name: string, field: string, ...more: unknown[]];

type Holds = (index: RepeatIndex, field: string, more: unknown[]) => boolean;

const rules = new Map<string, Holds>([
  [
    'noGeoCoords',
    (index, field) => {
      const { value } = answerOf(field, index) as { value: { lat?: unknown } };
      return !value.lat;
    },
  ],
  ['noPhoto', noPhoto],
  [
    'isInvisible',
    (index, field) => {
      const { visible = true } = answerOf(field, index) ?? {};
      return !isShown(visible);
    },
  ],
  ['chosen', isChosen],
  ['notChosen', (...asked) => !isChosen(...asked)],
  [
    'noSignature',
    (index, field) => {
      const { json } = (answerOf(field, index)?.value ?? {}) as { json?: unknown };
      return json !== undefined && isEmpty(json);
    },
  ],
  [
    'noAnswer',
    (index, field) => {
      const answer = getAnswers(field, index);
      return answer === '' || answer === 0;
    },
  ],
]);

/** With anything more the rule asks for a photo in any instance of the field. */
function noPhoto(index: RepeatIndex, field: string, more: unknown[]): boolean {
  if (more.length === 1) {
    return Object.values(answersOf(field) ?? {}).every(({ value }) => photosIn(value).length === 0);
  }
  const value = answerOf(field, index)?.value;
  return photosIn(value).length === 0 && layersIn(value).length === 0;
}

/** With anything more it asks for exactly that text in any instance of the field. */
function isChosen(index: RepeatIndex, field: string, [wanted, ...more]: unknown[]): boolean {
  if (more.length === 0) return chosenAmong(getAnswersRaw(field, index), [wanted], lowerCase);
  return Object.values(answersOf(field) ?? {}).some(({ value }) =>
    entriesIn(value).some(([, text]) => String(text) === String(wanted)),
  );
}

const lowerCase = (text: string): string => text.toLowerCase();

/** Takes the element away if one of the rules says so, and tells whether it has. */
export function processRemoveIf(
  element: Element,
  repeatIndex: RepeatIndex,
  oneOrMore: Rule | Rule[],
): boolean {
  const all = (Array.isArray(oneOrMore[0]) ? oneOrMore : [oneOrMore]) as Rule[];
  const isOut = all.some(([name, field, ...more]) => rules.get(name)?.(repeatIndex, field, more));
  if (isOut) element.remove();
  return isOut;
}
