/*
 * Checks how form-encoded names with brackets become nested records and lists, each body beside
 * the fields expected from it.
 */
import { expect, test } from 'vitest';
import { decodeFields } from './form-fields.ts';

test.each([
  ['type=form&post=list', { type: 'form', post: 'list' }],
  ['data[start]=1&data[end]=2', { data: { start: '1', end: '2' } }],
  ['ids[]=7&ids[]=9', { ids: ['7', '9'] }],
  [
    'rows[0][id]=7&rows[0][title]=a&rows[1][id]=9',
    { rows: [{ id: '7', title: 'a' }, { id: '9' }] },
  ],
  ['map[7]=a&map[9]=b', { map: { 7: 'a', 9: 'b' } }],
  ['a[b][c][d]=deep', { a: { b: { c: { d: 'deep' } } } }],
  ['note=a%20%26%20b+c%C3%A9&empty=', { note: 'a & b cé', empty: '' }],
  ['__proto__[admin]=1', JSON.parse('{"__proto__":{"admin":"1"}}')],
])('%s', (body, fields) => {
  // As JSON text, the missing prototype of decoded records doesn't count, but the order of members
  // does.
  expect(JSON.stringify(decodeFields(new URLSearchParams(body)))).toBe(JSON.stringify(fields));
});
