/*
 * Watches `runPool` from within its tasks: they count themselves or note their end, while short
 * waits let the lanes overlap in a known order.
 */
import { expect, test } from 'vitest';
import { runPool } from './pool';
import { wait } from './wait';

const tick = (): Promise<void> => wait();

test('runs no more than the limit at once and tells of each task done', async () => {
  let running = 0;
  let most = 0;
  const updates: number[][] = [];
  const task = async (): Promise<void> => {
    most = Math.max(most, ++running);
    // Without this pause each task would end before the next one began, and `most` would stay at
    // 1.
    await tick();
    running -= 1;
  };
  await runPool(Array(10).fill(task), 3, (...update) => updates.push(update));
  expect(most).toBe(3);
  expect(updates).toEqual(Array.from({ length: 10 }, (_, index) => [index + 1, 10]));
  await runPool([], 3);
});

test('the first failure starts nothing more, and the others go on', async () => {
  const ended: string[] = [];
  const slow = async (): Promise<void> => {
    await tick();
    await tick();
    ended.push('slow');
  };
  const failing = async (): Promise<void> => {
    await tick();
    throw new Error('lost');
  };
  const late = async (): Promise<void> => void ended.push('late');
  // The pool fails after one tick, while the slow task needs two. Its lane then finds the failure
  // and leaves the late task unstarted.
  await expect(runPool([slow, failing, late], 2)).rejects.toThrow('lost');
  expect(ended).toEqual([]);
  await tick();
  await tick();
  expect(ended).toEqual(['slow']);
});
