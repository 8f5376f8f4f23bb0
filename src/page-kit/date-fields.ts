import { dateNoTz } from '../core/dates';
import { customDatePlugin } from '../core/device-kind';
import { strtotime } from '../core/strtotime';
import { myNS } from '../namespace';
import { dateTimePicker } from '../platform/date-time-picker';

/**
 * Answers a tap on a read-only field with the phone's own picker: a pick is written as 5th Mar 2024
 * and fires `change`. Forms, jobs, accounts and dialogs all take their dates with it.
 */
export function pickDate(field: HTMLInputElement): void {
  pick(field, 'date', 'Y-m-d', 'jS M Y');
}

/** The same for times, written as 09:05 pm. */
export function pickTime(field: HTMLInputElement): void {
  pick(field, 'time', 'H:i', 'h:i a');
}

/** On phones the date and time inputs in `container` open the phone's own pickers and hold text. */
export function usePhonePickers(container: HTMLElement): void {
  if (!customDatePlugin) return;
  for (const [type, pickValue] of Object.entries({ date: pickDate, time: pickTime })) {
    for (const input of container.querySelectorAll<HTMLInputElement>(`input[type="${type}"]`)) {
      input.type = 'text';
      input.readOnly = true;
      input.addEventListener('click', () => pickValue(input));
    }
  }
}

function pick(
  field: HTMLInputElement,
  kind: 'date' | 'time',
  pickerFormat: string,
  fieldFormat: string,
): void {
  const shown = strtotime(field.value);
  const start = dateNoTz(pickerFormat, shown === false ? undefined : shown);
  const clock = Number(myNS.settings.timeFormat) === 12 ? 12 : 24;
  const onPick = (picked: string): void => {
    field.value = dateNoTz(fieldFormat, strtotime(picked));
    field.dispatchEvent(new Event('change', { bubbles: true }));
    field.blur();
  };
  dateTimePicker.open(kind, start, field, onPick, clock);
  // A field in focus would bring up the keyboard.
  field.blur();
}
