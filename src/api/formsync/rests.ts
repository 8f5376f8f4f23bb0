import type { Id } from '../../core/values';
import { isAnswered } from '../network/errors';

const SHORTEST = 8500;
const LONGEST = 2 * 60_000;

/** By form or file: how long its next rest is, and when, by `performance.now()`, the last one ends. */
const rests = new Map<string, { length: number; end: number }>();

export const resting = (): string[] =>
  [...rests].filter(([, { end }]) => performance.now() < end).map(([key]) => key);

/** On another line, or after a while away, the answer may be another. */
export const endRests = (): void => rests.clear();

/** People send it themselves. */
export const endRest = (key: Id): unknown => rests.delete(String(key));

/**
 * Sends a form or a file that nobody waits for. What the server has answered wrongly goes up whole again with the
 * next try, so the tries grow rare. On a broken line they don't.
 */
export async function sendUnlessResting(id: Id, send: () => Promise<unknown>): Promise<void> {
  const key = String(id);
  if (resting().includes(key)) return;
  try {
    await send();
    rests.delete(key);
  } catch (failure) {
    restAfter(key, failure);
  }
}

/** The same for a failure that its sender tells in other words. */
export function restAfter(id: Id, failure: unknown): void {
  if (!isAnswered(failure)) return;
  const key = String(id);
  const { length } = rests.get(key) ?? { length: SHORTEST };
  rests.set(key, { length: Math.min(2 * length, LONGEST), end: performance.now() + length });
}
