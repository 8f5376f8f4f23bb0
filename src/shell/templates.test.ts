/*
 * Checks that a template's output replaces what the side panel held, and that a tag chip's markup
 * depends on whether it gets a name.
 */
import { expect, it } from 'vitest';
import '../testing/templates/tGreeting.hbs';
import { addTag, updateLeftPanel } from './templates';

it('fills the side panel anew', () => {
  document.body.innerHTML = '<div class="panel-left">old</div>';
  updateLeftPanel('tGreeting', { greeting: 'Hello', name: 'Mia' });
  expect(document.querySelector('.panel-left')?.innerHTML).toBe('<p>Hello Mia</p>\n');
});

it('makes a chip that a form can send, or one to look at', () => {
  const chip = document.createElement('form');
  chip.innerHTML = addTag(7, 'Pumps & pipes', 'tags');
  expect(chip.querySelector('[data-id="7"]')?.textContent).toBe('Pumps & pipes');
  // The field is called after the name and the id, so several chips can stand in one form.
  expect([...new FormData(chip)]).toEqual([['tags[7]', '7']]);
  expect(chip.querySelector('.chip-delete')).not.toBeNull();

  chip.innerHTML = addTag(7, 'Pumps');
  expect(chip.querySelector('input, .chip-delete')).toBeNull();
});
