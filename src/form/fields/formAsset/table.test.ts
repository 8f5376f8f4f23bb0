/*
 * Sets the strings for the table's head and body into a detached table element and reads rows,
 * ticks and cells back from the DOM. A form is shown first, since the drawing functions take the
 * rows and their print marks from the open form's answers. Changing a stored mark and drawing
 * again therefore shows its effect.
 */
import { expect, it } from 'vitest';
import { freshDevice } from '../../../testing/device';
import { answersTo, element, entries, section, showForm, text } from '../../../testing/open-form';
import { openForm } from '../../open-form';
import { formAssetTableBody, formAssetTableHeaders } from './table';

freshDevice();

const asTable = (head: string, body: string): HTMLTableElement => {
  const table = document.createElement('table');
  table.innerHTML = `<thead><tr>${head}</tr></thead><tbody>${body}</tbody>`;
  return table;
};

it('prints every asset until somebody says otherwise', async () => {
  const list = element('formAsset', {}, { children: [text('Name'), text('Old', { visible: 0 })] });
  await showForm([section([list])], answersTo(list, { 0: entries('0_1', '0_2') }));
  const draw = (): HTMLTableElement => {
    const table = { ...list, repeatedCount: '0' };
    return asTable(formAssetTableHeaders(table), formAssetTableBody(table));
  };
  const ticks = (table: HTMLTableElement): boolean[] =>
    [...table.querySelectorAll<HTMLInputElement>('[type=checkbox]')].map(({ checked }) => checked);

  const table = draw();
  // The head has one tick for all rows, followed by one for each of the two rows.
  expect(ticks(table)).toEqual([true, true, true]);
  expect([...table.querySelectorAll('tbody tr')].map((row) => row.getAttribute('rc'))).toEqual([
    '0_1',
    '0_2',
  ]);
  expect(table.querySelector('th:last-child')?.hasAttribute('hidden')).toBe(true);
  // By now rows that had no mark have a 1 in the stored answer.
  const value = openForm.storeData[list.id]?.[0]?.value;
  expect(value).toMatchObject({ inPdf: { '0_1': 1, '0_2': 1 } });

  // Marks may be text or numbers: '1' keeps the first row ticked, 0 clears the second, and one
  // cleared row is enough to clear the tick in the head.
  Object.assign(value as object, { inPdf: { '0_1': '1', '0_2': 0 } });
  expect(ticks(draw())).toEqual([false, true, false]);
});

it('asks for a client as long as the list is empty', async () => {
  const list = element('formAsset', {}, { children: [text('Name')] });
  await showForm([section([list])]);
  const body = asTable('', formAssetTableBody({ ...list, repeatedCount: '0' })).tBodies[0];
  expect(body?.textContent?.trim()).toBe('Please select client / location');
  // One column plus the two that the body adds to its children: 1 + 2 = 3.
  expect(body?.querySelector('td')?.colSpan).toBe(3);
});
