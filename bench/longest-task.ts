import type { CDPSession } from 'playwright';
import type { BrowserCommand } from 'vitest/node';

declare module 'vitest/browser' {
  interface BrowserCommands {
    /** Notes from now on what the page's processor does. */
    noteTasks(): Promise<void>;
    /**
     * For how many milliseconds the longest task since then kept it busy. Time that other programs took
     * meanwhile doesn't count.
     */
    longestTask(): Promise<number>;
  }
}

interface TraceEvent {
  name: string;
  pid: number;
  tid: number;
  /** Time on the processor, in microseconds. */
  tdur?: number;
  args: { name?: string };
}

let session: CDPSession;

export const noteTasks: BrowserCommand<[]> = async ({ page }) => {
  session = await page.context().newCDPSession(page);
  await session.send('Tracing.start', { traceConfig: { includedCategories: ['toplevel'] } });
};

export const longestTask: BrowserCommand<[]> = async () => {
  const events: TraceEvent[] = [];
  session.on('Tracing.dataCollected', ({ value }) => {
    for (const event of value) events.push(event as unknown as TraceEvent);
  });
  const isComplete = new Promise((resolve) => session.once('Tracing.tracingComplete', resolve));
  await session.send('Tracing.end');
  await isComplete;
  await session.detach();

  const threadOf = ({ pid, tid }: TraceEvent): string => `${pid}/${tid}`;
  const mainThreads = new Set(
    events.filter(({ args }) => args.name === 'CrRendererMain').map(threadOf),
  );
  const tasks = events.filter(
    (event) => event.name.endsWith('::RunTask') && mainThreads.has(threadOf(event)),
  );
  if (tasks.length === 0) throw new Error('The browser noted no tasks.');
  return tasks.reduce((longest, { tdur = 0 }) => Math.max(longest, tdur), 0) / 1000;
};
