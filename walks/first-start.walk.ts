/*
 * Tries the first minutes of the app on a new phone: its settings must outlast a reload, a lost
 * network and a restart, and a failed download must mend itself. The last test compares colours in
 * the dark scheme. Each test has a phone of its own, so none finds what another has left.
 */
import { expect, onTestFinished, test } from 'vitest';
import { serverAddress } from './own-page';
import { newPhone, tap } from './phone';

test('a fresh device starts, keeps its settings and starts again without a network', async () => {
  const phone = await newPhone();
  onTestFinished(() => phone.close());
  // Gives NaN until the settings are there, so the polls below go on waiting instead of failing.
  const photoQuality = () => phone.page.evaluate(() => Number(window.myNS?.settings?.photoQuality));

  await phone.page.goto(serverAddress);
  await expect.poll(photoQuality).toBe(70);
  await phone.page.waitForFunction(() => window.settingsSave);
  await phone.page.evaluate(async () => {
    if (window.myNS) window.myNS.settings.photoQuality = 45;
    await new Promise<void>((saved, failed) => window.settingsSave?.(saved, failed));
    // Waits for an active service worker. Without one, the reload off line further down would have
    // nothing to answer it.
    await navigator.serviceWorker.ready;
  });

  await phone.page.reload();
  await expect.poll(photoQuality).toBe(45);

  await phone.setOffline(true);
  await phone.page.reload();
  await expect.poll(photoQuality).toBe(45);

  await phone.restart();
  await phone.setOffline(true);
  await phone.page.goto(serverAddress);
  await expect.poll(photoQuality).toBe(45);
  expect(phone.problems).toEqual([]);
});

// The first of each pair goes into the test's name, the second is the pattern of the requests that
// fail.
test.each([
  ['everything', '**/assets/*'],
  ['the looks', '**/assets/index-*.css'],
])('a new phone that loses %s says so, and starts once there is a line', async (_, lost) => {
  // On a quick machine the service worker has fetched by then what was lost.
  const phone = await newPhone({ serviceWorkers: 'block' });
  onTestFinished(() => phone.close());
  const { page } = phone;
  await page.route(lost, (route) => route.abort());
  await page.goto(serverAddress);
  const news = page.getByText('It tries again by itself');
  await news.waitFor();
  await page.unroute(lost);
  // The test doesn't reload here: the page has to try again on its own.
  await news.waitFor({ state: 'hidden' });
  await tap(page, 'Skip');
  await page.getByLabel('Company').click();
  expect(await page.locator('.start-mark').isVisible()).toBe(false);
});

test('paper is white at night, and so is the ink dark', async () => {
  const phone = await newPhone({ colorScheme: 'dark' });
  onTestFinished(() => phone.close());
  await phone.page.goto(serverAddress);
  const colours = await phone.page.evaluate(() => {
    const pad = document.createElement('div');
    pad.className = 'signature-pad';
    document.body.append(pad);
    const { color, backgroundColor } = getComputedStyle(pad);
    return [color, backgroundColor, getComputedStyle(document.body).color];
  });
  // The pad's ink, its paper, and the text of the page around it, which is light because the
  // scheme is dark.
  expect(colours).toEqual(['rgb(24, 34, 44)', 'rgb(255, 255, 255)', 'rgb(233, 238, 243)']);
});
