/*
 * Ties a choice's answer to its controls on the page: one definition holds the templates, the
 * answer's rules and the actions for taps and typing. Events are matched by CSS class and go to
 * handlers that store the change, add a typed option or pass ticked texts on to linked choices.
 * Typed text takes one path only, through leaving the box. Whatever gives out chosen texts goes
 * through `textsIn`, so options that are merely offered stay out.
 */
import { attribute } from '../../../shell/template-helpers';
import { answerTo } from '../../answers/answer-at';
import type { AnswerRecord, FormElement } from '../../types';
import { type Asked, fieldType } from '../field-type';
import { addOther, clearOther, emptyOtherSlot, offer, removeOther } from './added';
import { amount } from './amount';
import { type ChoiceValue, empty, index, prepare, repair } from './answer';
import { missing } from './missing';
import './choice-field.css';
import { listOf, mount } from './controls';
import formObject_formMultiple from './formObject_formMultiple.hbs';
import formObjectElem_formMultiple from './formObjectElem_formMultiple.hbs';
import { handleLinkedList } from './linked';
import {
  formMultipleHelper,
  getActiveColor,
  getValueChecked,
  getValueCheckedColor,
} from './options';
import { setValue } from './set-value';
import { change, doEvent, setData, undoEvent } from './store';
import { datasource, keepBox, pickZone } from './zones';

const records = 'activeElement';

/** The texts that have been chosen. Options that were added stand in the answer, chosen or not. */
function textsIn(value: unknown): unknown[] {
  // From { 2: 'Pipe', other: { _1: 'Glue' } } only 'Pipe' is left; a null value gives no texts.
  const { other, ...chosen } = (value ?? {}) as Record<string, unknown>;
  return Object.values(chosen);
}

export const formMultiple = fieldType({
  type: 'formMultiple',
  row: formObject_formMultiple,
  cell: formObjectElem_formMultiple,
  empty,
  repair,
  prepare,
  index,
  values(asked: Asked<ChoiceValue>): unknown[] {
    return textsIn(answerTo(asked));
  },
  amount,
  missing,
  setValue,
  offer,
  // Gives null for options drawn as single inputs, whose ids also end in their key.
  control: (id, repeatedCount) => listOf({ id, repeatedCount }),
  isAskedByRules: true,
  legacyValue: (value): unknown => value,
  attributes: ['choiceType'],
  shown(_element: FormElement, answer?: AnswerRecord): string {
    if (!answer) return '';
    // Joined by bare commas, unlike the report, which puts a space after each.
    return attribute('value', textsIn(answer.value).join());
  },
  mount,
  helpers: { formMultipleHelper, getActiveColor, getValueChecked, getValueCheckedColor },
  report: {
    text: ({ value }): string => textsIn(value).join(', '),
    raw: ({ value }): unknown => value,
  },
  actions: [
    {
      action: 'datasource',
      on: 'click',
      at: 'formMultiple-datasource-box',
      now: keepBox,
      run: pickZone,
    },
    // A tap also changes the button's input, which the action `change` hears.
    {
      action: 'switchButtons',
      on: 'click',
      at: 'formMultiple-switch',
      records,
      run: (): void => {},
    },
    {
      action: 'addOther',
      on: 'focusout',
      at: 'formMultiple-addOther-value',
      records,
      run: addTyped,
    },
    {
      action: 'addOther',
      as: 'eventKeydown',
      on: 'keydown',
      at: 'formMultiple-addOther-value',
      now: leaveOnEnter,
    },
    {
      action: 'linkedList',
      on: 'change',
      at: 'formMultiple-linkedlist',
      key: 'exchll',
      run: handleLinkedList,
    },
    {
      action: 'change',
      on: 'change',
      at: 'formMultiple-obj',
      records,
      key: 'formMultiple-obj-change',
      run: change,
    },
  ],
  members: { datasource },
  operations: { setData, doEvent, undoEvent, emptyOtherSlot, addOther, removeOther, clearOther },
});

function addTyped(box: HTMLInputElement): void {
  // An empty or blank box passes on '', which adds nothing.
  addOther(box, box.value.trim());
  // Emptied so that leaving the box again doesn't add the same text twice.
  box.value = '';
}

/** The box is left for its text to be added, as with a tap on its button. */
function leaveOnEnter(box: HTMLElement, event: Event): void {
  // Losing the focus fires `focusout`, which runs `addTyped`; adding here as well would do it
  // twice.
  if ((event as KeyboardEvent).key === 'Enter') box.blur();
}
