import { mkdtempSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { chromium } from 'playwright';
import { findChromium } from '../tools/chromium.mjs';

/** What a browser has on its disk that has fetched the page, and the server that has the rest. */
export interface KeptPage {
  profile: string;
  server: string;
}

/** Where phones find the page that they have fetched, whichever server has the rest. */
export const pageAddress = 'http://localhost/';

/** Has a browser find the page of that server there. */
export const pageAt = (server: string): string =>
  `--host-resolver-rules=MAP localhost:80 ${new URL(server).host}`;

/**
 * Fetches the whole page for off line without ever opening it, and tells the folder of that browser. People
 * take longer for the first screen than this does; walks are faster, and each phone would fetch 500 files.
 */
export async function keepPage(server: string): Promise<string> {
  const profile = mkdtempSync(join(tmpdir(), 'kept-page-'));
  const context = await chromium.launchPersistentContext(profile, {
    executablePath: findChromium(),
    args: [pageAt(server)],
  });
  const page = await context.newPage();
  await page.goto(`${pageAddress}service-worker.js`);
  await page.evaluate(async () => {
    await navigator.serviceWorker.register('/service-worker.js');
    const { active } = await navigator.serviceWorker.ready;
    while (active?.state !== 'activated') await new Promise((resolve) => setTimeout(resolve, 10));
  });
  await context.close();
  return profile;
}
