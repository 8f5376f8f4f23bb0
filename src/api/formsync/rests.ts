import type { Id } from '../../core/values';
import { errors, isOfLine } from '../network/errors';
import { lineHeld } from '../network/gateway';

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
  const { length } = rests.get(key) ?? { length: SHORTEST };
  try {
    await send();
    rests.delete(key);
  } catch (failure) {
    if (!isAnswered(failure)) return;
    rests.set(key, { length: Math.min(2 * length, LONGEST), end: performance.now() + length });
  }
}

/** Whether the company server or the storage has said no, in whatever words. */
const isAnswered = (failure: unknown): boolean => {
  const { type, errObject } = Object(failure);
  return type === errors.POST || errObject?.status > 0 || (isOfLine(failure) && lineHeld());
};
