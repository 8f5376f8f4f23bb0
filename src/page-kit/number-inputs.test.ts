import { expect, test } from 'vitest';
import './number-inputs';

test('an input that is left with no number in it has the one from before again', () => {
  document.body.innerHTML = '<input type="number" value="5"><button>Save</button>';
  const input = document.querySelector('input') as HTMLInputElement;
  const heard: string[] = [];
  input.addEventListener('change', () => heard.push(input.value));
  input.focus();
  input.select();
  document.execCommand('insertText', false, '2-3');
  document.querySelector('button')?.focus();
  expect([input.value, input.validity.badInput, heard.at(-1)]).toEqual(['5', false, '5']);
  expect(document.querySelector('.toast')?.textContent).toBe('That isn’t a number.');
});
