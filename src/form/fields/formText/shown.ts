/** What a text field shows of its answer, and whether somebody has typed since. */
import { withoutExponent } from '../../../core/numbers';
import type { Id } from '../../../core/values';
import { openForm } from '../../open-form';
import type { TextSettings, TextValue } from './answer';
import { formatOf, formatted, typedOf } from './format';
import { isOwnPicker, show, type TextInput } from './input';

/** How fields show what was recorded, which may be written in another way. */
export const drawn = new WeakMap<TextInput, string>();

export function keepDrawn(input: TextInput): void {
  const { id, repeatedCount } = openForm.getElement(input);
  if (openForm.recorded?.[id]?.[repeatedCount]) drawn.set(input, input.value);
}

/** The fields in which somebody is, and what stood there when they came. */
const inHand = new WeakMap<TextInput, string>();

export const isInHand = (input: TextInput): boolean => inHand.has(input);

/** Whoever goes on with a formatted text has their own words again. */
export async function takeInHand(input: TextInput): Promise<void> {
  await undefined; // until whoever leads there has selected the text
  // Somebody may be back before it was put down. Into the field of a picker nobody types.
  if (showsTyped(input) || input.readOnly) return;
  const isAnswer = isStored(input);
  inHand.set(input, input.value);
  if (!isAnswer) return;
  // The Tab key selects the text of the field to which it leads.
  const isSelected = String(getSelection()) === input.value;
  showAnswer(input);
  if (isSelected) input.select();
  inHand.set(input, input.value);
}

/** Shows the answer that has been stored. */
export function letGo(input: TextInput): void {
  if (!isStored(input)) return;
  inHand.delete(input);
  showAnswer(input);
}

/** Gives a field back what stood there when somebody came. */
export function takeBack(input: TextInput): void {
  input.value = inHand.get(input) ?? input.value;
}

function showAnswer(input: TextInput): void {
  const isDrawn = drawn.get(input) === input.value;
  show(input, shownOf(input) ?? '');
  if (isDrawn) drawn.set(input, input.value);
}

/** The browser's own date and time inputs have no room for anything else. */
export const showsTyped = (input: TextInput): boolean => inHand.has(input) || isOwnPicker(input);

/** What stands in a field whose answer is stored: what was typed, or what the format has made of it. */
function shownOf(input: TextInput): string | undefined {
  const value = valueAt(input);
  return value && showsTyped(input) ? typedOf(settingsAt(input), value) : value?.text;
}

/** The answer to which the text in a field comes, in the case in which it stands there. */
export function answerIn(input: TextInput): TextValue {
  const settings = settingsAt(input);
  // A second time the format would change its own text, which may have a decimal comma.
  const isMade = formatOf(settings) && !showsTyped(input) && isStored(input);
  const made = { ...valueAt(input), text: input.value };
  return formatted(settings, isMade ? typedOf(settings, made) : enteredIn(input, settings));
}

/** Whether the answer is what the input holds. */
export function isStored(input: TextInput): boolean {
  const shown = shownOf(input);
  if (shown === undefined) return false;
  // Inputs have line breaks of their own, or none.
  const asShown = input.cloneNode() as TextInput;
  asShown.value = shown;
  const settings = settingsAt(input);
  const entered = (one: TextInput): string => inCase(enteredIn(one, settings), settings.casing);
  return entered(asShown) === entered(input);
}

function enteredIn({ type, value }: TextInput, settings: TextSettings): string {
  if (type === 'number') return withoutExponent(value);
  // A number input that shows what a format has made is one for texts, and reads no commas itself.
  const isMade = isNumber(settings) && formatOf(settings);
  return isMade && hasDecimalComma(value) ? value.replace(',', '.') : value;
}

export const isNumber = ({ choiceType }: TextSettings): boolean =>
  choiceType === 'number' || choiceType === 'currency';

/** "1,250" depends on the phone: where it writes decimal points, the comma parts the thousands. */
function hasDecimalComma(text: string): boolean {
  if (!/^-?\d*,\d+$/.test(text)) return false;
  const writesCommas = (0.5).toLocaleString(navigator.language).includes(',');
  return writesCommas || !/^-?[1-9]\d{0,2},\d{3}$/.test(text);
}

function valueAt(input: TextInput): TextValue | undefined {
  const { id, repeatedCount } = openForm.getElement(input);
  const value = openForm.getValue(id, repeatedCount) as TextValue | false;
  // Rules and tables may have put a number there.
  return value ? { ...value, text: String(value.text ?? '') } : undefined;
}

export const settingsOf = (id: Id): TextSettings => openForm.formFlat[id]?.content ?? {};

export function inCase(text: string, casing?: string): string {
  if (casing === 'upper') return text.toUpperCase();
  return casing === 'lower' ? text.toLowerCase() : text;
}

export const settingsAt = (input: TextInput): TextSettings =>
  settingsOf(openForm.getElement(input).id);
