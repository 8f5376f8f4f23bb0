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

/** The site no longer has the old build's script; a server without a file answers with the page. */
async function typeOfMainScript(): Promise<string | null> {
  const script = document.querySelector<HTMLScriptElement>('script[src]');
  return (await fetch(script?.src ?? '')).headers.get('Content-Type');
}
