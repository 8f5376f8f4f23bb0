import { commands } from 'vitest/browser';

/** Lets something happen as on a phone four times slower than this machine. */
export async function onSlowPhone<Result>(work: () => Promise<Result>): Promise<Result> {
  await commands.slowDown(4);
  try {
    return await work();
  } finally {
    await commands.slowDown(1);
  }
}
