import type { TextControl } from './field-type';

/** Lets a field store what its control holds, as if somebody had just chosen or typed it. */
export const tellChange = (control: Element): boolean =>
  control.dispatchEvent(new Event('change', { bubbles: true }));

/** Puts a text into a field's control, and lets the field store it. */
export function enterText(control: TextControl, text: string): void {
  control.value = text;
  tellChange(control);
}
