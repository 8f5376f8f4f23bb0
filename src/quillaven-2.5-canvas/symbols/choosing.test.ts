/*
 * Goes through the symbol list and the picture gallery as a person would: choose a cell, tap the
 * sheet, then look at the placed shape and at what the grid still shows. The cells are read by
 * their aria-labels. The last choice is kept in iconPickerMemory, which lives outside any one
 * plan, so the tests that depend on its content set it before they open theirs.
 */
import { expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { openPlan } from '../testing/open-plan';
import { iconPickerMemory } from './icon-library/packs';

/**
 * Exact, so that Drain doesn't also match a longer name with that word in it.
 */
const button = (name: string) => page.getByRole('button', { name, exact: true });
/**
 * The labels come in document order, so comparing whole lists checks the order as well.
 */
const shown = (grid: string): string[] =>
  [...document.querySelectorAll(`.${grid} button`)].map(
    (cell) => cell.getAttribute('aria-label') ?? '',
  );

test('a symbol is found, chosen, placed and given up again', async () => {
  const { editor, finger } = await openPlan();
  editor.setCurrentTool('legend-tool');
  await button('General').click();
  await expect.poll(() => shown('icon-grid').length).toBe(154);

  const grid = document.querySelector('.icon-grid-container') as HTMLElement;
  // A place far from the top, to see below whether the grid comes back to it.
  grid.scrollTop = 700;
  // Clicked through the DOM, because a click by the test browser may first scroll the cell into
  // view and so change the 700.
  ((await button('Drain').element()) as HTMLElement).click();
  await expect.poll(() => shown('icon-grid')).toEqual(['Drain']);
  // Two taps place two symbols. Only the second stays selected, and the cell counts both.
  finger.tap([100, 100], [200, 100]);
  expect(editor.getOnlySelectedShape()).toMatchObject({
    meta: { iconId: 'Drain', assetId: 'asset:icon-Drain' },
    props: { w: 64, h: 64 },
  });
  await expect.element(button('Drain')).toHaveTextContent('2');
  // Another click on the chosen symbol gives it up: the whole grid returns, scrolled to where it
  // was.
  await button('Drain').click();
  await expect.poll(() => shown('icon-grid').length).toBe(154);
  expect(grid.scrollTop).toBe(700);

  await button('Search').click();
  // Typed without a click on the field, so opening the search has to give it the focus. The
  // capitals show that case doesn't matter.
  await userEvent.keyboard('LEAK');
  const leaks = ['Leaking Tap', 'Water Leak - Color', 'Water Leak'];
  await expect.poll(() => shown('icon-grid')).toEqual(leaks);
  // Closing the search also drops its filter.
  await button('Search').click();
  await expect.poll(() => shown('icon-grid').length).toBe(154);
});

test('the next sketch has the symbol in hand that was chosen last', async () => {
  // Set before the plan opens, as if an earlier sketch had left this choice behind.
  Object.assign(iconPickerMemory, { iconPack: 'general', selectedIcon: 'Drill Hole' });
  const { editor, finger } = await openPlan();
  editor.setCurrentTool('legend-tool');
  // The asset appears some time after the tool is chosen, so the tap has to wait for it.
  await expect.poll(() => editor.getAsset('asset:icon-Drill Hole' as never)).toBeDefined();
  finger.tap([100, 100]);
  expect(editor.getOnlySelectedShape()).toMatchObject({ meta: { iconId: 'Drill Hole' } });

  // Back gives up the symbol, then the pack.
  await button('Back').click();
  await expect.poll(() => shown('icon-grid').length).toBe(154);
  await button('Back').click();
  await expect.element(button('Pest Control')).toBeVisible();
});

test('the gallery searches names and whole tags, and shows the chosen picture alone', async () => {
  const { editor, finger } = await openPlan();
  editor.setCurrentTool('image-gallery-tool');
  await expect.poll(() => shown('icon-grid-lg').length).toBe(94);
  await button('Search').click();
  const search = page.getByPlaceholder('Search');
  // A search hits any part of a name but only a whole tag, so a tag that merely begins with pin
  // doesn't count for pin.
  for (const [words, found] of [
    ['Bath', 16],
    ['tub chair', 2],
    ['pin', 3],
    ['plants', 16],
    ['zebra', 0],
  ] as const) {
    await search.fill(words);
    await expect.poll(() => shown('icon-grid-lg').length, { message: words }).toBe(found);
  }
  // After zebra no picture is left, and a category without pictures loses its heading too.
  expect(document.querySelectorAll('.gallery-grid-container h3')).toHaveLength(0);

  await search.fill('bed');
  await button('Double Bed').click();
  await expect.poll(() => shown('icon-grid-lg')).toEqual(['Double Bed']);
  finger.tap([100, 100]);
  // The size comes from the picture itself, not from its cell in the grid.
  expect(editor.getOnlySelectedShape()).toMatchObject({
    props: { w: 119, h: 81 },
    meta: { imageId: 'image-library-bedroom-double-bed' },
  });
  // The choice and the search both have to fit: the chosen bed is no sink, and other pictures are
  // hidden while it is chosen.
  await search.fill('sink');
  await expect.poll(() => shown('icon-grid-lg')).toEqual([]);
});

test('the list of symbols leaves the first tap to the next tool', async () => {
  // With no pack and no symbol remembered, the tool starts with nothing in hand.
  Object.assign(iconPickerMemory, { iconPack: '', selectedIcon: undefined });
  const { editor } = await openPlan();
  await page.getByTestId('tools.legend-tool').click();
  await expect.poll(() => editor.menus.hasAnyOpenMenus()).toBe(true);
  // This click comes while the list is open. It has to close the list and also reach the button,
  // not just do the first.
  await page.getByTestId('tools.floor-planner').click();
  await expect.poll(() => editor.getPath()).toBe('floor-planner.wall-tool.idle');
  expect(editor.menus.getOpenMenus()).toEqual([]);
});
