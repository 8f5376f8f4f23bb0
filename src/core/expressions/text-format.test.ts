/*
 * Checks what formats make of entered text, that those which can't be worked out give it back
 * unchanged, and that costly ones are given up soon.
 */
import { expect, it } from 'vitest';
import { formatText } from './text-format';

it.each([
  ['value.trim().toUpperCase()', ' ab ', 'AB'],
  ['value.charAt(0).toUpperCase() + value.slice(1)', 'site check', 'Site check'],
  ["'PO-' + value", '17', 'PO-17'],
  [
    "value == '' ? 'none' : value.length > 3 && value[0] === '0' ? value : 'it\\'s ' + value",
    '12',
    "it's 12",
  ],
  ['Number(value).toFixed(2)', '3', '3.00'],
  ['Number(value).toLocaleString()', '1234.5', '1,234.5'],
  ["'$' + (parseFloat(value) * 1.1).toFixed(2);", '10 each', '$11.00'],
  ['Math.round(value / 5) * 5', '13', '15'],
  [
    "value.replace(/\\D/g, '').replace(/(\\d{4})(\\d{3})(\\d{3})/, '$1 $2 $3')",
    '0412-345-678',
    '0412 345 678',
  ],
  ["value.replace(/\\B(?=(\\d{3})+(?!\\d))/g, ',')", '1234567', '1,234,567'],
  [
    'value.replace(/\\w\\S*/g, function (word) { return word.charAt(0).toUpperCase() + word.substr(1).toLowerCase(); })',
    'ann SMITH',
    'Ann Smith',
  ],
  [
    "value.split(' ').map(word => word[0].toUpperCase() + word.slice(1)).join(' ')",
    'ann smith',
    'Ann Smith',
  ],
  ["/^\\d+$/.test(value) ? value.padStart(6, '0') : value", '42', '000042'],
  ["value = value.replace('/', '-'); value.toLowerCase()", 'A/B', 'a-b'],
])('%s', (format, entered, text) => expect(formatText(format, entered)).toBe(text));

// Some fail in the parser, such as `value.` and `new Date()`; others only while they are worked
// out, such as the unknown name `values`.
it.each([
  'value.',
  'values.trim()',
  'Number(value)',
  "'Total ' + value.missing",
  'value.split(",")',
  'value.constructor.constructor("return 1")()',
  'value.match(/x/)[0]',
  'window.alert(value)',
  'new Date()',
])('%s leaves the text as it was', (format) => expect(formatText(format, 'ab1')).toBe('ab1'));

// A repeated group of varying length counts as infinite cost, so its pattern is never run. Five
// `.*` over 400 letters multiply to 401 to the sixth power, far above the limit of 2,000,000
// steps. Fourfold replacement would turn 3 letters into 3,145,728 by the tenth round. The unclosed
// parentheses fail in the parser, and `formatText` catches that too.
it.each([
  ["value.replace(/(a+)+$/, '')", `${'a'.repeat(40)}!`],
  ["value.replace(/(a|a)*$/, '')", `${'a'.repeat(40)}!`],
  ["value.replace(/(.*)(.*)(.*)(.*)(.*)x/, '')", 'a'.repeat(400)],
  [`value${".replace(/./g, '$&$&$&$&')".repeat(20)}`, 'abc'],
  ["value.replace(/./g, a => value.replace(/./g, b => value.replace(/./g, '')))", 'a'.repeat(2000)],
  ["value.padEnd(1e9, 'x')", 'abc'],
  [`${'('.repeat(1e5)}value`, 'abc'],
])('%s ends soon', (format, entered) => {
  // The call is synchronous, so the time is only compared once it has returned; a format that
  // hangs is not interrupted here.
  const start = performance.now();
  expect(formatText(format, entered)).toBe(entered);
  expect(performance.now() - start).toBeLessThan(10_000);
});
