/*
 * Opens a form that has been handed in, looks around in it, saves it and hands it in again, and
 * checks that the recorded answers come out unchanged to the letter. The questions form one
 * section with all the field types, and the answers to them come anew from a function at each
 * call, in awkward shapes. The scripted server reply adds rules and a status that would like to
 * change them. A save is read back as raw text and compared as JSON. The last test opens the same
 * answers as a form saved on the device, where its row decides whether fields may still fill
 * themselves in.
 */
import { afterAll, afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { close } from '../../api/db/connection';
import { dataFiles } from '../../api/file-tree/data-files';
import { geo } from '../../api/network/geo';
import { wait } from '../../core/wait';
import { fieldTypes } from '../../form/fields/list';
import { openForm } from '../../form/open-form';
import { saveAnswers } from '../../form/saving/save';
import type { AnswerData, FormElement, Section } from '../../form/types';
import { myNS } from '../../namespace';
import { pages } from '../../page-kit';
import { dialogs } from '../../platform/dialogs';
import { filePath } from '../../platform/files/path';
import type { TestCompany } from '../../testing/company';
import { answersTo, element, entries, section, settled, text } from '../../testing/open-form';
import { deviceWithForms, newCompany, saveForm } from '../../testing/saved-forms';
import { formPage } from './formPage';
import { formloader } from './loader';

const FORM = 523;
const SUBMITTED = 40022;

vi.spyOn(dialogs, 'alert').mockResolvedValue();
Object.assign(window, { formPage });
/** Whoever looks at the form is somewhere else. */
const findPosition = vi
  .spyOn(geo.getFullCoordinates, 'promise')
  .mockResolvedValue({ coords: { latitude: 1, longitude: 2, altitude: 3 } } as never);

/**
 * Counted in the last test alone, next to findPosition: a form in progress calls both once, a
 * finished one neither.
 */
const findPlace = vi.spyOn(geo.getCoords, 'promise').mockResolvedValue(undefined);

let company: TestCompany;
beforeAll(() => deviceWithForms({ [FORM]: { title: 'Check', version: 1, downloaded: 1 } }));
beforeEach(async () => {
  company = await newCompany();
  Object.assign(myNS.session, { userVars: { name: 'Whoever looks' } });
  pages.open('formnl', '<div class="page"></div>');
});
afterEach(() => {
  openForm.clear();
  // This forgets the counted calls and keeps the mocked results, which are set just once, at the
  // top.
  vi.clearAllMocks();
});
afterAll(close);

const options = {
  1: { item: 'Yes', event: {} },
  2: { item: 'No', event: {} },
};
const choice = (choiceType: string): FormElement =>
  element('formMultiple', { question: choiceType, choiceType, value: options });

/**
 * Many of these questions have a setting by which the form would fill in or rewrite the answer
 * itself: a copy, upper case, a default, a user variable. The recorded answers differ from what
 * that would give. The copy, for example, says 'corrected by hand' while its source says 'as it is
 * now', so that a second copying would show.
 */
const source = text('Source');
const copy = text('Copy', { copyFrom: source.id });
const notes = text('Notes', { multiline: true, casing: 'upper', lookupTable: 'units' });
const today = text('Today', { choiceType: 'date', autoDefault: 'true' });
const time = text('Time', { choiceType: 'time' });
const name = text('Name', { userVariable: 'user_name' });
const height = text('Height', { choiceType: 'number', stringFormat: 'value + "0"' });
const gps = element('formGPS', { autocapture: 'true' });
const list = choice('dropdown');
const boxes = choice('checkbox');
const radio = choice('radio');
const code = element('formBarcode');
const slider = element('formSlider', { slideMin: 5, slideMax: 10, slideStep: 1 });
/**
 * With a height of 7,5 this would come to 15, but the recorded result is 1. A fresh calculation
 * would therefore show in the comparison.
 */
const sum = element('formCalculate', { calculation: `[${height.name}] * 2`, decimalSpaces: 2 });
/**
 * Two questions of one type, since a signature may be recorded as strokes (`json`) or as a picture
 * (`base64`).
 */
const signature = element('formSignature', { required: 1 });
const stamp = element('formSignature', { required: 1 });
const photos = element('formPhoto');
const files = element('formAttachment');
const sketch = element('formCanvas');
const clip = element('formRecord');
const payment = element('formPayment', { amountFrom: sum.id, paymentType: 'stripe' });
const client = element('formCRM');
const place = element('formCRMLocation');
const asset = element('formAssetItem');
const column = choice('dropdown');
const newColumn = element('formMultiple', { choiceType: 'dropdown', value: options });
const rows = element('formRow', {}, { children: [column, newColumn] });
const emptyRows = element('formRow', {}, { children: [text('Nothing')] });
const page = text('Page');
const block = element('formRepeatable', {}, { children: [page] });
const assetName = text('Asset');
const assets = element('formAsset', {}, { children: [assetName, text('New')] });
const hidden = text('Hidden', { ignoreIfHidden: 1 });
const label = element('formLabel', { value: 'Read this' });
/**
 * It has no recorded answer of its own, like `newColumn` above and the types in `further`. Saving
 * must not write one in, or the texts would differ.
 */
const added = choice('dropdown');
const questions = [
  source,
  copy,
  notes,
  today,
  time,
  name,
  height,
  gps,
  list,
  boxes,
  radio,
  code,
  slider,
  sum,
  signature,
  stamp,
  photos,
  files,
  sketch,
  clip,
  payment,
  client,
  place,
  asset,
  rows,
  emptyRows,
  block,
  assets,
  hidden,
  label,
  added,
];
/** Whatever other types there are, in a form that has got them since. */
const further = fieldTypes
  .filter(({ type }) => questions.every(({ objecttype }) => objecttype !== type))
  .map(({ type }) => element(type, { question: type }));
/**
 * The types that the list above lacks come in through `further`, so a type that is added to
 * `fieldTypes` later is tested without a change here.
 */
const whole: Section = section([...questions, ...further]);

/** As older devices and other servers write them: with gaps, lists for records, texts for flags. */
const recorded = (): AnswerData => {
  // Built anew at each call. If the form changes the object that it was given, what it is compared
  // with stays as it was.
  const answers: AnswerData = Object.assign(
    {},
    answersTo(whole, { 0: {} }),
    answersTo(source, { 0: { text: 'as it is now' } }),
    answersTo(copy, { 0: { text: 'corrected by hand' } }),
    answersTo(notes, { 0: { text: 'one\r\ntwo ' } }),
    answersTo(today, { 0: { text: '' } }),
    answersTo(time, { 0: { text: '14:20' } }),
    answersTo(name, { 0: [] }),
    answersTo(height, { 0: { text: '7,5' } }),
    answersTo(gps, { 0: { longitude: 151.2, latitude: -33.8 } }),
    answersTo(list, { 0: { 2: 'No', other: [] } }),
    answersTo(boxes, { 0: { _1: 'Maybe' } }),
    answersTo(radio, { 0: [] }),
    answersTo(code, { 0: { text: 'A1' } }),
    answersTo(slider, { 0: '7' }),
    answersTo(sum, { 0: { text: '1' } }),
    answersTo(signature, { 0: { json: [{ mx: 1, my: 1, lx: 2, ly: 2 }] } }),
    answersTo(stamp, { 0: { base64: 'data:image/png;base64,AA' } }),
    answersTo(photos, { 0: { img: [{ file: 'a.jpg', notes: '', tags: [], date: '' }] } }),
    answersTo(files, { 0: [] }),
    answersTo(sketch, { 0: { data: { layers: [{ key: '0', name: 'Layer' }] } } }),
    answersTo(clip, { 0: { file: 'a.m4a' } }),
    answersTo(payment, { 0: { transactionID: '', amount: '5.00', subTotal: '5.00' } }),
    answersTo(client, { 0: { clientID: '7', clientName: 'Ann' } }),
    answersTo(place, { 0: { primaryAddress: '1 High St', id: '8' } }),
    answersTo(asset, { 0: { id: 9, name: 'Boiler' } }),
    answersTo(rows, { 0: entries('0_1') }),
    answersTo(column, { '0_1': { 2: 'No' } }),
    answersTo(emptyRows, { 0: { entries: [] } }),
    answersTo(block, { 0: entries('0_1', '0_2') }),
    answersTo(page, { '0_1': { text: 'first' }, '0_2': null }),
    answersTo(assets, { 0: { entries: { '0_1': '7' } } }),
    answersTo(assetName, { '0_1': { text: 'Boiler' } }),
    answersTo(hidden, { 0: { text: '9' } }),
    answersTo(label, { 0: {} }),
    { 4711: { 0: { id: 4711, value: 'of a question that has gone' } } },
  );
  // The text 'false' is truthy in JavaScript: taken for a plain flag, it would show a question
  // that was recorded as hidden.
  Object.assign(answers[hidden.id]?.[0] ?? {}, { visible: 'false' });
  // A list instead of an object with the key 0. Both are read with `[0]`, but JSON writes `[…]`
  // for one and `{"0":…}` for the other, so the kind of container has to survive as well.
  answers[source.id] = [answers[source.id]?.[0]] as never;
  return answers;
};

/** What the company wants of a form with this status, and whenever somebody answers. */
const events = {
  _: { status: { 1: { set_value: { [source.name]: 'Approved' }, visible: [hidden.name] } } },
  [source.name]: [{ method: 'set_value', target: { [notes.name]: 'by rule' } }],
};

/**
 * Serves twice: as part of the server's reply, and as the definition file on the device in the
 * last test.
 */
const formData = { header: [{ content: { value: 'Check' }, subheader: [whole] }] };

/**
 * Status 1 in the reply is the one for which `events` has a rule: it would set the source to
 * 'Approved' and show the hidden question. The waits give rules and fields the time to act, so
 * that the tests see what they have done.
 */
async function openSubmitted(): Promise<void> {
  const data = { id: SUBMITTED, formID: FORM, jobID: 0, title: 'Check', longitude: '151' };
  const options = { status: 1, statusText: 'Approved' };
  await company.reply('form', 'load', {
    body: { data, formData, storeData: recorded(), events, options },
  });
  await formloader.openSubmittedForm(SUBMITTED);
  // Rules look at the form once it has settled.
  await wait(1200);
  await settled();
}

/**
 * Gives the text and not the parsed answers, so that the order of keys and the kind of containers
 * are compared too.
 */
const saved = async (storeID: string): Promise<string> => {
  await saveAnswers();
  return (await dataFiles.read(filePath(storeID, 'data.json'))).text();
};

/** Opens and closes whatever can be, and goes through all fields with the Tab key. */
async function lookAround(): Promise<void> {
  for (const head of document.querySelectorAll<HTMLElement>('.has-open-button')) {
    // Three clicks take each head through both of its states and leave it in the other one than
    // before.
    head.click();
    head.click();
    head.click();
  }
  // The second entry of the block has null for its answer, which must not become an empty one.
  document.querySelector<HTMLElement>('.formRepeatable-next')?.click();
  await settled();
  for (const field of document.querySelectorAll<HTMLElement>('.page input, .page textarea')) {
    field.focus();
    for (const type of ['touchstart', 'keyup']) {
      field.dispatchEvent(new KeyboardEvent(type, { key: 'Tab', bubbles: true }));
    }
  }
  await settled();
}

test('what has been handed in stays as it was recorded, whoever looks at it', async () => {
  await openSubmitted();
  // As each minute does; a save would go to the server.
  const save = vi.spyOn(openForm, 'save');
  openForm.saveForm();
  await lookAround();
  // A save that is merely put off gets its chance to run before the test says that there was none.
  await wait(2500);
  expect(save).not.toHaveBeenCalled();
  expect(await saved(openForm.storeID as string)).toBe(JSON.stringify(recorded()));
  expect(findPosition).not.toHaveBeenCalled();

  expect(await openForm.submit()).toBe(true);
  document.querySelector<HTMLElement>('.form-submit-confirm')?.click();
  // `edit` is read below without a wait of its own, so it has to have arrived by the time
  // `process` has.
  await vi.waitFor(async () => expect(await company.requests('form', 'process')).toHaveLength(1));
  const [edit] = await company.requests('form', 'edit');
  expect(edit?.fields.payload).toBe(JSON.stringify(recorded()));
});

test('of what has been handed in only that changes which somebody answers anew', async () => {
  await openSubmitted();
  // The parts after the question's ID are the repeat, 0, and the key of the option, 1, which is
  // 'Yes'. Nothing was chosen in the recorded answer.
  document.querySelector<HTMLElement>(`#formMultiple_${radio.id}_0_1`)?.click();
  await settled();
  const before = recorded();
  const after = JSON.parse(await saved(openForm.storeID as string)) as AnswerData;
  expect(after[radio.id]?.[0]?.value).toEqual({ 1: 'Yes', other: {} });
  // The status shows it, and so the office sees it as well.
  expect(after[hidden.id]?.[0]?.visible).toBe(true);
  for (const { id } of [radio, hidden]) {
    delete before[id];
    delete after[id];
  }
  // Goes by the keys of `before`, so an answer that the save has added would not be noticed here.
  // The test above compares the whole text and would fail on it.
  const others = Object.fromEntries(Object.keys(before).map((id) => [id, after[id]]));
  expect(JSON.stringify(others)).toBe(JSON.stringify(before));
});

// The columns of the row decide. Without a status the copy follows its source again and the
// position is looked up once. With `status` or `toSubmit` set to 1, the answers count as finished
// and both are left alone.
test.each([
  ['is still being filled in', {}, 'as it is now', 1],
  ['has been completed within its job', { status: 1 }, 'corrected by hand', 0],
  ['waits for a signal to be handed in', { toSubmit: 1 }, 'corrected by hand', 0],
])('a form that %s', async (_case, columns, copied, captured) => {
  await dataFiles.write(filePath('forms', `${FORM}.json`), JSON.stringify(formData));
  const { id } = await saveForm(FORM, { 'data.json': JSON.stringify(recorded()) }, columns);
  await formloader.show(id);
  expect(openForm.getValue(copy.id, 0)).toEqual({ text: copied });
  expect([findPosition, findPlace].map(({ mock }) => mock.calls.length)).toEqual([
    captured,
    captured,
  ]);
});
