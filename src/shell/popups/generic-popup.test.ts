import { expect, it } from 'vitest';
import { quillaven } from '../../namespace';
import { openPopups } from '../../page-kit';
import { views } from '../../views';
import { generatePopup } from './generic-popup';

it('opens a template under a title, one popup for each id', () => {
  quillaven.views = { ...views, tNote: '<p>{{text}}</p>' };
  generatePopup('note', 'Note', 'tNote', { text: 'first' });
  const { element } = generatePopup('note', 'Note', 'tNote', { text: '<b>second</b>' }, false);
  generatePopup('', false, 'tNote', { text: 'no id' });
  expect(openPopups()).toHaveLength(2);
  expect(element.querySelector('.title')?.textContent).toBe('Note');
  expect(element.ariaLabel).toBe('Note');
  expect(element.querySelector('p')?.textContent).toBe('<b>second</b>');
  expect(element.classList.contains('tablet-fullscreen')).toBe(false);
  expect(openPopups()[1]?.element.querySelector('.navbar')).toBeNull();
  element.querySelector<HTMLElement>('.back')?.click();
  expect(document.getElementById('note')).toBeNull();
});
