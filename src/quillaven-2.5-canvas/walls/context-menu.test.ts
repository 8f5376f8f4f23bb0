/*
 * Runs the context menu in an open plan and checks its strip in the page. The first test sets the
 * atom directly under a tool other than select, and the second places a door and selects it with
 * taps. Rendering follows the editor's changes later, so most looks at the strip are polled.
 */
import { createShapeId } from 'tldraw';
import { expect, test } from 'vitest';
import { openPlan } from '../testing/open-plan';
import { wallOf } from '../testing/small-walls';
import { contextMenuAtom } from './context-menu';

const strip = () => document.querySelector<HTMLElement>('.sketch-context-menu');
const menuItems = [{ label: 'Flip H', onClick: () => undefined }];

// The columns are the press and the expected style: 60 + 100 - 48 = 112, 400 - 30 - 48 = 322, and
// a left of 5 is raised to the margin of 16.
test.each([
  [200, 60, 112, 200],
  [200, 400, 322, 200],
  [5, 400, 322, 16],
])('a menu opened at %i, %i is beside the finger', async (canvasX, canvasY, top, left) => {
  const { editor } = await openPlan();
  editor.setCurrentTool('hand');
  contextMenuAtom.set({ canvasX, canvasY, isOpen: true, menuItems });
  await expect.poll(() => strip()?.textContent).toBe('Flip H');
  expect([strip()?.style.top, strip()?.style.left]).toEqual([`${top}px`, `${left}px`]);
  // Another tool has no use for it.
  editor.setCurrentTool('floor-planner');
  await expect.poll(strip).toBeNull();
});

test('a selected door has its menu above it, and flips under a tap', async () => {
  const { editor, finger, wall, proxies } = await openPlan();
  const { id, type, props } = wallOf({ a1: [0, 304, 'a2'], a2: [400, 304] });
  editor.createShape({ id, type, x: 0, y: 0, props });
  editor.setCurrentTool('floor-planner.door-tool');
  finger.tap([208, 304]);
  editor.setCurrentTool('select');
  expect(strip()).toBeNull();
  // This is 26 below the wall's line, within the square on the side to which the unflipped door
  // swings.
  finger.tap([208, 330]);
  await expect.poll(strip).not.toBeNull();
  const [proxy] = proxies();
  const bounds = editor.getShapePageBounds(proxy?.id ?? id);
  expect(Number.parseFloat(strip()?.style.left ?? '')).toBeCloseTo(bounds?.x ?? 0, 2);
  expect(strip()?.style.width).toBe('64px');

  const flips = () => Object.values(wall().props.decorations).flatMap(Object.values)[0];
  strip()?.querySelector('button')?.click();
  expect(flips()).toMatchObject({ flipH: true, flipV: false });
  expect(editor.getSelectedShapeIds()).toEqual([proxy?.id]);

  const box = createShapeId();
  editor.createShape({ id: box, type: 'geo', x: 0, y: 0 });
  editor.select(box);
  await expect.poll(strip).toBeNull();
  // The strip went because the box offers no menu; the atom itself is still open.
  expect(contextMenuAtom.get().isOpen).toBe(true);
});
