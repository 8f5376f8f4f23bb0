/*
 * Checks how doors and windows sit on a wall and how the square shape over each of them keeps
 * step. The tests drive the editor with a simulated finger or direct calls, then compare two
 * records of one thing: the decoration in the wall's props and the proxy shape that its
 * metaShapeId names. Placing, dragging, deleting, resizing, bending the wall and mirroring are
 * covered, several with undo. The wall runs from (0, 0) to (400, 0) and down to (400, 400), so a
 * lerp times 400 is a distance along either segment.
 */
import type { Box, TLShapeId, Vec } from 'tldraw';
import { describe, expect, test } from 'vitest';
import { openPlan, type Plan } from '../testing/open-plan';
import { wallOf } from '../testing/small-walls';
import { contextMenuAtom } from './context-menu';
import { DecorationOffsetCalculators } from './decoration-offsets';
import { directionTo } from './geometry';
import type { WallDecoration, WallShape } from './wall';

/** A wall along the top of the page and down from its end. */
async function openWall(): Promise<Plan & { decorations(): WallDecoration[] }> {
  const plan = await openPlan();
  const { id, type, props } = wallOf({ a1: [0, 0, 'a2'], a2: [400, 0, 'a3'], a3: [400, 400] });
  plan.editor.createShape<WallShape>({ id, type, x: 0, y: 0, props });
  return {
    ...plan,
    // The props group decorations by segment key and then by decoration key; this flattens both
    // levels, in segment order.
    decorations: () => Object.values(plan.wall().props.decorations).flatMap(Object.values),
  };
}

/**
 * Waits 50 ms, so that work the editor puts off until after a call has run before the next step or
 * check.
 */
const frame = () => new Promise((resolve) => setTimeout(resolve, 50));

test('a tap on a wall places a door there', async () => {
  const { editor, finger, decorations, proxies, wall } = await openWall();
  editor.setCurrentTool('floor-planner.door-tool');
  // This is 300 below the top segment and 304 from the side, too far from both for a first door.
  finger.tap([96, 300]);
  expect(decorations()).toEqual([]);
  finger.tap([96, 6]);
  const [door] = decorations();
  const [proxy] = proxies();
  expect(door).toMatchObject({ type: 'door', x: 128, y: 0, size: 64, metaShapeId: proxy?.id });
  expect(door?.lerp).toBeCloseTo(0.25298, 5);
  expect(proxy).toMatchObject({ parentId: wall().id, props: { targetIndex: 'a1-a2' } });
  // The lerp puts the centre at 0.25298 * 400 = 101.19, and half the size of 64 is taken off, so
  // the square starts at about 69. A door's square lies on one side of the wall, here y from 0 to
  // 64.
  const { x, y, w, h } = editor.getShapePageBounds(proxy?.id as TLShapeId) as Box;
  expect([x, y, w, h].map(Math.round)).toEqual([69, 0, 64, 64]);

  // The menu's second item turns the door over to the other side of the wall, so the square's top
  // goes from 0 to -64.
  contextMenuAtom.get().menuItems?.[1]?.onClick();
  expect(decorations()[0]).toMatchObject({ flipH: false, flipV: true });
  expect(editor.getShapePageBounds(proxy?.id as TLShapeId)?.y).toBeCloseTo(-64);

  // The next one goes on the nearest segment, however far it is.
  finger.tap([300, 208]);
  // The tap is 100 from the side and 208 from the top, so the second door lands on a2-a3.
  expect(Object.keys(wall().props.decorations)).toEqual(['a1-a2', 'a2-a3']);
  editor.undo();
  expect(decorations()).toHaveLength(1);
});

// The lerps are distances over the segment's length of 400: 96 / 400 = 0.24 and 208 / 400 = 0.52.
// A tap 4 past the end is held at 1. The last tap is 4 from the side but 48 from the top, so the
// side wins.
test.each([
  ['along the top', [96, 6], 'a1-a2', 0.24],
  ['down the side', [400, 208], 'a2-a3', 0.52],
  ['at its very end', [400, 404], 'a2-a3', 1],
  ['beside the corner, on the wall that was tapped', [404, 48], 'a2-a3', 0.12],
] as const)('a window goes where the wall is tapped: %s', async (_, [x, y], segment, lerp) => {
  const { editor, finger, decorations, wall } = await openWall();
  editor.setCurrentTool('floor-planner.window-tool');
  finger.tap([x, y]);
  expect(Object.keys(wall().props.decorations)).toEqual([segment]);
  // One digit of precision allows a difference of up to 0.05, since a window needn't stand exactly
  // under the finger.
  expect(decorations()[0]?.lerp).toBeCloseTo(lerp, 1);
});

// The offsets lead from the decoration's centre to the top left corner of its square of 64. A
// window is centred on the wall, so both are -32 whichever way the wall runs. A door is centred
// only along the wall: across it the offset is 0 or -64, and flipV swaps the two. Running the wall
// the other way swaps them as well.
describe('the square of a door or window', () => {
  const ends = { right: [400, 0], left: [-400, 0], down: [0, 400], up: [0, -400] };
  test.each([
    ['right', 'window', false, [-32, -32]],
    ['left', 'window', false, [-32, -32]],
    ['down', 'window', false, [-32, -32]],
    ['up', 'window', false, [-32, -32]],
    ['right', 'door', false, [-32, 0]],
    ['right', 'door', true, [-32, -64]],
    ['left', 'door', false, [-32, -64]],
    ['left', 'door', true, [-32, 0]],
    ['down', 'door', false, [-64, -32]],
    ['down', 'door', true, [0, -32]],
    ['up', 'door', false, [0, -32]],
    ['up', 'door', true, [-64, -32]],
  ] as const)('on a wall that runs %s: %s, turned over: %s', (way, type, flipV, offset) => {
    const [x = 0, y = 0] = ends[way];
    const [first, second] = [
      { x: 0, y: 0 },
      { x, y },
    ];
    const along = directionTo(first, second);
    const calculator = DecorationOffsetCalculators.getCalculator(type);
    const found = calculator?.calculateOffset({ size: 64, flipV }, first, second, along);
    // Adding 0 turns -0 into 0. toEqual tells the two apart, and negating a zero component gives
    // -0.
    expect([found?.xOffset, found?.yOffset].map((value) => (value ?? 0) + 0)).toEqual(offset);
  });
});

test('a door can be dragged to another wall, and put back', async () => {
  const { editor, finger, decorations, proxies, wall } = await openWall();
  editor.setCurrentTool('floor-planner.door-tool');
  finger.tap([96, 0]);
  editor.setCurrentTool('select');
  editor.selectNone();
  // The drag starts inside the square, which hangs below the wall, and not on the wall itself. It
  // ends 10 from the side, near enough for the door to settle on a2-a3.
  finger.drag([100, 30], [200, 100], [390, 208]);
  expect(Object.keys(wall().props.decorations['a2-a3'] ?? {})).toHaveLength(1);
  expect(decorations()).toHaveLength(1);
  expect(editor.getPath()).toBe('select.idle');
  expect(editor.getSelectedShapeIds()).toEqual(proxies().map(({ id }) => id));
  await frame();
  // The drag is two steps back. The first undo takes the door off its new wall and leaves neither
  // door nor square; the second puts both back on a1-a2.
  editor.undo();
  expect([decorations().length, proxies().length]).toEqual([0, 0]);
  await frame();
  editor.undo();
  expect(Object.keys(wall().props.decorations['a1-a2'] ?? {})).toHaveLength(1);
  expect(proxies()).toHaveLength(1);

  // A second finger ends the drag.
  finger.down([100, 30]);
  finger.move([200, 100]);
  // While the finger is 100 or more from both segments, the door belongs to no wall. The interrupt
  // has to put it back, or it would be lost.
  expect(decorations()).toHaveLength(0);
  editor.interrupt();
  expect([decorations().length, proxies().length]).toEqual([1, 1]);
});

test('a door goes with its square, and comes back with it', async () => {
  const { editor, finger, decorations, proxies } = await openWall();
  editor.setCurrentTool('floor-planner.window-tool');
  finger.tap([96, 0], [304, 0]);
  const [first] = proxies();
  editor.markHistoryStoppingPoint('delete');
  editor.deleteShape(first?.id as TLShapeId);
  // The window may leave the wall's props later than its square leaves the page, so this polls.
  await expect.poll(decorations).toHaveLength(1);
  editor.undo();
  await frame();
  expect(decorations()).toHaveLength(2);
  // Redo has to remove the window and its square together again, just as the deletion did.
  editor.redo();
  await frame();
  expect(decorations()).toHaveLength(1);
  // Undoing what placed it leaves the way forward open.
  editor.undo();
  editor.undo();
  await frame();
  // A late clean-up recorded as a new change would empty the redo stack, so this is checked only
  // after waiting.
  expect(editor.getCanRedo()).toBe(true);
});

test('resizing a window’s square resizes the window', async () => {
  const { editor, finger, decorations, proxies } = await openWall();
  editor.setCurrentTool('floor-planner.window-tool');
  finger.tap([208, 0]);
  const id = proxies()[0]?.id as TLShapeId;
  // The scale origin is the square's top left corner, 208 - 32 = 176 and 0 - 32 = -32. Doubling
  // from there makes 64 into 128, which both the window and its square must show.
  editor.resizeShape(id, { x: 2, y: 2 }, { scaleOrigin: { x: 176, y: -32 } });
  expect(decorations()[0]?.size).toBe(128);
  expect(editor.getShapePageBounds(id)?.w).toBe(128);
});

test('the square stays on its door when the wall is bent', async () => {
  const { editor, finger, proxies, wall } = await openWall();
  editor.setCurrentTool('floor-planner.window-tool');
  finger.tap([208, 0]);
  const { points } = wall().props;
  editor.updateShape<WallShape>({
    id: wall().id,
    type: 'wall',
    props: { points: { ...points, a1: { ...points.a1, y: 200 } as (typeof points)[string] } },
  });
  const bounds = editor.getShapePageBounds(proxies()[0]?.id as TLShapeId);
  // The segment now falls from (0, 200) to (400, 0). The window keeps its lerp of 208 / 400 =
  // 0.52, which is at y = 200 * 0.48 = 96.
  expect(bounds?.containsPoint({ x: 208, y: 96 })).toBe(true);
});

// Doors are used because their squares lie to one side of the wall. A flip that moved only the
// points would leave the squares on the wrong side.
test.each(['horizontal', 'vertical'] as const)('a plan can be mirrored: %s', async (way) => {
  const { editor, finger, proxies, wall } = await openWall();
  editor.setCurrentTool('floor-planner.door-tool');
  finger.tap([96, 0], [400, 208]);
  const squares = () => proxies().map(({ id }) => editor.getShapePageBounds(id)?.center as Vec);
  const before = squares();
  editor.flipShapes([wall().id], way);
  // The wall spans 0 to 400 both ways, so mirroring about its middle turns a coordinate c into 400
  // - c.
  const mirrored = before.map(({ x, y }) =>
    way === 'horizontal' ? { x: 400 - x, y } : { x, y: 400 - y },
  );
  for (const [index, { x, y }] of squares().entries()) {
    // Centres are matched by position in the list, so the flip has to keep the proxies in order.
    // NaN makes a missing partner fail.
    expect(x).toBeCloseTo(mirrored[index]?.x ?? Number.NaN);
    expect(y).toBeCloseTo(mirrored[index]?.y ?? Number.NaN);
  }
});
