import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { events } from './events';

beforeEach(() => {
  vi.useFakeTimers();
});
afterEach(() => {
  vi.useRealTimers();
});

test('a burst raises one event, with the last payload, after half a second of quiet', () => {
  const seen: unknown[] = [];
  events.register.OnJobSynced(({ detail }) => seen.push(detail));
  events.OnJobSynced({ id: 7 });
  vi.advanceTimersByTime(400);
  events.OnJobSynced({ id: 9 });
  events.OnFormSaved();
  vi.advanceTimersByTime(499);
  expect(seen).toEqual([]);
  vi.advanceTimersByTime(1);
  expect(seen).toEqual([{ id: 9 }]);
});

test('events are raised apart from each other, in order, without a payload as an empty record', () => {
  const seen: unknown[] = [];
  const listener = ({ type, detail }: CustomEvent): unknown => seen.push([type, detail]);
  events.OnFormSubmitStart();
  events.OnFormSubmitFinish();
  events.register.OnFormSubmitFinish(listener);
  events.register.OnFormSubmitFinish(listener);
  events.register.OnFormSubmitStart(listener);
  vi.runAllTimers();
  expect(seen).toEqual([
    ['form:onSubmitStart', {}],
    ['form:onSubmitFinish', {}],
    ['form:onSubmitFinish', {}],
  ]);
});
