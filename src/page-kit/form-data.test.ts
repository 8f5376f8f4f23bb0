/*
 * Checks `readForm` and `fillForm` on forms built from markup and never attached to the page. The
 * filling test reads its result back through `readForm`, so it relies on the reading tests above
 * it.
 */
import { expect, it, vi } from 'vitest';
import { fillForm, readForm } from './form-data';

function form(controls: string): HTMLFormElement {
  const element = document.createElement('form');
  element.innerHTML = controls;
  return element;
}

it('reads bracketed names as nested records, in document order', () => {
  const record = readForm(
    form(`
      <input name="title" value="Site check">
      <input value="no name">
      <input type="hidden" name="billing[city]" value="Perth">
      <textarea name="billing[notes]">Back gate</textarea>
      <input name="detail[12][value]" value="0412">
      <input name="detail[12][type]" value="Mobile">
      <input name="forms[]" value="7"><input name="forms[]" value="9">
      <input name="__proto__[polluted]" value="1">
    `),
  );
  expect(record).toEqual({
    title: 'Site check',
    billing: { city: 'Perth', notes: 'Back gate' },
    detail: { 12: { value: '0412', type: 'Mobile' } },
    forms: ['7', '9'],
  });
  // `toEqual` ignores the order of members, so the order is checked here, along with the absence
  // of `__proto__`.
  expect(Object.keys(record)).toEqual(['title', 'billing', 'detail', 'forms']);
  expect({}).not.toHaveProperty('polluted');
});

const choices = `
  <input type="checkbox" name="sendEmail" value="1" checked>
  <input type="checkbox" name="skip[Mon]" value="Mon">
  <input type="checkbox" name="skip[Tue]" value="Tue" checked>
  <input type="radio" name="source" value="CASH"><input type="radio" name="source" value="CARD">
  <select name="account"><option value="3">Bank</option><option value="4">Till</option></select>`;

it('gives a member only for what is ticked or chosen', () => {
  // No radio button is chosen, so `source` is missing, while a single select without a choice
  // falls back to its first option, 3.
  expect(readForm(form(choices))).toEqual({ sendEmail: '1', skip: { Tue: 'Tue' }, account: '3' });
});

it('fills controls by name without a change event', () => {
  const element = form(`${choices}<input name="title"><input name="billing[city]" value="Perth">`);
  const changed = vi.fn();
  for (const type of ['input', 'change']) element.addEventListener(type, changed);
  fillForm(element, {
    source: 'CARD',
    account: 4,
    sendEmail: 0,
    title: null,
    'billing[city]': 'York',
  });
  // The 0 becomes "0", which differs from the box's "1", so `sendEmail` is unticked and drops out.
  // `null` empties the title, and `skip[Tue]` stays ticked because the record doesn't name it.
  expect(readForm(element)).toEqual({
    skip: { Tue: 'Tue' },
    source: 'CARD',
    account: '4',
    title: '',
    billing: { city: 'York' },
  });
  expect(changed).not.toHaveBeenCalled();
});
