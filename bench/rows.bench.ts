/*
 * Times how a form's repeatable table takes on new rows: 100 into an empty one, beside ready
 * markup, and ten into a table of 200, beside ten into a table of 2. begin brings the table to its
 * starting size outside the clock, then add times the new rows. The second pair does the same work
 * on both sides, so the difference is what the size of the table costs.
 */
import { flushPending } from '../src/form/effects';
import { openForm } from '../src/form/open-form';
import { freshDevice } from '../src/testing/device';
import { element, section, showForm, text } from '../src/testing/open-form';
import { row, time } from './row';

const ROWS = 100;

freshDevice();
const price = text('Price', { choiceType: 'number' });
const columns = [
  text('Part'),
  text('Quantity', { choiceType: 'number' }),
  price,
  element('formMultiple', {
    choiceType: 'dropdown',
    allowOther: '0',
    value: { 1: { item: 'New' }, 2: { item: 'Used' } },
  }),
  text('Remark'),
  element('formCalculate', { calculation: `[${price.name}] * 2`, decimalSpaces: 2 }),
];
const table = element('formRow', { value: 'Parts', baseWidth: '900px' }, { children: columns });
const total = element('formCalculate', { calculation: `[${price.name}]`, decimalSpaces: 2 });

const page = await showForm([section([table, total])]);
const body = page.querySelector('.formRow-tbody') as HTMLElement;
const { addRepeatableEntry, clearRepeatable } = openForm.objects.formObject;

/** One after the other, each with the time that the page needs to show it. */
function add(count: number, addOne: () => void): Promise<number> {
  return time(async () => {
    for (let added = 0; added < count; added++) {
      addOne();
      // Forces a layout for this row; otherwise the browser could lay out all of them together at
      // the end.
      body.getBoundingClientRect();
    }
  });
}

/** With all that follows from its first answers. */
const addRow = (): void => {
  addRepeatableEntry(table.id, 0);
  flushPending();
};

function begin(rows: number): void {
  clearRepeatable(table.id, 0);
  // One flush serves all these rows, where addRow flushes after each.
  for (let added = 0; added < rows; added++) addRepeatableEntry(table.id, 0);
  flushPending();
  body.getBoundingClientRect();
}

// Run once for the markup that the first floor puts in again and again.
addRow();
const markup = body.innerHTML;

row({
  name: `${ROWS} rows added to a table`,
  unit: 'ms',
  measure: async () => {
    begin(0);
    return add(ROWS, addRow);
  },
  floor: {
    name: 'the same markup put in, row by row',
    measure: async () => {
      begin(0);
      return add(ROWS, () => body.insertAdjacentHTML('beforeend', markup));
    },
  },
});

row({
  name: '10 more rows in a table of 200',
  unit: 'ms',
  measure: async () => {
    begin(200);
    return add(10, addRow);
  },
  floor: {
    name: 'in a table of 2',
    measure: async () => {
      begin(2);
      return add(10, addRow);
    },
  },
});
