/*
 * Saves drawings from real canvases into a folder of layer files, loads them into other canvases,
 * and judges the result by pixels, file texts, markers and raised events. `save` and `load` turn
 * the callbacks into promises; the data object passed between them holds keys, names and legend,
 * while the pixels travel through the files. The canvases share one `onUpdateLegend` mock, so
 * calls from saved and loaded drawings land in one list.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { dataFiles, exists, inFolder, writeFile } from '../api/file-tree/data-files';
import { find } from '../page-kit';
import { DeviceFullError } from '../platform/device-full';
import { freshDevice } from '../testing/device';
import { Canvas } from '.';
import type { CanvasData } from './layer-files';
import { nextFrame } from './pictures';

freshDevice();

const FOLDER = '1700000000123/';
const TEMPLATE = '5.0.0.[layer].base64.png';
const nameOf = (key: string): string => `5.0.0.${key}.base64.png`;

let canvas: Canvas;
const open: Canvas[] = [];
const newCanvas = (): Canvas => {
  const target = document.body.appendChild(document.createElement('div'));
  const created = new Canvas(target, { width: 64, height: 48, events: { onUpdateLegend } });
  open.push(created);
  return created;
};
const onUpdateLegend = vi.fn();
beforeEach(() => {
  vi.clearAllMocks();
  canvas = newCanvas();
});
afterEach(() => {
  vi.restoreAllMocks();
  for (const each of open.splice(0)) {
    each.target.remove();
    each.shutdown();
  }
  for (const dialog of document.querySelectorAll('dialog')) dialog.close();
});

/**
 * Settles only when the save succeeds, as `saveLayers` calls `success` on no other path. The
 * default is read at each call, so it is the canvas of the running test.
 */
const save = (saved = canvas): Promise<CanvasData> =>
  new Promise((resolve) => saved.beginSave(TEMPLATE, FOLDER, resolve));

const load = ({ layers, legend }: CanvasData, into = newCanvas()): Promise<Canvas> =>
  new Promise((resolve) => into.beginLoad(TEMPLATE, FOLDER, layers, legend, () => resolve(into)));

const colourOf = (drawing: Canvas, title: string): number[] | false => {
  const layer = drawing.findLayer(title);
  return layer && [...layer.context.getImageData(3, 3, 1, 1).data];
};

test('a drawing comes back layer by layer, and the server hears of what is new', async () => {
  canvas.newLayer('background', '7').fillColour('#ff0000');
  canvas.newLayer('content', '2').fillColour('#0000ff');
  canvas.newLayer('text', 'layer_9');
  canvas.legends.add('pump', 32, 64);
  await writeFile(FOLDER, `${nameOf('2')}.synced`, 'ok');

  const data = await save();
  expect(data).toEqual({
    layers: [
      { key: '7', name: 'background' },
      { key: '2', name: 'content' },
      { key: 'layer_9', name: 'text' },
    ],
    legend: { '32,64': { pump: 1 } },
  });
  expect(await exists(FOLDER, `${nameOf('2')}.synced`)).toBeUndefined();
  expect(await (await exists(FOLDER, nameOf('7')))?.text()).toMatch(/^data:image\/png;base64,\S+$/);
  // What is stamped from now on isn't in the saved answer.
  canvas.legends.add('pump', 32, 64);
  expect(data.legend).toEqual({ '32,64': { pump: 1 } });

  const again = await load({
    ...data,
    legend: { '64,96': { pump: 2 }, '1,1': { pump: 1, tap: 1 } },
  });
  expect(again.layers.map(({ index }) => index)).toEqual(['7', '2', 'layer_9']);
  expect(colourOf(again, 'background')).toEqual([255, 0, 0, 255]);
  expect(colourOf(again, 'content')).toEqual([0, 0, 255, 255]);
  // Stamping on the first canvas raised calls too, so only the last two count here. `show` reports
  // totals for each kind: pump has 2 at 64,96 and 1 at 1,1, which makes 3.
  expect(onUpdateLegend.mock.calls.slice(-2)).toEqual([
    ['pump', 3],
    ['tap', 1],
  ]);
  expect([again.changesMade, again.undoHistory]).toEqual([false, []]);
});

test('a layer that couldn’t be read isn’t written over until somebody draws on it', async () => {
  await writeFile(FOLDER, nameOf('broken'), 'no picture');
  // Three ways to fail: a file that is no picture, no file at all, and a key that `KEY` refuses
  // for its slash. The first two layers stay `isUnread`, so `saveLayer` skips them; the third gets
  // a fresh key instead.
  const layers = ['broken', 'elsewhere', '../9'].map((key) => ({ key, name: key }));
  const drawing = await load({ layers, legend: {} });
  const { layers: saved } = await save(drawing);
  expect(saved.map(({ name }) => name)).toEqual(['broken', 'elsewhere', '../9']);
  expect(saved[2]?.key).toMatch(/^layer_\d+$/);
  const text = async (): Promise<string | undefined> =>
    (await exists(FOLDER, nameOf('broken')))?.text();
  expect(await text()).toBe('no picture');
  expect(await exists(FOLDER, nameOf('elsewhere'))).toBeUndefined();

  const layer = drawing.findLayer('broken');
  if (layer) layer.setActive();
  drawing.confirmRender();
  await save(drawing);
  expect(await text()).toMatch(/^data:image/);
});

test('a save waits for the drawing to be there, with the stroke that is on its way', async () => {
  canvas.newLayer('content', 'late').fillColour('#00ff00');
  const data = await save();
  const drawing = newCanvas();
  const loaded = load(data, drawing);
  // The load is still running here. Without the wait for `canvas.loaded`, the save would list only
  // the layers made so far.
  expect((await save(drawing)).layers).toEqual(data.layers);
  await loaded;
  drawing.setColour('#ff0000');
  drawing.renderCtx.fillRect(0, 0, 9, 9);
  drawing.confirmRender();
  await save(drawing);
  // The data of the first save still serves, because the new stroke changed only the file behind
  // the same key.
  expect(colourOf(await load(data), 'content')).toEqual([255, 0, 0, 255]);
});

test('a drawing is there only with its last layer: a save would write over what is missing', async () => {
  canvas.newLayer('background', 'slow').fillColour('#ff0000');
  canvas.newLayer('content', 'quick').fillColour('#0000ff');
  const data = await save();
  const { promise: isRead, resolve: read } = Promise.withResolvers<void>();
  const text = Blob.prototype.text;
  // Holds back only the first read, that of the background. It is a `function` because the
  // original needs the file as its `this`.
  vi.spyOn(Blob.prototype, 'text').mockImplementationOnce(async function (this: Blob) {
    await isRead;
    return text.call(this);
  });
  const drawing = newCanvas();
  const colours = load(data, drawing).then(() => colourOf(drawing, 'background'));
  // The others don't wait for it.
  await expect.poll(() => colourOf(drawing, 'content')).toEqual([0, 0, 255, 255]);
  // Two frames give a load that doesn't wait for the slow layer time to finish too early;
  // `colours` would then hold a transparent pixel. `PATIENCE` lets the walk pass a slow layer, but
  // `Promise.all` keeps the load open.
  await Promise.race([colours, nextFrame().then(nextFrame)]);
  read();
  expect(await colours).toEqual([255, 0, 0, 255]);
});

test('a save that fails says so, and the server keeps what it has', async () => {
  canvas.newLayer('content', 'full');
  await writeFile(FOLDER, `${nameOf('full')}.synced`, 'ok');
  vi.spyOn(dataFiles, 'write').mockRejectedValue(new DeviceFullError());
  const success = vi.fn();
  // Called directly, since the promise from `save` would never settle here.
  canvas.beginSave(TEMPLATE, FOLDER, success);
  await expect.poll(() => document.querySelector('dialog')?.textContent).toContain('no room');
  expect(success).not.toHaveBeenCalled();
  expect(document.querySelector('.preloader')).toBeNull();
  // The marker goes only after the write has succeeded, so a rejected write leaves it in place.
  expect(await dataFiles.kind(inFolder(FOLDER, `${nameOf('full')}.synced`))).toBe('file');
  find(document, 'dialog button').click();
});
