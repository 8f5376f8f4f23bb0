/*
 * Builds a Zoom on a Canvas, drives it with hand-made touch events and reads back the scale and
 * shift it leaves. show() sets the shared canvas that pinch(), view() and the clean-up use, so a
 * test calls it first.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { Canvas } from '.';
import { Zoom } from './zoom';

let canvas: Canvas;
afterEach(() => {
  vi.restoreAllMocks();
  canvas.target.remove();
  canvas.shutdown();
});

/** The window is 412 × 860, and 60 of it aren't for the drawing. */
function show(width: number, height: number): Zoom {
  const area = document.body.appendChild(document.createElement('div'));
  area.style.cssText = 'position: absolute; left: 0';
  const bar = (height: number): HTMLElement => {
    const element = area.appendChild(document.createElement('div'));
    element.style.height = `${height}px`;
    return element;
  };
  canvas = new Canvas(area, { width, height });
  return new Zoom(canvas, { area, navbar: bar(40), header: bar(20) });
}

function pinch(...spans: number[]): void {
  for (const [step, span] of spans.entries()) {
    // Below the 60 of bars, a first finger at 103, 260 is a quarter of the way across and down the
    // 412 × 800 room: point 256 of a drawing of 1024.
    const targetTouches = [103, 103 + span].map(
      (x, identifier) =>
        new Touch({ identifier, target: canvas.renderCanvas, clientX: x, clientY: 260 }),
    );
    const type = step === 0 ? 'touchstart' : 'touchmove';
    canvas.renderCanvas.dispatchEvent(new TouchEvent(type, { targetTouches }));
  }
  canvas.renderCanvas.dispatchEvent(new TouchEvent('touchend'));
}

const view = (): number[] =>
  [canvas.pinchScale, canvas.transformX, canvas.transformY].map(Math.round);

test('two fingers zoom in four times at most, towards where they began, and out again', async () => {
  show(1024, 1024);
  pinch(50, 400);
  expect(view()).toEqual([4, 256, 256]);
  expect(canvas.inPinch).toBe(true);
  await expect.poll(() => canvas.inPinch).toBe(false);
  // This pinch starts from the 4 that the first one left: 4 × 10 / 200 asks for 0.2, which is
  // raised to 0.5.
  pinch(200, 100, 10);
  expect(canvas.pinchScale).toBe(0.5);
  expect(canvas.container.style.transform).toMatch(/^scale\(0.5\) translate3d\(/);
});

// The whole drawing fits at 412 / 103 = 4 and at 412 / 50 = 8.24, so zooming out stops there, even
// beyond the usual limit of 4.
test.each([
  [103, 100, 4],
  [50, 50, 8],
])('a drawing of %d × %d that fits exactly isn’t moved', (width, height, scale) => {
  show(width, height);
  pinch(50, 20);
  expect(view()).toEqual([scale, 0, 0]);
});

test('a drawing that has become smaller than the window grows with it', () => {
  const zoom = show(400, 400);
  canvas.pinchScale = 0.7;
  canvas.transformX = 30;
  zoom.resize();
  expect(view()).toEqual([1, 0, 0]);
  expect(canvas.container.style.transform).toBe('scale3d(1.03, 1.03, 1)');
  expect([canvas.target.style.width, canvas.target.style.height]).toEqual(['412px', '800px']);
});

test('what people type stays in sight when the keyboard comes', () => {
  const zoom = show(1024, 1024);
  canvas.setTool('write');
  canvas.mouse.y1 = 700;
  vi.spyOn(window, 'innerHeight', 'get').mockReturnValue(460);
  // The room is now 400 high. At a scale of 1 the lowest line in sight is 400 - 12 = 388, so the
  // view moves down by 312.
  zoom.resize();
  expect(canvas.transformY).toBeGreaterThan(300);
  expect(canvas.transformY).toBeLessThan(700);
});
