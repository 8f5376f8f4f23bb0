/*
 * Times 20 keys typed into one quantity of a table of 200 rows, where each key changes the amount
 * of that row and the total below. type drives both sides: it sets the text, sends the event, lets
 * the given addUp do the sums and forces a layout. For the form, addUp calls the change handler
 * and flushes what is pending; for the floor, it adds up plain objects.
 */
import { flushPending } from '../src/form/effects';
import { openForm } from '../src/form/open-form';
import { freshDevice } from '../src/testing/device';
import { answersTo, element, entries, section, showForm, text } from '../src/testing/open-form';
import { row, time } from './row';

const ROWS = 200;
const KEYS = 20;

freshDevice();
const indexes = Array.from({ length: ROWS }, (_none, place) => `0_${place + 1}`);
/**
 * Called anew for each column, so that no two columns share their answer objects.
 */
const twoInEachRow = (): Record<string, unknown> =>
  Object.fromEntries(indexes.map((index) => [index, { text: 2 }]));

const [part, quantity, price, discount, remark] = [
  text('Part'),
  text('Quantity'),
  text('Price'),
  text('Discount'),
  text('Remark'),
] as const;
const amount = element('formCalculate', {
  calculation: `[${quantity.name}] * [${price.name}] - [${discount.name}]`,
  decimalSpaces: 2,
});
const columns = [part, quantity, price, discount, remark, amount];
const table = element('formRow', { value: 'Parts', baseWidth: '900px' }, { children: columns });
const total = element('formCalculate', { calculation: `[${amount.name}]`, decimalSpaces: 2 });

const page = await showForm(
  [section([table, total])],
  answersTo(table, { 0: entries(...indexes) }),
  ...columns.map((column) => answersTo(column, twoInEachRow())),
);
const output = page.querySelector(`#formCalculate_${total.id}_0`) as HTMLOutputElement;

/** Each key makes a number longer, from 1 to 11 and on, and has everything added up anew. */
function type(input: HTMLInputElement, addUp: () => void): Promise<number> {
  input.value = '';
  return time(async () => {
    for (let key = 0; key < KEYS; key++) {
      input.value = String(key);
      input.dispatchEvent(new InputEvent('input', { bubbles: true }));
      addUp();
      input.getBoundingClientRect();
    }
  });
}

row({
  name: `${KEYS} keys typed into a table of ${ROWS} rows with a total`,
  unit: 'ms',
  measure: async () => {
    // This is row 100, counted from 1. The floor changes the same one as lines[99], counted from
    // 0.
    const input = page.querySelector(`#formText_${quantity.id}_0_100`) as HTMLInputElement;
    const taken = await type(input, () => {
      openForm.events.formText.change.exec(input);
      flushPending();
    });
    // 199 rows stay at 2 * 2 - 2 = 2, together 398. The typed row ends with the last key, 19, and
    // gives 19 * 2 - 2 = 36, so the total is 434.
    const sum = (ROWS - 1) * (2 * 2 - 2) + (KEYS - 1) * 2 - 2;
    if (!output.textContent?.includes(String(sum))) throw new Error(`Not ${sum}: ${output.value}`);
    return taken;
  },
  floor: {
    name: 'the plain sum of the same numbers',
    measure: async () => {
      const [input, shown] = [document.createElement('input'), document.createElement('output')];
      // Passing the present children along keeps the form on the page, with the two new elements
      // after it.
      page.replaceChildren(...page.children, input, shown);
      const lines = indexes.map(() => ({ quantity: 2, price: 2, discount: 2 }));
      return type(input, () => {
        (lines[99] as (typeof lines)[number]).quantity = Number(input.value);
        const sum = lines.reduce(
          (all, line) => all + line.quantity * line.price - line.discount,
          0,
        );
        shown.textContent = sum.toFixed(2);
      });
    },
  },
});
