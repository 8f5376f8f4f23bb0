/*
 * Tests the markup that `formLabelStyler` returns: what is left after cleaning, and what becomes
 * of mentions.
 */
import { beforeEach, expect, it } from 'vitest';
import { myNS } from '../../../namespace';
import { defaultRecords } from '../../../records/shared-records';
import { openForm } from '../../open-form';
import { formLabelStyler } from './text';

// Variables and hooks live in shared objects, and hooks left by one test would upset the exact
// comparison in another.
beforeEach(() => {
  Object.assign(myNS, defaultRecords());
  openForm.formLabelHook = {};
});

it('keeps the looks of a label and drops what acts', () => {
  const kept = '<p style="color: red;"><b>Gloves</b></p><ul><li>on</li></ul>';
  expect(formLabelStyler(5, kept)).toBe(kept);
  expect(formLabelStyler(5, 'Off\nOn<img src="x" onerror="steal()"><input>')).toBe(
    'Off<br>On<img src="x">',
  );
  // The word `go` disappears because the link is a mention: its text is replaced by a variable,
  // and without a `data-id` there is none.
  expect(
    formLabelStyler(5, '<a class="button mention" id="x" href="javascript:steal()">go</a>'),
  ).toBe('<a class="mention"></a>');
});

it('fills in variables as text, and hears of the other elements that it mentions', () => {
  myNS.session.companyVars = { motto: 'Safe & <b>sound</b>' };
  myNS.session.userVars = { trade: 'Plumber' };
  const mention = (id: string) => `<span class="mention" data-id="${id}">old</span>`;
  const host = document.createElement('div');
  host.innerHTML = formLabelStyler(
    5,
    ['company_motto', 'user_trade', 'user_toString', '12'].map(mention).join(),
  );
  // `user_toString` stays empty although objects inherit a `toString`, and `12` is empty because
  // answers are filled in later.
  expect(host.textContent).toBe('Safe & <b>sound</b>,Plumber,,');
  expect(host.querySelector('b')).toBeNull();
  // Only the element `12` is hooked, for label 5; variables don't change, so they need no hook.
  expect(openForm.formLabelHook).toEqual({ 12: { 5: 5 } });
});
