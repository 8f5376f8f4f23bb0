/*
 * Makes the markup that the previews share, as strings, and opens a page around an iframe. Titles
 * and lines go in unescaped, so callers have to pass valid HTML.
 */
import { pages } from '../page-kit';

/**
 * `backClass` is what tells the two kinds of bar apart: click handlers elsewhere go by it.
 */
const barWith = (backClass: string, title: string): string =>
  `<div class="navbar"><button type="button" class="link back ${backClass}" aria-label="Back"></button><h1 class="title">${title}</h1></div>`;

/** The bar of an example's page; its arrow leads back to the catalogue. */
export const pageBar = (title: string): string => barWith('previews-home', title);

export const popupBar = (title: string): string => barWith('popup-close', title);

export const searchField = `
  <div class="subnavbar"><form class="searchbar">
    <input type="search" placeholder="Search" aria-label="Search">
    <button type="button" class="searchbar-clear" aria-label="Clear"></button>
  </form></div>`;

export const row = (...lines: string[]): string => {
  // Empty lines are dropped before the title is taken, so `row('', 'Ann')` shows Ann as the title.
  const [title, ...texts] = lines.filter(Boolean);
  const details = texts.map((text) => `<div class="item-text">${text}</div>`).join('');
  return `<button type="button" class="item"><div class="item-inner"><div class="item-title">${title}</div>${details}</div></button>`;
};

/** A preview that needs a page of its own. */
export function showPage(title: string, address: string): void {
  pages.open(
    'preview-frame',
    `<div class="page">${pageBar(title)}<iframe class="preview-frame" title="${title}" src="${address}"></iframe></div>`,
  );
}
