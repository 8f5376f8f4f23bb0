import { rewriteTime } from '../../../core/read-time';
import type { Id } from '../../../core/values';
import type { RepeatIndex } from '../../types';

export type TextInput = HTMLInputElement | HTMLTextAreaElement;

export const inputOf = (id: Id, repeatIndex: RepeatIndex): TextInput | null =>
  document.getElementById(`formText_${id}_${repeatIndex}`) as TextInput | null;

/** How the browser's own date and time inputs write what they hold. */
const ownFormats: Record<string, string> = { date: 'Y-m-d', time: 'H:i' };

export const isOwnPicker = (input: TextInput): boolean => input.type in ownFormats;

/**
 * Shows a text in an input, whatever it is. False when it had to be put into another form, as the
 * browser's own date and time inputs want it.
 */
export function show(input: TextInput, text: string): boolean {
  input.value = text;
  if (input.value !== '' || text === '') return true;
  const format = ownFormats[input.type];
  if (format) {
    input.value = rewriteTime(format, text);
    return false;
  }
  // A number input would stay empty, and the next change would store that.
  (input as HTMLInputElement).type = 'text';
  input.inputMode = 'decimal';
  input.value = text;
  return true;
}

/** Replaces the text of an input in which somebody may be typing: behind the caret stays as much as before. */
export function rewrite(input: TextInput, text: string): void {
  const before = input.value;
  if (before === text) return;
  const caret = input.selectionEnd;
  show(input, text);
  if (caret !== null && document.activeElement === input) {
    const place = Math.max(0, input.value.length - (before.length - caret));
    input.setSelectionRange(place, place);
  }
}
