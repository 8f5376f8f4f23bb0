/*
 * Pins the arithmetic of document sums with worked cases: tax modes, rounding to the currency's
 * decimals, negative amounts and floating-point traces. Sums are compared as printed text, so a
 * trace that doesn't show in the printed amount doesn't fail a case. Tax rates worked back from
 * stored tax, and discounted prices, are checked separately.
 */
import { expect, test } from 'vitest';
import { money } from './documents';
import { discounted, type PricedLine, taxRateOf, totalsOf } from './totals';

const NO_TAX = 0;
const INCLUSIVE = 1;
const EXCLUSIVE = 2;

type Figures = [amount: number, quantity: number, discount: number, taxRate: number];
const line = ([amount, quantity, discount, taxRate]: Figures): PricedLine => ({
  amount,
  quantity,
  discount,
  taxRate,
});

// After the name come tax mode, decimals and lines. For 3 at 99.99 less 12.5 per cent the net is
// 262.47375, rounded to 262.47; with 15 per cent within, the tax is 262.47 / (1 + 100 / 15), or
// 34.24, which leaves 228.23. Lines are rounded before they are added: three of 0.333 make 0.99,
// where rounding the sum would make 1.00.
test.each<[string, number, number, Figures[], string]>([
  ['half a cent of tax on top', EXCLUSIVE, 2, [[10.05, 1, 0, 10]], '10.05 + 1.01 = 11.06'],
  ['tax within', INCLUSIVE, 2, [[11, 1, 0, 10]], '10.00 + 1.00 = 11.00'],
  ['a discount, tax within', INCLUSIVE, 2, [[99.99, 3, 12.5, 15]], '228.23 + 34.24 = 262.47'],
  ['no rate, on top', EXCLUSIVE, 2, [[50, 2, 0, 0]], '100.00 + 0.00 = 100.00'],
  ['no rate, within', INCLUSIVE, 2, [[50, 2, 0, 0]], '100.00 + 0.00 = 100.00'],
  ['no tax', NO_TAX, 2, [[50, 2, 10, 10]], '90.00 + 0.00 = 90.00'],
  ['a currency without cents', EXCLUSIVE, 0, [[1000, 1, 0, 10]], '1000.00 + 100.00 = 1100.00'],
  ['such a line in full units', EXCLUSIVE, 0, [[10.4, 1, 0, 10]], '10.00 + 1.00 = 11.00'],
  [
    'thousandths, line by line',
    NO_TAX,
    3,
    [
      [0.0015, 1, 0, 0],
      [0.0035, 1, 0, 0],
    ],
    '0.01 + 0.00 = 0.01',
  ],
  ['each line rounded by itself', NO_TAX, 2, Array(3).fill([0.333, 1, 0, 0]), '0.99 + 0.00 = 0.99'],
  [
    'money given back',
    EXCLUSIVE,
    2,
    [
      [-20, 1, 0, 10],
      [100, 1, 0, 10],
    ],
    '80.00 + 8.00 = 88.00',
  ],
  [
    'half a cent, a trace less to the machine',
    EXCLUSIVE,
    2,
    [[98.55, 0.5, 0, 10]],
    '49.28 + 4.93 = 54.21',
  ],
  ['half a cent given back', NO_TAX, 2, [[-98.55, 0.5, 0, 0]], '-49.28 + 0.00 = -49.28'],
  [
    'what evens out but for a trace',
    NO_TAX,
    2,
    [
      [-0.1, 1, 0, 0],
      [-0.2, 1, 0, 0],
      [0.3, 1, 0, 0],
    ],
    '0.00 + 0.00 = 0.00',
  ],
  ['a mode that nobody knows', 3, 2, [[100, 1, 0, 10]], '0.00 + 0.00 = 0.00'],
  ['no lines', INCLUSIVE, 2, [], '0.00 + 0.00 = 0.00'],
])('%s', (_case, mode, decimals, figures, sum) => {
  // Adding -0.1, -0.2 and 0.3 leaves a tiny negative number, which has to print as 0.00 and not as
  // -0.00.
  const { subtotal, tax, total } = totalsOf(figures.map(line), mode, decimals);
  expect(`${money(subtotal)} + ${money(tax)} = ${money(total)}`).toBe(sum);
});

// With 20 of tax within 220 the net is 200, hence 10 per cent; 25 on top of 200 is 12.5. In the
// last two cases the net is zero, so the division gives no finite rate and the text is empty.
test.each<[number, amount: number, tax: number, decimals: number, string]>([
  [INCLUSIVE, 220, 20, 2, '10.00'],
  [INCLUSIVE, 220, 20, 0, '10'],
  [EXCLUSIVE, 200, 25, 2, '12.50'],
  [NO_TAX, 200, 20, 2, '0'],
  [EXCLUSIVE, 0, 0, 2, ''],
  [INCLUSIVE, 20, 20, 2, ''],
])('in tax mode %i a line of %d with %d tax, in %i decimals, has the rate "%s"', (...given) => {
  const [taxMode, amount, tax, decimals, rate] = given;
  expect(taxRateOf({ amount, quantity: 1, discount: 0, tax }, taxMode, decimals)).toBe(rate);
});

test('a price after its discount is as exact as it was written', () => {
  // In floating point 0.07 * 100 is 7.000000000000001, so the result is cut to twelve digits. The
  // second price keeps all four decimals instead of being rounded to cents.
  expect(discounted({ amount: 0.07, discount: 0 })).toBe(0.07);
  expect(discounted({ amount: 19.99, discount: 15 })).toBe(16.9915);
});
