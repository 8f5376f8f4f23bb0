/*
 * Drives a `Canvas` with made-up touch and mouse events and reads the pixels, the undo history and
 * the legend counts back. Each test gets a fresh drawing of 400 by 300 on a target 50 pixels below
 * the top of the page, so touches, which are in page coordinates, lie 50 below their place in the
 * drawing. A finished stroke reaches its layer with the next frame, hence the waiting before
 * pixels are read.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { Canvas } from '.';
import type { Layer } from './layer';
import { nextFrame } from './pictures';

let canvas: Canvas;
let target: HTMLElement;
/**
 * Shared by all tests, so the calls have to be cleared before each one.
 */
const events = { onUndoState: vi.fn(), onRedoState: vi.fn(), onUpdateLegend: vi.fn() };

beforeEach(() => {
  vi.clearAllMocks();
  target = document.createElement('div');
  target.style.cssText = 'position: absolute; left: 0; top: 50px; width: 400px';
  document.body.append(target);
  canvas = new Canvas(target, { width: 400, height: 300, events });
});
afterEach(() => {
  // Shutdown deletes the fields that it reads itself, so a second one would throw.
  if (!canvas.isClosed) canvas.shutdown();
  target.remove();
});

const fingers = (...points: [number, number][]): Touch[] =>
  points.map(
    ([pageX, pageY], identifier) =>
      new Touch({ identifier, target: canvas.renderCanvas, pageX, pageY }),
  );

/**
 * Calls the handler directly, so it also works where the canvas listens only to the mouse. An end
 * has no points: the stroke then ends where the finger was last.
 */
const touch = (type: 'start' | 'move' | 'end', ...points: [number, number][]): void =>
  canvas.handleEvent(new TouchEvent(`touch${type}`, { targetTouches: fingers(...points) }));

/**
 * Has to be really dispatched: the canvas reads `offsetX` and `offsetY`, which the browser works
 * out from the client position.
 */
const mouse = (type: 'down' | 'move' | 'up', x: number, y: number): void => {
  const { left, top } = canvas.renderCanvas.getBoundingClientRect();
  const place = { clientX: left + x, clientY: top + y, bubbles: true };
  canvas.renderCanvas.dispatchEvent(new MouseEvent(`mouse${type}`, place));
};

/** From one point of the drawing to another, with the page's scale and place as they are at first. */
async function draw(x1: number, y1: number, x2 = x1 + 40, y2 = y1): Promise<void> {
  // The 50 is the target's distance from the top of the page.
  touch('start', [x1, y1 + 50]);
  touch('move', [x2, y2 + 50]);
  touch('end');
  await nextFrame();
}

/** How opaque a layer is at a point. */
const at = ({ context }: Layer, x: number, y: number): number =>
  Number(context.getImageData(x, y, 1, 1).data[3]);

// Zoomed: 300 / 2 + 100 = 250 and (250 - 50) / 2 = 100. The grid of 32 rounds down: 250 becomes 7
// * 32 = 224, and 63.9 becomes 32, while 64 lies on a line and stays.
test.each<[string, object, [number, number], number[]]>([
  ['zoomed and moved', { pinchScale: 2, transformX: 100 }, [300, 250], [250, 100]],
  ['on the grid', { pinchScale: 2, transformX: 100, inSnap: true }, [300, 250], [224, 96]],
  ['just below a line of the grid', { inSnap: true }, [63.9, 114], [32, 64]],
  ['with the hand, off the grid', { inSnap: true, ignoreSnap: true }, [63, 114], [63, 64]],
])('a touch finds its place in a drawing, %s', (_name, state, point, place) => {
  Object.assign(canvas, state);
  touch('start', point);
  touch('end');
  const { x1, y1, x2, y2 } = canvas.mouse;
  expect([x1, y1]).toEqual(place);
  expect([x2, y2]).toEqual(place);
});

test('with a mouse, strokes land under the pointer, also after the drawing was moved', async () => {
  const layer = canvas.newLayer('content');
  Object.assign(canvas.options, { wndWidth: 100, wndHeight: 100 });
  // At scale 1 the limits are 400 - 100 = 300 and 300 - 100 = 200, so both offsets are taken as
  // they are.
  canvas.panTo(60, 20);
  canvas.setThickness(6);
  canvas.setTool('pencil');
  mouse('down', 100, 50);
  mouse('move', 140, 50);
  mouse('up', 140, 50);
  await nextFrame();
  // The second point is the middle of where the stroke would lie if the pan offsets were added
  // once more.
  expect([at(layer, 120, 50), at(layer, 180, 70)]).toEqual([255, 0]);
});

test('undo and redo go through all layers, ten steps back at most', async () => {
  const content = canvas.newLayer('content');
  const text = canvas.newLayer('text');
  canvas.setThickness(6);
  canvas.setTool('line');
  content.setActive();
  await draw(20, 20);
  text.setActive();
  await draw(20, 60);
  const drawn = (): boolean[] => [at(content, 40, 20) > 0, at(text, 40, 60) > 0];
  expect(drawn()).toEqual([true, true]);
  canvas.undo();
  expect(drawn()).toEqual([true, false]);
  // Two more steps, because the first press on a newly active layer saves that layer as it was.
  // The history is content empty, content drawn, text empty, text drawn; the step from the third
  // to the second changes no pixel.
  canvas.undo();
  canvas.undo();
  expect(drawn()).toEqual([false, false]);
  expect(events.onUndoState).toHaveBeenLastCalledWith(canvas, { state: 'inactive' });
  for (let step = 0; step < 3; step++) canvas.redo();
  expect(drawn()).toEqual([true, true]);

  canvas.undo();
  // A stroke after an undo cuts off what could have been redone.
  await draw(100, 60);
  expect(events.onRedoState).toHaveBeenLastCalledWith(canvas, { state: 'inactive' });
  for (let stroke = 0; stroke < 12; stroke++) await draw(10 * stroke, 200);
  expect(canvas.undoHistory).toHaveLength(10);
  for (let step = 0; step < 12; step++) canvas.undo();
  // The ten entries left are those after strokes 3 to 12. Undo stops at the oldest, which shows x
  // from 0 to 60; 145 was covered by the twelfth stroke alone.
  expect([canvas.undoIndex, at(text, 20, 200) > 0, at(text, 145, 200)]).toEqual([0, true, 0]);
});

test('a tap between two strokes on different layers doesn’t spoil undo', async () => {
  const text = canvas.newLayer('text');
  const content = canvas.newLayer('content');
  canvas.setThickness(6);
  text.setActive();
  canvas.setTool('pencil');
  // This press saves the text layer though nothing is drawn. The content layer needs a state of
  // its own before its stroke, or the undo would put back the text layer and leave the stroke
  // standing.
  touch('start', [10, 60]);
  touch('end');
  content.setActive();
  await draw(20, 20);
  canvas.undo();
  expect(at(content, 40, 20)).toBe(0);
});

test('a new stroke keeps the one that is still on its way to the layer', async () => {
  const layer = canvas.newLayer('content');
  canvas.setThickness(6);
  canvas.setTool('pencil');
  // Both run up to their wait before any frame comes. The second press must therefore copy the
  // first stroke to the layer at once.
  const first = draw(20, 20);
  const second = draw(20, 60);
  await Promise.all([first, second]);
  expect([at(layer, 40, 20), at(layer, 40, 60)]).toEqual([255, 255]);
});

test('a second finger ends a stroke, and an eraser leaves the layer ready for others', async () => {
  const layer = canvas.newLayer('content');
  canvas.setThickness(6);
  canvas.setTool('pencil');
  touch('start', [20, 70]);
  touch('move', [60, 70]);
  // Two touches drop the stroke. The move and the end that follow find the pointer up, so nothing
  // is saved.
  touch('start', [60, 70], [200, 70]);
  touch('move', [90, 70]);
  touch('end');
  await nextFrame();
  expect([at(layer, 40, 20), canvas.undoHistory.length]).toEqual([0, 0]);

  await draw(20, 20, 200, 20);
  canvas.setTool('eraser', ['legend']);
  expect(canvas.activeTool?.property).toEqual(['legend']);
  touch('start', [100, 70]);
  touch('move', [101, 70]);
  touch('start', [101, 70], [200, 70]);
  touch('end');
  canvas.setTool('pencil');
  await draw(20, 60);
  // What was erased before the second finger came stays erased. The last value shows that the
  // pencil can draw on the layer again.
  expect([at(layer, 100, 20), at(layer, 150, 20), at(layer, 40, 60)]).toEqual([0, 255, 255]);
});

test('the hand never leaves the drawing', () => {
  Object.assign(canvas.options, { wndWidth: 300, wndHeight: 600 });
  canvas.setTool('hand');
  touch('start', [200, 200]);
  touch('move', [150, 150]);
  const { transformX, transformY } = canvas;
  // Sideways there is room for 400 - 300 = 100. The window is higher than the drawing, 300 - 600
  // is below zero, so the vertical offset stays 0.
  expect([transformX, transformY]).toEqual([50, 0]);
  for (let x = 140; x > 0; x -= 10) touch('move', [x, 150]);
  expect(canvas.transformX).toBe(100);
  // The browser gives the style back in its own spelling, with spaces and units.
  expect(canvas.container.style.transform).toBe('scale(1) translate3d(-100px, 0px, 0px)');
});

test.each([true, false])('icons count where they stand, with snap %s', async (snap) => {
  canvas.newLayer('content');
  const icon = Object.assign(document.createElement('canvas'), { width: 8, height: 8 });
  const stamp = (): void => {
    canvas.setTool('stamp');
    Object.assign(canvas.activeTool ?? {}, { img: icon, legend: 'pump', width: 8, height: 8 });
  };
  const counts = (): number[] =>
    Object.values(canvas.legends.legendCount).map(({ pump }) => Number(pump));
  // `newLayer` doesn't set this. With it the first press saves the layer without icons, which the
  // second undo needs to go back to.
  canvas.activeLayerChange = true;
  canvas.setSnap(snap);
  stamp();
  await draw(150.5, 90.25, 200.5, 100.25);
  // Starts elsewhere but ends at the same point as the first, so both count at one place. On the
  // grid 200.5 and 100.25 become 192 and 96.
  await draw(240, 90, 200.5, 100.25);
  expect(counts()).toEqual([2]);
  if (snap) expect(canvas.legends.legendCount).toEqual({ '192,96': { pump: 2 } });
  canvas.undo();
  expect(counts()).toEqual([1]);
  canvas.undo();
  expect(counts()).toEqual([]);
  canvas.redo();
  canvas.redo();
  await draw(300, 100);
  expect(counts()).toEqual([2, 1]);
  // Covers 168 to 216 across and 72 to 120 down: the place of the first two icons with or without
  // snap, but not the third, which ends at 340.
  canvas.deleteLegendXY(192 - 24, 96 - 24, 48, 48);
  expect(counts()).toEqual([1]);
  // The changes told add up to what is left: 2 - 1 - 1 + 2 + 1 - 2 = 1.
  expect(events.onUpdateLegend.mock.calls.reduce((sum, [, change]) => sum + change, 0)).toBe(1);
});

test('each tapped icon is a step of its own', async () => {
  const layer = canvas.newLayer('legends');
  canvas.activeLayerChange = true;
  canvas.setTool('stamp');
  const img = Object.assign(document.createElement('canvas'), { width: 8, height: 8 });
  img.getContext('2d')?.fillRect(0, 0, 8, 8);
  Object.assign(canvas.activeTool ?? {}, { img, legend: 'pump', width: 8, height: 8 });
  const places = [40, 80, 120];
  // No move comes between press and release, yet each tap has to be saved. With the empty layer
  // that makes four states, so the third undo shows no icon.
  for (const x of places) {
    touch('start', [x, 90]);
    touch('end');
    await nextFrame();
  }
  const shown = (): number[] => places.filter((x) => at(layer, x, 40) > 0);
  const steps = [shown()];
  for (const step of ['undo', 'undo', 'undo', 'redo', 'redo', 'redo'] as const) {
    canvas[step]();
    steps.push(shown());
  }
  expect(steps).toEqual([places, [40, 80], [40], [], [40], [40, 80], places]);
});

test('a cleared layer can be had back', async () => {
  const layer = canvas.newLayer('background');
  canvas.newLayer('content').setActive();
  layer.fillColour('#fff');
  layer.clearLayer();
  // The two entries are the filled layer and the cleared one, although another layer is active.
  expect([at(layer, 5, 5), canvas.undoHistory.length]).toEqual([0, 2]);
  canvas.undo();
  expect(at(layer, 5, 5)).toBe(255);
});

// Fitted, 20 by 30 grows tenfold to 200 by 300 and leaves the left side, with the first and third
// points, empty. Unscaled at 10, 10 it reaches to 30, 40 and covers only the third.
test.each<[string, object, [number, number], number[]]>([
  ['fitted', { ratio: true }, [20, 30], [0, 255, 0]],
  ['stretched', { stretch: true }, [20, 30], [255, 255, 255]],
  ['tiled', { grid: true }, [20, 30], [255, 255, 255]],
  ['as large as it is', { x: 10, y: 10 }, [20, 30], [0, 0, 255]],
])('a picture is drawn %s', async (_name, options, [width, height], opaque) => {
  const layer = canvas.newLayer('background');
  const picture = Object.assign(document.createElement('canvas'), { width, height });
  picture.getContext('2d')?.fillRect(0, 0, width, height);
  await layer.loadImage({ url: picture.toDataURL(), ...options });
  expect([at(layer, 5, 5), at(layer, 200, 290), at(layer, 25, 35)]).toEqual(opaque);
  // This address holds no picture. The call must still settle and add nothing to the history.
  await layer.loadImage({ url: 'data:,none' });
  expect(canvas.undoHistory).toHaveLength(1);
});

test('the newest drawing has the fingers and the window; a closed one keeps nothing', () => {
  const first = canvas;
  const other = document.createElement('div');
  document.body.append(other);
  canvas = new Canvas(other, { width: 100, height: 100 });
  // Handed to the first drawing, but the newest one takes it.
  first.handleEvent(new TouchEvent('touchstart', { targetTouches: fingers([5, 5]) }));
  expect([first.mouse.down, canvas.mouse.down]).toEqual([false, true]);
  const layer = first.newLayer('content');
  // Kept here, since the layer is cleaned up by the shutdown.
  const element = layer.canvas;
  first.shutdown();
  expect([element.isConnected, element.width, first.layers]).toEqual([false, 0, undefined]);
  // A wrong height, so that the resize has something to put right. The older drawing's shutdown
  // must not have taken the window listener away.
  other.style.height = '5px';
  window.dispatchEvent(new Event('resize'));
  expect(other.style.height).toBe('100px');
  other.remove();
});

test('layers keep their pictures when the drawing changes its size', () => {
  const layer = canvas.newLayer('content');
  layer.fillColour('#000');
  canvas.resize(500, null);
  // A new width empties a canvas, so the pixels are read before and put back at the top left: 399
  // is the last old column, 450 lies in the new part. Null keeps the height.
  expect([at(layer, 399, 10), at(layer, 450, 10), target.style.height]).toEqual([255, 0, '300px']);
});
