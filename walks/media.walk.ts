/*
 * Adds photos and a spoken note to a form, restarts the phone without a signal and checks that
 * they can still be seen and heard. Three photos go in and one is deleted, so two have to be left
 * after the restart. The files come from the server's sample folder and are handed to the chooser
 * that the app opens.
 */
import { fileURLToPath } from 'node:url';
import type { Page } from 'playwright';
import { expect, onTestFinished, test } from 'vitest';
import { pageAddress, phoneWithPage } from './own-page';
import { signIn, tap, workOffLine } from './phone';

const picture = (name: string): string =>
  fileURLToPath(new URL(`../company-server/sample/files/${name}`, import.meta.url));

/** Answers the phone's own chooser of files, or its camera. */
async function choose(page: Page, button: string, ...names: string[]): Promise<void> {
  // Both start together, because the chooser opens during the tap and would be missed by a wait
  // that began after it.
  const [chooser] = await Promise.all([page.waitForEvent('filechooser'), tap(page, button)]);
  await chooser.setFiles(names.map(picture));
}

test('photos and a spoken note belong to a form, also after a restart without a signal', async () => {
  const phone = await phoneWithPage();
  onTestFinished(() => phone.close());
  let { page } = phone;
  await signIn(page, pageAddress);
  await page.getByRole('button', { name: /^\d+ Jobs$/ }).waitFor();

  await tap(page, /Forms/);
  await tap(page, /Incident report/);
  await choose(page, 'Camera', 'tap-before.jpg');
  await page.getByText('1 Photo Attached').waitFor();
  await choose(page, 'Import', 'tap-after.jpg', 'van.png');
  await page.getByText('3 Photos Attached').waitFor();
  await tap(page, /^View/);
  await page.getByText('1 of 3').waitFor();
  await tap(page, 'Next photo');
  await page.getByText('2 of 3').waitFor();
  await tap(page, 'Delete');
  await page.getByText('1 of 2').waitFor();
  await tap(page, 'Back');

  await tap(page, 'Record');
  // One second on the clock makes sure that there is something to listen to later.
  await page.getByText('0:01').waitFor();
  await tap(page, 'Done');
  await page.locator('.panel-open').click();
  await tap(page, 'Save & Exit Form');
  await page.locator('#formPage_content').waitFor({ state: 'detached' });
  // Checked while there is still a signal, as failed requests off line would count as problems
  // too.
  expect(phone.problems).toEqual([]);

  await phone.restart();
  await phone.setOffline(true);
  // The restart gives the phone a new page, so the variable has to follow it.
  page = phone.page;
  await page.goto(pageAddress);
  await workOffLine(page);
  await tap(page, /Forms/);
  await page.getByText('Saved').click();
  await page.locator('.loadForm-click', { hasText: 'Incident report' }).first().click();
  const count = page.getByRole('group', { name: 'The scene' }).getByRole('status');
  await count.scrollIntoViewIfNeeded();
  await expect.poll(() => count.textContent()).toBe('2 Photos Attached');
  await tap(page, /^View/);
  const shown = page.locator('.photo-slide img').first();
  // An image that hasn't loaded has a natural width of 0. Getting 480 shows that the picture
  // itself is on the phone, not just an entry for it.
  await expect
    .poll(() => shown.evaluate((image: HTMLImageElement) => image.naturalWidth))
    .toBe(480);
  await tap(page, 'Back');
  await tap(page, 'Listen');
  // What is polled is `paused`, so `false` means that the note is playing. Before there is a
  // player it is undefined, which doesn't pass.
  const isPlaying = () => page.evaluate(() => window.quillaven?.api.form.mediaObject?.paused);
  await expect.poll(isPlaying).toBe(false);
});
