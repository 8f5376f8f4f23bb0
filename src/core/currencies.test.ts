/*
 * Pins the size, order and fields of the currency and dialling code tables, and what the lookups
 * built on them give for odd input.
 */
import { expect, it } from 'vitest';
import { countryCodeToCurrency, gCurrencyList } from './currencies';
import { formatMobileNumber, gPhoneList } from './dialling-codes';

it('offers every currency once, in order, with its decimal places', () => {
  // A code listed twice would become one key, so the length also shows that no line has replaced
  // another; 20 + 143 + 7 makes up the 170.
  const codes = Object.keys(gCurrencyList);
  expect(codes).toHaveLength(170);
  expect(codes.slice(0, 5)).toEqual(['USD', 'GBP', 'AUD', 'NZD', 'AFN']);
  expect(codes.slice(-3)).toEqual(['RSD', 'TWD', 'UZS']);
  const places = (unit: string): number =>
    codes.filter((code) => gCurrencyList[code]?.minorunit === unit).length;
  expect([places('0'), places('2'), places('3')]).toEqual([20, 143, 7]);
  expect(gCurrencyList.AUD).toEqual({
    currency: 'Australian Dollar',
    alphacode: 'AUD',
    numericcode: '036',
    minorunit: '2',
  });
});

// Case doesn't matter, and a country without an entry gets AUD. "constructor" must not find
// something that plain objects inherit.
it.each([
  ['NZ', 'NZD'],
  ['ie', 'EUR'],
  ['FR', 'AUD'],
  [undefined, 'AUD'],
  ['constructor', 'AUD'],
])('new documents in %s are in %s', (country, currency) => {
  expect(countryCodeToCurrency(country)).toBe(currency);
});

it('knows the dialling codes, also of places with two or none', () => {
  expect(Object.keys(gPhoneList)).toHaveLength(250);
  expect(gPhoneList).toMatchObject({ AU: '61', PR: '1-787 and 1-939', HM: ' ', XK: '', ZW: '263' });
});

// Leading zeros go only where there is a prefix, and a space before them keeps them.
it.each([
  ['+61', '0412 345 678', '+61 412 345 678'],
  ['', '0412', '0412'],
  ['+61', ' 0412', '+61 0412'],
  ['+61', '000', '+61 '],
])('dials prefix "%s" and number "%s" as "%s"', (prefix, number, dialled) => {
  expect(formatMobileNumber(prefix, number)).toBe(dialled);
});
