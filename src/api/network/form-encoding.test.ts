import { expect, test } from 'vitest';
import { encodeForm } from './form-encoding';

test.each([
  [
    'plain values in their order',
    { b: 'x', a: 1.5, on: true, off: false },
    'b=x&a=1.5&on=true&off=false',
  ],
  ['null and empty text as an empty value', { a: null, b: '' }, 'a=&b='],
  ['no missing value', { a: undefined, b: 0, c: { d: undefined } }, 'b=0'],
  [
    'a record by its members',
    { data: { start: 9, by: { id: 2 } } },
    'data[start]=9&data[by][id]=2',
  ],
  ['a list under an empty pair of brackets', { ids: [3, 'x', null] }, 'ids[]=3&ids[]=x&ids[]='],
  [
    'records of a list by their index',
    { rows: [{ n: 1 }, { n: 2, tags: ['a'] }] },
    'rows[0][n]=1&rows[1][n]=2&rows[1][tags][]=a',
  ],
  ['a list in a list by its index', { grid: [[1, 2], [3]] }, 'grid[0][]=1&grid[0][]=2&grid[1][]=3'],
  ['nothing for an empty list or record', { a: [], b: {}, c: 1 }, 'c=1'],
])('sends %s', (_, fields, wire) => {
  expect(decodeURIComponent(encodeForm(fields))).toBe(wire);
});

test('escapes names and values as UTF-8', () => {
  expect(encodeForm({ 'a b': 'é&=+ %\u{1F527}' })).toBe('a%20b=%C3%A9%26%3D%2B%20%25%F0%9F%94%A7');
});
