/*
 * Times 20 changes of one price in a document of 300 equal lines, with the totals added up and
 * laid out after each. The floor adds up the same figures from a plain array and writes them into
 * the same element. Both must end at the same total, which is checked after the clock has stopped.
 */
import { myNS } from '../src/namespace';
import { invoiceEditPage } from '../src/pages/accounts/editor/invoiceEditPage';
import { showTotals } from '../src/pages/accounts/editor/lines';
import { totalsOf } from '../src/pages/accounts/totals';
import { freshDevice } from '../src/testing/device';
import { invoiceForm } from '../src/testing/invoice-form';
import { storePriceList } from '../src/testing/price-list';
import { row, time } from './row';

const LINES = 300;
const KEYS = 20;

freshDevice();
Object.assign(myNS.session, { companyID: 4120, flags: 1 });
await storePriceList();
const line = { description: 'Ball valve 25 mm', quantity: 2, unitamount: 62, taxtype: 'OUTPUT' };
await invoiceEditPage.open(0, 'invoice', '', { lineitems: Array(LINES).fill(line), taxtype: 2 });
const form = invoiceForm();
const shown = form.querySelector('#invoice-total') as HTMLElement;

/** Each key changes the price, from 0 to 19. It is drawn at once; the sums follow in a later frame. */
const type = (input: HTMLInputElement, addUp: () => void): Promise<number> =>
  time(async () => {
    for (let key = 0; key < KEYS; key++) {
      input.value = String(key);
      input.dispatchEvent(new InputEvent('input', { bubbles: true }));
      // Laid out once for the key and once more for the sums, since the page shows them in
      // separate frames.
      shown.getBoundingClientRect();
      addUp();
      shown.getBoundingClientRect();
    }
  });

/**
 * 299 lines keep the price of 62 and one ends at 19, which makes 18,557. Times a quantity of 2 and
 * with 10% tax, that is 40825.40.
 */
const TOTAL = (((LINES - 1) * 62 + KEYS - 1) * 2 * 1.1).toFixed(2);
const check = (): void => {
  if (shown.textContent !== TOTAL) throw new Error(`${shown.textContent} is not ${TOTAL}`);
};

row({
  name: `${KEYS} keys typed into a document of ${LINES} lines`,
  unit: 'ms',
  measure: async () => {
    const input = form.querySelector('[name="line[99][unitAmount]"]') as HTMLInputElement;
    // The sums are called for directly instead of waiting for their frame, so they fall within the
    // measured time.
    const taken = await type(input, showTotals);
    check();
    return taken;
  },
  floor: {
    name: 'the plain sum of the same lines',
    measure: async () => {
      const input = document.createElement('input');
      const lines = Array.from({ length: LINES }, () => ({
        amount: 62,
        quantity: 2,
        discount: 0,
        taxRate: 10,
      }));
      const taken = await type(input, () => {
        // The same line as in the document above, so that the totals agree. A change of the index,
        // price, quantity or tax has to be made on both sides.
        (lines[99] as (typeof lines)[number]).amount = Number(input.value);
        shown.textContent = totalsOf(lines, 2, 2).total.toFixed(2);
      });
      check();
      return taken;
    },
  },
});
