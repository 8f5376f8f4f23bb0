/*
 * Opens the expiry picker on inputs in a page and reads its wheels and what it writes. One test
 * fixes today's date and scrolls a wheel; the other compares closing the picker with pressing its
 * button.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { pages } from '../../page-kit';
import { createCCExpiryPicker } from './card-expiry-picker';

afterEach(() => vi.useRealTimers());

// Ten years after 2019 would be 2029, but the list doesn't end before 2030.
it.each([
  ['2027-03-05', '2037'],
  ['2019-03-05', '2030'],
])('offers card years from %s until %s', async (today, lastYear) => {
  // Only Date is faked, because expect.poll below needs timers that really run.
  vi.useFakeTimers({ now: new Date(today), toFake: ['Date'] });
  const input = '<input class="cc_expiry">';
  const { element } = pages.open('pay', `<div class="page">${input}${input}</div>`);
  const [other, tapped] = element.querySelectorAll('input');
  const picker = createCCExpiryPicker(tapped);
  picker.open();
  const [months, years] = document.querySelectorAll('.picker-wheel');
  expect(months?.textContent).toMatch(/^January.*December$/);
  expect(years?.firstElementChild?.textContent).toBe(today.slice(0, 4));
  expect(years?.lastElementChild?.textContent).toBe(lastYear);

  // Children count from 0, so 2 is March, and two rows of scrolling choose it.
  const month = months?.children[2] as HTMLElement;
  months?.scrollTo({ top: 2 * month.offsetHeight });
  await expect.poll(() => picker.value[0]).toBe('03');
  expect([other?.value, tapped?.value]).toEqual(['', `03/${today.slice(2, 4)}`]);
  picker.close();
});

it('takes the month in the middle for "Done" alone', async () => {
  const { element } = pages.open('pay', '<div class="page"><input class="cc_expiry"></div>');
  const input = element.querySelector('input') as HTMLInputElement;
  const popup = createCCExpiryPicker(input).open();
  popup.close();
  await popup.closed;
  expect(input.value).toBe('');
  createCCExpiryPicker(input).open().element.querySelector('button')?.click();
  expect(input.value).toMatch(/^01\/\d\d$/);
});
