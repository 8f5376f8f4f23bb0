/*
 * Times opening the sketch editor and exporting a full page from it, each against the bare drawing
 * kit. Both editors are mounted through show, which leaves behind a close function for whatever it
 * mounted last. Callers run that function before they show the next editor, so only one is on the
 * page while the clock runs. Both are opened once up front, which keeps the first loading out of
 * the results.
 */
import { createElement, type ReactElement } from 'react';
import { createRoot } from 'react-dom/client';
import { Box, type Editor, type TLShapePartial, Tldraw } from 'tldraw';
import { wait } from '../src/core/wait';
import { FormSketch, type FormSketchInterface } from '../src/quillaven-2.5-canvas';
import { sketchAssets } from '../src/quillaven-2.5-canvas/assets';
import { editorAtom } from '../src/quillaven-2.5-canvas/state';
import { row, time } from './row';

/**
 * Does nothing until show has mounted an editor, so it can be called at any time.
 */
let close = (): void => {};

/** Shows an editor in place of the one before, and waits for its first frame. */
async function show<Mounted>(
  draw: (onMount: (mounted: Mounted) => void) => ReactElement,
): Promise<Mounted> {
  const slot = document.createElement('div');
  Object.assign(slot.style, { position: 'fixed', inset: '0' });
  document.body.append(slot);
  const root = createRoot(slot);
  close = () => {
    root.unmount();
    slot.remove();
  };
  // The editor hands itself over through onMount, which resolves the promise.
  const mounted = await new Promise<Mounted>((resolve) => root.render(draw(resolve)));
  await new Promise(requestAnimationFrame);
  return mounted;
}

const assetUrls = sketchAssets();
const openSketch = (): Promise<FormSketchInterface> =>
  show((onMount) => createElement(FormSketch, { canSave: true, canExit: true, onMount }));
const openKit = (): Promise<Editor> =>
  show((onMount) => createElement(Tldraw, { assetUrls, onMount }));

// Both have their code and fonts at hand, as on a phone that has drawn before.
await openKit();
close();
await openSketch();

/** Nothing of the last editor is left. */
async function alone(work: () => Promise<unknown>): Promise<number> {
  // Unmounting and the pause come before the clock starts, so clearing away the last editor isn't
  // counted.
  close();
  await wait(200);
  return time(work);
}

row({
  name: 'A sketch opened',
  unit: 'ms',
  measure: () => alone(openSketch),
  floor: { name: 'the bare drawing kit', measure: () => alone(openKit) },
});

const STROKES = 1000;

/** A stroke of thirty points, as a finger draws it. */
function stroke(index: number): TLShapePartial {
  const points = Array.from({ length: 30 }, (_, at) => ({
    x: at * 4,
    z: 0.5,
    y: Math.sin(at / 3) * 15,
  }));
  // Forty strokes to a row, 45 apart, in rows 40 apart. Stroke 999 starts at x 1755 and y 980 and
  // is 116 wide, so the whole drawing stays inside the 1920 by 1088 box that the floor exports.
  return {
    type: 'draw',
    x: (index % 40) * 45,
    y: Math.floor(index / 40) * 40 + 20,
    props: { segments: [{ type: 'free', points }], isComplete: true },
  } as TLShapePartial;
}

const openDrawn = async (): Promise<FormSketchInterface> => {
  close();
  const sketch = await openSketch();
  const strokes = Array.from({ length: STROKES }, (_, index) => stroke(index));
  editorAtom.get()?.createShapes(strokes as never);
  return sketch;
};

row({
  name: `A page of ${STROKES} strokes exported`,
  unit: 'ms',
  measure: async () => {
    // Each run draws on a new sketch, before the clock starts.
    const sketch = await openDrawn();
    return time(() => sketch.exportPng());
  },
  floor: {
    name: 'the kit’s own export',
    measure: async () => {
      // Opens the same sketch with the same strokes, so that only the way of exporting differs.
      // The kit's editor is then taken from the shared state.
      await openDrawn();
      const editor = editorAtom.get() as Editor;
      const bounds = new Box(0, 0, 1920, 1088);
      const ids = [...editor.getCurrentPageShapeIds()];
      return time(() => editor.toImage(ids, { bounds, padding: 0, pixelRatio: 1 }));
    },
  },
});
