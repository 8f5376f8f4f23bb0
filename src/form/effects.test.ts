/*
 * Runs the effects on fake timers, so that a minute of chained delays passes at once and leftover
 * timers can be counted.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { asEffect, endPending, flushPending, follow, schedule } from './effects';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

test('what leads to itself ends after a few rounds; what somebody does begins anew', () => {
  const done: string[] = [];
  const set = (what: string, next: string): void => {
    follow(what, () => {
      done.push(what);
      // Through waits of others too, such as a request.
      schedule(25, () =>
        setTimeout(
          asEffect(() => set(next, what)),
          50,
        ),
      );
    });
  };
  set('a', 'b');
  vi.advanceTimersByTime(60_000);
  // The seventh change would be `a` again, which already stands three times among the causes, so
  // `follow` refuses it.
  expect(done.join('')).toBe('ababab');
  set('a', 'b');
  vi.advanceTimersByTime(60_000);
  expect(done).toHaveLength(12);
});

test('what is pending is brought forward with what follows from it, or goes with the form', () => {
  const done: string[] = [];
  schedule(25, () => {
    replaced.cancel();
    done.push('answer');
    schedule(50, () => done.push('sum'));
  });
  const replaced = schedule(50, () => done.push('old sum'));
  flushPending();
  expect(done).toEqual(['answer', 'sum']);

  const forever = (): void => void schedule(25, forever);
  forever();
  // Each flushed step adds another, so flushing stops at its limit of steps and the one still
  // pending is cancelled.
  endPending();
  expect(vi.getTimerCount()).toBe(0);
});
