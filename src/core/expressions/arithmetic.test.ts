/*
 * Checks that sums keep the usual order of operations, that what is no sum throws, and that a
 * rule's formula gives the number last assigned to `value`. The tables compare with `toBe`, which
 * takes NaN as equal to NaN.
 */
import { expect, it } from 'vitest';
import { assignedValue, calculate } from './arithmetic';

it.each([
  ['1 + 2 * 3', 7],
  ['(1 + 2) * 3', 9],
  ['10 - 4 - 3', 3],
  ['12 / 3 / 2', 2],
  // Negative answers come in as they are written.
  ['5--3', 8],
  ['2 * -3', -6],
  ['-(2 + .5)', -2.5],
  ['1.5e3 + 1E-1', 1500.1],
  ['1 / 0', Number.POSITIVE_INFINITY],
  ['0 / 0', Number.NaN],
  ['', Number.NaN],
])('%s is %d', (sum, result) => expect(calculate(sum)).toBe(result));

// `2 % 3` parses, but arithmetic has no operation for `%`. `[] * 2` throws because `calculate`,
// unlike `assignedValue`, names no number for `[]`.
it.each([
  '[price] * 2',
  '[] * 2',
  '2 *',
  '(2 + 3',
  '2 3',
  '5.',
  '2 % 3',
  '2 < 3',
  '2 + 3;',
  'value = 2',
  "'2'",
  'NaN',
  'alert(1)',
])('refuses %s', (sum) => expect(() => calculate(sum)).toThrow());

// Operands of one rank share one flat chain, so more rows add no call depth; nested parentheses
// do.
it('adds up as many rows as a form can have', () => {
  const rows = Array.from({ length: 20_000 }, () => '(2 * 3)');
  expect(calculate(rows.join(' + '))).toBe(120_000);
  expect(calculate(`${'('.repeat(500)}1${')'.repeat(500)}`)).toBe(1);
});

it.each([
  ['value = 3 * 2.5', 7.5],
  ['value = 1; value = 2;', 2],
  ['3 * 2', ''],
  ['', ''],
  ['value = []', ''],
  ['value = [] * 2.5', Number.NaN],
  ['value = [] + 1', Number.NaN],
])('a rule with "%s" sets %s', (formula, value) => expect(assignedValue(formula)).toBe(value));

it.each(['value = open', 'total = 3', "value = 'a'", 'value = 5 Mar 2024', 'value ='])(
  'refuses the rule "%s"',
  (formula) => expect(() => assignedValue(formula)).toThrow(),
);
