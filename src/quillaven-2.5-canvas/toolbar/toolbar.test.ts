/*
 * Checks in a real browser that the toolbars can be used: that controls are large enough,
 * uncovered, named, and reachable by touch at the edges. Tests open a sketch or a plan, put the
 * editor into the state in question, and then measure elements on the page instead of reading
 * component state. Window size and root font size outlive a single test, so whoever changes them
 * registers the way back first.
 */
import type { Editor } from 'tldraw';
import { expect, onTestFinished, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { sketchGuidedTour } from '../menus/guided-tour';
import { openPlan } from '../testing/open-plan';
import { openSketch } from '../testing/open-sketch';
import { touchWindow } from '../testing/touch';

/**
 * The least width and height of a tool button, in CSS pixels.
 */
const FINGER = 40;

/**
 * Has to run before the sketch is opened and measured. The old size is read and its return
 * registered before the change, so it comes back even if the test fails.
 */
async function useWindow(width: number, height: number): Promise<void> {
  const before = [innerWidth, innerHeight] as const;
  onTestFinished(() => page.viewport(...before));
  await page.viewport(width, height);
}

/**
 * Leaves a large shape selected, which brings up the style controls and gives the first test four
 * corners to probe.
 */
function drawOverSheet(editor: Editor): void {
  editor.createShape({ type: 'geo', x: 0, y: 0, props: { w: 1920, h: 1088 } });
  editor.select(...editor.getCurrentPageShapes().slice(-1));
}

test.each([
  [320, 640],
  [360, 640],
])(
  'on a window of %d × %d tools are large enough, and none lies over the sheet',
  async (...size) => {
    await useWindow(...size);
    const { editor } = await openSketch({ canSave: true });
    drawOverSheet(editor);
    // The style controls appear only after the selection, and may change the room that is left, so
    // nothing is measured before they are there.
    await expect.poll(() => document.querySelector('[data-testid="style.geo"]')).not.toBeNull();
    // A corner counts as covered when the topmost element there isn't part of the canvas, or when
    // it lies outside the window, where elementFromPoint gives null.
    const corners = editor.getSelectionScreenBounds()?.corners ?? [];
    const covered = corners.filter(
      ({ x, y }) => !document.elementFromPoint(x, y)?.closest('.tl-canvas'),
    );
    // The number of corners is compared too, as an empty list would otherwise pass with nothing
    // covered.
    expect([corners.length, covered]).toEqual([4, []]);
    const canvas = document.querySelector('.tl-canvas')?.clientHeight ?? 0;
    // On a window 640 pixels high the canvas must keep more than 384.
    expect(canvas / innerHeight).toBeGreaterThan(0.6);
    const small = [...document.querySelectorAll('.tlui-button__tool')].filter((tool) => {
      const { width, height } = tool.getBoundingClientRect();
      return Math.min(width, height) < FINGER;
    });
    expect(small).toEqual([]);
  },
);

test('people reach the buttons of a door at the edge of the sheet', async () => {
  await useWindow(320, 640);
  const { editor, finger } = await openPlan();
  editor.setCurrentTool('floor-planner');
  // The wall runs along y = 0 for 320 units, and the door goes in at 96, so its buttons have to
  // find room at the very edge.
  finger.tap([0, 0], [320, 0]);
  editor.setCurrentTool('floor-planner.door-tool');
  finger.tap([96, 0]);
  editor.setCurrentTool('select');
  for (const name of ['Flip H', 'Flip V']) {
    const button = await page.getByRole('button', { name }).element();
    const { x, y, width, height } = button.getBoundingClientRect();
    // The element at the button's centre may be the button itself or something in it, such as an
    // icon. Anything else there lies over the button and would take the tap.
    const onTop = document.elementFromPoint(x + width / 2, y + height / 2);
    expect(button.contains(onTop), name).toBe(true);
  }
});

test('a finger reaches the last button of a row at the edge of the screen', async () => {
  await openSketch();
  const button = (await page.getByRole('button', { name: 'Settings' }).element()) as HTMLElement;
  button.scrollIntoView({ inline: 'end' });
  const { x, y, width, height } = button.getBoundingClientRect();
  // A scripted click would skip touch handling, where the kit cancels touches near the window's
  // edges. Only a real touch shows that the button still hears it.
  await touchWindow({ x: x + width / 2, y: y + height / 2 });
  await expect.element(page.getByRole('dialog')).toBeVisible();
});

test('menus and settings grow with the phone’s text, and stay within a small screen', async () => {
  await useWindow(320, 640);
  const { style } = document.documentElement;
  onTestFinished(() => void style.removeProperty('font-size'));
  // Set before the sketch opens. With a usual root size of 16 pixels this makes 32, so text of
  // 0.75rem measures 24, the least allowed below, while text fixed at 16 pixels fails.
  style.fontSize = '200%';
  await openSketch();
  for (const [button, name] of [
    ['page-menu.button', 'Pages'],
    ['grid-settings.button', 'Settings'],
  ] as const) {
    ((await page.getByTestId(button).element()) as HTMLElement).click();
    const dialog = page.getByRole('dialog', { name });
    await expect.element(dialog).toBeVisible();
    const all = [...(await dialog.element()).querySelectorAll<HTMLElement>('*')];
    // Only elements without child elements are kept, so that a text is judged by the element that
    // holds it and not by its wrappers.
    const texts = all.filter((part) => part.textContent?.trim() && !part.children.length);
    expect(texts.filter((part) => Number.parseFloat(getComputedStyle(part).fontSize) < 24)).toEqual(
      [],
    );
    expect(all.filter((part) => part.getBoundingClientRect().right > innerWidth)).toEqual([]);
    // Closes this dialog before the next round opens the other.
    await userEvent.keyboard('{Escape}');
  }
});

test('every control has a name that people can tell from the others', async () => {
  const { editor } = await openSketch({ canSave: true });
  drawOverSheet(editor);
  // A function, because the controls on the page change with the tool. The label comes first, then
  // the text, then the title; a control with none of them gives '' and fails below.
  const names = (): string[] =>
    [...document.querySelectorAll('.sketch-screen :is(button, input, [role="slider"])')].map(
      (control) => control.ariaLabel || control.textContent || control.getAttribute('title') || '',
    );
  for (const tool of ['select', 'floor-planner', 'floor-planner.ruler-tool']) {
    editor.setCurrentTool(tool);
    await expect.poll(() => editor.isIn(tool)).toBe(true);
    const found = names();
    // The pattern catches translation keys that were shown as they are, such as 'tool.note'.
    expect(found.filter((name) => !name || /^[a-z-]+\.[a-z]/.test(name))).toEqual([]);
    // indexOf finds the first place of a name, so what remains are the repeats, and a failure
    // lists them.
    expect(found.filter((name, at) => found.indexOf(name) !== at)).toEqual([]);
  }
});

test('the guided tour shows the tools that it tells of', async () => {
  await openSketch();
  const tour = sketchGuidedTour();
  onTestFinished(() => tour.destroy());
  tour.drive();
  // The distance from the popover's lower edge down to the top of the tools: above zero the tools
  // are uncovered, and below 40 the popover still stands close to them.
  const gap = (): number => {
    const popover = document.querySelector('.driver-popover')?.getBoundingClientRect();
    const tools = document.querySelector('[data-testid="ui.toolbar-bottom"]');
    return (tools?.getBoundingClientRect().top ?? 0) - (popover?.bottom ?? 0);
  };
  await expect.poll(gap).toBeGreaterThan(0);
  expect(gap()).toBeLessThan(40);
});
