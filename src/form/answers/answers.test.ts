/*
 * Runs the form code on small definitions and checks the answers in `openForm.storeData`, kept by
 * element id and then by repeat index. `open` replaces the current form, with stored answers or
 * without; `checkIfObjectIsValid` then mends or creates the answer at one index. The tests share
 * that one `openForm`, so each begins by opening an empty form.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { api } from '../../api';
import { wait } from '../../core/wait';
import { quillaven } from '../../namespace';
import { freshDevice } from '../../testing/device';
import { takeDefinition } from '../definition/load';
import { openForm } from '../open-form';
import type { AnswerData, AnswerRecord, FormElement, Section, Settings } from '../types';

freshDevice();
Object.assign(quillaven, { api, views: {} });
// Static imports run before the rest of this module, so this one is made late, once the namespace
// holds `api` and `views`.
await import('..');

const element = (id: number, objecttype: string, content: Settings = {}): FormElement => ({
  id,
  name: `e${id}`,
  objecttype,
  content: { visible: 1, ...content },
});

/** Opens a form of one section, whose id is 1. */
function open(question: FormElement[], answers: AnswerData = {}, settings = {}): void {
  openForm.init(7);
  const section = { ...element(1, 'formSubheader', settings), question } as Section;
  takeDefinition({ header: [{ content: {}, subheader: [section] }] }, answers);
}

const answer = (id: number, value: unknown, more = {}): AnswerRecord => ({
  id,
  repeatedCount: 0,
  type: '',
  objectname: '',
  visible: true,
  value,
  ...more,
});

/**
 * Undefined when there is no answer at the index and also when the answer has no value, so the
 * tables below don't tell the two apart.
 */
const storedValue = (id: number, index: string | number = 0): unknown =>
  openForm.storeData[id]?.[index]?.value;

beforeEach(() => open([]));

const empty = '{}';
const client = '{"clientID":0,"contactID":0,"clientName":"","contactName":""}';
const nowhere = '{"latitude":0,"longitude":0,"altitude":0}';
const code = '{"text":"","date":0,"lat":"","lng":""}';
const place = '{"primaryAddress":"","id":0}';
const entries = '{"entries":{}}';
const unpaid =
  '{"transactionID":"","amountPaid":0,"amount":0,"subTotal":0,"tax":0,"description":0,"billingName":"","billingEmail":""}';

// Each row gives the value after opening, after `prepareStoreEx` on a separate record, and after a
// check at the unanswered index 0_1. The order of keys counts too: a touched formGPS has altitude
// first, an opened one latitude.
it.each([
  ['formText', '{"text":""}', '{"text":""}', '{"text":""}'],
  ['formMultiple', '{"other":{}}', '{"other":{}}', '{"other":{}}'],
  ['formBarcode', code, code, '{"text":"","date":1700000000,"lat":"","lng":""}'],
  ['formGPS', nowhere, nowhere, '{"altitude":0,"longitude":0,"latitude":0}'],
  ['formCalculate', empty, empty, '{"text":"0"}'],
  ['formSlider', '3', '3', '0'],
  ['formSignature', '{"json":[]}', '{"json":[]}', '{"json":[]}'],
  ['formPhoto', '{"img":{}}', '{"img":{}}', '{"img":{},"url":""}'],
  ['formAttachment', '{"files":{}}', '{"files":{}}', '{"files":{}}'],
  ['formCanvas', empty, empty, undefined],
  ['formInlineImage', undefined, undefined, undefined],
  ['formPayment', unpaid, unpaid, undefined],
  ['formCRM', empty, client, client],
  ['formCRMLocation', empty, place, place],
  ['formAsset', empty, '{"entries":{},"inPdf":{}}', undefined],
  ['formRow', entries, entries, undefined],
  ['formRepeatable', entries, entries, undefined],
  ['formLabel', empty, empty, undefined],
  ['formSomethingNew', empty, empty, undefined],
])('an empty answer of %s, byte for byte', (type, opened, prefilled, touched) => {
  // A touched formBarcode stores this moment in seconds, 1700000000.
  vi.setSystemTime(1_700_000_000_000);
  const field = element(2, type, { slideMin: 3 });
  open([field]);
  expect(JSON.stringify(storedValue(2))).toBe(opened);
  const later: AnswerData = {};
  openForm.prepareStoreEx(later, field, 0);
  expect(JSON.stringify(later[2]?.[0]?.value)).toBe(prefilled);
  expect(openForm.checkIfObjectIsValid(2, '0_1')).toBe(true);
  expect(JSON.stringify(storedValue(2, '0_1'))).toBe(touched);
  vi.useRealTimers();
});

it.each([
  ['formSlider', '{"visible":true,"required":"0"}'],
  ['formLabel', '{"visible":true,"required":"0"}'],
  ['formRow', '{"visible":true}'],
])('%s tells whether it is shown and required', (type, flags) => {
  open([element(2, type, { visible: 'true', required: '0' })]);
  const { visible, required } = openForm.storeData[2]?.[0] ?? {};
  expect(JSON.stringify({ visible, required })).toBe(flags);
});

it.each([
  ['formSignature', [], { json: [] }],
  ['formSignature', { json: {} }, { json: {} }],
  ['formPhoto', { img: ['a', 'b'] }, { img: { 0: 'a', 1: 'b' } }],
  ['formPhoto', '', { img: {}, url: '' }],
  ['formGPS', { latitude: 5 }, { latitude: 5, longitude: 0, altitude: 0 }],
  ['formMultiple', { 2: 'Gas' }, { 2: 'Gas', other: {} }],
  ['formCalculate', undefined, { text: '0' }],
  ['formSlider', undefined, undefined],
])('a stored answer of %s that holds %j becomes %j when it is used', (type, stored, mended) => {
  open([element(2, type)], { 2: { 0: answer(2, stored) } });
  // The check does the mending: the list `['a', 'b']` becomes a record with the keys 0 and 1, and
  // a formGPS with a latitude alone gets 0 for the rest.
  openForm.checkIfObjectIsValid(2, 0);
  expect(storedValue(2)).toEqual(mended);
});

it('takes lists for records, and leaves out their empty places once an answer is used', () => {
  // The null is an empty place: opening keeps it under key 1, and the first check of the element
  // drops it.
  const stored = [answer(2, 'a'), null, answer(2, 'b')] as unknown as AnswerData[string];
  open([element(2, 'formSlider')], { 2: stored, 9: stored });
  expect(Object.keys(openForm.storeData[2] ?? {})).toEqual(['0', '1', '2']);
  expect(openForm.checkIfObjectIsValid(2, 0)).toBe(true);
  expect(Object.keys(openForm.storeData[2] ?? {})).toEqual(['0', '2']);

  // An element that the form no longer has keeps its answers.
  expect(openForm.checkIfObjectIsValid(9, 0)).toBe(false);
  expect(Object.keys(openForm.storeData[9] ?? {})).toEqual(['0', '2']);
  expect(openForm.checkIfObjectIsValid(2, undefined)).toBe(false);
});

it('finds room for answers where storage has left a list, or nothing', () => {
  const questions = [element(2, 'formRow'), element(3, 'formText'), element(4, 'formMultiple')];
  open(questions, {
    2: { 0: answer(2, []) },
    3: false as unknown as AnswerData[string],
    4: { 0: answer(4, ['Gas']) },
  });
  openForm.objects.formObject.addRepeatableEntry(2, 0);
  openForm.checkIfObjectIsValid(4, 0);
  // Going through JSON shows that the lists have become records: a name set on an array, such as
  // `entries`, would be lost in the text.
  expect(JSON.parse(JSON.stringify([2, 3, 4].map((id) => storedValue(id))))).toEqual([
    { entries: { '0_1': '0_1' } },
    { text: '' },
    { 0: 'Gas', other: {} },
  ]);
});

it('chooses for the worker and begins with what chosen options want', () => {
  const rules = { 4: { visible: 'false' }, 5: { set_value: 'Gas' }, 6: { set_value: 'later' } };
  // Option 1 is null, so the dropdown begins with option 2, whose rules hide element 4 and carry
  // wishes for the values of 5 and 6.
  const options = {
    1: null,
    2: { item: 'Gas <b>&amp;</b> water', event: rules },
    3: { item: 'Gas' },
  };
  open([
    element(2, 'formMultiple', { choiceType: 'dropdown', value: options }),
    element(3, 'formMultiple', { choiceType: 'radio', value: options }),
    element(4, 'formText'),
    element(5, 'formMultiple', { choiceType: 'checkbox', value: options }),
    element(6, 'formBarcode', { visible: 0 }),
  ]);
  // The dropdown's text has lost its tags and its entity is decoded. The radio choice stays open,
  // and the checkbox finds the wished "Gas" under option 3, whose item reads so.
  expect([2, 3, 5].map((id) => storedValue(id))).toEqual([
    { 2: 'Gas & water', other: {} },
    { other: {} },
    { 3: 'Gas', other: {} },
  ]);
  expect(openForm.storeData[4]?.[0]?.visible).toBe(false);
  expect(openForm.storeData[6]?.[0]).toMatchObject({ visible: false, value: { text: 'later' } });
  expect(openForm.formProcessList).toEqual({ 2: { 0: true } });
});

it('reads an answer at the same index, else at that of the instance around it, else the first', () => {
  open(
    [
      element(2, 'formMultiple'),
      element(3, 'formText'),
      element(4, 'formCRM'),
      element(5, 'formSlider'),
    ],
    {
      2: { 0: answer(2, { 1: 'A', other: { _1: 'x' }, _1: 'x' }), 3: answer(2, { 1: 'B' }) },
      3: {
        0: answer(3, { text: '' }),
        '3_1': answer(3, { text: 0 }),
        '3_2': answer(3, { text: 'own' }),
      },
      4: { 0: answer(4, { clientID: 8, clientName: 'Harbour', contactName: 'Ann' }) },
    },
  );
  const { getValue } = openForm.objects.formObject;
  // 3_1 has no answer of its own and goes to instance 3. For 5_1 there is no instance 5 either, so
  // it ends at 0, where x counts once though it is stored twice.
  expect(['3_1', '5_1', 0].map((index) => getValue(2, index))).toEqual([
    ['B'],
    ['A', 'x'],
    ['A', 'x'],
  ]);
  // An answer of its own that holds "" or 0 gives an empty list. Index 4 has none, so it takes the
  // text at 0 and returns it even though it is empty.
  expect(['3_2', '3_1', 0, '4'].map((index) => getValue(3, index))).toEqual([
    ['own'],
    [],
    [],
    [''],
  ]);
  expect([getValue(4, 1), getValue(4, 1, true)]).toEqual([[8], ['Harbour - Ann']]);
  expect([getValue(1, 5), getValue(99, 0), getValue(5, 0)]).toEqual([[1], [], [Number.NaN]]);
  // This `getValue` gives the whole value and doesn't fall back: nothing at 9 means false, though
  // 0 is answered.
  expect([openForm.getValue(3, '3_2'), openForm.getValue(3, 9)]).toEqual([{ text: 'own' }, false]);
});

it('writes a late position into the answer that asked for it, or nowhere', async () => {
  // Holds the `resolve` of each request, so that the test decides when a position comes:
  // `fixes[0]` belongs to the form opened first, `fixes[1]` to the one that replaced it.
  const fixes: PositionCallback[] = [];
  vi.spyOn(api.network.geo.getFullCoordinates, 'promise').mockImplementation(
    () => new Promise((found) => fixes.push(found)),
  );
  const position = { coords: { latitude: 1, longitude: 2, altitude: 3 } } as GeolocationPosition;
  const gps = element(2, 'formGPS', { autocapture: 'true' });
  open([gps]);
  open([gps]);
  fixes[0]?.(position);
  // Lets the callbacks of the resolved promise run; without it the unchanged 0 would prove
  // nothing.
  await wait(0);
  expect(storedValue(2)).toMatchObject({ latitude: 0 });
  fixes[1]?.(position);
  await expect.poll(() => storedValue(2)).toEqual({ latitude: 1, longitude: 2, altitude: 3 });
});
