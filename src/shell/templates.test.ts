import { beforeEach, expect, it } from 'vitest';
import { quillaven } from '../namespace';
import { views } from '../views';
import { addTag, getTemplate, updateLeftPanel } from './templates';

beforeEach(() => {
  quillaven.views = { ...views, tHello: 'Hello {{name}}' };
});

it('renders a registered text before a page element, and an unknown id as an empty text', () => {
  document.body.innerHTML =
    '<script type="text/template" id="tHello">page</script>' +
    '<script type="text/template" id="tPage">{{#if a}}<b>{{a}}</b>{{/if}}</script>';
  expect(getTemplate('tHello')({ name: '<Sam>' })).toBe('Hello &lt;Sam&gt;');
  expect(getTemplate('tPage')({ a: 1 })).toBe('<b>1</b>');
  expect(getTemplate('tNowhere')({ name: 'Sam' })).toBe('');
});

it('fills the side panel anew', () => {
  document.body.innerHTML = '<div class="panel-left">old</div>';
  updateLeftPanel('tHello', { name: 'Mia' });
  expect(document.querySelector('.panel-left')?.innerHTML).toBe('Hello Mia');
});

it('makes a chip that a form can send, or one to look at', () => {
  const chip = document.createElement('form');
  chip.innerHTML = addTag(7, 'Pumps & pipes', 'tags');
  expect(chip.querySelector('[data-id="7"]')?.textContent).toBe('Pumps & pipes');
  expect([...new FormData(chip)]).toEqual([['tags[7]', '7']]);
  expect(chip.querySelector('.chip-delete')).not.toBeNull();

  chip.innerHTML = addTag(7, 'Pumps');
  expect(chip.querySelector('input, .chip-delete')).toBeNull();
});
