/*
 * Checks what a wall looks like on the page and where it can be hit. The first test reads the
 * rendered SVG paths, then marks a segment for erasing and counts the paths of an exported
 * picture. The second asks the editor which shape lies at a point.
 */
import { expect, test } from 'vitest';
import { openPlan } from '../testing/open-plan';
import { doorsAt, wallOf } from '../testing/small-walls';
import type { WallShape } from './wall';
import { setFloorPlannerMarks } from './wall-style';

test('a wall leaves room for its doors, and turns faint before it is erased', async () => {
  const { editor } = await openPlan();
  const { id, type, props } = wallOf(
    { a1: [0, 100, 'a2'], a2: [400, 100, 'a3'], a3: [400, 300] },
    { 'a1-a2': doorsAt({ far: 0.75, near: 0.25 }) },
  );
  // Thickness and colour belong to a segment's first point, so only a1-a2 becomes internal, 8
  // wide; a2-a3 stays at 16.
  const first = { ...props.points.a1, thickness: 'internal', color: 'red' };
  const points = { ...props.points, a1: first } as WallShape['props']['points'];
  editor.createShape<WallShape>({ id, type, x: 0, y: 0, props: { ...props, points } });

  // Only the wall's pieces set a line cap, which keeps the doors' dashed arcs out of the list.
  const pieces = () =>
    [...document.querySelectorAll(`[data-shape-type="wall"] path[stroke-linecap]`)].map((path) =>
      ['d', 'stroke-width', 'opacity'].map((name) => path.getAttribute(name)).join(' | '),
    );
  // The doors stand at 100 and 300 and are 64 wide, so the gaps run from 68 to 132 and from 268 to
  // 332. The far door is listed first, which shows that drawing goes by lerp.
  await expect
    .poll(pieces)
    .toEqual([
      'M 0 100 L 68 100 | 8 | 1',
      'M 132 100 L 268 100 | 8 | 1',
      'M 332 100 L 400 100 | 8 | 1',
      'M 400 100 L 400 300 | 16 | 1',
    ]);

  const mark = { beforeIndex: props.points.a2?.id, afterIndex: props.points.a3?.id, shapeId: id };
  setFloorPlannerMarks({ [`${id}-a2-a3`]: mark } as never);
  await expect.poll(() => pieces().at(-1)).toContain('| 0.45');
  setFloorPlannerMarks({});

  const picture = await editor.getSvgString([id]);
  // Four pieces of wall and one arc for each of the two doors.
  expect(picture?.svg.match(/<path/g)).toHaveLength(6);
});

test('only walls themselves can be hit, not the way from one chain to the next', async () => {
  const { editor } = await openPlan();
  const table = { a1: [50, 100, 'a2'], a2: [150, 100], b1: [50, 300, 'b2'], b2: [150, 300] };
  const { id, type, props } = wallOf(table);
  editor.createShape({ id, type, x: 0, y: 0, props });
  const hit = (x: number, y: number) => editor.getShapeAtPoint({ x, y }, { margin: 8 })?.id;
  // The last point is halfway between the starts of the two chains, 100 from either wall and far
  // outside the margin of 8.
  expect([hit(100, 100), hit(100, 300), hit(50, 200)]).toEqual([id, id, undefined]);
});
