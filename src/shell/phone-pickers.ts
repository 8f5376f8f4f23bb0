import { customDatePlugin } from '../core/device-kind';
import { pickDate, pickTime } from './page-kit';

const pickers = { date: pickDate, time: pickTime };

/** On phones the date and time inputs in `container` open the phone's own pickers and hold text. */
export function usePhonePickers(container: HTMLElement): void {
  if (!customDatePlugin) return;
  for (const [type, pick] of Object.entries(pickers)) {
    for (const input of container.querySelectorAll<HTMLInputElement>(`input[type="${type}"]`)) {
      input.type = 'text';
      input.readOnly = true;
      input.addEventListener('click', () => pick(input));
    }
  }
}
