/*
 * Builds a picker with a wheel for months and one for years, and joins the two values with a slash
 * into the input. The wheels show full names and years but hold the short forms that are written.
 */
import { Picker } from '../../page-kit';

const MONTHS = [...Array(12).keys()].map((month) => String(month + 1).padStart(2, '0'));
const monthName = new Intl.DateTimeFormat('en', { month: 'long' });
const YEARS_AHEAD = 10;

/** Writes a card's expiry into an input: March 2027 as 03/27. Call `open`. */
export function createCCExpiryPicker(
  input = document.querySelector<HTMLInputElement>('input.cc_expiry'),
): Picker {
  const years = yearsFrom(new Date().getFullYear());
  const write = ({ value }: Picker): void => {
    if (input) input.value = value.join('/');
  };
  return new Picker({
    cols: [
      {
        textAlign: 'left',
        width: 120,
        values: MONTHS,
        displayValues: MONTHS.map((month) => monthName.format(new Date(2000, Number(month) - 1))),
      },
      { width: 80, values: years.map((year) => year - 2000), displayValues: years.map(String) },
    ],
    value: input?.value.split('/'),
    onChange: write,
    onDone: write,
  });
}

function yearsFrom(first: number): number[] {
  // From 2027 the list ends in 2037; from 2019 it ends in 2030, since ten years ahead would be
  // only 2029.
  const last = Math.max(2030, first + YEARS_AHEAD);
  return Array.from({ length: last - first + 1 }, (_none, place) => first + place);
}
