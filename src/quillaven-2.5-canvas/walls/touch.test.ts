/*
 * Checks with real touches that a wall can be hit across its whole width, and at least across a
 * fingertip, at several zooms. `openWall` lays a straight wall through the page's origin and
 * brings that to the middle of the view, so a test only has to vary the distance from the wall's
 * middle line.
 */
import type { Editor } from 'tldraw';
import { expect, test } from 'vitest';
import { openPlan, type Plan } from '../testing/open-plan';
import { wallOf } from '../testing/small-walls';
import { touchWindow } from '../testing/touch';
import type { WallShape, WallThickness } from './wall';

type Place = [x: number, y: number];

/** A finger at a place of the sketch's page. */
async function touch(editor: Editor, ...way: Place[]): Promise<void> {
  // Places are given on the page and turned into those of the screen here, after the camera has
  // been set.
  await touchWindow(...way.map(([x, y]) => editor.pageToScreen({ x, y })));
  // The next touch is one of its own.
  editor.cancelDoubleClick();
}

async function openWall(zoom: number, thickness: WallThickness): Promise<Plan> {
  const plan = await openPlan();
  const { props } = wallOf({ a1: [-400, 0, 'a2'], a2: [400, 0] });
  for (const point of Object.values(props.points)) point.thickness = thickness;
  plan.editor.createShape<WallShape>({ type: 'wall', x: 0, y: 0, props });
  const { x, y } = plan.editor.getViewportScreenBounds().center;
  // The screen shows a place at (place + camera) × zoom. With a centre of 400 and a zoom of 4 the
  // camera is at 100, and the origin lands at (0 + 100) × 4 = 400.
  plan.editor.setCamera({ x: x / zoom, y: y / zoom, z: zoom });
  return plan;
}

/** As wide as a fingertip, in pixels of the screen. */
const FINGER = 40;
/** Browsers round where a finger is, and more so in a frame that is shown smaller. */
const ROUNDED = 3;

test.each([
  [0.2, 'external', 16],
  [0.2, 'partition', 2],
  [1.44, 'external', 16],
  [4, 'external', 16],
] as const)('a finger anywhere on a wall is on it: zoom %d, %s', async (zoom, thickness, width) => {
  const { editor, proxies, wall } = await openWall(zoom, thickness);
  // In units of the page. At zoom 0.2 the finger decides: 200 / 2 - 15 = 85. At zoom 4 the
  // external wall is wider than the finger: 16 / 2 - 0.75 = 7.25.
  const reach = Math.max(width, FINGER / zoom) / 2 - ROUNDED / zoom;
  for (const side of [-reach, -reach / 2, 0, reach / 2, reach]) {
    // Doors and windows pile up over the rounds, so only the increase is compared.
    const before = proxies().length;
    for (const tool of ['door-tool', 'window-tool']) {
      editor.setCurrentTool('select').setCurrentTool(`floor-planner.${tool}`);
      await touch(editor, [0, side]);
    }
    const message = `${side} from its middle`;
    await expect.poll(() => proxies().length - before, { message }).toBe(2);

    const { points } = wall().props;
    editor.setCurrentTool('floor-planner.intersect-tool');
    // The second place makes the finger move a little, because the tool looks for a wall only on a
    // move.
    await touch(editor, [0, side], [1, side]);
    await expect.poll(() => wall().props.points, { message }).not.toEqual(points);
  }
});

test.each([1.44, 4])('a wall is selected wherever it is tapped: zoom %d', async (zoom) => {
  const { editor, wall } = await openWall(zoom, 'external');
  // An external wall is 16 wide, so 7 is just inside either edge.
  for (const side of [-7, 0, 7]) {
    editor.setCurrentTool('select').selectNone();
    await touch(editor, [0, side]);
    const message = `${side} from its middle`;
    await expect.poll(() => editor.getSelectedShapeIds(), { message }).toEqual([wall().id]);
  }
});
