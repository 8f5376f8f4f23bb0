import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { asEffect, endPending, follow, runPending, soon } from './effects';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

test('what has led to itself ends there; what somebody does begins anew', () => {
  const done: string[] = [];
  const set = (what: string, next: string[]): void => {
    follow(what, () => {
      done.push(what);
      for (const one of next) {
        // Through waits of others too, such as a request.
        const goOn = asEffect(() => set(one, next));
        soon(25, () => setTimeout(asEffect(goOn), 50));
      }
    });
  };
  set('a', ['a', 'b', 'c']);
  vi.advanceTimersByTime(60_000);
  expect(done.join('')).toBe('abccb');
  set('a', []);
  expect(done).toHaveLength(6);
});

test('what is pending is brought forward with what follows from it, or goes with the form', () => {
  const done: string[] = [];
  soon(25, () => {
    replaced.cancel();
    done.push('answer');
    soon(50, () => done.push('sum'));
  });
  const replaced = soon(50, () => done.push('old sum'));
  runPending();
  expect(done).toEqual(['answer', 'sum']);

  const forever = (): void => void soon(25, forever);
  forever();
  endPending();
  expect(vi.getTimerCount()).toBe(0);
});
