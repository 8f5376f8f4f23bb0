/** The fields of the editor, as they stand on the page. */

import type { PhonePicker } from '../../../page-kit/date-fields';

type Control = HTMLInputElement | HTMLSelectElement;

/** What each field of a company's own column showed at first. */
const shownAtFirst = new WeakMap<Control, string>();

const controls = (form: HTMLElement): NodeListOf<Control> =>
  form.querySelectorAll('input[name], select[name]');

/** To be called once a form has been drawn. */
export function rememberShown(form: HTMLElement): void {
  for (const control of controls(form)) {
    // The browser would choose the first for people who have chosen none.
    if (control instanceof HTMLSelectElement && !control.querySelector('[selected]')) {
      control.selectedIndex = -1;
    }
    if (control.dataset.stored !== undefined) shownAtFirst.set(control, control.value);
  }
}

/**
 * By their names as they are, brackets and all: so the register wants them. What nobody has touched
 * goes back as it was stored, however its field had to show it.
 */
export function readFields(form: HTMLElement): Record<string, string> {
  return Object.fromEntries(
    Array.from(controls(form), (control) => {
      const isUntouched = shownAtFirst.get(control) === control.value;
      return [control.name, isUntouched ? (control.dataset.stored ?? '') : entered(control)];
    }),
  );
}

/** A phone's picker writes for people, the others for the register. */
const entered = (control: Control): string =>
  control.closest<PhonePicker>('phone-picker')?.picked ?? control.value;

export const fieldOf = (form: HTMLElement, name: string): HTMLInputElement =>
  form.querySelector(`[name="${name}"]`) as HTMLInputElement;

export function setFields(form: HTMLElement, values: Record<string, unknown>): void {
  for (const [name, value] of Object.entries(values)) {
    fieldOf(form, name).value = String(value ?? '');
  }
}
