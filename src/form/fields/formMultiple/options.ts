/** Template helpers that list the options of a choice. */
import { log_form_error } from '../../../api/log-error';
import { type Id, isSetId } from '../../../core/values';
import { encoded } from '../../../shell/template-helpers';
import { getTemplate } from '../../../shell/templates';
import { openForm } from '../../open-form';
import type { FormElement, RepeatIndex, Settings } from '../../types';

interface ChoiceSettings extends Settings {
  choiceType?: string;
  dataSource?: Id;
  /** By the option's key. */
  value?: Record<string, { item: string; activeColor?: string } | null>;
}

type Choice = FormElement<ChoiceSettings>;

/** The chosen texts by key; added options have keys such as "_1" and stand in `other` too. */
type Chosen = Record<string, unknown> & { other?: Record<string, string> };

const listTemplates: Record<string, string> = {
  checkbox: 'formObject_formMultiple_checkbox',
  radio: 'formObject_formMultiple_radio',
  button: 'formObject_formMultiple_button',
};

const SELECTED_COLOUR = '#00aa00';
const OTHER_COLOUR = '#666666';

const chosenIn = ({ id }: Choice, repeatIndex: RepeatIndex): Chosen | undefined =>
  openForm.storeData?.[id]?.[repeatIndex]?.value as Chosen | undefined;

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
  const { id, name, content } = choice;
  const { choiceType = '', dataSource } = content;
  const hasSource = isSetId(dataSource);
  const classes = [
    openForm.formLinkedList[id] && 'formMultiple-linkedlist',
    openForm.formCopyToEvent[id] && 'formMultiple-copyTo',
    hasSource && 'formMultiple-datasource',
    hasSource && String(dataSource) === '-1' && 'formMultiple-datasource-zone',
  ];
  const dropdown = `formObject_formMultiple_${hasSource ? 'datasource' : 'dropdown'}`;
  const template = choiceType === 'dropdown' ? dropdown : listTemplates[choiceType];
  if (!template) return '';
  return getTemplate(template)({
    id,
    name,
    rc: repeatIndex,
    values: optionsOf(content, chosenIn(choice, repeatIndex)),
    content,
    objecttype: 'formMultiple',
    class: classes.filter(Boolean).join(' '),
  });
}

/** What the definition offers, then what people have added. */
function optionsOf(
  { value: offered }: ChoiceSettings,
  chosen?: Chosen,
): Record<string, { key: string; value: string }> {
  const options: Record<string, { key: string; value: string }> = {};
  const add = (key: string, text: unknown): void => {
    options[key] = { key, value: String(text).replaceAll('&amp;', '&') };
  };
  for (const [key, option] of Object.entries(offered ?? {})) {
    if (option && key !== 'other') add(key, option.item);
  }
  if (!chosen) return options;

  // Storage may bring an empty record back as an empty list.
  if (!chosen.other || Array.isArray(chosen.other)) chosen.other = {};
  const { other } = chosen;
  for (const [key, text] of Object.entries(chosen)) {
    if (key === 'other') for (const entry of Object.entries(other)) add(...entry);
    else if (key.includes('_')) {
      other[key] = String(text);
      add(key, text);
    }
  }
  return options;
}

const isChosen = (choice: Choice, repeatIndex: RepeatIndex, key: string): boolean =>
  Boolean(chosenIn(choice, repeatIndex)?.[key]);

export function getValueChecked(choice: Choice, repeatIndex: RepeatIndex, key: string): string {
  if (!isChosen(choice, repeatIndex, key)) return '';
  return choice.content.choiceType === 'dropdown' ? 'selected="selected"' : 'checked="checked"';
}

export const getActiveColor = ({ content }: Choice, _index: RepeatIndex, key: string): string =>
  encoded(content.value?.[key]?.activeColor || SELECTED_COLOUR);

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
