/*
 * Drives the list runner by fake timers, so that its rests and time limits pass at once. Each test
 * starts a run, moves the clock and compares the steps taken with the cancellations gathered in
 * `told`. That array is shared and emptied before each test.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { asyncHelper, asyncLIB, type Cancellation, type TaskList } from './task-runner';

beforeEach(() => {
  vi.useFakeTimers();
});
afterEach(() => {
  vi.useRealTimers();
});

const told: Cancellation[] = [];
const cancel = (cancellation: Cancellation): void => {
  told.push(cancellation);
};
beforeEach(() => {
  told.length = 0;
});

/** Walks a list whose steps report back at once. */
function walk(list: TaskList<string>): unknown[] {
  const seen: unknown[] = [];
  asyncHelper(
    list,
    'walk',
    (runner, name, key, value) => {
      seen.push([key, value]);
      runner.process(name);
    },
    () => seen.push('finished'),
    cancel,
  );
  // The 25 ms rest fires before the 60 s watchdog, and the step's report clears the watchdog, so a
  // walk that goes well cancels nothing.
  vi.runAllTimers();
  return seen;
}

// Objects give whole-number keys first, in rising order and as text, then the others as they were
// added. Indexes of an array stay numbers.
test.each<[string, TaskList<string>, unknown[]]>([
  ['a list by its indexes', ['x', 'y'], [[0, 'x'], [1, 'y'], 'finished']],
  [
    'a record with its whole numbers first',
    { b: 'B', 2: 'two', a: 'A', 1: 'one' },
    [['1', 'one'], ['2', 'two'], ['b', 'B'], ['a', 'A'], 'finished'],
  ],
  ['nothing in an empty list', [], ['finished']],
])('walks %s', (_, list, expected) => {
  expect(walk(list)).toEqual(expected);
  vi.advanceTimersByTime(120_000);
  expect(told).toEqual([]);
});

test('rests 25 ms before each step and tells how far it is', () => {
  const steps: string[] = [];
  // Doesn't report back, so the walk stands still until the test itself calls `process`. The
  // position is raised before the rest, which is why the first step already reads 1 of 3.
  const runner = asyncHelper(['a', 'b', 'c'], 'list', (running, name, _key, value) => {
    const { stackX, maxStack } = running.sub[name] ?? {};
    steps.push(`${value} ${stackX}/${maxStack}`);
  });
  vi.advanceTimersByTime(24);
  expect(steps).toEqual([]);
  vi.advanceTimersByTime(1);
  expect(steps).toEqual(['a 1/3']);
  runner.process('list');
  vi.advanceTimersByTime(25);
  expect(steps).toEqual(['a 1/3', 'b 2/3']);
});

test('ends a run whose step never reports back', () => {
  const step = vi.fn();
  const runner = asyncHelper(['a', 'b'], 'list', step, undefined, cancel);
  // The watchdog starts with `process`, not with the step, so the 25 ms rest counts towards the
  // minute.
  vi.advanceTimersByTime(60_000);
  expect(told).toEqual([{ sub: 'list', timeout: true }]);
  // A report that comes too late neither starts "b" nor tells of a second cancellation.
  runner.process('list');
  vi.advanceTimersByTime(120_000);
  expect(step).toHaveBeenCalledTimes(1);
  expect(told).toHaveLength(1);
});

test('a step that gets on may take longer', () => {
  const runner = asyncHelper(['a'], 'list', () => {}, undefined, cancel);
  vi.advanceTimersByTime(50_000);
  runner.goOnWaiting('list');
  // 109 s since the start, but only 59 s since the step asked for more time.
  vi.advanceTimersByTime(59_000);
  expect(told).toEqual([]);
  vi.advanceTimersByTime(1_000);
  expect(told).toEqual([{ sub: 'list', timeout: true }]);
});

test('a stopped run tells it once, when its step reports back', () => {
  const step = vi.fn();
  const runner = asyncHelper(['a', 'b'], 'list', step, undefined, cancel);
  vi.advanceTimersByTime(25);
  // Stops the watchdog as well, so nothing is told until the step reports back. Of the two reports
  // below, only the first is passed on.
  runner.stop();
  vi.advanceTimersByTime(120_000);
  expect(told).toEqual([]);
  runner.process('list');
  runner.process('list');
  vi.advanceTimersByTime(120_000);
  expect(told).toEqual([{ sub: 'list', timeout: false }]);
  expect(step).toHaveBeenCalledTimes(1);
});

test('one watchdog guards every list of a runner until the last one is done', () => {
  const runner = new asyncLIB();
  runner.setStack('short', ['a']);
  runner.setStack('long', ['b']);
  // Must be set before `process`, which reads it when it arms the watchdog.
  runner.timeout = 1000;
  runner.process('long', () => {}, undefined, cancel);
  // Takes the watchdog over from "long". When "short" ends at 25 ms, a new one is armed for
  // "long", which is still active: 25 + 1000 gives the 1025 ms below.
  runner.process('short', (running, name) => running.process(name));
  vi.advanceTimersByTime(1024);
  expect(told).toEqual([]);
  vi.advanceTimersByTime(1);
  expect(told).toEqual([{ sub: 'long', timeout: true }]);
});
