/*
 * Checks the markup that answers turn into, by showing a form with a single field and calling the
 * helpers on it directly. The expected texts are attribute or text fragments, so they also pin
 * down escaping and defaults.
 */
import { expect, it } from 'vitest';
import { freshDevice } from '../../testing/device';
import { answersTo, element, section, showForm } from '../../testing/open-form';
import { openForm } from '../open-form';
import { getValue, getVisible } from './values';

freshDevice();

const client = { clientName: 'Harbour "&" Sons', contactName: 'Amy' };
const money = { preText: '$', postText: '', decimalSpaces: 2 };

// In the row with several choices, integer keys are listed in ascending order, so key 1 comes
// before key 2 and gives "A & C,B"; the added option under `other` is left out.
it.each([
  ['formText', {}, { text: 'a "b" <c>' }, 'value="a &quot;b&quot; &lt;c&gt;"'],
  ['formText', {}, { text: '' }, ''],
  ['formText', { choiceType: 'date' }, { text: 'soon' }, 'value=""'],
  ['formText', { choiceType: 'time' }, { text: '2:30 PM' }, 'value="02:30 pm"'],
  ['formMultiple', {}, { 2: 'B', 1: 'A & C', other: { _1: 'D' } }, 'value="A &amp; C,B"'],
  ['formCalculate', money, { text: 1234.5 }, '$ 1,234.50 '],
  ['formCalculate', money, undefined, '0.00'],
  ['formSlider', { slideMin: 3 }, 7, 'value="7"'],
  ['formSlider', { slideMin: 3 }, undefined, 'value="3"'],
  ['formCRM', {}, client, 'value="Harbour &quot;&amp;&quot; Sons - Amy"'],
  ['formCRM', { displaySetting: 'contact' }, { clientName: 'A', contactName: '' }, 'value="A"'],
  ['formCRM', {}, { clientName: '', contactName: 'Amy' }, 'value="Amy"'],
  ['formCRMLocation', {}, { id: 4, primaryAddress: '1 Dock Rd' }, 'value="1 Dock Rd"'],
  ['formAssetItem', {}, { id: 4, name: 'Pump' }, 'value="Pump"'],
  ['formAssetItem', {}, {}, ''],
  ['formGPS', {}, { latitude: 1 }, 'value=""'],
])('%s %j answered with %j shows %s', async (type, settings, value, shown) => {
  const field = element(type, settings);
  // An undefined value means no answer at index 4 at all, so the slider falls back to its minimum
  // of 3 and the sum to 0.00.
  await showForm([section([field])], answersTo(field, value === undefined ? {} : { 4: value }));
  expect(getValue(field, 4)).toBe(shown);
});

it('hides a field by its answer, else by the definition', async () => {
  const field = element('formText', { visible: false });
  await showForm([section([field])], answersTo(field, { 0: {}, 1: {} }));
  const answers = openForm.storeData[field.id] ?? {};
  Object.assign(answers[0] ?? {}, { visible: 'false' });
  // Index 0 is hidden by its own answer, index 1 is shown by its answer against the definition,
  // and index 2 has no answer, so the definition hides it.
  expect([0, 1, 2].map((index) => getVisible(field, index))).toEqual([
    'object-hidden',
    '',
    'object-hidden',
  ]);
  // Reading also tidies up: the text 'false', which would count as true in a plain check, is
  // replaced by the boolean in the stored answer.
  expect(answers[0]?.visible).toBe(false);
});
