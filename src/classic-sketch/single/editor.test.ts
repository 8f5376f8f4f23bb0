/*
 * Drives the editor with synthetic touches and checks both the pixels on its canvas and the track,
 * the record of strokes from which a drawing can be rebuilt. `draw` feeds the shared `editor`, and
 * `at` reads back how opaque a pixel is. Every test starts with a new editor of 200 by 150;
 * `afterEach` removes only that one, so tests that make another remove it themselves.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ovdCanvas } from './editor';

let page: HTMLElement;
let editor: ovdCanvas;

const newEditor = (settings: object = {}): ovdCanvas => {
  const canvas = page.appendChild(document.createElement('canvas'));
  const created = new ovdCanvas({ canvas, track: 'array', ...settings });
  created.resize(200, 150);
  // Set after the resize, because giving a canvas a size resets its context. A stroke 6 wide
  // reaches 3 pixels to each side of its path, so the pixels checked needn't be hit exactly.
  created.getDrawContext().lineWidth = 6;
  return created;
};

beforeEach(() => {
  page = document.body.appendChild(document.createElement('div'));
  editor = newEditor();
});
afterEach(() => {
  editor.removeInstance();
  page.remove();
  vi.restoreAllMocks();
});

function draw(...points: [x: number, y: number][]): void {
  const { drawCanvas: target } = editor;
  const { left, top } = target.getBoundingClientRect();
  for (const [step, [x, y]] of points.entries()) {
    // The rectangle is relative to the viewport, so scrolling is added to get page coordinates.
    // The extra 0.4 puts touches between pixels, yet the track is expected to hold whole numbers:
    // 20.4 becomes 20.
    const place = { pageX: left + x + scrollX + 0.4, pageY: top + y + scrollY + 0.4 };
    const targetTouches = [new Touch({ identifier: 1, target, ...place })];
    target.dispatchEvent(new TouchEvent(step ? 'touchmove' : 'touchstart', { targetTouches }));
  }
  target.dispatchEvent(new TouchEvent('touchend'));
}

const at = ({ canvas }: ovdCanvas, x: number, y: number): number =>
  Number(canvas.getContext('2d')?.getImageData(x, y, 1, 1).data[3]);

test('strokes, what is wiped out and stamps are in the track, and are drawn again from it', async () => {
  const picture = Object.assign(document.createElement('canvas'), { width: 10, height: 10 });
  picture.getContext('2d')?.fillRect(0, 0, 10, 10);
  const image_list = [{ file: picture.toDataURL() }, { file: picture.toDataURL(), attr: 'eraser' }];
  const lists = { image_list, loaded_image: {} };
  const palette = new ovdCanvas.stamp({ target: page, relationship: editor, ...lists });
  palette.display();
  const [stamp, eraser] = palette.container.querySelectorAll('img');
  await Promise.all([...palette.container.querySelectorAll('img')].map((image) => image.decode()));

  draw([20, 20], [100, 20], [180, 20]);
  eraser?.click();
  draw([100, 30], [100, 20]);
  stamp?.click();
  await expect
    .poll(() => {
      // Stamps again on each try until the mark shows. The number of stamps in the track therefore
      // varies, and only its first three entries are compared below.
      draw([50, 100]);
      return at(editor, 50, 100);
    })
    .toBe(255);
  expect([at(editor, 60, 20), at(editor, 100, 20), at(editor, 150, 20)]).toEqual([255, 0, 255]);
  expect(editor.changesMade).toBe(true);

  const text = editor.trackSave();
  // Three points give two entries, each starting where the one before ended.
  expect(JSON.parse(text).data.slice(0, 3)).toEqual([
    { type: 'pencil', sx: 20, sy: 20, x: 100, y: 20 },
    { type: 'pencil', sx: 100, sy: 20, x: 180, y: 20 },
    { type: 'eraser', sx: 100, sy: 30, x: 100, y: 20 },
  ]);
  const again = newEditor();
  again.trackLoad(text, palette);
  expect([at(again, 60, 20), at(again, 100, 20), at(again, 50, 100)]).toEqual([255, 0, 255]);
  expect(again.trackSave()).toBe(text);
  again.removeInstance();
});

test('a drawing can be kept as a picture, and grows with its canvas', async () => {
  draw([20, 20], [100, 20]);
  const address = editor.base64Save();
  editor.clearCanvas();
  expect([at(editor, 60, 20), editor.track?.data]).toEqual([0, []]);
  editor.base64Load(address);
  await expect.poll(() => at(editor, 60, 20)).toBe(255);
  // The width grows while the height shrinks. The pixel at 60,20 lies within both sizes and has to
  // outlive the reset that resizing a canvas brings.
  editor.resize(300, 100);
  expect([editor.canvas.width, at(editor, 60, 20)]).toEqual([300, 255]);
});

test('with snap, the pencil draws straight lines on the grid', () => {
  editor.snap = true;
  draw([25, 25], [60, 90], [119, 39]);
  // A line straight from 25,25 to 119,39 would be at about y 33 where x is 80, too far from 20 for
  // a stroke 6 wide. Paint at 80,20 thus shows that the ends were moved to the grid.
  expect([at(editor, 80, 20), at(editor, 50, 60)]).toEqual([255, 0]);
});

test('says what is missing, and numbers each editor with the first number that is free', () => {
  expect(() => new ovdCanvas()).toThrow('ovdCanvas::canvas has not been initialized.');
  expect(() => new ovdCanvas({ canvas: 'none' })).toThrow('ovdCanvas::canvas could not be found.');
  const { stamp, instance } = ovdCanvas;
  expect(() => new stamp()).toThrow('ovdCanvas.stamp::target is not set.');
  expect(() => new stamp({ target: 'none' })).toThrow('ovdCanvas.stamp::target is invalid.');
  expect(() => new stamp({ target: page })).toThrow('No relationship defined.');
  const alert = vi.spyOn(window, 'alert').mockImplementation(() => {});
  // Broken JSON is reported through `alert` and doesn't throw; the mock keeps the dialog from
  // blocking the test.
  editor.trackLoad('{');
  expect(alert).toHaveBeenCalledOnce();
  const { instance: number } = editor;
  expect(instance.getInstanceFromEle(editor.canvas)).toBe(number);
  editor.removeInstance();
  const next = newEditor();
  expect([next.instance, instance.get(number)]).toEqual([number, next]);
  next.removeInstance();
});
