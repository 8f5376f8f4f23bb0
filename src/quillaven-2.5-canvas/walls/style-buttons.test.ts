/*
 * Clicks the style buttons as people would and checks both ways: that a button changes the wall or
 * the settings, and that the buttons follow the point picked on the canvas.
 */
import { expect, test } from 'vitest';
import { getSketchSettings, updateSketchSettings } from '../state';
import { openPlan } from '../testing/open-plan';

const buttons = (title: string) => document.querySelectorAll<HTMLElement>(`[title="${title}"]`);
const chosen = (title: string) =>
  [...buttons(title)].map((button) => button.getAttribute('aria-checked'));

test('the kind of wall is that of the point in hand, and changes it', async () => {
  const { editor, finger, wall } = await openPlan();
  const kinds = () => Object.values(wall().props.points).map(({ thickness }) => thickness);
  const title = 'Wall Tool - Wall Thickness';
  editor.setCurrentTool('floor-planner');
  await expect.poll(() => buttons(title)).toHaveLength(3);
  buttons(title)[0]?.click();
  finger.tap([0, 0], [160, 0]);
  // After two taps the second point is the active one, so this click changes that point alone and
  // leaves the first as 'external'.
  buttons(title)[2]?.click();
  expect(kinds()).toEqual(['external', 'partition']);
  await expect.poll(() => chosen(title)).toEqual(['false', 'false', 'true']);
  // Picking the handle takes over the style of its point, so the buttons go back to 'external'
  // without a click.
  finger.onHandle('a1');
  await expect.poll(() => chosen(title)).toEqual(['true', 'false', 'false']);
  editor.setCurrentTool('floor-planner.door-tool');
  await expect.poll(() => buttons(title)).toHaveLength(0);
});

test('the ruler’s buttons set how walls tell their length', async () => {
  const { editor } = await openPlan();
  editor.setCurrentTool('floor-planner.ruler-tool');
  await expect.poll(() => buttons('Wall Tool - Feet')).toHaveLength(1);
  buttons('Wall Tool - Feet')[0]?.click();
  buttons('Wall Tool - Show Ruler')[0]?.click();
  expect(getSketchSettings()).toMatchObject({ rulerMeasurement: 'ft', showRuler: false });
  await expect.poll(() => chosen('Wall Tool - Meters')).toEqual(['false']);
  // The settings outlive the test, so they are put back for those that run after it.
  updateSketchSettings({ rulerMeasurement: 'm', showRuler: true });
});
