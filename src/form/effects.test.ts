import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { asEffect, endPending, goesInCircles, runPending, soon } from './effects';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

test('what one change sets off again and again ends; what somebody does begins anew', () => {
  let times = 0;
  const again = (): void => {
    if (goesInCircles('again')) return;
    times += 1;
    // Through a wait of somebody else's, such as a request.
    const goOn = asEffect(() => void soon(25, again));
    setTimeout(goOn, 50);
  };
  soon(25, again);
  vi.advanceTimersByTime(60_000);
  const rounds = times;
  expect(rounds).toBeLessThan(20);
  soon(25, again);
  vi.advanceTimersByTime(60_000);
  expect(times).toBe(2 * rounds);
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
