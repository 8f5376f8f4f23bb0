/** How the answer to a choice begins, and what its options do to other elements. */
import { type Id, sameId } from '../../../core/values';
import { mendValue } from '../../answers/mend';
import { link } from '../../definition/links';
import { openForm } from '../../open-form';
import type { AnswerRecord, ChoiceRule, DefinitionMaps, FormElement, Settings } from '../../types';

export interface ChoiceSettings extends Settings {
  choiceType?: string;
  /** Options by key. */
  value?: Record<string, Option | null> | null;
  /** Where a list has its options from: -1 is for the zones of a place. */
  dataSource?: Id;
}

export interface Option {
  item: string;
  activeColor?: string;
  /** Rules by the element that they change. */
  event?: Record<string, ChoiceRule> | null;
}

/** The chosen texts by their options' keys; texts that people have added stand in `other`. */
export type ChoiceValue = Record<string, unknown> & { other?: Record<string, string> };

export const optionsOf = ({ content }: FormElement): [key: string, option: Option][] =>
  Object.entries((content as ChoiceSettings).value ?? {}).filter(
    (entry): entry is [string, Option] => Boolean(entry[1]),
  );

export function optionOf(element: FormElement | undefined, key: string): Option | undefined {
  const { value } = (element?.content ?? {}) as ChoiceSettings;
  return (value && Object.hasOwn(value, key) && value[key]) || undefined;
}

/** Options that aren't in the definition have the keys "_1", "_2" and so on. Gives the first free number. */
export function freeSlot(taken: Record<string, unknown>, from = 1): number {
  let slot = from;
  while (taken[`_${slot}`]) slot += 1;
  return slot;
}

/** An option's text as people read it: companies may have formatted it. */
export function plainText(item: unknown): string {
  const text = String(item);
  if (!/[<&]/.test(text)) return text;
  return new DOMParser().parseFromString(text, 'text/html').body.textContent ?? '';
}

/** With the option that a rule wants; lists that always show one begin with their first. */
function firstChoice(element: FormElement, preset: unknown = ''): Partial<AnswerRecord> {
  const options = optionsOf(element);
  const isList = element.content.choiceType === 'dropdown';
  const chosen =
    preset === ''
      ? options.slice(0, isList ? 1 : 0)
      : options.filter(([, { item }]) => plainText(item) === plainText(preset)).slice(0, 1);
  const texts = chosen.map(([key, { item }]) => [key, plainText(item)]);
  return { value: { other: {}, ...Object.fromEntries(texts) } };
}

export const empty = {
  opened: firstChoice,
  none: (): Partial<AnswerRecord> => ({ value: { other: {} } }),
  prefilled: firstChoice,
  touched: firstChoice,
};

export function repair(answer: AnswerRecord): void {
  // Storage may bring records back as lists.
  if (Array.isArray(answer.value)) answer.value = { ...answer.value };
  mendValue(answer, {});
  const value = answer.value as ChoiceValue;
  if (!value.other || Array.isArray(value.other)) value.other = {};
}

/** Remembers choices that have rules, for when the form is drawn for the first time. */
export function prepare({ value, repeatedCount }: AnswerRecord, element: FormElement): void {
  const chosen = (value ?? {}) as ChoiceValue;
  const hasRules = optionsOf(element).some(([key, { event }]) => event && key in chosen);
  if (!hasRules) return;
  openForm.formProcessList[element.id] = {
    ...openForm.formProcessList[element.id],
    [repeatedCount]: true,
  };
}

/** Enters where chosen texts go, and each option's rules with the elements that they change. */
export function index(element: FormElement, maps: DefinitionMaps): void {
  const { id, content } = element;
  link(maps.formLinkedList, content.linkedList, id);
  if (!sameId(content.copyTo, id)) link(maps.formCopyToEvent, id, content.copyTo);
  for (const [valEntry, { item: valText, event }] of optionsOf(element)) {
    for (const [target, events] of Object.entries(event ?? {})) {
      maps.eventMap[target] ??= {};
      const choices = maps.eventMap[target];
      choices[id] ??= Object.create(null) as (typeof choices)[string];
      choices[id][plainText(valText)] = { valEntry, valText, events };
    }
  }
}
