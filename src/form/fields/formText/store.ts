/** From the text in a field to its stored answer, and to whatever follows a new answer. */
import { formatText, typedInto } from '../../../core/expressions/text-format';
import { withoutExponent } from '../../../core/numbers';
import type { Id } from '../../../core/values';
import { type Told, tellNewAnswer } from '../../behaviour/new-answer';
import { openForm } from '../../open-form';
import type { Instance, RepeatIndex } from '../../types';
import type { TextSettings, TextValue } from './answer';
import { copyToEvent } from './copies';
import { rewrite, type TextInput } from './input';

/** How fields show what was recorded, which may be written in another way. */
const drawn = new WeakMap<TextInput, string>();

export function keepDrawn(input: TextInput): void {
  const { id, repeatedCount } = openForm.getElement(input);
  if (openForm.recorded?.[id]?.[repeatedCount]) drawn.set(input, input.value);
}

/** What the company's formats have made of the fields' texts. A second time would change them again. */
const formattedTexts = new WeakMap<TextInput, string>();

/** Stores what somebody has typed since, if anything. */
export function storeTyped(input: TextInput): void {
  if (!isStored(input)) setData(input);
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
  const settings = settingsOf(id);
  const entered = input.type === 'number' ? withoutExponent(input.value) : input.value;
  const before = formattedTexts.get(input);
  const text =
    before === entered ? entered : formatted(settings, entered, before ?? input.defaultValue);
  rewrite(input, text);
  formattedTexts.set(input, text);
  const answer = inCase(text, settings.casing);
  store({ id, repeatedCount }, answer, { rules: text, payments: answer });
  return true;
}

/** Whether the answer is what the input holds. */
export function isStored(input: TextInput): boolean {
  const { id, repeatedCount } = openForm.getElement(input);
  const value = openForm.getValue(id, repeatedCount) as TextValue | false;
  return value && value.text === inCase(input.value, settingsOf(id).casing);
}

/** Stores a text for a field that isn't on the page. */
export function setValue(id: Id, repeatIndex: RepeatIndex, text: string): boolean {
  if (!openForm.checkIfObjectIsValid(id, repeatIndex)) return false;
  store({ id, repeatedCount: repeatIndex }, formatted(settingsOf(id), text), { rules: text });
  return true;
}

function store(field: Instance, text: string, told: Told): void {
  const { id, repeatedCount } = field;
  const answer = openForm.storeData[id]?.[repeatedCount];
  if (answer) (answer.value as TextValue).text = text;
  tellNewAnswer(field, told);
  copyToEvent(id, repeatedCount);
}

export const settingsOf = (id: Id): TextSettings => openForm.formFlat[id]?.content ?? {};

/** @param before what the field held, which the format may have made */
function formatted(settings: TextSettings, text: string, before = ''): string {
  const { stringFormat } = settings;
  const format = typeof stringFormat === 'object' ? stringFormat?.stringFormat : stringFormat;
  if (!format) return text;
  settings.stringFormat = format;
  return formatText(format, typedInto(before, format, text));
}

export function inCase(text: string, casing?: string): string {
  if (casing === 'upper') return text.toUpperCase();
  return casing === 'lower' ? text.toLowerCase() : text;
}
