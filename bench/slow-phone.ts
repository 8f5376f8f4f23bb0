import type { CDPSession } from 'playwright';
import type { BrowserCommand } from 'vitest/node';

declare module 'vitest/browser' {
  interface BrowserCommands {
    /** The page's processor takes this many times as long, until it is told otherwise. */
    slowDown(times: number): Promise<void>;
  }
}

let session: CDPSession | undefined;

/** It holds for as long as somebody asks for it. */
export const slowDown: BrowserCommand<[times: number]> = async ({ page }, rate) => {
  await session?.detach();
  session = rate > 1 ? await page.context().newCDPSession(page) : undefined;
  await session?.send('Emulation.setCPUThrottlingRate', { rate });
};
