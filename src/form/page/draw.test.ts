/*
 * Draws small forms through `showForm` and reads the result from the page: sections, repeated
 * instances, tables, repeatable blocks and elements that can't be drawn. Answers go in beside the
 * form, because the number of instances and rows follows from their keys. Settings are given as
 * text, booleans or not at all, since the drawing has to accept each of these.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { freshDevice } from '../../testing/device';
import { answersTo, element, entries, section, showForm, text } from '../../testing/open-form';
import { openForm } from '../open-form';
import type { FormElement } from '../types';

freshDevice();

/**
 * Hidden nodes are included, so a test that cares about sight has to say so in its selector or use
 * `isSeen`.
 */
const texts = (page: ParentNode, selector: string): string[] =>
  [...page.querySelectorAll(selector)].map(({ textContent }) => textContent?.trim() ?? '');

/**
 * A node that isn't there counts as not seen.
 */
const isSeen = (page: ParentNode, selector: string): boolean =>
  page.querySelector(selector)?.checkVisibility() ?? false;

beforeEach(() => {
  // `formObject` calls `alert` for a type it doesn't know, and the last test reads that call.
  vi.spyOn(window, 'alert').mockReturnValue();
});

it('opens the first section and those without a title; each element says who it is', async () => {
  const [first, second, third] = [text('One'), text('Two'), text('Three')];
  // The name is written into an attribute and read back by `getElement`, so quotes, an ampersand
  // or angle brackets that weren't encoded would cut it short or change it.
  first.name = `"Valves" & <taps> 'n' pipes`;
  const page = await showForm([
    section([first], { value: 'A' }),
    section([second], { value: 'B' }),
    section([third], { value: '' }),
  ]);
  expect(texts(page, 'h2, .qv-accordion-item:not([hidden])')).toEqual(['Check', 'A', 'B']);
  const box = ({ id }: FormElement): string => `#formObject_${id}_0`;
  // Section B has a title and starts closed. The third has none and starts open, with its
  // accordion item hidden.
  expect([first, second, third].map((one) => isSeen(page, box(one)))).toEqual([true, false, true]);
  // The descriptor is read from attributes, so the id and index come back as text, and a choice
  // type that isn't set is an empty string.
  expect(openForm.getElement(page.querySelector(`${box(first)} input`) as Element)).toEqual({
    id: String(first.id),
    repeatedCount: '0',
    name: first.name,
    type: 'formText',
    choiceType: '',
  });
});

it('numbers the instances of a section in their order, whatever their indexes', async () => {
  const question = text('Breaker');
  const circuit = section([question], { repeatable: 1, repeatButtonName: 'One more' });
  // Index 2 is missing, as after a deletion. The titles still count 1, 2, 3, while the inputs keep
  // 0, 1 and 3 in their ids, which tie them to their answers.
  const page = await showForm([circuit], answersTo(circuit, { 0: {}, 1: {}, 3: {} }));
  expect(texts(page, '.subHeader-repeated-title')).toEqual(['Item 1', 'Item 2', 'Item 3']);
  expect(texts(page, '.formSubheader-repeat')).toEqual(['One more']);
  // Three instances have two delete buttons between them, so one can't be deleted.
  expect(page.querySelectorAll('.formSubheader-repeat-del')).toHaveLength(2);
  const inputs = [...page.querySelectorAll('input')].map(({ id }) => id);
  expect(inputs).toEqual([0, 1, 3].map((index) => `formText_${question.id}_${index}`));
});

it('draws a table with a row for each entry', async () => {
  // Both '0' and 'false' have to count as invisible; the column is still drawn, with a class that
  // hides it.
  const hidden = text('Price', { visible: '0' });
  const children = [text('Part'), hidden, text('Size', { visible: 'false' }), text('Colour')];
  const table = element('formRow', { value: 'Parts', baseWidth: '640px' }, { children });
  const page = await showForm([section([table])], answersTo(table, { 0: entries('0_1', '0_4') }));
  const heads = [...page.querySelectorAll<HTMLElement>('th[col-count]')];
  expect(heads.map(({ textContent }) => textContent)).toEqual(['Part', 'Price', 'Size', 'Colour']);
  // Hidden columns count in the division: four columns make 100 / 4 = 25% each.
  expect(new Set(heads.map(({ style }) => style.width))).toEqual(new Set(['25%']));
  expect(heads.map(({ classList }) => classList.contains('object-hidden'))).toEqual([
    false,
    true,
    true,
    false,
  ]);
  const rows = [...page.querySelectorAll('.formRow-tbody tr')];
  // Each row carries the key of its entry, not its position, so the gap between 0_1 and 0_4 stays.
  expect(rows.map((row) => row.getAttribute('rc'))).toEqual(['0_1', '0_4']);
  expect(page.querySelectorAll('.formRow-delete')).toHaveLength(2);
  // It folds up when it holds something.
  expect(isSeen(page, 'table')).toBe(false);
  expect(texts(page, '.open-button')).toEqual(['Open']);
});

// One entry is drawn each time, so a delete count of 1 means that deleting is allowed. Without
// settings both buttons are there; 'true' and true take one away, 'false' and '0' leave it.
it.each([
  [{}, 1, 1],
  [{ disableDelete: 'true', disableNewRow: 'false' }, 0, 1],
  [{ disableDelete: '0', disableNewRow: true }, 0, 0],
])('%j: delete buttons %i, add buttons %i', async (settings, deletes, adds) => {
  const table = element('formRow', { value: 'Parts', ...settings }, { children: [text('Part')] });
  const page = await showForm([section([table])], answersTo(table, { 0: entries('0_1') }));
  expect(page.querySelectorAll('.formRow-delete')).toHaveLength(deletes);
  expect(page.querySelectorAll('.formRow-repeat')).toHaveLength(adds);
});

it('takes the widths of columns from the company', async () => {
  const children = ['Part', 'Size', 'Colour', 'Price'].map((question) => text(question));
  // With `autoCol` off the widths come from `cols`, by position. The last two columns have none
  // there and fall back to an even share, 100 / 4 = 25%.
  const settings = { value: 'Parts', autoCol: '0', cols: { 0: '200px', 1: '10%' } };
  const page = await showForm([section([element('formRow', settings, { children })])]);
  const heads = [...page.querySelectorAll<HTMLElement>('th[col-count]')];
  expect(heads.map(({ style }) => style.width)).toEqual(['200px', '10%', '25%', '25%']);
});

it('counts the entries of a repeatable block', async () => {
  const children = [text('Day')];
  const empty = element('formRepeatable', { value: 'Visits' }, { children });
  const full = element('formRepeatable', { value: 'Returns' }, { children });
  const page = await showForm(
    [section([empty, full])],
    answersTo(full, { 0: entries('0_1', '0_2', '0_3') }),
  );
  // The first number is the entry on show and the second the total, so a block without entries
  // says 0/0.
  expect(texts(page, '.formRepeatable-counter')).toEqual(['0/0', '1/3']);
});

it('leaves out what it can not draw', async () => {
  // The label lacks its content. Its list item stays, empty, and the question after it is drawn as
  // usual.
  const broken = { ...element('formLabel'), content: undefined } as unknown as FormElement;
  const page = await showForm([section([broken, text('Next')], { repeatable: '0' })]);
  expect(texts(page, '.form-questions > li')).toEqual(['', 'Next']);
  expect(page.querySelector('.formSubheader-repeat')).toBeNull();
});

it('draws nothing for what shapes the printed report, and says which element it can not draw', async () => {
  const page = await showForm([section([element('formPageSplit'), element('formNew')])]);
  // The page split leaves an empty item. The unknown type is named in an alert and leaves a
  // placeholder text.
  expect(texts(page, '.form-questions > li')).toEqual(['', 'form object']);
  expect(window.alert).toHaveBeenCalledWith('Element not implemented - formNew');
});
