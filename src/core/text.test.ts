/*
 * Checks the text functions, and the methods that importing `text-methods` for its effect puts on
 * `String.prototype`.
 */
import { describe, expect, it } from 'vitest';
import { generateGuid, nth } from './text';
import './text-methods';

it('writes ordinal suffixes the way the app always has', () => {
  const suffixed = [0, 1, 2, 3, 4, 11, 20, 21, 22, 23, 111].map((n) => `${n}${nth(n)}`);
  // 111 lies beyond the range 4 to 20, so its last digit decides: 111 % 10 is 1, hence "st".
  expect(suffixed.join(' ')).toBe('0th 1st 2nd 3rd 4th 11th 20th 21st 22nd 23rd 111st');
});

it('makes a new guid each time', () => {
  const form = /^[0-9A-F]{8}-[0-9A-F]{4}-[0-9A-F]{4}-[0-9A-F]{4}-[0-9A-F]{12}$/;
  const [one, other] = [generateGuid(), generateGuid()];
  expect(one).toMatch(form);
  expect(one).not.toBe(other);
});

describe('methods on every text', () => {
  it('encodes for an attribute, entities first', () => {
    expect(`"Tom's" <b> &lt;`.attrEncode()).toBe('&quot;Tom&#39;s&quot; &lt;b&gt; &amp;lt;');
  });

  // Between two texts `$&` stays as written. The function gets the match and its offset, so "." at
  // 1 becomes ".1".
  it.each([
    ['a plain text', 'a.b.c'.replaceAll('.', '$&'), 'a$&b$&c'],
    ['a pattern', 'a1b22'.replaceAll(/\d+/g, '<$&>'), 'a<1>b<22>'],
    ['a function', 'a.b'.replaceAll('.', (found, at) => `${found}${at}`), 'a.1b'],
  ])('replaces %s', (_, result, expected) => expect(result).toBe(expected));
});
