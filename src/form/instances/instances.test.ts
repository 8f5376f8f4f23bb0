/*
 * Exercises the operations of `formObject` on a small form whose definition and answers live in
 * the shared `openForm`. Before each test the store is built anew, the page emptied and the
 * calculation handler replaced by a recorder. Tests then write just the markup that an operation
 * looks for, and check the stored answers, the page or the recorded calls. With an empty page the
 * same calls show what happens to answers that are not drawn.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { api } from '../../api';
import { quillaven } from '../../namespace';
import { freshDevice } from '../../testing/device';
import { takeDefinition } from '../definition/load';
import { openForm } from '../open-form';
import type { FormElement, Section } from '../types';

freshDevice();
Object.assign(quillaven, { api, views: {} });
// Loaded dynamically because static imports are hoisted and would run before the device and the
// namespace are set up. It also fills `openForm.objects`, which the next line reads.
await import('..');
const { formObject } = openForm.objects;

const element = (id: number, objecttype: string, content = {}, more = {}): FormElement => ({
  id,
  name: `e${id}`,
  objecttype,
  content: { visible: 1, ...content },
  ...more,
});

const options = { 1: { item: 'Gas' }, 2: { item: 'Water' }, 3: { item: '-' } };
const choice = (id: number, choiceType: string): FormElement =>
  element(id, 'formMultiple', { choiceType, value: options });

const recalculated: unknown[][] = [];

/** Section 1 holds a table with the column 3; section 4 can be repeated and stands at 0 and 1. */
beforeEach(() => {
  openForm.init(7);
  const table = element(2, 'formRow', {}, { children: [element(3, 'formSlider')] });
  const sections = [
    element(
      1,
      'formSubheader',
      { repeatable: 0 },
      {
        question: [table, choice(7, 'dropdown'), choice(8, 'checkbox'), element(9, 'formSlider')],
      },
    ),
    element(4, 'formSubheader', { repeatable: 1 }, { question: [element(5, 'formSlider')] }),
  ] as Section[];
  // The second argument brings a stored answer: table 2 has one row, keyed '0_1'. The slider in
  // that row gets its own answer below.
  takeDefinition(
    { header: [{ content: {}, subheader: sections }] },
    {
      2: {
        0: {
          id: 2,
          repeatedCount: 0,
          type: 'formRow',
          objectname: 'e2',
          visible: true,
          value: { entries: { '0_1': '0_1' } },
        },
      },
    },
  );
  openForm.prepareStore(element(3, 'formSlider'), '0_1');
  for (const section of sections.slice(1)) {
    openForm.prepareStore(section, 1);
    openForm.prepareStore(element(5, 'formSlider'), 1);
  }
  // Emptied after the setup, so that only calls made by the test itself count.
  recalculated.length = 0;
  // Works because `recalculate` reads `handle` from `openForm.objects` at each call.
  openForm.objects.formCalculate.handle = (...instance) => void recalculated.push(instance);
  document.body.innerHTML = '';
});

const answer = (id: number, index: string | number = 0) => openForm.storeData[id]?.[index];

it('tells what repeats, by id and by name', () => {
  const asked = [3, 'e3', 5, 9, 99].map((id) => [
    formObject.isRepeatInRepeat(id),
    formObject.isRepeatable(id),
  ]);
  // The parent of 3 is table 2, which has no `repeatable`, so Number(undefined) gives NaN. 9 takes
  // the 0 of section 1, and 99 has no parent at all.
  expect(asked).toEqual([
    [true, Number.NaN],
    [true, Number.NaN],
    [false, 1],
    [false, 0],
    [false, false],
  ]);
  expect([formObject.hasRepeatedEntries(2, 0), formObject.hasRepeatedEntries(9, 0)]).toEqual([
    true,
    false,
  ]);
  // '1_4' falls back to the instance '1' around it, 3 has no instance and ends at 0, and null
  // counts as 0. Only an element without answers gives false.
  expect(
    [
      [5, '1_4'],
      [5, 3],
      [9, null],
      [99, 0],
    ].map(([id, index]) => formObject.getRepeatedIndex(id as number, index)),
  ).toEqual(['1', 0, 0, false]);
});

it('hides what stands in something hidden', () => {
  expect([formObject.isVisible(3, '0_1'), formObject.isVisible(5, 1)]).toEqual([true, true]);
  formObject.setVisible(1, 0, '0');
  // 3 is still shown itself, but the way up from '0_1' leads over table 2 at 0 to section 1 at 0,
  // which is hidden.
  expect([
    formObject.isVisible(3, '0_1'),
    formObject.isVisible(9, 0),
    formObject.isVisible(5, 1),
  ]).toEqual([false, false, true]);
  // Without an index the definition changes too, so that instances made later start out hidden.
  formObject.setVisible(4, null, 'false');
  expect([
    answer(4)?.visible,
    answer(4, 1)?.visible,
    openForm.formFlat[4]?.content.visible,
  ]).toEqual([false, false, false]);
  // There is no answer at 7; the error is caught and logged, and the instance counts as hidden.
  expect(formObject.isVisible(5, 7)).toBe(false);
});

it('leaves the word to the page when an answer says nothing', () => {
  const record = answer(9);
  delete record?.visible;
  expect(formObject.isVisible(9, 0)).toBe(true);
  document.body.innerHTML = '<div class="object-hidden"><div id="formObject_9_0"></div></div>';
  expect(formObject.isVisible(9, 0)).toBe(false);
});

it('shows and hides on the page, with the columns of tables, and has sums done again', () => {
  document.body.innerHTML = `
    <ul class="object-container" form-id="2" repeatedcount="0" id="formObject_2_0">
      <li><b tbl-obj-id="3"></b><i class="object-container" form-id="3" repeatedcount="0_1"></i></li></ul>
    <div class="object-container" form-id="9" repeatedcount="0"></div>`;
  const hidden = (): (string | null)[] =>
    [...document.querySelectorAll('.object-hidden')].map(
      (node) => node.getAttribute('form-id') ?? node.getAttribute('tbl-obj-id'),
    );
  formObject.setVisible(3, null, false);
  formObject.setVisible(9, 0, 0);
  // The column yields two hits, its head and the container in its row. 9 is found by its
  // attributes, since it has no id.
  expect(hidden()).toEqual(['3', '3', '9']);
  openForm.loading = true;
  formObject.setVisible(9, 0, 1);
  openForm.loading = false;
  // While loading, only the answer changes: it holds 1, yet the container of 9 stays hidden.
  expect([hidden(), answer(9)?.visible]).toEqual([['3', '3', '9'], 1]);

  formObject.setVisible(1, 0, true);
  // Only the section sets off sums here. Each question is followed by the cells of its rows, hence
  // 3 at '0_1' directly after 2.
  expect(recalculated).toEqual([
    [1, 0],
    [2, 0],
    [3, '0_1'],
    [7, 0],
    [8, 0],
    [9, 0],
  ]);
});

it('counts the assets of a list anew only where hidden ones are left out', () => {
  const assets = element(6, 'formAsset');
  openForm.formFlat[6] = assets;
  formObject.setVisible(6, 0, false);
  expect(recalculated).toEqual([]);
  assets.content.ignoreIfHidden = true;
  formObject.setVisible(6, 0, true);
  expect(recalculated).toEqual([[6, 0]]);
});

it('chooses options by their texts, in the answer or on the page', () => {
  formObject.setValue(7, 0, 'Water');
  formObject.setValue(8, 0, ['Gas', 'Water', 'Oil']);
  // 'Oil' is no option, so it is kept as free text under `_1`, both in `other` and beside it.
  expect([answer(7)?.value, answer(8)?.value]).toEqual([
    { 2: 'Water', other: {} },
    { 1: 'Gas', 2: 'Water', other: { _1: 'Oil' }, _1: 'Oil' },
  ]);
  formObject.setValue(7, 0, '');
  expect(answer(7)?.value).toEqual({ 3: '-', other: {} });

  document.body.innerHTML = `<div id="formObject_7_0"><select id="formMultiple_7_0"><option value="1"><option value="2"></select></div>
    <div id="formObject_8_0"><input type="checkbox" id="formMultiple_8_0_1"></div>`;
  const changed: string[] = [];
  document.body.addEventListener(
    'change',
    ({ target }) => void changed.push((target as Element).id),
  );
  formObject.setValue(7, 0, 'Water');
  formObject.setValue(8, 0, 'Gas');
  // With controls drawn, the choice is made on the page and announced by a change event that
  // bubbles up to the body.
  expect(changed).toEqual(['formMultiple_7_0', 'formMultiple_8_0_1']);
  expect(document.querySelector('select')?.value).toBe('2');
  expect(document.querySelector('input')?.checked).toBe(true);
});

it('answers every instance when none is named', () => {
  formObject.setValue(5, null, 4);
  expect([answer(5)?.value, answer(5, 1)?.value]).toEqual([4, 4]);
  // '1_3' settles on instance 1. No control is drawn, hence null, while false means an unknown
  // element.
  expect([formObject.setValue(99, 0, 4), formObject.setValue(5, '1_3', 6)]).toEqual([false, null]);
  expect(answer(5, 1)?.value).toBe(6);
});

it('shows one message below a field and takes it away again', () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'requestAnimationFrame'] });
  document.body.innerHTML = '<ul><li><div id="formObject_9_0"></div></li></ul>';
  formObject.appendError(9, 0, 'first');
  formObject.appendError(9, 0, '<b>second</b>');
  expect(document.querySelector('li')?.textContent?.trim()).toBe('<b>second</b>');
  // The message waits 6000 ms, then loses 0.01 of its opacity per frame: about 95 frames of 16 ms,
  // so it is gone near 7500 ms.
  vi.advanceTimersByTime(9000);
  expect(document.querySelector('li')?.textContent?.trim()).toBe('');
  vi.useRealTimers();
});

it('finds the container that stands nearest to an index', () => {
  document.body.innerHTML = '<i id="formObject_5_0"></i><i id="formObject_5_2"></i>';
  // '2_1' finds the container at 2 around it; '3_1' and 4 find nothing nearer and end at 0.
  const ids = ['2_1', '3_1', 2, 4].map((index) => formObject.getObjectDOM(5, index)?.id);
  expect(ids).toEqual(['formObject_5_2', 'formObject_5_0', 'formObject_5_2', 'formObject_5_0']);
  expect(formObject.getObjectDOM(9, 0)).toBeNull();
});
