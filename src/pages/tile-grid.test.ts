/*
 * Renders tiles through the real template and checks the rows, the texts and the attributes that
 * result.
 */
import { expect, test } from 'vitest';
import tIconList from './tIconList.hbs';
import { type Tile, tileGrid } from './tile-grid';

test('tiles stand three to a row, with what a tap needs to know', () => {
  const tile = (title: string, more = {}): Tile => ({
    title,
    link: '#',
    icon: 'dash-icon icon-quotes',
    class: 'accountdashboard-quote',
    ...more,
  });
  const menu = document.createElement('div');
  const show = (...tiles: Tile[]): void => {
    menu.innerHTML = tIconList(tileGrid(tiles));
  };

  // Four tiles make a row of three and a row of one. The title with tags must come out as plain
  // text, so it has to be escaped, and the number 12 is read back as the string "12".
  show(tile('A'), tile('B', { data: { id: 12 } }), tile('<b>C</b>'), tile('D', { disabled: true }));
  expect([...menu.children].map((row) => row.querySelectorAll('.col-33').length)).toEqual([3, 1]);
  const links = [...menu.querySelectorAll<HTMLElement>('a.accountdashboard-quote')];
  expect(links.map((link) => link.textContent?.trim())).toEqual(['A', 'B', '<b>C</b>', 'D']);
  expect(links.map((link) => link.dataset.id)).toEqual([undefined, '12', undefined, undefined]);
  expect(links.map((link) => link.hasAttribute('disabled'))).toEqual([false, false, false, true]);

  // No tiles means no rows, and the template then leaves nothing behind, not even white space.
  show();
  expect(menu.innerHTML).toBe('');
});
