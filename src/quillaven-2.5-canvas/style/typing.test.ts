/*
 * Puts a text shape into editing and compares the height of the text field with that of the shape
 * around it, which would differ if one broke the text into more lines.
 */
import { createShapeId, toRichText } from 'tldraw';
import { expect, test } from 'vitest';
import '../../styles/app.css';
import { openSketch } from '../testing/open-sketch';

test('a text has the same lines while people type it as afterwards', async () => {
  const { editor } = await openSketch();
  const id = createShapeId();
  editor.createShape({ id, type: 'text', props: { richText: toRichText('Pump room') } });
  // Text measured in a fallback font could break at other places.
  await document.fonts.ready;
  editor
    .select(id)
    .setEditingShape(id)
    .setCurrentTool('select.editing_shape', {
      target: 'shape',
      shape: editor.getShape(id),
    });
  const typed = (): Element | null => document.querySelector('.ProseMirror');
  await expect.poll(typed).not.toBeNull();
  // A missing element counts as 0, so the ratio is not a number or far from 1 and the poll goes
  // on.
  const height = (element?: Element | null): number => element?.getBoundingClientRect().height ?? 0;
  // Within 0.05 of 1 will do; two lines against one would give about 2 or 0.5.
  await expect
    .poll(() => height(typed()) / height(typed()?.closest('.tl-shape')))
    .toBeCloseTo(1, 1);
});
