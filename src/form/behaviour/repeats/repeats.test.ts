/*
 * Drives repeating tables, blocks and sections in a browser, by clicks and typing as well as by
 * calls to formObject, and compares the page with what openForm has stored. Entries have keys such
 * as 0_2, made of the index of the instance around them and a number of their own, and the fields
 * in an entry store their answers under that key. Sums and drawing may lag behind a click, so
 * results are polled; where nothing may change, settled is awaited before looking.
 */
import { beforeEach, describe, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { dialogs } from '../../../platform/dialogs';
import { freshDevice } from '../../../testing/device';
import {
  answersTo,
  element,
  entries,
  section,
  settled,
  showForm,
  text,
} from '../../../testing/open-form';
import { openForm } from '../../open-form';
import type { FormElement } from '../../types';

freshDevice();

const table = (objecttype: string, children: FormElement[], content = {}): FormElement =>
  element(objecttype, { value: objecttype, ...content }, { children });
const sum = (calculation: string): FormElement =>
  element('formCalculate', { calculation, decimalSpaces: 0 });
/**
 * Only option 1 carries rules, so choosing B has no effect on other elements. The keys of event
 * are the ids of the elements to change.
 */
const choice = (event: object): FormElement =>
  element('formMultiple', {
    choiceType: 'dropdown',
    allowOther: '0',
    value: { 1: { item: 'A', event }, 2: { item: 'B' } },
  });

const keysOf = ({ id }: FormElement, index: string | number = 0): string[] =>
  Object.keys((openForm.getValue(id, index) as { entries: object }).entries);
/**
 * The indexes under which an element has an answer in the store, whether or not a table or block
 * still lists them. Comparing them with keysOf shows answers left behind by a removed entry.
 */
const answered = ({ id }: FormElement): string[] => Object.keys(openForm.storeData[id] ?? {});
const textAt = ({ id }: FormElement, index: string | number = 0): unknown =>
  (openForm.getValue(id, index) as { text: unknown }).text;
const at = ({ id }: FormElement, index: string | number = 0) =>
  page.elementLocator(document.getElementById(`formObject_${id}_${index}`) as HTMLElement);

/**
 * What the replaced confirmation dialog answers: 1 lets a deletion go ahead, 2 leaves everything
 * as it was. It is read when the dialog is called, so a test can change it between two clicks.
 */
let answer = 1;
beforeEach(() => {
  answer = 1;
  vi.spyOn(dialogs, 'confirm').mockImplementation(async () => answer);
});

/**
 * The input of a new entry may not be drawn yet when this is called, so it is waited for and then
 * looked up again.
 */
const type = async ({ id }: FormElement, index: string, typed: string): Promise<void> => {
  const input = () => document.getElementById(`formText_${id}_${index}`);
  await expect.poll(input).not.toBeNull();
  await userEvent.type(input() as Element, typed);
};

describe('a table', () => {
  const price = text('Price', { choiceType: 'number' });
  const double = sum(`[${price.name}] * 2`);
  const hidden = text('Hidden');
  const kind = choice({ [hidden.id]: { visible: 0 } });
  // The hidden field comes before the choice that hides it, so its visibility can only be worked
  // out once all cells of the row have an answer.
  const rows = table('formRow', [price, double, hidden, kind]);
  const total = sum(`[${double.name}]`);
  const count = sum(`[${rows.name}]`);

  test('grows and shrinks with its sums, and gives the last number again', async () => {
    await showForm([section([rows, total, count])]);
    const add = page.getByText('Add Row');
    for (const [key, typed] of Object.entries({ '0_1': '10', '0_2': '20', '0_3': '30' })) {
      await add.click();
      await type(price, key, typed);
    }
    // The total adds up a sum that is itself in the rows: (10 + 20 + 30) * 2 = 120. The count goes
    // by the entries of the table, here 3.
    const sums = () => [textAt(total), textAt(count)];
    await expect.poll(sums).toEqual([120, 3]);
    // The test picks no option in the row, yet the rule has already been applied to the new field.
    expect(openForm.storeData[hidden.id]?.['0_1']?.visible).toBeFalsy();

    const remove = (place: number) => page.getByLabelText('Delete').nth(place).click();
    answer = 2;
    await remove(2);
    await settled();
    expect(keysOf(rows)).toHaveLength(3);
    answer = 1;
    await remove(2);
    await expect.poll(sums).toEqual([60, 2]);
    // The last key is 0_2 again, so the new row gets 0_3 a second time. It must start without the
    // 30 typed before, which the total of 20 further down confirms.
    await add.click();
    await expect.poll(() => keysOf(rows)).toEqual(['0_1', '0_2', '0_3']);
    // This takes away 0_2 and leaves 0_1 with 10 and the empty 0_3, hence 10 * 2 = 20. The gap
    // isn't filled: the next key follows the last one and is 0_4.
    await remove(1);
    await expect.poll(sums).toEqual([20, 2]);
    await add.click();
    await expect.poll(() => keysOf(rows)).toEqual(['0_1', '0_3', '0_4']);
    await settled();
    expect([answered(price), answered(double)]).toEqual([keysOf(rows), keysOf(rows)]);
  });

  test('gets rows from elsewhere, and nothing comes back after it has been cleared', async () => {
    await showForm([section([rows, count])]);
    const { addRepeatableEntry, clearRepeatable } = openForm.objects.formObject;
    // The keys are returned at once, before anything is awaited, so a caller can store answers
    // under them straight away.
    expect([1, 2].map(() => addRepeatableEntry(rows.id, 0))).toEqual(['0_1', '0_2']);
    openForm.setValue(price.id, '0_2', 5);
    await type(price, '0_1', '7'); // and stays there
    // Clearing follows the typing without a pause. Anything still waiting to be done for the two
    // rows then runs during settled, and must not store answers for them again.
    clearRepeatable(rows.id, 0);
    await settled();
    expect(textAt(count)).toBe(0);
    expect([keysOf(rows), answered(price), answered(double)]).toEqual([[], [], []]);
    expect(addRepeatableEntry(rows.id, 0)).toBe('0_1');
    // A sum has no entries, so there is nothing to add and no key to give.
    expect(addRepeatableEntry(count.id, 0)).toBeUndefined();
  });
});

test('what one row hides or shows leaves all cells below their heads', async () => {
  const [comment, serial, last] = [text('Comment', { visible: 0 }), text('Serial'), text('Last')];
  const result = choice({ [comment.id]: { visible: 1 }, [serial.id]: { visible: 0 } });
  // Radio buttons put the A of each row on the page as text that can be clicked.
  result.content.choiceType = 'radio';
  const rows = table('formRow', [result, comment, serial, last], { baseWidth: '900px' });
  // Draws the form anew from the answers stored at that moment, so that a table that begins with
  // such rows can be compared with one that changed while open.
  const show = () =>
    showForm(
      [section([rows])],
      answersTo(rows, { 0: entries('0_1', '0_2') }),
      ...[result, comment, serial, last].map(({ id }) => ({
        [id]: openForm.storeData?.[id] ?? {},
      })),
    );
  await showForm([section([rows])]);
  for (const _row of [1, 2]) openForm.objects.formObject.addRepeatableEntry(rows.id, 0);
  // Cells that aren't visible are left out and positions are rounded, so a cell belongs to a head
  // exactly when both numbers are equal.
  const lefts = (selector: string): number[] =>
    [...document.querySelectorAll(selector)]
      .filter((cell) => cell.checkVisibility())
      .map((cell) => Math.round(cell.getBoundingClientRect().left));
  const state = () => [lefts('th').length, lefts('tbody tr:first-child td').length];
  expect(state()).toEqual([4, 4]);
  await page.getByText('A', { exact: true }).first().click();
  // Choosing A shows Comment in the first row and hides Serial there. The heads need both columns
  // now, while the row still has four visible cells.
  await expect.poll(state).toEqual([5, 4]);

  // The first round looks at the table as the click left it, the second at one drawn from the
  // stored answers.
  for (const draw of [async () => {}, show]) {
    await draw();
    const head = document.querySelector<HTMLElement>('.formRow-accordion');
    if (!document.querySelector('table')?.checkVisibility()) head?.click();
    const heads = lefts('th');
    // Place 2 is Serial, which the first row lacks; place 1 is Comment, which the last row lacks.
    // The other cells must not move up into the gap.
    expect(lefts('tbody tr:first-child td')).toEqual(heads.filter((_left, place) => place !== 2));
    expect(lefts('tbody tr:last-child td')).toEqual(heads.filter((_left, place) => place !== 1));
  }
  // With the row that needed it goes the column.
  await page.getByLabelText('Delete').first().click();
  await expect.poll(state).toEqual([4, 4]);
});

describe('a block', () => {
  const note = text('Note');
  const block = table('formRepeatable', [note]);
  const shown = () => [
    document.getElementById(`formRepeatable_${block.id}_0_counter`)?.textContent,
    document.querySelector<HTMLInputElement>('.formRepeatable-content .formText-input')?.value,
  ];
  const press = (name: string) =>
    at(block).getByRole('button', { name, exact: true }).first().click();

  test('shows one page after the other, and makes one after the last', async () => {
    await showForm([section([block])]);
    expect(shown()).toEqual(['0/0', undefined]);
    await press('OPEN');
    for (const [key, typed] of Object.entries({ '0_1': 'a', '0_2': 'b', '0_3': 'c' })) {
      await type(note, key, typed);
      // After the last key Next isn't pressed, since it would make a fourth page.
      if (key !== '0_3') await press('Next');
    }
    await expect.poll(shown).toEqual(['3/3', 'c']);
    await press('Back');
    await expect.poll(shown).toEqual(['2/3', 'b']);
    // The page before the deleted one is shown next. When the first page goes there is none before
    // it, so the one after takes its place, here c.
    await press('Delete');
    await expect.poll(shown).toEqual(['1/2', 'a']);
    await press('Delete');
    await expect.poll(shown).toEqual(['1/1', 'c']);
    await press('Delete');
    await expect.poll(shown).toEqual(['0/0', undefined]);
    expect(at(block).getByText('Next').first().query()).not.toBeVisible();
    expect(answered(note)).toEqual([]);
  });

  test('opens at its first page, and makes no new one when it must not', async () => {
    const values = { '0_1': { text: 'a' }, '0_2': { text: 'b' } };
    // The copy keeps the id of the block, so answers stored for the block belong to it too.
    const closed = { ...block, content: { ...block.content, disableNewRow: 'true' } };
    await showForm(
      [section([closed])],
      answersTo(block, { 0: entries('0_1', '0_2') }),
      answersTo(note, values),
    );
    expect(shown()).toEqual(['1/2', 'a']);
    await press('Next');
    await expect.poll(shown).toEqual(['2/2', 'b']);
    await press('Next');
    await settled();
    expect(shown()).toEqual(['2/2', 'b']);
    const { clearRepeatable, addRepeatableEntry } = openForm.objects.formObject;
    clearRepeatable(block.id, 0);
    expect([shown(), addRepeatableEntry(block.id, 0)]).toEqual([['0/0', undefined], undefined]);
  });
});

describe('a section', () => {
  const [unit, part, price] = [text('Unit'), text('Part'), text('Price')];
  const parts = table('formRow', [part, price]);
  const units = section([unit, parts], { repeatable: 1, repeatButtonName: 'Add a unit' });
  const count = sum(`[${units.name}]`);
  // The prices lie two levels deep, in the rows of a table within each unit, and all of them
  // count.
  const total = sum(`[${price.name}]`);
  const template = Object.assign(
    {},
    answersTo(units, { 0: {} }),
    answersTo(unit, { 0: { text: 'Boiler' } }),
    answersTo(parts, { 0: entries('0_1', '0_3') }),
    answersTo(part, { '0_1': { text: 'Anode' }, '0_3': { text: 'Valve' } }),
    answersTo(price, { '0_1': { text: '20' }, '0_3': { text: '5' } }),
  );
  const numbers = () =>
    [...document.querySelectorAll('.itemNumber')].map((number) => Number(number.textContent));

  test('is repeated with the answers that the form began with', async () => {
    await showForm([units, section([count, total])]);
    // Set only after the form is shown, so the first unit stays empty and adds nothing to the
    // total.
    openForm.extraData = { templateData: template };
    const add = page.getByText('Add a unit');
    for (const times of [1, 2, 3]) {
      await add.click();
      await expect.poll(() => answered(units)).toHaveLength(times + 1);
    }
    // Entry 0_3 of the template becomes 2_3 in instance 2: the first part changes, and the gap in
    // the numbers stays.
    expect([textAt(unit, 2), keysOf(parts, 2), textAt(part, '2_3')]).toEqual([
      'Boiler',
      ['2_1', '2_3'],
      'Valve',
    ]);
    expect(numbers()).toEqual([2, 3, 4]);
    const sums = () => [textAt(count), textAt(total)];
    // Four units with the first one empty give 3 * (20 + 5) = 75.
    await expect.poll(sums).toEqual([4, 75]);

    // The second button belongs to instance 2. The numbers on the page close up to 2 and 3, while
    // the stored indexes stay 1 and 3 and the next unit gets 4.
    await page.getByText('DELETE').nth(1).click();
    await expect.poll(numbers).toEqual([2, 3]);
    await expect.poll(sums).toEqual([3, 50]);
    expect([answered(unit), answered(part)]).toEqual([
      ['0', '1', '3'],
      ['1_1', '1_3', '3_1', '3_3'],
    ]);
    await add.click();
    await expect.poll(() => answered(units)).toEqual(['0', '1', '3', '4']);
    expect(numbers()).toEqual([2, 3, 4]);

    // With two first instances in the template it is unclear which to copy, so the new unit begins
    // empty.
    openForm.extraData = { templateData: { ...template, [units.id]: { 0: {}, 1: {} } } as never };
    await add.click();
    await expect.poll(() => textAt(unit, 5)).toBe('');
    // The form object is shared by the tests, so the template must not stay behind.
    delete openForm.extraData;
  });
});
