/*
 * A stored value is chosen as text; an unknown one, and '0' although it is an option, gives the
 * first option.
 */
import { expect, it } from 'vitest';
import { selectValueOrFirst } from './select-value';

it.each([
  ['cash', 'cash'],
  [7, '7'],
  ['gone', 'bank'],
  ['0', 'bank'],
])('asked for %s it chooses %s', (value, chosen) => {
  const select = document.createElement('select');
  for (const text of ['bank', 'cash', '7', '0']) select.add(new Option(text));
  expect(selectValueOrFirst(select, value).value).toBe(chosen);
});
