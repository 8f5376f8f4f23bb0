import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { freshDevice } from '../../testing/device';
import { answersTo, element, section, showForm, text } from '../../testing/open-form';
import { openForm } from '../open-form';
import type { AnswerData, FormElement } from '../types';

freshDevice();

beforeEach(() => void vi.spyOn(console, 'error').mockReturnValue());
afterEach(() => {
  openForm.clear();
  vi.restoreAllMocks();
});

/** The answer of an element that has to be answered. */
function required(field: FormElement, value: unknown, more = {}): AnswerData {
  const answers = answersTo(field, { 0: value });
  Object.assign(answers[field.id]?.[0] ?? {}, { required: true, ...more });
  return answers;
}

/** Fields whose templates are still to come stand in the form all the same. */
function draw({ id }: FormElement, chosen?: string): void {
  if (document.getElementById(`formObject_${id}_0`)) return;
  document.getElementById('formContent')?.insertAdjacentHTML(
    'beforeend',
    `<li><div class="object-container" id="formObject_${id}_0">
      <select><option value="${chosen}"></option></select></div></li>`,
  );
}

const validate = ({ id }: FormElement, index = '0'): boolean =>
  openForm.objects.formObject.validate(id, index);
const messageAt = ({ id }: FormElement, index = 0): string | null | undefined =>
  document.getElementById(`formObject_errorMessage_${id}_${index}`)?.textContent;

const address = 'Please do not leave address empty.';
const empty = 'Please do not leave empty.';
const option = 'Please select an option.';
const drawing = 'Drawing is required..';
const list = { choiceType: 'dropdown', value: { '-1': { item: '-' }, 2: { item: 'Gas' } } };

test.each<[type: string, value: unknown, message: string, more?: object, content?: object]>([
  ['formText', { text: '' }, empty],
  ['formText', { text: '0' }, ''],
  ['formText', { text: '' }, '', { required: 'false' }],
  ['formText', { text: '' }, '', { required: '0' }],
  ['formText', { text: '' }, '', { visible: false }],
  ['formText', { text: '' }, '', {}, { locked: 1 }],
  ['formBarcode', { text: 0 }, empty],
  ['formCRMLocation', { primaryAddress: '' }, address],
  ['formCRM', { clientID: 0 }, empty],
  ['formCRM', { clientID: '701' }, ''],
  ['formSignature', undefined, 'Please draw signature'],
  ['formSignature', { json: [] }, '', { hasBase64: true }],
  ['formSignature', { json: [{ lx: 1 }] }, ''],
  ['formRecord', {}, 'Recording is required..'],
  ['formCanvas', {}, drawing],
  ['formCanvas', { sketch: { jsonPayload: '', pageData: {} } }, drawing],
  ['formCanvas', { sketch: { jsonPayload: '5.0.canvas.17.json', pageData: {} } }, ''],
  ['formCanvas', { data: { layers: { 1: {} } } }, ''],
  ['formAttachment', { files: {} }, 'Please add attachments.'],
  ['formPhoto', { img: { 1: {} } }, ''],
  ['formPhoto', { img: {} }, 'Please add photos.'],
  ['formAssetItem', {}, 'Please select an asset.'],
  ['formMultiple', { other: {} }, option, {}, { choiceType: 'checkbox', value: {} }],
  ['formMultiple', { other: {}, o1: 'Oil' }, '', {}, { choiceType: 'checkbox', value: {} }],
  ['formMultiple', { other: {}, '-1': '-' }, option, {}, list],
  ['formMultiple', { other: {}, 2: 'Gas' }, '', {}, list],
  ['formSlider', {}, ''],
])('a required %s with %j: "%s"', async (type, value, message, more, content) => {
  const field = element(type, content);
  await showForm([section([field])], required(field, value, more));
  draw(
    field,
    Object.keys(value ?? {}).find((key) => key !== 'other'),
  );
  expect(validate(field)).toBe(message === '');
  validate(field);
  expect(messageAt(field) ?? '').toBe(message);
});

test('a locked text that a lookup fills has to be filled', async () => {
  const field = text('Part', { locked: 'true' });
  const lookup = text('Code', {
    lookupTable: 'Parts',
    lookupSettings: { 1: { objectid: String(field.id) } },
  });
  await showForm([section([field, lookup])], required(field, { text: '' }));
  expect([validate(field), messageAt(field)]).toEqual([
    false,
    'Please select an item from the lookup.',
  ]);
});

test('the first answer that lacks is shown, wherever it is folded away', async () => {
  const first = text('Site');
  const far = text('Reading');
  const entry = text('Serial number');
  const table = element('formRow', {}, { children: [entry] });
  const filler = Array.from({ length: 60 }, (_, index) => text(`Note ${index}`));
  const secret = text('Hidden');
  const hidden = section([secret], { visible: 0 });
  const last = section([...filler, far]);
  await showForm(
    [section([first, table]), hidden, last],
    required(first, { text: 'Ultimo' }),
    required(far, { text: '' }),
    answersTo(entry, { '0_1': { text: '' } }),
    required(secret, { text: '' }),
  );
  const { submit, storeData } = openForm;
  expect(await submit()).toBe(false);
  expect(messageAt(far)).toBe(empty);
  const container = document.getElementById(`formObject_${far.id}_0`);
  expect(container?.checkVisibility()).toBe(true);
  expect(document.activeElement?.id).toBe(`formText_${far.id}_0`);
  await expect
    .poll(() => container?.getBoundingClientRect().top)
    .toSatisfy((top: number) => top >= 0 && top < innerHeight);

  Object.assign(storeData[entry.id]?.['0_1'] ?? {}, { required: 1 });
  expect(validate(entry, '0_1')).toBe(false);
  Object.assign(storeData[first.id] ?? {}, {
    '2_1': { id: first.id, required: 1, value: { text: '' } },
  });
  expect(await submit()).toBe(false);
  expect(document.getElementById(`formObject_errorMessage_${first.id}_2_1`)).toBeNull();
});
