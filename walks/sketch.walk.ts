/*
 * Draws on a form's canvas with touches and judges the result by the colour of single points on
 * the screen. The first walk draws, zooms, undoes and saves, then looks for the same line after a
 * restart without a signal. The second opens a sketch that was submitted before and checks two of
 * its points and its layers. Places are given in screen coordinates, for touch() and colourAt()
 * alike.
 */
import type { Page } from 'playwright';
import { expect, onTestFinished, test } from 'vitest';
import { pageAddress, phoneWithPage } from './own-page';
import { signIn, tap, touchScreen, workOffLine } from './phone';
import { type Point, touch } from './touch';

/** The colour that the screen shows at a point. */
async function colourAt(page: Page, [x, y]: Point): Promise<number[]> {
  const shot = await page.screenshot({ clip: { x, y, width: 1, height: 1 } });
  return page.evaluate(
    async (address) => {
      const picture = new Image();
      picture.src = address;
      await picture.decode();
      const context = document.createElement('canvas').getContext('2d');
      // The picture comes from a data address, so the canvas may be read out again. The slice
      // drops the opacity and leaves red, green and blue.
      context?.drawImage(picture, 0, 0);
      return [...(context?.getImageData(0, 0, 1, 1).data ?? [])].slice(0, 3);
    },
    `data:image/png;base64,${shot.toString('base64')}`,
  );
}

/**
 * The same colours as on the buttons tapped below: ED1C24 is 237, 28, 36 and 3F48CC is 63, 72,
 * 204.
 */
const RED = [237, 28, 36];
const BLUE = [63, 72, 204];

test('people draw and zoom with their fingers, and find the sketch again without a signal', async () => {
  const phone = await phoneWithPage(touchScreen);
  onTestFinished(() => phone.close());
  // The restart brings a new page. The two helpers read this variable when they are called, so
  // they follow once it is set again.
  let { page } = phone;
  const draw = (): Promise<void> => page.locator('.formCanvas-advanced').click();
  const openSaved = async (): Promise<void> => {
    await tap(page, /Forms/);
    await page.getByText('Saved').click();
    await page.locator('.loadForm-click', { hasText: 'Drain survey' }).first().click();
    await draw();
  };
  await signIn(page, pageAddress);
  await page.getByRole('button', { name: /^\d+ Jobs$/ }).waitFor();
  await tap(page, /Forms/);
  await tap(page, /Drain survey/);
  await draw();

  await tap(page, 'Freehand drawing.');
  await tap(page, 'Colour #ED1C24');
  await page.getByLabel('Snap').uncheck();
  await page.getByRole('spinbutton', { name: 'Thickness' }).fill('12');
  // The finger runs from 60 to 200 at height 400, so the point at 150 lies on the line between two
  // touches.
  await touch(page, [[60, 400]], [[100, 400]], [[200, 400]]);
  await expect.poll(() => colourAt(page, [150, 400])).toEqual(RED);

  // One finger is there before the other.
  await touch(
    page,
    [[150, 500]],
    [
      [150, 500],
      [200, 500],
    ],
    [
      [120, 500],
      [240, 500],
    ],
  );
  // The two fingers went from 50 to 120 apart, and the zoomed sketch has the red line elsewhere.
  await expect.poll(() => colourAt(page, [150, 400])).not.toEqual(RED);
  await page.waitForTimeout(100);
  await tap(page, 'Colour #3F48CC');
  await touch(page, [[60, 700]], [[100, 700]], [[200, 700]]);
  await expect.poll(() => colourAt(page, [150, 700])).toEqual(BLUE);
  await tap(page, 'Undo');
  await expect.poll(() => colourAt(page, [150, 700])).not.toEqual(BLUE);

  await tap(page, 'Leave the drawing');
  await page.locator('.canvas-save').click();
  await tap(page, 'OK');
  await tap(page, 'Leave the drawing');
  await tap(page, 'Exit Drawing');
  await tap(page, 'Yes');
  await tap(page, 'OK');
  expect(phone.problems).toEqual([]);

  await phone.restart();
  // The signal is cut before the page is opened, so the app and the sketch both have to come from
  // the phone.
  await phone.setOffline(true);
  page = phone.page;
  await page.goto(pageAddress);
  await workOffLine(page);
  await openSaved();
  await expect.poll(() => colourAt(page, [150, 400])).toEqual(RED);
});

test('a sketch of earlier years opens with all its layers', async () => {
  const phone = await phoneWithPage(touchScreen);
  onTestFinished(() => phone.close());
  const { page } = phone;
  await signIn(page, pageAddress);
  await tap(page, /Forms/);
  await page.getByText('Submitted', { exact: true }).click();
  await page.locator('input[type=search]:visible').fill('Roots');
  await page.getByText('Roots in the drain').click();
  await page.locator('.formCanvas-advanced').click();
  // The points below are measured from the lower edge of the header. A plain object is made of the
  // rectangle, so that its values survive the way out of the page.
  const { bottom = 0 } = await page
    .locator('.canvas-header')
    .evaluate((header) => header.getBoundingClientRect().toJSON());
  await expect.poll(() => colourAt(page, [160, bottom + 260])).toEqual(BLUE);
  expect(await colourAt(page, [64, bottom + 150])).toEqual([0, 0, 0]);
  await tap(page, 'Layers');
  await expect
    .poll(() => page.locator('.layer-row').allInnerTexts())
    .toEqual(['background', 'grid', 'content', 'text', 'legends']);
});
