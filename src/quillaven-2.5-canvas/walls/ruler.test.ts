/*
 * Checks the ruler's labels under several cameras and sheet settings, by reading the SVG text from
 * the page and polling until it matches.
 */
import { expect, test } from 'vitest';
import { sheetOf } from '../sheet/grid-shape';
import { openPlan } from '../testing/open-plan';

/** The first labels along the top, each with its place. */
const labels = (): string[] =>
  [...document.querySelectorAll('.sketch-ruler text')]
    .filter((label) => label.getAttribute('y') === '24')
    .map((label) => `${label.textContent} ${Math.round(Number(label.getAttribute('x')))}`)
    .slice(0, 3);

// At zoom 1 a metre takes 64 pixels. Half as large it takes 32, and the labels go in steps of 4
// metres, 128 pixels apart. With the camera at -150 the first label is 2m, at 128 - 150 = -22,
// just outside the view.
test.each([
  ['at its own size', { x: 0, z: 1 }, {}, ['0m 0', '1m 64', '2m 128']],
  ['half as large', { x: 0, z: 0.5 }, {}, ['0m 0', '4m 128', '8m 256']],
  ['twice as large', { x: 0, z: 2 }, {}, ['0m 0', '0.5m 64', '1m 128']],
  ['in feet', { x: 0, z: 1 }, { rulerUnit: 'ft' }, ['0ft 0', '1ft 20', '2ft 39']],
  ['with the sheet moved in', { x: 50, z: 1 }, {}, ['0m 50', '1m 114', '2m 178']],
  ['with its edge out of view', { x: -150, z: 1 }, {}, ['2m -22', '3m 42', '4m 106']],
  ['on a photo', { x: 0, z: 1 }, { showRuler: false }, []],
])('the ruler measures the sheet %s', async (_, camera, props, expected) => {
  const { editor } = await openPlan();
  editor.setCamera({ y: 0, ...camera });
  editor.updateShape({ id: sheetOf(editor)?.id ?? 'shape:none', type: 'grid', props } as never);
  await expect.poll(labels).toEqual(expected);
});
