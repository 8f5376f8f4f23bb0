/*
 * Drives the `phone-picker` element in a real browser, since the picker itself belongs to the
 * browser. `show` draws one field in a form, `pick` or a real click or key chooses a value, and a
 * listener on the document records each `change` that bubbles up. The tests then compare the
 * visible field with the unseen input, which they find by its `aria-hidden` attribute.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { dateNoTz } from '../core/dates';
import { myNS } from '../namespace';
import { freshDevice } from '../testing/device';
import { pick } from '../testing/pick';
import '.';

const changed = vi.fn();
// Added once for the whole file: `show` replaces the body, but the document stays. The unseen
// input stops its own events, so only the change fired on the visible field should arrive.
document.addEventListener('change', ({ target }) => changed((target as HTMLInputElement).value));

beforeEach(() => {
  freshDevice();
  changed.mockClear();
});

const element = (selector: string): HTMLInputElement =>
  document.querySelector(selector) as HTMLInputElement;

/**
 * The field has to be the first child, because that is where the picker looks for it. `more` goes
 * in as bare attributes, such as `required`.
 */
function show(type: string, more = '', value = ''): HTMLInputElement {
  document.body.innerHTML = `<form><label class="field"><b>First day</b>
    <phone-picker type="${type}"><input id="own" value="${value}" readonly ${more}></phone-picker></label></form>`;
  return element('#own');
}

const openers = {
  finger: () => userEvent.click(element('[aria-hidden]')),
  label: () => userEvent.click(element('b')),
  key: async () => {
    element('#own').focus();
    await userEvent.keyboard('{Enter}');
  },
};

it.each([
  ['date', 'jS M Y', 'finger'],
  ['date', 'jS M Y', 'label'],
  ['time', 'h:i a', 'finger'],
  ['time', 'h:i a', 'key'],
] as const)(
  'the %s that the browser offers is picked by confirming it',
  async (type, format, by) => {
    const field = show(type);
    const submitted = vi.fn((event: Event) => event.preventDefault());
    element('form').addEventListener('submit', submitted);
    // Taken before and after, as the minute or the day may turn while the picker is open: 09:05 pm
    // or 09:06 pm would both be right.
    const before = dateNoTz(format);
    await openers[by]();
    // The browser's picker takes keys once it is drawn.
    await expect
      .poll(async () => {
        await userEvent.keyboard('{Enter}');
        return field.value;
      })
      .not.toBe('');
    expect([before, dateNoTz(format)]).toContain(field.value);
    expect(changed).toHaveBeenCalledExactlyOnceWith(field.value);
    // Enter also submits forms, so this shows that the key went to the picker alone.
    expect(submitted).not.toHaveBeenCalled();
  },
);

it.each([
  ['date', '05 Mar 2024', '2024-03-05', '2024-03-21', '21st Mar 2024'],
  ['date', '5th Mar 2024', '2024-03-05', '2024-12-02', '2nd Dec 2024'],
  ['date', 'soon', '', '2024-03-05', '5th Mar 2024'],
  ['time', '12:30 am', '00:30', '21:05', '09:05 pm'],
  ['time', '01:15 PM', '13:15', '00:00', '12:00 am'],
])('a %s "%s" begins at "%s"; %s is written as %s', (type, held, start, picked, written) => {
  const field = show(type, '', held);
  pick(field, start);
  // Opening at the held value must not rewrite it: `05 Mar 2024` keeps its leading zero. The
  // single change expected below comes from the second pick.
  expect([element('[aria-hidden]').value, field.value]).toEqual([start, held]);
  pick(field, picked);
  expect(field.value).toBe(written);
  expect(changed).toHaveBeenCalledExactlyOnceWith(written);
});

it('empties a field, unless it has to hold something', () => {
  const free = show('date', '', '5th Mar 2024');
  pick(free, '');
  expect([free.value, changed.mock.calls]).toEqual(['', [['']]]);
  const required = show('date', 'required', '5th Mar 2024');
  pick(required, '');
  expect(required.value).toBe('5th Mar 2024');
});

it.each([
  [12, 'en-US'],
  ['12', 'en-US'],
  [24, 'en-GB'],
])('shows the clock that the worker has chosen: %s', (chosen, language) => {
  // Set before the pick, because the clock is read each time the picker starts.
  myNS.settings.timeFormat = chosen;
  pick(show('time'), '14:30');
  expect(element('[aria-hidden]').lang).toBe(language);
});

it('leaves a locked field alone', () => {
  const opened = vi.spyOn(HTMLInputElement.prototype, 'showPicker');
  show('date', 'disabled');
  element('phone-picker').click();
  expect(element('[aria-hidden]').checkVisibility()).toBe(false);
  expect(opened).not.toHaveBeenCalled();
});
