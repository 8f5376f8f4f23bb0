/** Template helpers that list the options of a choice. */
import { log_form_error } from '../../../api/base/log-error';
import { isSetId } from '../../../core/values';
import { encoded } from '../../../shell/template-helpers';
import { getTemplate } from '../../../shell/templates';
import { answerAt } from '../../answers/answer-at';
import { openForm } from '../../open-form';
import type { FormElement, RepeatIndex } from '../../types';
import {
  type ChoiceSettings,
  type ChoiceValue,
  freeSlot,
  optionOf,
  optionsOf,
  plainText,
  repair,
} from './answer';

type Choice = FormElement<ChoiceSettings>;

const listTemplates: Record<string, string> = {
  checkbox: 'formObject_formMultiple_checkbox',
  radio: 'formObject_formMultiple_radio',
  button: 'formObject_formMultiple_button',
};

export const SELECTED_COLOUR = '#00aa00';
export const OTHER_COLOUR = '#666666';

const chosenIn = ({ id }: Choice, repeatIndex: RepeatIndex): ChoiceValue | undefined =>
  openForm.storeData?.[id]?.[repeatIndex]?.value as ChoiceValue | undefined;

export function formMultipleHelper(choice: Choice, repeatIndex: RepeatIndex): string {
  try {
    return optionList(choice, repeatIndex);
  } catch (error) {
    log_form_error(error);
    for (const detail of Object.values(error ?? {})) window.alert(JSON.stringify(detail));
    return '';
  }
}

function optionList(choice: Choice, repeatIndex: RepeatIndex): string {
  const { choiceType = '', dataSource } = choice.content;
  const dropdown = `formObject_formMultiple_${isSetId(dataSource) ? 'datasource' : 'dropdown'}`;
  const template = choiceType === 'dropdown' ? dropdown : listTemplates[choiceType];
  if (!template) return '';
  const values = listedOptions(choice, repeatIndex);
  return getTemplate(template)({ ...listContext(choice, repeatIndex), values });
}

/** What the templates of lists are drawn with, beside the options. */
export function listContext(choice: Choice, repeatIndex: RepeatIndex): object {
  const { id, name, content } = choice;
  const { dataSource } = content;
  const hasSource = isSetId(dataSource);
  const classes = [
    openForm.formLinkedList[id] && 'formMultiple-linkedlist',
    openForm.formCopyToEvent[id] && 'formMultiple-copyTo',
    hasSource && 'formMultiple-datasource',
    hasSource && String(dataSource) === '-1' && 'formMultiple-datasource-zone',
  ];
  return {
    id,
    name,
    content,
    rc: repeatIndex,
    objecttype: 'formMultiple',
    class: classes.filter(Boolean).join(' '),
  };
}

type Options = Record<string, { key: string; value: string }>;

/** What the company offers, then whatever else is or could be chosen. */
function listedOptions(choice: Choice, repeatIndex: RepeatIndex): Options {
  const options: Options = {};
  const add = (key: string, text: unknown): void => {
    options[key] ??= { key, value: String(text).replaceAll('&amp;', '&') };
  };
  for (const [key, { item }] of optionsOf(choice)) if (key !== 'other') add(key, plainText(item));

  const answer = openForm.storeData?.[choice.id]?.[repeatIndex];
  if (answer?.value) {
    repair(answer);
    const value = answer.value as ChoiceValue;
    const { other = {} } = value;
    for (const [key, text] of Object.entries(value)) {
      if (key === 'other') for (const entry of Object.entries(other)) add(...entry);
      else {
        if (key.includes('_') && !openForm.recorded) other[key] = String(text);
        add(key, text);
      }
    }
  }

  const texts = new Set(Object.values(options).map(({ value }) => value));
  for (const text of tickedIn(choice.content.linkedList, repeatIndex)) {
    if (!texts.has(text)) add(`_${freeSlot(options)}`, text);
  }
  return options;
}

/** What a choice has to offer to those that are linked to it. */
function tickedIn(id: unknown, repeatIndex: RepeatIndex): string[] {
  if (!isSetId(id) || openForm.formFlat[id]?.content.choiceType !== 'checkbox') return [];
  const value = answerAt(openForm.storeData[id], repeatIndex)?.value;
  const { other, ...ticked } = (value ?? {}) as ChoiceValue;
  return Object.values(ticked).map(String);
}

const isChosen = (choice: Choice, repeatIndex: RepeatIndex, key: string): boolean =>
  Boolean(chosenIn(choice, repeatIndex)?.[key]);

export function getValueChecked(choice: Choice, repeatIndex: RepeatIndex, key: string): string {
  if (!isChosen(choice, repeatIndex, key)) return '';
  return choice.content?.choiceType === 'dropdown' ? 'selected="selected"' : 'checked="checked"';
}

/** What the company has set, when it is a colour. */
export function getActiveColor(choice: Choice, _index: RepeatIndex, key: string): string {
  const { activeColor = '' } = optionOf(choice, key) ?? {};
  return CSS.supports('color', activeColor) ? encoded(activeColor) : SELECTED_COLOUR;
}

export function getValueCheckedColor(
  choice: Choice,
  repeatIndex: RepeatIndex,
  key: string,
): string {
  openForm.checkIfObjectIsValid(choice.id, repeatIndex);
  return isChosen(choice, repeatIndex, key)
    ? getActiveColor(choice, repeatIndex, key)
    : OTHER_COLOUR;
}
