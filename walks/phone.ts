import { cpSync, mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { type BrowserContext, type BrowserContextOptions, chromium, type Page } from 'playwright';
import { findChromium, quickCompile } from '../tools/chromium.mjs';
import { type KeptPage, pageAt } from './kept-page.ts';

/** A phone that has never run the app. What it keeps survives a restart. */
export interface Phone {
  page: Page;
  /** Exceptions and errors that the page wrote to its console. */
  problems: string[];
  setOffline(isOffline: boolean): Promise<void>;
  /** From now on the page at that address can't keep anything more, until the next restart. */
  fill(address: string): Promise<void>;
  /** Ends the browser and starts it again with all that was kept. Meanwhile something may happen to that. */
  restart(meanwhile?: (profile: string) => void): Promise<void>;
  /** The same after a moment in which nothing could be saved any more. */
  losePower(): Promise<void>;
  close(): Promise<void>;
}

/** What a phone's browser says of itself, and has beside that of a desk. */
export const touchScreen: BrowserContextOptions = {
  hasTouch: true,
  isMobile: true,
  userAgent:
    'Mozilla/5.0 (Linux; Android 14) AppleWebKit/537.36 (KHTML, like Gecko) Chrome/130.0.0.0 Mobile Safari/537.36',
};

/** Takes from the browser what older iPhones lack: there only workers write files. */
export const withoutWritable = (): void => {
  Reflect.deleteProperty(FileSystemFileHandle.prototype, 'createWritable');
};

export async function newPhone(
  more: BrowserContextOptions = {},
  beforePage?: () => void,
  kept?: KeptPage,
): Promise<Phone> {
  const profile = mkdtempSync(join(tmpdir(), 'phone-'));
  if (kept) cpSync(kept.profile, profile, { recursive: true });
  const problems: string[] = [];
  let context: BrowserContext;

  const start = async (): Promise<Page> => {
    context = await chromium.launchPersistentContext(profile, {
      executablePath: findChromium(),
      viewport: { width: 412, height: 860 },
      // A microphone that hears a beep each second, and a worker who lets the app use it.
      args: [
        '--use-fake-device-for-media-stream',
        '--use-fake-ui-for-media-stream',
        quickCompile,
        ...(kept ? [pageAt(kept.server)] : []),
      ],
      ...more,
    });
    if (beforePage) await context.addInitScript(beforePage);
    const page = context.pages()[0] ?? (await context.newPage());
    page.on('pageerror', (error) => problems.push(String(error)));
    page.on('console', (message) => {
      if (message.type() === 'error') problems.push(message.text());
    });
    return page;
  };

  /** The first start fetches most of the page behind the sign-in, and the walks are fast. */
  const untilPageIsKept = async (): Promise<void> => {
    if (phone.page.url() === 'about:blank') return;
    await phone.page.evaluate(async () => void (await navigator.serviceWorker.ready));
  };

  const phone: Phone = {
    page: await start(),
    problems,
    async setOffline(isOffline) {
      if (isOffline) await untilPageIsKept();
      await context.setOffline(isOffline);
    },
    async fill(address) {
      const { origin } = new URL(address);
      const browser = await context.newCDPSession(phone.page);
      await browser.send('Storage.overrideQuotaForOrigin', { origin, quotaSize: 1 });
    },
    async restart(meanwhile) {
      await untilPageIsKept();
      await context.close();
      meanwhile?.(profile);
      phone.page = await start();
    },
    async losePower() {
      await untilPageIsKept();
      const ended = context.waitForEvent('close');
      const browser = await context.newCDPSession(phone.page);
      browser.send('Browser.crash').catch(() => {}); // nobody is left to answer
      await ended;
      phone.page = await start();
    },
    async close() {
      await context.close();
      rmSync(profile, { recursive: true, force: true });
    },
  };
  return phone;
}

export const tap = (page: Page, name: string | RegExp): Promise<void> =>
  page.getByRole('button', { name }).click();

/** The main menu, as the worker of the sample company sees it. */
export const greeting = (page: Page, name = 'sam'): Promise<void> =>
  page.getByRole('heading', { name: `Hello, ${name}` }).waitFor();

/** Goes through the welcome of a new phone. */
export async function passWelcome(page: Page, address: string): Promise<void> {
  await page.goto(address);
  for (const step of ['Check it out', 'About The App', 'Get Started', 'Login here']) {
    await tap(page, step);
  }
}

/** The same, and signs in. */
export async function signIn(
  page: Page,
  address: string,
  name = 'sam',
  password = 'spanner',
): Promise<void> {
  await passWelcome(page, address);
  await page.getByLabel('Company').fill('copperline');
  await page.getByLabel('Username').fill(name);
  await page.getByRole('textbox', { name: 'Password' }).fill(password);
  await tap(page, 'Login');
  await greeting(page, name);
}

/** From the main menu. */
export async function logOut(page: Page): Promise<void> {
  await tap(page, 'Settings');
  await tap(page, 'Logout');
}

/** Signs in again without the server. */
export async function workOffLine(page: Page): Promise<void> {
  if (await page.getByRole('button', { name: 'Help' }).isVisible()) await logOut(page);
  await tap(page, 'Offline mode');
  await tap(page, 'Login');
  await greeting(page);
}
