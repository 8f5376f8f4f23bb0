/*
 * Holds `readAmount` to a table of written amounts and of texts that must give undefined rather
 * than a guess.
 */
import { expect, test } from 'vitest';
import { readAmount } from './numbers';

// "1,320" is 1320 but "0,125" is 0.125, since a group of thousands can't begin with zero.
test.each<[unknown, number | undefined]>([
  [1320, 1320],
  ['1320.125', 1320.125],
  ['1.0E-5', 0.00001],
  ['1,320.00', 1320],
  ['1,320', 1320],
  ['0,125', 0.125],
  ['1,320,000.5', 1320000.5],
  ['1.320.000', 1320000],
  ['€ 1.320,50', 1320.5],
  ["CHF 1'320.-", 1320],
  ['1 320,00 kr', 1320],
  ['-$50.00', -50],
  ['(AUD 50.00)', -50],
  ['₹ 1,20,000.50', 120000.5],
  ['12 15', undefined],
  ['1.5, 2.5', undefined],
  ['05.03.2024', undefined],
  ['', undefined],
  [null, undefined],
  [false, undefined],
  ['n/a', undefined],
  [Number.NaN, undefined],
])('%o reads %d', (written, value) => expect(readAmount(written)).toBe(value));
