/*
 * Checks the tab tables of clients and assets against the real template and stylesheet.
 */
import { expect, test } from 'vitest';
import '../styles/app.css';
import { tabs as assetTabs } from './assets/view/tabs';
import { tabs as clientTabs } from './client/view/tabs';
import tRecordTabs from './tRecordTabs.hbs';

test.each([
  ['client', clientTabs],
  ['asset', assetTabs],
])('each tab of a %s has a picture, a name and a pane of its own', (_record, tabs) => {
  document.body.innerHTML = tRecordTabs(tabs);
  const buttons = [...document.querySelectorAll<HTMLElement>('.tab-link')];
  const hasPicture = ({ firstElementChild: icon }: HTMLElement): boolean =>
    getComputedStyle(icon as Element).getPropertyValue('--icon') !== '';
  // Comparing labels, not a count, lets a failure name the buttons without a picture.
  expect(buttons.filter((button) => !hasPicture(button)).map((button) => button.ariaLabel)).toEqual(
    [],
  );
  // A Set drops duplicates, so its size falls short once two tabs share a value.
  for (const part of ['name', 'pane', 'icon'] as const) {
    expect(new Set(tabs.map((tab) => tab[part])).size, part).toBe(tabs.length);
  }
});
