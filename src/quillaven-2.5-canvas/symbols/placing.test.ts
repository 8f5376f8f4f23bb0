/*
 * Plays a finger on an open plan to check where placed pictures land, and what becomes of them
 * when a touch is broken off.
 */
import type { TLImageShape } from 'tldraw';
import { expect, test } from 'vitest';
import { openPlan } from '../testing/open-plan';
import { pictureAsset } from './picture-asset';

test('pictures go to a grid of 8 and keep their own size', async () => {
  const { editor, finger } = await openPlan();
  const asset = pictureAsset('asset:sofa' as never, { name: 'Sofa', src: '', w: 140, h: 30 });
  editor.createAssets([asset]);
  const choice = { assetId: asset.id, imageId: 'sofa', categoryId: 'test' };
  const place = (): TLImageShape => editor.getOnlySelectedShape() as TLImageShape;

  editor.setCurrentTool('image-gallery-tool');
  // Without a chosen picture the tool places nothing.
  finger.tap([13, 21]);
  expect(place()).toBeNull();

  // Goes by way of select, as placeWith does.
  editor.setCurrentTool('select');
  editor.setCurrentTool('image-gallery-tool', choice);
  // 13 / 8 is about 1.6 and goes to 16; 21 / 8 is about 2.6 and goes to 24.
  finger.down([13, 21]);
  expect(place()).toMatchObject({
    x: 16,
    y: 24,
    props: { w: 140, h: 30 },
    meta: { imageId: 'sofa' },
  });
  finger.move([19.9, 3]);
  expect(place()).toMatchObject({ x: 16, y: 0 });
  // Half a step goes up: 4 becomes 8, while 3 went to 0.
  finger.move([19.9, 4]);
  expect(place()).toMatchObject({ x: 16, y: 8 });
  finger.up([19.9, 4]);
  const first = place().id;
  finger.tap([200, 200]);
  expect(place().id).not.toBe(first);

  const images = (): number =>
    editor.getCurrentPageShapes().filter(({ type }) => type === 'image').length;
  finger.down([250, 250]);
  // The picture is there as soon as the finger is down, so an interrupted touch has to take it
  // away again.
  expect(images()).toBe(3);
  // A second finger: people zoom.
  editor.interrupt();
  finger.up([250, 250]);
  expect(images()).toBe(2);
  editor.cancelDoubleClick();

  finger.down([300, 300]);
  editor.cancel();
  finger.up([300, 300]);
  const last = place().id;
  // After a cancel, a tap adds no picture.
  finger.tap([400, 400]);
  expect(place().id).toBe(last);
});

test('the compass tool places one north arrow', async () => {
  const { editor, finger } = await openPlan();
  // 100 and 300 aren't multiples of 8, so the arrow stays exactly where the tap was.
  for (const x of [100, 300]) {
    editor.setCurrentTool('compass-tool');
    finger.tap([x, 100]);
    expect(editor.getPath()).toBe('select.idle');
    expect(editor.getOnlySelectedShape()).toMatchObject({ x, y: 100, props: { w: 100, h: 100 } });
  }
  // Both taps share one asset.
  expect(editor.getAssets().map(({ id }) => id)).toEqual(['asset:compass']);
  editor.undo();
  expect(editor.getCurrentPageShapes().filter(({ type }) => type === 'image')).toHaveLength(1);
});
