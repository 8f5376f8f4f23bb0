/** The answers of the open form as its reports name them: by the name of a field and a repeat index. */
import { fieldTypeOf } from '../fields/field-type';
import { openForm } from '../open-form';
import type { AnswerRecord, Answers, FormElement, RepeatIndex } from '../types';
import type { Report } from './report';

const elementNamed = (name: string): FormElement | undefined =>
  openForm.formFlat[openForm.formAssoc[name] ?? ''];

/** All answers of a field; none when nobody has answered it, or there is no such field. */
export const answersOf = (name: string): Answers | undefined =>
  openForm.storeData[openForm.formAssoc[name] ?? ''];

export const answerOf = (name: string, repeatIndex: RepeatIndex): AnswerRecord | undefined =>
  answersOf(name)?.[repeatIndex];

/** The answer as text. */
export function getAnswers(name: string, repeatIndex: RepeatIndex): unknown {
  const element = elementNamed(name);
  const answer = answerOf(name, repeatIndex);
  if (!element || !answer) return '';
  return fieldTypeOf(answer.type)?.report?.text?.(answer, element) ?? '';
}

/** What conditions look through: a text, or a record of what was chosen. */
export function getAnswersRaw(name: string, repeatIndex: RepeatIndex): unknown {
  const element = elementNamed(name);
  const answer = answerOf(name, repeatIndex);
  const { raw } = fieldTypeOf(answer?.type ?? '')?.report ?? {};
  return element && answer && raw ? raw(answer, element) : getAnswers(name, repeatIndex);
}

/** Shows an answer in its place. What can't be shown leaves the place as the template has it. */
export function getElementData(place: HTMLElement, answer: AnswerRecord, report: Report): void {
  const element = openForm.formFlat[answer.id];
  const { show, text } = fieldTypeOf(answer.type)?.report ?? {};
  if (!element) return;
  if (show) show(place, answer, element, report);
  else if (text) place.textContent = String(text(answer, element) ?? '');
}

/** For which entries a part of the template is repeated. */
export function entriesOf(name: string, repeatIndex: RepeatIndex): string[] {
  const element = elementNamed(name);
  if (!element) return [];
  const { entries } = fieldTypeOf(element.objecttype)?.report ?? {};
  if (!entries) return Object.keys(answersOf(name) ?? {});
  const answer = answerOf(name, repeatIndex);
  return answer ? entries(answer) : [];
}
