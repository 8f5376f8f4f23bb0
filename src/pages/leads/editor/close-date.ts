import { date, dateFormat } from '../../../core/dates';
import { customDatePlugin } from '../../../core/device-kind';
import { readTime } from '../../../core/read-time';
import { on } from '../../../page-kit';
import { phonePicker } from '../../../page-kit/date-fields';

/**
 * Phones write the day out and pick it with their own picker. Elsewhere the field is a date input, but
 * while it is empty a plain one, which can tell what it is for.
 */
export function prepareCloseDate(field: HTMLInputElement, stored = ''): void {
  const day = readTime(stored);
  const isKnown = stored !== '' && day !== false;
  if (customDatePlugin) {
    if (isKnown) field.value = date(dateFormat(), day);
    phonePicker(field, 'date');
    return;
  }
  const form = field.form as HTMLFormElement;
  if (isKnown) {
    beDateInput(field, true);
    field.value = date('Y-m-d', day);
  }
  on(form, 'click', `#${field.id}`, () => {
    if (field.type === 'date') return;
    // Only a date input that is entered anew takes what people type.
    field.blur();
    beDateInput(field, true);
    field.focus();
  });
  on(form, 'change', `#${field.id}`, () => beDateInput(field, field.value !== ''));
}

function beDateInput(field: HTMLInputElement, isDate: boolean): void {
  field.type = isDate ? 'date' : 'text';
  field.readOnly = !isDate;
}
