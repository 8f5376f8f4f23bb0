import { readFile, writeFile } from 'node:fs/promises';
import type { Page } from 'playwright';
import type { BrowserCommand } from 'vitest/node';

declare module 'vitest/browser' {
  interface BrowserCommands {
    /** From now on. */
    watchMemory(): Promise<void>;
    /** Since then, in megabytes. */
    memoryPeak(): Promise<number>;
  }
}

let peak = async (): Promise<number> => Number.NaN;

export const memoryCommands: Record<string, BrowserCommand<[]>> = {
  watchMemory: async ({ page }) => {
    peak = await watchMemory(page);
  },
  memoryPeak: () => peak(),
};

/** Gives a function that tells how much more the browser's processes took at most, in megabytes. */
export async function watchMemory(page: Page): Promise<() => Promise<number>> {
  const session = await page.context().browser()?.newBrowserCDPSession();
  const processes = async (): Promise<number[]> =>
    ((await session?.send('SystemInfo.getProcessInfo'))?.processInfo ?? []).map(({ id }) => id);

  const watched = await processes();
  // The system forgets the peaks so far.
  await Promise.all(watched.map((id) => writeFile(`/proc/${id}/clear_refs`, '5')));
  const before = await megabytes('VmRSS', watched);
  return async () => (await megabytes('VmHWM', await processes())) - before;
}

/** All processes together, by a line of what the system tells of each. */
async function megabytes(line: 'VmRSS' | 'VmHWM', processes: number[]): Promise<number> {
  const told = await Promise.all(processes.map((id) => readFile(`/proc/${id}/status`, 'utf8')));
  const sizes = told.map((status) => Number(new RegExp(`${line}:\\s+(\\d+) kB`).exec(status)?.[1]));
  return sizes.reduce((sum, size) => sum + size, 0) / 1024;
}
