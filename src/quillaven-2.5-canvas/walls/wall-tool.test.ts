/*
 * A simulated finger presses, moves and lifts to draw walls, and the tests compare the wall that
 * results. `openWallTool` starts each of them on its own plan with the wall tool chosen, and
 * `chains` writes the wall out as text after checking it for faults. The finger's positions are
 * places on the page, while those in `chains` count from the wall's own origin: a wall begun at
 * 32,32 reads as beginning at 0,0.
 */
import { expect, test } from 'vitest';
import { updateSketchSettings } from '../state';
import { openPlan, type Plan } from '../testing/open-plan';
import { faultsOf } from '../testing/small-walls';
import { activeHandleAtom, wallStyleAtom } from './wall-style';

/**
 * The style atom outlives an editor, so it is set back here: else a test would draw in the style
 * that the one before had left.
 */
async function openWallTool(): Promise<Plan & { chains(): string[] }> {
  const plan = await openPlan();
  wallStyleAtom.set({ thickness: 'external', color: 'black' });
  plan.editor.setCurrentTool('floor-planner');
  return {
    ...plan,
    /** Every segment by the places of its ends, and lone points. */
    chains() {
      const { points } = plan.wall().props;
      expect(faultsOf(plan.wall().props)).toEqual([]);
      // Each point writes the links that leave it, so the end of a chain adds nothing itself: its
      // segment is already told by the point before. A point with neither link would vanish, and
      // is written alone.
      return Object.values(points).flatMap(({ x, y, next, before }) =>
        next.length || before
          ? next.map((key) => `${x},${y} → ${points[key]?.x},${points[key]?.y}`)
          : [`${x},${y}`],
      );
    },
  };
}

test('presses draw a wall on its grid', async () => {
  const { editor, finger, wall } = await openWallTool();
  expect(editor.getPath()).toBe('floor-planner.wall-tool.idle');
  // The grid step is 16: 21 and 9 both round to 16, which becomes the wall's origin, with the
  // first point at 0,0 in it.
  finger.tap([21, 9]);
  expect(wall()).toMatchObject({ x: 16, y: 16, props: { startPoints: ['a1'] } });
  expect(wall().props.points.a1).toMatchObject({ x: 0, y: 0, thickness: 'external' });
  expect(activeHandleAtom.get()).toEqual({ shapeId: wall().id, handleId: 'a1' });
  expect(editor.getOnlySelectedShapeId()).toBe(wall().id);

  // 121,47 rounds to 128,48 on the page; less the origin of 16,16 that is 112,32.
  finger.tap([121, 47]);
  const [, second] = Object.values(wall().props.points);
  expect(second).toMatchObject({ x: 112, y: 32, before: 'a1' });
  expect(activeHandleAtom.get().handleId).toBe(second?.id);
});

test('taps on points branch a wall, end a chain and pick up its style', async () => {
  const { finger, chains, wall } = await openWallTool();
  finger.tap([0, 0], [160, 0], [320, 0]);
  wallStyleAtom.set({ thickness: 'internal', color: 'red' });

  // Pressing the middle point makes it the active one, so the next tap gives it a second successor
  // instead of lengthening the chain from 320,0.
  finger.onHandle(Object.keys(wall().props.points)[1] as string);
  finger.up([160, 0]);
  expect(wallStyleAtom.get()).toEqual({ thickness: 'external', color: 'black' });
  finger.tap([160, 160]);
  expect(chains()).toEqual(['0,0 → 160,0', '160,0 → 320,0', '160,0 → 160,160']);

  // A press on the point that is already active lets go of it. The next taps then begin a new
  // chain within the same wall, after the three segments that `slice` skips.
  finger.onHandle(activeHandleAtom.get().handleId as string);
  finger.up([160, 160]);
  expect(activeHandleAtom.get().handleId).toBeNull();
  finger.tap([320, 320], [480, 320]);
  expect(chains().slice(3)).toEqual(['320,320 → 480,320']);
});

test('a double tap finishes a chain', async () => {
  const { finger, chains } = await openWallTool();
  finger.tap([0, 0]);
  // The second press still adds a point on the same place, hence the segment without length. The
  // chain has ended there, so the tap at 0,160 stands alone.
  finger.down([160, 0]);
  finger.up([160, 0]);
  finger.down([160, 0]);
  finger.up([160, 0]);
  expect(activeHandleAtom.get().handleId).toBeNull();
  finger.tap([0, 160]);
  expect(chains()).toEqual(['0,0 → 160,0', '160,0 → 160,0', '0,160']);
});

test('holding a finger still cuts its point loose', async () => {
  const { editor, finger, chains } = await openWallTool();
  finger.tap([0, 0], [160, 0]);
  finger.down([320, 0]);
  // The finger stays down while this polls: the cut comes with time, not with a move or a release.
  await expect.poll(chains).toEqual(['0,0 → 160,0', '320,0']);
  finger.up([320, 0]);
  // Without this the next press could count as the second half of a double tap and finish the
  // chain.
  editor.cancelDoubleClick();
  finger.tap([320, 160]);
  expect(chains()).toEqual(['0,0 → 160,0', '320,0 → 320,160']);
  // The first step takes back the point at 320,160, the second the cut, which ties 320,0 to its
  // chain again.
  editor.undo();
  editor.undo();
  expect(chains()).toEqual(['0,0 → 160,0', '160,0 → 320,0']);
});

test('a dragged end follows the finger and tells its length', async () => {
  const { editor, finger, chains } = await openWallTool();
  const label = () => editor.getCurrentPageShapes().find(({ type }) => type === 'arrow');
  finger.tap([0, 0]);
  finger.down([96, 0]);
  finger.move([0, 0]);
  // 130,5 rounds to 128,0. With 64 units to the metre that is 2.00 m, or 6.56 ft. A change of unit
  // shows with the next move.
  finger.move([130, 5]);
  finger.move([131, 5]);
  expect(label()).toMatchObject({ opacity: 1, props: { text: '2.00  m' } });
  updateSketchSettings({ rulerMeasurement: 'ft' });
  finger.move([132, 5]);
  expect(label()).toMatchObject({ props: { text: '6.56  ft' } });
  updateSketchSettings({ rulerMeasurement: 'm' });
  finger.up([132, 5]);
  expect(label()).toBeUndefined();
  expect(chains()).toEqual(['0,0 → 128,0']);
});

test('undoing goes back along the wall, and drawing goes on from there', async () => {
  const { editor, finger, chains, walls } = await openWallTool();
  finger.tap([0, 0], [160, 0], [320, 0]);
  editor.undo();
  finger.tap([160, 160]);
  expect(chains()).toEqual(['0,0 → 160,0', '160,0 → 160,160']);
  // One step for each point left; the last takes the wall itself away, so the next tap sets a new
  // origin.
  editor.undo();
  editor.undo();
  editor.undo();
  expect(walls()).toEqual([]);
  finger.tap([32, 32], [64, 32]);
  expect(chains()).toEqual(['0,0 → 32,0']);
});

test('a moved corner is undone together with the point drawn before', async () => {
  const { editor, finger, chains } = await openWallTool();
  finger.tap([0, 0], [160, 0]);
  // The origin stays where it was when the first point moves, so the point reads 0,64 and the
  // other end keeps its numbers.
  finger.onHandle('a1');
  finger.move([0, 64]);
  finger.up([0, 64]);
  expect(chains()).toEqual(['0,64 → 160,0']);
  editor.undo();
  expect(chains()).toEqual(['0,0']);
  editor.redo();
  expect(chains()).toEqual(['0,64 → 160,0']);
});

test('two fingers move the page and draw nothing', async () => {
  const { editor, finger, chains, walls } = await openWallTool();
  finger.down([0, 0]);
  editor.interrupt();
  finger.up([0, 0]);
  editor.cancelDoubleClick();
  expect(walls()).toEqual([]);
  finger.tap([0, 0], [160, 0]);
  finger.down([320, 0]);
  // The interrupted press takes its point with it, and the moves that follow are ignored. 160,0 is
  // active again, so the next tap goes on from there.
  editor.interrupt();
  finger.move([400, 80]);
  finger.up([400, 80]);
  editor.cancelDoubleClick();
  finger.tap([160, 160]);
  expect(chains()).toEqual(['0,0 → 160,0', '160,0 → 160,160']);
});

test('each page has its own walls', async () => {
  const { editor, finger, chains } = await openWallTool();
  finger.tap([0, 0], [160, 0]);
  const first = editor.getCurrentPageId();
  editor.createPage({ name: 'Upstairs' });
  editor.setCurrentPage(editor.getPages()[1]?.id as typeof first);
  // A page has a camera of its own. At zoom 1 without an offset, the finger's positions are again
  // those of the page.
  editor.setCamera({ x: 0, y: 0, z: 1 }, { force: true });
  finger.tap([32, 32], [64, 32]);
  expect(chains()).toEqual(['0,0 → 32,0']);
  editor.setCurrentPage(first);
  expect(chains()).toEqual(['0,0 → 160,0']);
});

test('a corner can be moved a little with the select tool too', async () => {
  const { editor, finger, chains, wall } = await openWallTool();
  finger.tap([96, 96], [256, 96], [256, 256]);
  editor.setCurrentTool('select');
  const [, corner = ''] = Object.keys(wall().props.points);
  finger.onHandle(corner);
  // The select tool doesn't round to the grid: 262,90 less the origin of 96,96 is 166,-6. Both
  // segments follow, as they share the point.
  for (let step = 1; step <= 6; step++) finger.move([256 + step, 96 - step]);
  finger.up([262, 90]);
  expect(chains()).toEqual(['0,0 → 166,-6', '166,-6 → 160,160']);
});
