import { beforeEach, expect, it, vi } from 'vitest';
import { dateNoTz } from '../core/dates';
import { myNS } from '../namespace';
import { dateTimePicker } from '../platform/date-time-picker';
import { freshDevice } from '../testing/device';
import { pickDate, pickTime } from './date-fields';

beforeEach(freshDevice);

const today = (): string => dateNoTz('Y-m-d');

it.each([
  [pickDate, '05 Mar 2024', '2024-03-05', '2024-03-21', '21st Mar 2024'],
  [pickDate, '5th Mar 2024', '2024-03-05', '2024-12-02', '2nd Dec 2024'],
  [pickDate, '', today(), '2024-02-29', '29th Feb 2024'],
  [pickDate, 'soon', today(), '2024-03-05', '5th Mar 2024'],
  [pickTime, '12:30 am', '00:30', '21:05', '09:05 pm'],
  [pickTime, '01:15 PM', '13:15', '00:00', '12:00 am'],
])(
  '%o starts a field that holds "%s" at %s and writes %s as %s',
  (open, held, start, picked, written) => {
    vi.spyOn(dateTimePicker, 'open').mockImplementationOnce((_kind, value, _beside, onPick) => {
      expect(value).toBe(start);
      onPick(picked);
    });
    const field = document.createElement('input');
    field.value = held;
    const onChange = vi.fn();
    field.addEventListener('change', onChange);
    open(field);
    expect(field.value).toBe(written);
    expect(onChange).toHaveBeenCalledOnce();
  },
);

it.each([
  [12, 12],
  ['12', 12],
  [24, 24],
])('opens without a keyboard, on the clock that the worker has chosen: %s', (chosen, clock) => {
  const open = vi.spyOn(dateTimePicker, 'open').mockReturnValueOnce();
  myNS.settings.timeFormat = chosen;
  const field = document.body.appendChild(document.createElement('input'));
  field.focus();
  pickTime(field);
  expect(open.mock.lastCall?.at(-1)).toBe(clock);
  expect(document.activeElement).not.toBe(field);
  field.remove();
});
