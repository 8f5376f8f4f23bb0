/*
 * Presses keys in an open plan and checks which tool ends up in hand. Tools that share a key take
 * turns, so after c has entered the planner, s gives the intersect tool and a second s the eraser.
 */
import { expect, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import { openPlan } from './testing/open-plan';

test.each([
  ['d', 'draw'],
  ['s', 'eraser-tool'],
  ['w', 'floor-planner.wall-tool'],
  ['ww', 'floor-planner.window-tool'],
  ['cd', 'floor-planner.door-tool'],
  ['cs', 'floor-planner.intersect-tool'],
  ['css', 'floor-planner.eraser-tool'],
  ['f', 'floor-planner.ruler-tool'],
  ['q', 'compass-tool'],
  ['qq', 'legend-tool'],
])('the keys %s take up the tool %s', async (keys, tool) => {
  const { editor } = await openPlan();
  editor.focus();
  await userEvent.keyboard(keys);
  // The dot at the end asks for a state inside the tool, not just the tool's name.
  await expect.poll(() => editor.getPath()).toMatch(`${tool}.`);
  expect(editor.getInstanceState().isToolLocked).toBe(false);
});
