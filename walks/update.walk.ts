import type { Page } from 'playwright';
import { expect, inject, onTestFinished, test } from 'vitest';
import { type Site, serveSite } from '../tools/built-page';
import { pageAddress, phoneWithPage } from './own-page';
import type { Phone } from './phone';

const [secondBuild = '', thirdBuild = ''] = inject('newerPages');

interface Visit {
  site: Site;
  phone: Phone;
  page: Page;
}

/** A phone that has the first build's page, from a site of its own. */
async function visitSite(beforeAnswer?: (path?: string) => unknown): Promise<Visit> {
  const site = await serveSite(inject('pageFolder'), beforeAnswer);
  const phone = await phoneWithPage({ server: site.address });
  onTestFinished(() => phone.close());
  onTestFinished(() => site.close());
  const { page } = phone;
  await page.goto(pageAddress);
  return { site, phone, page };
}

const stampOf = (page: Page) => page.evaluate(() => window.myNS?.config.app_version);

/** How the builds stand that are on their way, once the site has been asked for a new one. */
const lookForUpdate = (page: Page) =>
  page.evaluate(async () => {
    const registration = await navigator.serviceWorker.ready;
    await registration.update().catch(() => {});
    return [registration.installing?.state, registration.waiting?.state];
  });

test('a new build is fetched beside the running one and opens at the next start', async () => {
  const { site, phone, page } = await visitSite();
  site.deploy(secondBuild);
  await expect.poll(() => lookForUpdate(page)).toEqual([undefined, 'installed']);
  expect(await stampOf(page)).toBe('first build');
  expect(await page.evaluate(typeOfMainScript)).toContain('javascript');

  await phone.setOffline(true);
  await page.reload();
  await expect.poll(() => stampOf(page)).toBe('second build');
  expect(await page.evaluate(() => caches.keys())).toHaveLength(1);
});

test('a new build waits for other tabs, and leaves the one after it its files', async () => {
  let isThird = false;
  let isHalfway = false;
  let letGo = (): void => {};
  const rest = new Promise<void>((resolve) => {
    letGo = resolve;
  });
  const { site, phone, page } = await visitSite((path) => {
    if (!isThird || path !== '/icon.svg') return;
    isHalfway = true;
    return rest;
  });

  site.deploy(secondBuild);
  await expect.poll(() => lookForUpdate(page)).toEqual([undefined, 'installed']);
  const otherTab = await page.context().newPage();
  await otherTab.goto(pageAddress);
  await expect.poll(() => stampOf(otherTab)).toBe('first build');
  await otherTab.close();

  site.deploy(thirdBuild);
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
  const { site, phone, page } = await visitSite((path) => {
    if (isReplaced || path === '/service-worker.js') return;
    isReplaced = true;
    site.deploy(thirdBuild);
  });

  site.deploy(secondBuild);
  isReplaced = false;
  // The second one fails, so that the third one's turn comes.
  await expect.poll(() => lookForUpdate(page)).toEqual([undefined, 'installed']);
  await phone.setOffline(true);
  await page.reload();
  await expect.poll(() => stampOf(page)).toBe('third build');
});

test('a start that the browser loses on the way to a new build is asked for until it comes', async () => {
  const { site, page } = await visitSite();
  site.deploy(secondBuild);
  await expect.poll(() => lookForUpdate(page)).toEqual([undefined, 'installed']);

  // An answer without content leaves the page that asked where it is.
  await page.evaluate(async () => {
    const [, next = ''] = await caches.keys();
    await (await caches.open(next)).put('/', new Response(null, { status: 204 }));
  });
  let asked = 0;
  page.on('request', (request) => {
    if (request.isNavigationRequest()) asked += 1;
  });
  await page.reload();
  // The start itself, the new build's once its worker is at work, and a further one.
  await expect.poll(() => asked).toBe(3);
  await page.evaluate(async () => {
    for (const name of await caches.keys()) await (await caches.open(name)).delete('/');
  });
  await expect.poll(() => stampOf(page)).toBe('second build');
});

/** The site no longer has the old build's script; a server without a file answers with the page. */
async function typeOfMainScript(): Promise<string | null> {
  const script = document.querySelector<HTMLScriptElement>('script[src]');
  return (await fetch(script?.src ?? '')).headers.get('Content-Type');
}
