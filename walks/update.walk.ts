import type { Page } from 'playwright';
import { expect, onTestFinished, test } from 'vitest';
import { serveBuiltPage } from '../tools/built-page';
import { newPhone } from './phone';

test('a new build is fetched beside the running one and opens at the next start', async () => {
  const site = await serveBuiltPage('old build');
  const phone = await newPhone();
  onTestFinished(() => phone.close());
  onTestFinished(() => site.close());

  const buildStamp = () => phone.page.evaluate(() => window.myNS?.config.app_version);
  const newBuildIsFetched = () =>
    phone.page.evaluate(async () => {
      const registration = await navigator.serviceWorker.ready;
      await registration.update();
      return registration.waiting !== null;
    });

  await phone.page.goto(site.address);
  await phone.page.evaluate(async () => void (await navigator.serviceWorker.ready));

  site.deploy('new build');
  await expect.poll(newBuildIsFetched).toBe(true);
  expect(await buildStamp()).toBe('old build');
  expect(await phone.page.evaluate(typeOfMainScript)).toContain('javascript');

  await phone.setOffline(true);
  await phone.page.reload();
  await expect.poll(buildStamp).toBe('new build');
  const builds = await phone.page.evaluate(() => caches.keys());
  expect(builds).toHaveLength(1);
});

const stampOf = (page: Page) => page.evaluate(() => window.myNS?.config.app_version);

const untilKept = (page: Page) =>
  page.evaluate(async () => void (await navigator.serviceWorker.ready));

/** How the builds stand that are on their way, once the site has been asked for a new one. */
const lookForUpdate = (page: Page) =>
  page.evaluate(async () => {
    const registration = await navigator.serviceWorker.ready;
    await registration.update().catch(() => {});
    return [registration.installing?.state, registration.waiting?.state];
  });

test('a new build waits for other tabs, and leaves the one after it its files', async () => {
  let isThird = false;
  let isHalfway = false;
  let letGo = (): void => {};
  const rest = new Promise<void>((resolve) => {
    letGo = resolve;
  });
  const site = await serveBuiltPage('first build', (path) => {
    if (!isThird || path !== '/icon.svg') return;
    isHalfway = true;
    return rest;
  });
  const phone = await newPhone();
  onTestFinished(() => phone.close());
  onTestFinished(() => site.close());
  const { page } = phone;
  await page.goto(site.address);
  await untilKept(page);

  site.deploy('second build');
  await expect.poll(() => lookForUpdate(page)).toEqual([undefined, 'installed']);
  const otherTab = await page.context().newPage();
  await otherTab.goto(site.address);
  await expect.poll(() => stampOf(otherTab)).toBe('first build');
  await otherTab.close();

  site.deploy('third build');
  isThird = true;
  await expect.poll(() => lookForUpdate(page)).toEqual(['installing', 'installed']);
  await expect.poll(() => isHalfway).toBe(true);
  await page.reload();
  await expect.poll(() => stampOf(page)).toBe('second build');
  letGo();
  await expect.poll(() => lookForUpdate(page)).toEqual([undefined, 'installed']);
  await phone.setOffline(true);
  await page.reload();
  await expect.poll(() => stampOf(page)).toBe('third build');
});

test('a build that is replaced while a phone fetches it never opens there', async () => {
  let isReplaced = true;
  const site = await serveBuiltPage('first build', (path) => {
    if (isReplaced || path === '/service-worker.js') return;
    isReplaced = true;
    site.deploy('third build');
  });
  const phone = await newPhone();
  onTestFinished(() => phone.close());
  onTestFinished(() => site.close());
  const { page } = phone;
  await page.goto(site.address);
  await untilKept(page);

  site.deploy('second build');
  isReplaced = false;
  // The second one fails, so that the third one's turn comes.
  await expect.poll(() => lookForUpdate(page)).toEqual([undefined, 'installed']);
  await phone.setOffline(true);
  await page.reload();
  await expect.poll(() => stampOf(page)).toBe('third build');
});

/** The site no longer has the old build's script; a server without a file answers with the page. */
async function typeOfMainScript(): Promise<string | null> {
  const script = document.querySelector<HTMLScriptElement>('script[src]');
  return (await fetch(script?.src ?? '')).headers.get('Content-Type');
}
