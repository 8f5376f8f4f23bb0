import { gzipSync } from 'node:zlib';
import type { Response } from 'playwright';
import type { BrowserCommand } from 'vitest/node';

/** Opens an address on a device that has never seen it: how long until `selector` shows, and what that took. */
interface PageLoad {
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
  await device.addInitScript(noteWhenThere, selector);
  const page = await device.newPage();
  const loaded: Response[] = [];
  page.on('response', (response) => loaded.push(response));

  const start = performance.now();
  await page.goto(address, { waitUntil: 'commit' });
  await page.waitForSelector(selector);
  const ms = performance.now() - start;

  // What was asked for later isn't counted, and packing waits until the clock has stopped.
  const there = await page.evaluate(
    () => performance.timeOrigin + Number(performance.getEntriesByName('there')[0]?.startTime),
  );
  const before = loaded.filter((response) => response.request().timing().startTime < there);
  const bodies = await Promise.all(before.map((response) => response.body()));
  const bytes = bodies.reduce((sum, body) => sum + gzipSync(body).length, 0);
  await device.close();
  return { ms, compressedKB: bytes / 1024 };
};

/** In the page: Playwright hears of it some 50 ms later, when more may have come. */
function noteWhenThere(selector: string): void {
  new MutationObserver((_changes, observer) => {
    if (!document.querySelector(selector)) return;
    performance.mark('there');
    observer.disconnect();
  }).observe(document, { childList: true, subtree: true });
}
