/**
 * Runs tasks in their order, at most `limit` at a time, and tells of each one done. The first
 * failure is the pool's: nothing more is started, what is under way goes on by itself.
 */
export async function runPool(
  tasks: readonly (() => Promise<unknown>)[],
  limit: number,
  onUpdate?: (done: number, total: number) => void,
): Promise<void> {
  const waiting = tasks.values();
  let done = 0;
  let failed = false;

  async function lane(): Promise<void> {
    for (const task of waiting) {
      if (failed) return;
      try {
        await task();
      } catch (error) {
        failed = true;
        throw error;
      }
      done += 1;
      onUpdate?.(done, tasks.length);
    }
  }

  await Promise.all(Array.from({ length: limit }, lane));
}
