/*
 * Checks the rows of contact details in a bare form, without any of the pages that use them. Each
 * test adds rows through the detail editor, changes fields as people would, and compares what the
 * form would post or what can be seen. The form, the device and the row counter are set up anew
 * before each test. Two tests need no rows: one renders the lists that show a date, the other
 * checks how stored details and the company's own are merged.
 */
import { beforeEach, expect, test } from 'vitest';
import type { ContactDetail } from '../../../api/db/crm/contact-details';
import { myNS } from '../../../namespace';
import { readForm } from '../../../page-kit';
import tClientList from '../../../shell/contacts/tClientList.hbs';
import tClientContactList from '../../../shell/list-popup/tClientContactList.hbs';
import tClientContactListNoSwipe from '../../../shell/list-popup/tClientContactListNoSwipe.hbs';
import { freshDevice } from '../../../testing/device';
import '../../leads/list/rows';
import tLeadListNoSwipe from '../../leads/list/tLeadListNoSwipe.hbs';
import {
  addDefaultDetails,
  addDetails,
  addEmptyDetail,
  followDetails,
  withCompanyDetails,
} from './detail-editor';

const editor = { detailNumber: 0 };
let form: HTMLElement;

beforeEach(() => {
  freshDevice();
  myNS.session.countryCode = 'NZ';
  // Starting at 3 shows that row numbers come from the editor's counter and not from the place in
  // the form.
  editor.detailNumber = 3;
  document.body.innerHTML = '<form></form>';
  form = document.querySelector('form') as HTMLElement;
  // The form is still empty: rows that are added later are served by the same handlers.
  followDetails(form);
});

const field = (name: string, number = 3): HTMLInputElement =>
  form.querySelector(`[name="detail[${number}][${name}]"]`) as HTMLInputElement;
/**
 * The code's field is hidden through the element around it, so its own `hidden` would tell
 * nothing.
 */
const isShown = (name: string, number?: number): boolean => field(name, number).checkVisibility();

/**
 * Setting a value by script fires no event. The change has to bubble, because the handlers listen
 * on the form.
 */
function choose(name: string, value: string): void {
  field(name).value = value;
  field(name).dispatchEvent(new Event('change', { bubbles: true }));
}

test('a new contact begins with a mobile number of the own country and an e-mail address', () => {
  addDefaultDetails(editor, form);
  expect(readForm(form).detail).toEqual({
    3: { id: '0', choice: 'Mobile', datatype: 'Mobile', extra: '+64', value: '' },
    4: { id: '0', choice: 'Email', datatype: 'Email', extra: '', value: '' },
  });
  expect([isShown('extra', 3), isShown('extra', 4), isShown('datatype', 3)]).toEqual([
    true,
    false,
    false,
  ]);
  // The first delete button belongs to row 3. Row 4 keeps its number when that row goes.
  form.querySelector<HTMLElement>('.delete-contact-detail')?.click();
  expect(Object.keys(readForm(form).detail as object)).toEqual(['4']);
});

test('a calling code comes and goes with the kind of a detail', () => {
  addEmptyDetail(editor, form);
  expect(readForm(form).detail).toEqual({
    3: { id: '0', choice: '-', datatype: 'Text', extra: '', value: '' },
  });
  choose('choice', 'Work Phone');
  expect([isShown('extra'), field('extra').value]).toEqual([true, '+64']);
  // A code that is already there survives the change from one phone kind to another; only an empty
  // one is filled in. Website then clears it.
  field('extra').value = '+61';
  choose('choice', 'Mobile');
  expect(field('extra').value).toBe('+61');
  choose('choice', 'Website');
  expect([isShown('extra'), field('extra').value]).toEqual([false, '']);
  // For this country no calling code is found, so a bare plus is left for people to complete.
  myNS.session.countryCode = 'XK';
  choose('choice', 'Home Phone');
  expect(field('extra').value).toBe('+');
});

test('people name another kind themselves; it stays the same detail', () => {
  // Without a stored datatype, Work Phone counts as Phone. That is why the code is still shown
  // after the change to Other.
  const fax = { id: 8, type: 'Work Phone', datatype: '', value: '9000', extra: '+61' };
  addDetails(editor, form, [fax]);
  choose('choice', 'Other');
  // The list has given way to an empty text field of the same name, so the kind is still posted as
  // `choice`.
  expect([field('choice').value, isShown('datatype'), isShown('extra')]).toEqual(['', true, true]);
  field('choice').value = 'Fax';
  // Number isn't a phone kind, so the code +61 is emptied, while the id and the value stay.
  choose('datatype', 'Number');
  expect(readForm(form).detail).toEqual({
    3: { id: '8', choice: 'Fax', datatype: 'Number', extra: '', value: '9000' },
  });
});

test('a date is shown and picked as a day, and kept in seconds', () => {
  myNS.settings.timezoneValue = 'Pacific/Auckland';
  const born = { type: 'Born', datatype: 'Date', extra: '' };
  // The three rows cover seconds, nothing at all, and a day that was stored as text.
  addDetails(editor, form, [
    { ...born, id: 8, value: '321062400' },
    { ...born, id: 9, value: '' },
    { ...born, id: 10, value: '5th Mar 2024' },
  ]);
  const days = (): HTMLInputElement[] => [
    ...form.querySelectorAll<HTMLInputElement>('[type=date]'),
  ];
  const values = (): string[] => [3, 4, 5].map((number) => field('value', number).value);
  expect([days().map(({ value }) => value), isShown('value')]).toEqual([
    ['1980-03-05', '', '2024-03-05'],
    false,
  ]);
  // Showing a day doesn't rewrite what is stored: the text stays as it is until somebody picks
  // another day.
  expect(values()).toEqual(['321062400', '', '5th Mar 2024']);
  const [first, second] = days() as [HTMLInputElement, HTMLInputElement];
  first.value = '';
  second.value = '2024-03-06';
  for (const day of [first, second]) day.dispatchEvent(new Event('change', { bubbles: true }));
  // In March Auckland is 13 hours ahead of UTC, so 6 March begins there at 11:00 UTC on the 5th.
  // Months count from 0 in Date.UTC, which makes 2 March, and the division turns milliseconds into
  // seconds.
  expect(values().slice(0, 2)).toEqual(['', String(Date.UTC(2024, 2, 5, 11) / 1000)]);

  // Only row 3 changes its type: its date field goes, the two others remain, and the plain value
  // is visible again.
  choose('datatype', 'Text');
  expect([days().length, isShown('value')]).toEqual([2, true]);
});

test.each([
  ['the list of clients', tClientList],
  ['the contacts of a client', tClientContactList],
  ['clients to pick', tClientContactListNoSwipe],
  ['leads', tLeadListNoSwipe],
])('%s tell a date by its day', (_list, template) => {
  const born = { type: 'Born', datatype: 'Date', value: '321062400', extra: '' };
  document.body.innerHTML = template({ id: 1, cacheData: [born] });
  expect(document.body.textContent).toContain('Born: 05th Mar 1980');
});

test('a kind whose name every object has a member of is a kind like any other', () => {
  // Looked up in a plain object, this name would find an inherited member. The map of usual types
  // finds nothing, so the datatype stays at the form's Text.
  addDetails(editor, form, [{ id: 8, type: 'constructor', datatype: '', value: 'Jo', extra: '' }]);
  expect(readForm(form).detail).toMatchObject({ 3: { choice: 'constructor', datatype: 'Text' } });
});

test("a contact has the company's own details once, a new one with the company's values", () => {
  // Mobile names no area and so counts as one for clients; Colour belongs to leads and is left out
  // of both results.
  const variables = [
    { name: 'ABN', type: 'Number', area: 'client', value: '1', extra: '' },
    { name: 'Mobile', type: 'Mobile', value: '2' },
    { name: 'Colour', type: 'Text', area: 'lead' },
  ];
  const stored: ContactDetail[] = [{ id: 7, type: 'ABN', datatype: '', value: '99', extra: '' }];
  const told = (details: ContactDetail[]): unknown[] =>
    details.map(({ id, type, value }) => [id, type, value]);
  expect(told(withCompanyDetails(variables))).toEqual([
    [0, 'ABN', '1'],
    [0, 'Mobile', '2'],
  ]);
  // ABN is stored already, so it keeps its id 7 and value 99 and isn't added again. Mobile is
  // added without the company's 2, since a stored contact must not take on values that nobody gave
  // it.
  expect(told(withCompanyDetails(variables, stored))).toEqual([
    [7, 'ABN', '99'],
    [0, 'Mobile', ''],
  ]);
});
