/*
 * Opens a small test template through `generatePopup` and checks the bar, the escaping and the
 * closing.
 */
import { expect, it } from 'vitest';
import { openPopups } from '../../page-kit';
import '../../testing/templates/tGreeting.hbs';
import { generatePopup } from './generic-popup';

it('opens a template under a title, one popup for each id', () => {
  generatePopup('note', 'Note', 'tGreeting', { name: 'first' });
  // The same id closes the first popup, so with the one below that has no id two are left, not
  // three.
  const { element } = generatePopup('note', 'Note', 'tGreeting', { name: '<b>second</b>' }, false);
  generatePopup('', false, 'tGreeting', { name: 'no id' });
  expect(openPopups()).toHaveLength(2);
  expect(element.querySelector('.title')?.textContent).toBe('Note');
  expect(element.ariaLabel).toBe('Note');
  expect(element.querySelector('p')?.textContent).toBe(' <b>second</b>');
  expect(element.classList.contains('tablet-fullscreen')).toBe(false);
  // A title of `false` leaves out the whole bar.
  expect(openPopups()[1]?.element.querySelector('.navbar')).toBeNull();
  element.querySelector<HTMLElement>('.back')?.click();
  expect(document.getElementById('note')).toBeNull();
});
