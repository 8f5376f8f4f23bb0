/*
 * Checks which comparisons hold for one record, with missing and inherited members among them, and
 * that a call is refused.
 */
import { expect, it } from 'vitest';
import { holdsFor } from './compare';

const job = { status: '2', open: true, title: '', client: { name: 'Amy' }, count: 0 };

it.each([
  ['this.status == 2', true],
  ['this.status === 2', false],
  ['status == 2 && !this.title', true],
  ['this.client.name === "Amy" || this.missing.name', true],
  ["this.count > 0 || this.missing === undefined && this.client.name != 'Bo'", true],
  ['this.constructor || this.client.toString || constructor', false],
  ['this.open ? this.count : 1', false],
])('%s', (comparison, holds) => {
  expect(holdsFor(job, comparison)).toBe(holds);
});

// `open` is true, so `&&` goes on to the call, a kind that `resultOf` refuses.
it('runs nothing', () => {
  expect(() => holdsFor(job, 'this.open && alert(1)')).toThrow(SyntaxError);
});
