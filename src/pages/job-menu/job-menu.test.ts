/*
 * Opens the menu, checks the captions and the disabled mark of its two tiles, and sees that a tap
 * on the second opens the job list.
 */
import { expect, test, vi } from 'vitest';
import { jobdashboardPage } from './jobdashboardPage';

test('the menu leads to the jobs, and shows that quotes have their place elsewhere', () => {
  const openList = vi.fn();
  // The menu finds the list on `window`, so a spy there suffices.
  Object.assign(window, { joblistPage: { open: openList } });
  jobdashboardPage.open();
  const tiles = document.querySelectorAll<HTMLElement>('.col-50 > a');
  expect(
    [...tiles].map((tile) => [tile.textContent?.trim(), tile.hasAttribute('disabled')]),
  ).toEqual([
    ['Quotes', true],
    ['Active Jobs', false],
  ]);
  tiles[1]?.click();
  expect(openList).toHaveBeenCalledOnce();
});
