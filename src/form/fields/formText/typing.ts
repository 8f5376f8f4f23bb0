/** What happens in a text field while somebody types. */
import { appendError } from '../../instances/containers';
import { openForm } from '../../open-form';
import { rewrite, type TextInput } from './input';
import { inCase, isNumber, settingsAt, takeBack } from './shown';

/** Turns the whole text to the field's case at the end of each word. */
export function keepCase(input: TextInput): void {
  const typed = input.value.slice(0, input.selectionEnd ?? undefined);
  if (typed.endsWith(' ')) rewrite(input, inCase(input.value, settingsAt(input).casing));
}

/** What has been typed was no number, and the field has got back what it held before. */
export function tellUnread(input: TextInput): false {
  takeBack(input);
  const { id, repeatedCount } = openForm.getElement(input);
  const still = input.value && ` The answer is still ${input.value}.`;
  const cell = input.closest('td') ?? undefined;
  appendError(id, repeatedCount, `That isn’t a number.${still}`, cell);
  return false;
}

/** Refuses what a number can't have, and any key once the text is as long as it may be. */
export function limitTyping(input: TextInput, event: Event): boolean {
  const isKey = event.type === 'keypress';
  const settings = settingsAt(input);
  if (isKey && isNumber(settings) && !fitsNumber((event as KeyboardEvent).charCode)) return false;
  const { maxLength } = settings;
  if (!(Number(maxLength) > 0)) return true;

  const left = Number(maxLength) - input.value.length;
  const count = document.getElementById(`${input.id}_count`);
  if (count) count.textContent = left === 0 ? `Max text length of ${maxLength} reached.` : '';
  return !isKey || left > 0;
}

/** Digits, a blank, "-", "." and ":", and whatever isn't on an English keyboard. */
const fitsNumber = (code: number): boolean =>
  code < 33 || code === 45 || code === 46 || (code > 47 && code < 59) || code > 126;

const numberKeys = [8, 189, 190];

/**
 * Backspace, "-", "." and the row of digits, by the codes of their keys. Keys that type nothing lead
 * through the field, out of it and to what can be done with its text.
 */
export const isNumberKey = (_input: TextInput, event: KeyboardEvent): boolean => {
  const { key, keyCode, ctrlKey, metaKey } = event;
  const typesNothing = key.length > 1 || ctrlKey || metaKey;
  return typesNothing || numberKeys.includes(keyCode) || (keyCode > 47 && keyCode < 58);
};
