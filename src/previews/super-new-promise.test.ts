/*
 * Follows the three counters through pending, resolved, chained and rejected promises. They are
 * shared and never reset, so later numbers build on earlier ones.
 */
import { expect, test } from 'vitest';
import { SuperNewPromise } from './super-new-promise';

test('promises count from their making until they are settled, chained ones too', async () => {
  const { activePromises, caughtPromises, resolvedPromises, sleep } = SuperNewPromise;
  void new SuperNewPromise(() => {});
  expect(activePromises()).toBe(1);
  await sleep(0);
  new SuperNewPromise<string>((resolve) => resolve('test'))
    .then(() => Promise.reject(new Error('no')))
    .catch(() => {});
  await sleep(0);
  // The `then` promise was resolved with a promise that rejects, which counts as resolved: three
  // resolved, none caught.
  expect([activePromises(), resolvedPromises(), caughtPromises()]).toEqual([1, 3, 0]);
  new SuperNewPromise((_resolve, reject) => reject(new Error('no'))).catch(() => {});
  await sleep(0);
  expect([activePromises(), resolvedPromises(), caughtPromises()]).toEqual([1, 4, 1]);
});
