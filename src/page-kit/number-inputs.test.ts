/*
 * Puts text into a real number input by pasting and by typing, and checks which value remains.
 * Importing the module binds its handlers to `document`, so they also serve the inputs that each
 * test creates afterwards.
 */
import { expect, test } from 'vitest';
import './number-inputs';

// The input starts with 5, all of it selected: a number that can be read replaces it, and a 5
// means that the paste was refused. "12.5 kPa (2 bar)" holds two numbers and is refused, while
// "007" is left to the browser and keeps its zeros.
test.each([
  ['1,234.50', '1234.5'],
  ['€ 1.234,50', '1234.5'],
  ['- 12 kPa\n', '-12'],
  ['3e-7', '0.0000003'],
  ['007', '007'],
  ['12.5 kPa (2 bar)', '5'],
  ['12\t15', '5'],
  ['soon', '5'],
])('"%s" is pasted as %s', (text, expected) => {
  document.body.innerHTML = '<input type="number" value="5">';
  const input = document.querySelector('input') as HTMLInputElement;
  input.focus();
  input.select();
  const clipboardData = new DataTransfer();
  clipboardData.setData('text', text);
  const paste = new ClipboardEvent('paste', { clipboardData, bubbles: true, cancelable: true });
  // What the page leaves to the browser.
  if (input.dispatchEvent(paste)) document.execCommand('insertText', false, text);
  expect(input.value).toBe(expected);
});

test('an input that is left with no number in it has the one from before again', () => {
  document.body.innerHTML = '<input type="number" value="5"><button>Save</button>';
  const input = document.querySelector('input') as HTMLInputElement;
  const heard: string[] = [];
  input.addEventListener('change', () => heard.push(input.value));
  input.focus();
  input.select();
  // Inserted like typing, because a value set by script would never give `badInput`.
  document.execCommand('insertText', false, '2-3');
  document.querySelector('button')?.focus();
  expect([input.value, input.validity.badInput, heard.at(-1)]).toEqual(['5', false, '5']);
  expect(document.querySelector('.toast')?.textContent).toBe('That isn’t a number.');
});
