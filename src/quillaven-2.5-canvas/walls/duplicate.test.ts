/*
 * Checks that copies of walls and doors, whether duplicated, pasted or made with a page, end up
 * with doors and squares that name each other. Most tests start from one wall with one door, copy
 * something and call expectPairs, which compares both sides of that link. The last two cover the
 * limit on shapes per page and the bindings of arrows.
 */
import { createShapeId, type TLShapeId } from 'tldraw';
import { expect, test, vi } from 'vitest';
import { openPlan, type Plan } from '../testing/open-plan';
import { faultsOf, wallOf } from '../testing/small-walls';
import type { WallShape } from './wall';

async function openWallWithDoor(): Promise<Plan> {
  const plan = await openPlan();
  const { id, type, props } = wallOf({ a1: [0, 0, 'a2'], a2: [400, 0, 'a3'], a3: [400, 300] });
  plan.editor.createShape<WallShape>({ id, type, x: 0, y: 0, props });
  plan.editor.setCurrentTool('floor-planner.door-tool');
  plan.finger.tap([96, 0]);
  plan.editor.setCurrentTool('select');
  return plan;
}

/** Every door with its square: whether they name each other. */
function expectPairs({ walls, proxies }: Plan, doors: number): void {
  // Builds the same four values from both sides: the square's id, its wall, the segment and the
  // decoration's key. From here they come from the walls, below from the squares.
  const pairs = walls().flatMap((wall) => {
    expect(faultsOf(wall.props)).toEqual([]);
    return Object.entries(wall.props.decorations).flatMap(([segment, group]) =>
      Object.entries(group).map(([key, { metaShapeId }]) => [metaShapeId, wall.id, segment, key]),
    );
  });
  expect(pairs).toHaveLength(doors);
  const squares = proxies().map(({ id, parentId, props }) => {
    expect(props.targetShapeId).toBe(parentId);
    return [id, parentId, props.targetIndex, props.targetDecorationIndex];
  });
  // Sorting makes the order of shapes on the page irrelevant; ids come first in the rows, so equal
  // rows line up.
  expect(squares.sort()).toEqual(pairs.sort());
}

test('a duplicated wall joins the wall of its page', async () => {
  const plan = await openWallWithDoor();
  const { editor, wall, walls } = plan;
  // The wall is 400 wide, so the copy starts 10 clear of it.
  editor.duplicateShapes([wall().id], { x: 410, y: 0 });
  // The copy doesn't remain a shape of its own. Its three points become a second chain in the wall
  // already there, which gives two start points and six points.
  expect(walls()).toHaveLength(1);
  expectPairs(plan, 2);
  const { startPoints, points } = wall().props;
  expect(startPoints.map((key) => points[key]?.x)).toEqual([0, 410]);
  expect(Object.keys(points)).toHaveLength(6);
  expect(editor.getSelectedShapeIds()).toEqual([wall().id]);
  const squares = plan.proxies().map(({ id }) => editor.getShapePageBounds(id)?.x ?? 0);
  expect(Math.abs((squares[0] ?? 0) - (squares[1] ?? 0))).toBeCloseTo(410);
});

test('a duplicated door stands further along its wall', async () => {
  const plan = await openWallWithDoor();
  const { editor, proxies, wall } = plan;
  // 74 is more than the door's 64, so the two doors stand clear of each other.
  editor.duplicateShapes([proxies()[0]?.id as TLShapeId], { x: 74, y: 0 });
  expectPairs(plan, 2);
  const [first, second] = Object.values(wall().props.decorations['a1-a2'] ?? {});
  expect(((second?.lerp ?? 0) - (first?.lerp ?? 0)) * 400).toBeCloseTo(74);
});

test('pasted walls and duplicated pages have doors of their own', async () => {
  const plan = await openWallWithDoor();
  const { editor, wall, proxies } = plan;
  const content = editor.getContentFromCurrentPage([wall().id]);
  // The square comes along as the wall's child, still naming the old wall, and has to be paired
  // with the pasted one.
  if (content) editor.putContentOntoCurrentPage(content, { select: true });
  expectPairs(plan, 2);
  const door = editor.getContentFromCurrentPage([proxies()[0]?.id as TLShapeId]);
  editor.selectNone();
  // Here a square is pasted without its wall, so a third door has to be added to a wall that is
  // already on the page.
  if (door) editor.putContentOntoCurrentPage(door, { point: { x: 300, y: 0 } });
  expectPairs(plan, 3);
  editor.duplicatePage(editor.getCurrentPageId());
  // The editor has moved to the new page, so this counts the copy's three doors.
  expectPairs(plan, 3);
});

test('a full page takes no copies', async () => {
  const { editor, wall } = await openWallWithDoor();
  const tell = vi.fn();
  editor.on('max-shapes', tell);
  // Leaves room for exactly one more shape. Duplicating the wall takes two, the wall and its
  // door's square, so nothing at all may be created.
  const room = editor.options.maxShapesPerPage - editor.getCurrentPageShapeIds().size - 1;
  editor.createShapes(
    Array.from({ length: room }, () => ({ id: createShapeId(), type: 'geo', x: 0, y: 0 })),
  );
  editor.duplicateShapes([wall().id]);
  expect(editor.getCurrentPageShapeIds().size).toBe(editor.options.maxShapesPerPage - 1);
  expect(tell).toHaveBeenCalledWith(expect.objectContaining({ count: 4000 }));
});

test('arrows keep hold of what is duplicated with them', async () => {
  const { editor } = await openPlan();
  const [box, other, arrow] = [createShapeId(), createShapeId(), createShapeId()];
  editor.createShapes([
    { id: box, type: 'geo', x: 0, y: 0 },
    { id: other, type: 'geo', x: 500, y: 0 },
    { id: arrow, type: 'arrow', x: 0, y: 0 },
  ]);
  const bind = (toId: TLShapeId, terminal: string) => ({
    type: 'arrow',
    fromId: arrow,
    toId,
    props: { terminal, normalizedAnchor: { x: 0.5, y: 0.5 }, isExact: false, isPrecise: false },
  });
  editor.createBindings([bind(box, 'start'), bind(other, 'end')]);
  // The arrow is copied with only one of the shapes it is bound to.
  editor.duplicateShapes([box, arrow], { x: 0, y: 300 });
  const copy = editor.getSelectedShapes().find(({ type }) => type === 'arrow');
  const bindings = editor.getBindingsFromShape(copy?.id as TLShapeId, 'arrow');
  // The copy is bound to the copied box at y = 300 and not to the shape left behind. The original
  // arrow keeps both bindings, although some are taken off for a moment during copying.
  expect(bindings.map(({ toId }) => editor.getShape(toId)?.y)).toEqual([300]);
  expect(editor.getBindingsFromShape(arrow, 'arrow')).toHaveLength(2);
});
