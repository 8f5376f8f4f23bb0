/*
 * Reads a manual with a network, restarts the phone and reads it again without one. Both times a
 * drawn canvas is the proof, as the viewer could open and still have nothing to show.
 */
import type { Page } from 'playwright';
import { expect, onTestFinished, test } from 'vitest';
import { pageAddress, phoneWithPage } from './own-page';
import { signIn, tap, workOffLine } from './phone';

const openManual = async (page: Page): Promise<void> => {
  await tap(page, 'Resources');
  await page.getByText('Manuals').click();
  await page.getByText('Labels on switchboards').click();
};

const firstPage = (page: Page): Promise<void> => page.locator('.pdf-page canvas').first().waitFor();

test('a manual that was read once can be read in a basement', async () => {
  const phone = await phoneWithPage();
  onTestFinished(() => phone.close());
  await signIn(phone.page, pageAddress);
  await openManual(phone.page);
  await tap(phone.page, 'Ok');
  await firstPage(phone.page);
  expect(phone.problems).toEqual([]);

  // The restart drops what was only in memory, so the manual must now come from the disk.
  await phone.restart();
  await phone.setOffline(true);
  await phone.page.goto(pageAddress);
  await workOffLine(phone.page);
  await openManual(phone.page);
  await firstPage(phone.page);
});
