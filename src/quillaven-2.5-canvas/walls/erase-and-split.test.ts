/*
 * Checks the eraser and the tool that splits walls, through strokes of a simulated finger. The
 * wall has three sides, (0, 96) to (400, 96) to (400, 496) to (0, 496), and is open on the left.
 * Results are read as a list of segments, and windows are followed through their proxies. A stroke
 * only marks what it crosses and takes effect when the finger lifts, so several tests look at the
 * state midway.
 */
import { createShapeId } from 'tldraw';
import { expect, test } from 'vitest';
import { openPlan, type Plan } from '../testing/open-plan';
import { faultsOf, wallOf } from '../testing/small-walls';
import type { WallShape } from './wall';
import { activeHandleAtom, getFloorPlannerMarks } from './wall-style';

async function openWall(): Promise<Plan & { segments(): string[] }> {
  const plan = await openPlan();
  const table = { a1: [0, 96, 'a2'], a2: [400, 96, 'a3'], a3: [400, 496, 'a4'], a4: [0, 496] };
  const { id, type, props } = wallOf(table);
  plan.editor.createShape<WallShape>({ id, type, x: 0, y: 0, props });
  return {
    ...plan,
    segments() {
      // Asking for the segments also checks that the wall is sound, so tests that call this cover
      // both.
      expect(faultsOf(plan.wall().props)).toEqual([]);
      return Object.values(plan.wall().props.points).flatMap(({ id, next }) =>
        next.map((key) => `${id}-${key}`),
      );
    },
  };
}

test.each(['eraser-tool', 'floor-planner.eraser-tool'])('%s cuts what it crosses', async (tool) => {
  const { editor, finger, segments, proxies, wall } = await openWall();
  const line = createShapeId();
  editor.createShape({ id: line, type: 'geo', x: 150, y: 250, props: { w: 50, h: 50 } });
  editor.setCurrentTool('floor-planner.window-tool');
  // One window on the side that will be cut, at y = 400 and clear of the stroke at 304, and one on
  // the top, which stays.
  finger.tap([400, 400], [96, 96]);
  editor.setCurrentTool(tool);
  finger.down([420, 304]);
  finger.move([398, 304]);
  expect(Object.keys(getFloorPlannerMarks())).toEqual([`${wall().id}-a2-a3`]);
  finger.move([300, 290]);
  finger.move([120, 270]);
  // The box covers x 150 to 200 and y 250 to 300. Neither end of this move is inside it, so the
  // path between them has to be tested. The wall is marked by segment and is not in this list.
  expect(editor.getErasingShapeIds()).toEqual([line]);
  finger.up([120, 270]);
  expect(segments()).toEqual(['a1-a2', 'a3-a4']);
  // With a2-a3 gone, a3 has nothing before it and becomes the start of a second chain.
  expect(wall().props.startPoints).toEqual(['a1', 'a3']);
  expect(proxies()).toHaveLength(1);
  expect(editor.getShape(line)).toBeUndefined();
  expect(getFloorPlannerMarks()).toEqual({});

  // A single undo brings back the segment, its window and the box.
  editor.undo();
  expect(segments()).toHaveLength(3);
  expect([proxies().length, Boolean(editor.getShape(line))]).toEqual([2, true]);
});

test('a window is erased by its square, and one undo brings it back', async () => {
  const { editor, finger, wall, proxies } = await openWall();
  const windows = () => Object.values(wall().props.decorations).flatMap(Object.keys).length;
  editor.setCurrentTool('floor-planner.window-tool');
  finger.tap([208, 96]);
  editor.setCurrentTool('eraser-tool');
  // The window's square reaches from y = 64 to 128. The stroke stops at 118, inside the square but
  // 22 short of the wall's line.
  finger.drag([208, 160], [208, 124], [208, 118]);
  expect([windows(), proxies().length]).toEqual([0, 0]);
  editor.undo();
  expect([windows(), proxies().length]).toEqual([1, 1]);
});

test('a stroke that is given up erases nothing, and the sheet always stays', async () => {
  const { editor, finger, segments } = await openWall();
  const before = editor.getCurrentPageShapeIds().size;
  editor.setCurrentTool('eraser-tool');
  finger.down([200, 200]);
  finger.move([200, 96]);
  // After the cancel, lifting the finger on the wall must not erase what had been crossed.
  editor.cancel();
  finger.up([200, 96]);
  // Passes through the open left side and crosses no segment. The shape count below would drop if
  // the sheet under the plan were taken.
  finger.drag([-50, 300], [50, 300]);
  expect(segments()).toHaveLength(3);
  expect(editor.getCurrentPageShapeIds().size).toBe(before);
});

test('a selected wall goes with its last segment', async () => {
  const { editor, finger, walls } = await openWall();
  editor.select(walls()[0]?.id as WallShape['id']);
  editor.setCurrentTool('eraser-tool');
  // Touches the three segments in turn. With none left the wall shape itself goes, and the
  // selection must not keep its id.
  finger.drag([200, 60], [200, 96], [400, 200], [200, 496]);
  expect(walls()).toEqual([]);
  expect(editor.getSelectedShapeIds()).toEqual([]);
});

test('a wall is split under the finger, and the next tap draws from there', async () => {
  const { editor, finger, segments, wall, proxies } = await openWall();
  editor.setCurrentTool('floor-planner.window-tool');
  finger.tap([96, 96], [304, 96]);
  editor.setCurrentTool('floor-planner.intersect-tool');
  const shapes = editor.getCurrentPageShapeIds().size;
  finger.down([200, 60]);
  finger.move([208, 90]);
  // The extra shape shows where the split would be, and is gone once the finger lifts.
  expect(editor.getCurrentPageShapeIds().size).toBe(shapes + 1);
  finger.up([208, 90]);
  expect(editor.getCurrentPageShapeIds().size).toBe(shapes);
  expect(editor.getPath()).toBe('floor-planner.wall-tool.drawing');
  const key = activeHandleAtom.get().handleId;
  // The new point takes x from the finger and y from the wall: the finger was at 90, the wall is
  // at 96.
  expect(wall().props.points[key ?? '']).toMatchObject({ x: 208, y: 96, before: 'a1' });
  // The windows at 96 and 304 lie on either side of 208, so each moves to its own half.
  expect(proxies().map(({ props }) => props.targetIndex)).toEqual([`a1-${key}`, `${key}-a2`]);

  // Keeps the next tap from being taken as the second half of a double click.
  editor.cancelDoubleClick();
  finger.tap([208, 300]);
  expect(segments()).toContain(`${key}-${activeHandleAtom.get().handleId}`);
  // The first undo takes back the drawn segment, the second the split, and both windows return to
  // a1-a2.
  editor.undo();
  editor.undo();
  expect(segments()).toEqual(['a1-a2', 'a2-a3', 'a3-a4']);
  expect(proxies().map(({ props }) => props.targetIndex)).toEqual(['a1-a2', 'a1-a2']);
});

test('only a wall that has shown where it would be split is split', async () => {
  const { editor, finger, segments } = await openWall();
  editor.setCurrentTool('floor-planner.intersect-tool');
  // Over 100 from the nearest wall, so there is nothing to split.
  finger.drag([200, 300], [210, 310]);
  // On the wall, but the finger never moves, so no split point was shown. The short drag below
  // does show one and splits.
  finger.tap([200, 98]);
  expect(segments()).toHaveLength(3);
  finger.drag([200, 98], [204, 98]);
  expect(segments()).toHaveLength(4);
});

test('a quick stroke misses no wall on its way', async () => {
  const { finger, segments, editor } = await openWall();
  editor.setCurrentTool('eraser-tool');
  // One jump of 560, with both ends more than 70 from a wall. The two segments between are found
  // only by testing the whole line.
  finger.drag([201, 20], [203, 580]);
  expect(segments()).toEqual(['a2-a3']);
});
