import { isSeconds } from '../../../api/db/crm/contact-details';
import { date } from '../../../core/dates';
import { readTime } from '../../../core/read-time';
import { find } from '../../../page-kit';
import { usePhonePickers } from '../../../page-kit/date-fields';

/** People see and pick the day of a detail that is a date; what is kept of it are unix seconds. */
export function showAsDate(row: HTMLElement, isDate: boolean): void {
  const value = find<HTMLInputElement>(row, '.detail-value');
  const shown = row.querySelector<HTMLElement>('.detail-date');
  if (isDate === (shown !== null)) return;
  value.hidden = isDate;
  if (shown) {
    value.value = find<HTMLInputElement>(shown, 'input').value;
    shown.remove();
    return;
  }
  const place = document.createElement('div');
  place.className = 'detail-date';
  place.innerHTML = '<input type="date" aria-label="Date" placeholder="Date">';
  value.after(place);
  usePhonePickers(place);
  const day = find<HTMLInputElement>(place, 'input');
  const format = day.type === 'date' ? 'Y-m-d' : 'jS M Y';
  const seconds = isSeconds(value.value) ? value.value : secondsOf(value.value);
  day.value = seconds === '' ? '' : date(format, seconds);
  day.addEventListener('change', () => {
    value.value = secondsOf(day.value);
  });
}

/** When the day begins on the company's clock; an empty text when it names none. */
function secondsOf(day: string): string {
  const moment = readTime(day);
  return moment === false ? '' : String(moment);
}
