/*
 * Drives the app on a touch phone and writes one WebP per test into `docs/`. Each test gets a
 * phone of its own from `openApp`, taps its way to a screen and ends with `takePicture`. The floor
 * plan is given in the sheet's own coordinates, which `onScreen` turns into screen points just
 * before they are tapped, so the same numbers hold at whatever zoom `show` reaches. There the
 * order counts: walls first, then the doors and windows that sit on them, then furniture.
 */
import { writeFileSync } from 'node:fs';
import type { Page } from 'playwright';
import { onTestFinished, test } from 'vitest';
import { pageAddress, phoneWithPage } from './own-page';
import { signIn, tap, touchScreen } from './phone';
import { type Point, touch } from './touch';

async function openApp(): Promise<Page> {
  // The viewport of 412 by 860 gives pictures of 824 by 1720 pixels.
  const phone = await phoneWithPage({ ...touchScreen, deviceScaleFactor: 2 });
  onTestFinished(() => phone.close());
  const { page } = phone;
  await signIn(page, pageAddress);
  // `signIn` waits only for the greeting, and the picture needs the number of jobs too.
  await page.getByRole('button', { name: /^\d+ Jobs$/ }).waitFor();
  return page;
}

/** Keeps what the phone shows once its notices have gone, with round corners and an edge. */
async function takePicture(page: Page, name: string): Promise<void> {
  // The locator is resolved anew while waiting: when one notice goes, the next visible one becomes
  // the first. So this ends when none is left, at once if there was none.
  const passing = page.locator('.toast, .sync-strip, .upload-ring').filter({ visible: true });
  await passing.first().waitFor({ state: 'hidden' });
  const shot = await page.screenshot({ animations: 'disabled', caret: 'hide' });
  const picture = await page.evaluate(
    async (address) => {
      const screen = new Image();
      screen.src = address;
      await screen.decode();
      const { width, height } = screen;
      const canvas = Object.assign(document.createElement('canvas'), { width, height });
      const context = canvas.getContext('2d') as CanvasRenderingContext2D;
      context.roundRect(2, 2, width - 4, height - 4, 48);
      context.clip();
      context.drawImage(screen, 0, 0);
      // The stroke lies half on each side of the path, and the clip cuts off the outer half: 4
      // pixels of edge remain.
      context.lineWidth = 8;
      context.strokeStyle = '#8c959f';
      context.stroke();
      return canvas.toDataURL('image/webp', 0.75);
    },
    `data:image/png;base64,${shot.toString('base64')}`,
  );
  writeFileSync(`docs/${name}.webp`, picture.slice(picture.indexOf(',') + 1), 'base64');
}

test('the main menu', async () => {
  await takePicture(await openApp(), 'menu');
});

test('a form that works out its own answers', async () => {
  const page = await openApp();
  await tap(page, 'Forms');
  await tap(page, /^Gas fitting test/);
  await page.getByLabel('Before').fill('2.75');
  await page.getByLabel('After five minutes').fill('2.74');
  await page.keyboard.press('Tab');
  await page.getByLabel('Tight?').getByText('Pass').click();
  const title = page.getByRole('heading', { name: 'Gas fitting test' });
  await title.evaluate((heading) => heading.scrollIntoView());
  await takePicture(page, 'form');
});

/** From the sheet to the screen, as the editor shows it now. */
const onScreen = (page: Page, places: Point[]): Promise<Point[]> =>
  page.locator('.tl-shapes').evaluate((layer, places) => {
    const { x, y } = layer.getBoundingClientRect();
    const { a: zoom } = new DOMMatrix(getComputedStyle(layer).transform);
    // With a zoom of 0.76 and the layer at [-0.64, 139.68], the place [64, 32] comes out at [48,
    // 164].
    return places.map(([left, top]): Point => [x + zoom * left, y + zoom * top]);
  }, places);

async function tapSheet(page: Page, ...places: Point[]): Promise<void> {
  // All points are worked out before the first tap, so the sheet must not move between taps.
  for (const [x, y] of await onScreen(page, places)) {
    await page.touchscreen.tap(x, y);
    // Two quick taps would end a wall.
    await page.waitForTimeout(500);
  }
}

/** Shows the sheet at a scale, with one of its places at a point of the screen. */
async function show(page: Page, scale: number, place: Point, [x, y]: Point): Promise<void> {
  // Two places one unit apart on the sheet are as many pixels apart on the screen as the zoom.
  const isNearer = async (): Promise<boolean> => {
    const [[left], [right]] = (await onScreen(page, [
      [0, 0],
      [1, 0],
    ])) as [Point, Point];
    return right - left >= scale;
  };
  await page.mouse.move(x, y);
  await page.keyboard.down('Control');
  // This only zooms in: a sheet already larger than `scale` stays so. Small steps keep it from
  // overshooting far.
  while (!(await isNearer())) await page.mouse.wheel(0, -3);
  await page.keyboard.up('Control');
  // Control must be up by now, or the wheel would go on zooming. A place at [148, 264] that
  // belongs at [48, 164] is scrolled by 100 both ways, then measured again.
  for (;;) {
    const [[left, top]] = (await onScreen(page, [place])) as [Point];
    if (Math.hypot(left - x, top - y) < 4) return;
    await page.mouse.wheel(left - x, top - y);
    await page.waitForTimeout(100);
  }
}

/**
 * A dispatched click also reaches a control that is covered or out of view, where a real one would
 * wait.
 */
const choose = (page: Page, name: string): Promise<void> =>
  page.getByRole('radio', { name, exact: true }).dispatchEvent('click');

/** The next tap begins a wall of its own. */
async function beginWall(page: Page): Promise<void> {
  await choose(page, 'Door');
  await choose(page, 'Wall');
  await page.waitForTimeout(200);
}

/**
 * Each place gets a tap, so the side table is put down twice. All lie within the outer walls, 64
 * to 512 across and 32 to 736 down.
 */
const furniture: [name: string, ...places: Point[]][] = [
  ['King Size Bed', [76, 112]],
  ['Side Table - Square', [76, 72], [76, 224]],
  ['Bath 2', [448, 48]],
  ['Toilet 1', [352, 48]],
  ['Bathroom Sink 1', [352, 120]],
  ['Refrigerator - Fridge - Single', [440, 320]],
  ['Gas Cooktop 1', [448, 448]],
  ['Dining Room Table - 4 Seats', [256, 344]],
  ['Lounge 3 Seater', [80, 520]],
  ['Coffee Table Large Square', [152, 544]],
  ['TV Large', [296, 520]],
  ['Indoor Plant - Round 1', [80, 680]],
  ['Single Bed', [376, 656]],
];

test('a floor plan', async () => {
  const page = await openApp();
  await tap(page, 'Forms');
  await tap(page, /^Emergency lighting test/);
  await tap(page, /^Form Sketch/);
  await page.locator('.tl-shapes').waitFor({ state: 'attached' });
  await page.waitForTimeout(1000);
  // At this scale the far corner [512, 736] lands near [388, 699], so the whole plan fits on the
  // screen.
  await show(page, 0.76, [64, 32], [48, 164]);

  await choose(page, 'Floor Planner');
  await page.waitForTimeout(500);
  await tapSheet(page, [64, 32], [512, 32], [512, 736], [64, 736]);
  // A tap on the first corner would pick it up: the last wall is drawn there.
  const way = await onScreen(page, [
    [200, 400],
    [120, 200],
    [64, 32],
  ]);
  await touch(page, ...way.map((point) => [point]));
  await beginWall(page);
  await choose(page, 'Wall Tool - Wall Thickness: internal');
  await tapSheet(page, [64, 304], [512, 304]);
  await beginWall(page);
  await tapSheet(page, [336, 32], [336, 304]);
  await beginWall(page);
  await tapSheet(page, [320, 736], [320, 512], [512, 512]);
  await choose(page, 'Door');
  // Each of these places lies on a wall drawn above, such as [320, 592] on the one from [320, 736]
  // to [320, 512].
  await tapSheet(page, [112, 304], [400, 304], [64, 440], [320, 592]);
  await choose(page, 'Window');
  await tapSheet(page, [200, 32], [424, 32], [64, 576], [512, 416], [200, 736], [512, 592]);

  await choose(page, 'Back');
  for (const [name, ...places] of furniture) {
    await choose(page, 'Images');
    for (const button of [name, 'Collapse'])
      await page.getByRole('button', { name: button, exact: true }).dispatchEvent('click');
    await tapSheet(page, ...places);
    await choose(page, 'Select');
  }
  // Beside the plan, so that nothing is selected.
  await tapSheet(page, [300, 790]);
  await takePicture(page, 'floor-plan');
});
