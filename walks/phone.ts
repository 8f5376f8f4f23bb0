import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { type BrowserContext, chromium, type Page } from 'playwright';
import { findChromium } from '../tools/chromium.mjs';

/** A phone that has never run the app. What it keeps survives a restart. */
export interface Phone {
  page: Page;
  /** Exceptions and errors that the page wrote to its console. */
  problems: string[];
  setOffline(isOffline: boolean): Promise<void>;
  /** Ends the browser and starts it again with all that was kept. */
  restart(): Promise<void>;
  close(): Promise<void>;
}

export async function newPhone(): Promise<Phone> {
  const profile = mkdtempSync(join(tmpdir(), 'phone-'));
  const problems: string[] = [];
  let context: BrowserContext;

  const start = async (): Promise<Page> => {
    context = await chromium.launchPersistentContext(profile, {
      executablePath: findChromium(),
      viewport: { width: 412, height: 860 },
    });
    const page = context.pages()[0] ?? (await context.newPage());
    page.on('pageerror', (error) => problems.push(String(error)));
    page.on('console', (message) => {
      if (message.type() === 'error') problems.push(message.text());
    });
    return page;
  };

  const phone: Phone = {
    page: await start(),
    problems,
    setOffline: (isOffline) => context.setOffline(isOffline),
    async restart() {
      await context.close();
      phone.page = await start();
    },
    async close() {
      await context.close();
      rmSync(profile, { recursive: true, force: true });
    },
  };
  return phone;
}
