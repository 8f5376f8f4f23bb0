import { expect, test } from 'vitest';
import { openPlan } from './open-plan';
import { faultsOf } from './testing';
import { activeHandleAtom } from './wall-style';

test('presses draw a wall on its grid', async () => {
  const { editor, finger, wall } = await openPlan();
  editor.setCurrentTool('floor-planner');
  expect(editor.getPath()).toBe('floor-planner.wall-tool.idle');
  finger.tap([21, 9]);
  expect(wall()).toMatchObject({ x: 16, y: 16, props: { startPoints: ['a1'] } });
  expect(activeHandleAtom.get()).toEqual({ shapeId: wall().id, handleId: 'a1' });
  finger.tap([121, 47]);
  const [, second] = Object.values(wall().props.points);
  expect(second).toMatchObject({ x: 112, y: 32, before: 'a1' });
  expect(faultsOf(wall().props)).toEqual([]);
});
