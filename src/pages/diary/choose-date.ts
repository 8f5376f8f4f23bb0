import { dateNoTz } from '../../core/dates';
import { strtotime } from '../../core/strtotime';
import { dateTimePicker } from '../../platform/date-time-picker';

/** Days as the diary keeps them: "05 Mar 2024". */
export const DAY_FORMAT = 'd M Y';

/** The tap that asks for the picker has to end first. */
const AFTER_TAP = 25;

/** Shows the phone's date picker beside `opener`. */
export class DatePicker {
  constructor(
    private readonly opener: HTMLElement,
    private readonly field: HTMLInputElement,
    private readonly onPick: (day: number) => void,
  ) {}

  openAfterTap(): void {
    setTimeout(() => this.open(), AFTER_TAP);
  }

  open(): void {
    const shown = strtotime(this.field.value);
    const start = dateNoTz('Y-m-d', shown === false ? undefined : shown);
    dateTimePicker.open('date', start, this.opener, (picked) => {
      const day = Number(strtotime(picked));
      this.field.value = dateNoTz(DAY_FORMAT, day);
      this.onPick(day);
    });
  }
}
