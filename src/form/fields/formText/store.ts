/** From the text in a field to its stored answer, and to whatever follows a new answer. */
import type { Id } from '../../../core/values';
import { type Told, tellNewAnswer } from '../../behaviour/new-answer';
import { openForm } from '../../open-form';
import type { Instance, RepeatIndex } from '../../types';
import type { TextValue } from './answer';
import { copyToEvent } from './copies';
import { formatted } from './format';
import { rewrite, type TextInput } from './input';
import {
  answerIn,
  drawn,
  inCase,
  isInHand,
  isStored,
  letGo,
  settingsOf,
  showsTyped,
} from './shown';

/** Stores what somebody has typed since, if anything. */
export function storeTyped(input: TextInput): void {
  if (!isStored(input)) setData(input);
}

/** A field that has been left shows its answer. */
export function putDown(input: TextInput): void {
  // Somebody is back already.
  if (document.activeElement === input) return;
  if (isInHand(input)) storeTyped(input);
  letGo(input);
}

/** Stores what has been typed or picked. False when the form has no such field. */
export function setData(input: TextInput): boolean {
  const { id, repeatedCount } = openForm.getElement(input);
  if (!openForm.checkIfObjectIsValid(id, repeatedCount)) return false;
  // A number input tells nothing as long as only a part of a number is in it, such as "-".
  if (input.validity.badInput) return true;
  // Somebody has only been there, with the Tab key or a finger.
  if (drawn.get(input) === input.value) return true;
  drawn.delete(input);
  const value = answerIn(input);
  const { text } = value;
  if (!showsTyped(input)) rewrite(input, text);
  const answer = inCase(text, settingsOf(id).casing);
  store({ id, repeatedCount }, { ...value, text: answer }, { rules: text, payments: answer });
  return true;
}

/** Stores a text for a field that isn't on the page. */
export function setValue(id: Id, repeatIndex: RepeatIndex, text: string): boolean {
  if (!openForm.checkIfObjectIsValid(id, repeatIndex)) return false;
  store({ id, repeatedCount: repeatIndex }, formatted(settingsOf(id), text), { rules: text });
  return true;
}

function store(field: Instance, value: TextValue, told: Told): void {
  const { id, repeatedCount } = field;
  const answer = openForm.storeData[id]?.[repeatedCount];
  if (answer) Object.assign(answer.value as TextValue, value);
  tellNewAnswer(field, told);
  copyToEvent(id, repeatedCount);
}
