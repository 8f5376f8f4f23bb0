import type { FieldType } from '../fields/field-type';
import { fieldTypes } from '../fields/list';
import './read-only.css';

const TYPED = 'input:not([type=checkbox], [type=radio], [type=range], [type=file]), textarea';

/** Whatever people tap in a field to change its answer. */
const changing = (fieldTypes as readonly FieldType[])
  .flatMap(({ actions = [] }) => actions)
  .filter(({ on, at, reads }) => at && on?.includes('click') && !reads)
  .flatMap(({ at = '' }) => at.split(' '))
  .map((name) => `button.${name}, label.button.${name}`)
  .join();

/** Shows fields as what they are in a form that can only be read. What was typed can still be copied. */
export function lock(inside: HTMLElement): void {
  inside.classList.add('form-read-only');
  for (const field of inside.querySelectorAll<HTMLInputElement>('input, textarea, select')) {
    if (field.matches(TYPED)) field.readOnly = true;
    else field.disabled = true;
  }
  for (const control of inside.querySelectorAll<HTMLElement>(changing)) control.hidden = true;
}
