import { gzipSync } from 'node:zlib';
import type { BrowserCommand } from 'vitest/node';

/** Opens an address on a device that has never seen it: how long until `selector` shows, and what was loaded. */
export interface PageLoad {
  ms: number;
  compressedKB: number;
}

declare module 'vitest/browser' {
  interface BrowserCommands {
    loadPage(address: string, selector: string): Promise<PageLoad>;
  }
}

export const loadPage: BrowserCommand<[address: string, selector: string]> = async (
  { context },
  address,
  selector,
): Promise<PageLoad> => {
  const browser = context.browser();
  if (!browser) throw new Error('Pages are measured in a browser that takes further devices.');
  // The service worker fetches the rest of the page after the first load, which is not waited for.
  const device = await browser.newContext({ serviceWorkers: 'block' });
  const page = await device.newPage();
  const sizes: Promise<number>[] = [];
  page.on('response', (response) => {
    sizes.push(response.body().then((body) => gzipSync(body).length));
  });

  const start = performance.now();
  await page.goto(address, { waitUntil: 'commit' });
  await page.waitForSelector(selector);
  const ms = performance.now() - start;

  await page.waitForLoadState('networkidle');
  const bytes = (await Promise.all(sizes)).reduce((sum, size) => sum + size, 0);
  await device.close();
  return { ms, compressedKB: bytes / 1024 };
};
