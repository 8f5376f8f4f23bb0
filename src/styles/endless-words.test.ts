/*
 * Checks in a real browser, with the app's styles, how very long words are laid out: how fast a
 * text area takes them, and how much of them a list shows.
 */
import { expect, test } from 'vitest';
import { textMarkup } from '../core/endless-words';
import '../styles/app.css';

/** How long a browser takes to show a text in a text area, in milliseconds. */
function timeToShow(text: string): number {
  const label = document.createElement('label');
  label.className = 'field';
  label.innerHTML = '<textarea class="resizable"></textarea>';
  document.body.append(label);
  const area = label.firstElementChild as HTMLTextAreaElement;
  const start = performance.now();
  area.value = text;
  // Asking for it makes the browser lay the text out.
  const { offsetHeight } = area;
  const time = performance.now() - start;
  // A height beyond 1000 pixels proves that the area grew with its text, so the time covers the
  // layout of all of it.
  expect(offsetHeight).toBeGreaterThan(1000);
  label.remove();
  return time;
}

test('a text area takes a word without an end as fast as other texts', async () => {
  // Loaded beforehand, or the first measurement might differ from the second by the font.
  await document.fonts.load(`16px ${getComputedStyle(document.body).fontFamily}`);
  // 19 characters 5,000 times make 95,000, as long as the single word below.
  const words = timeToShow('a word and another '.repeat(5_000));
  expect(timeToShow('x'.repeat(95_000))).toBeLessThan(20 * words);
});

test('a list shows the beginning of a word without an end, a text that people read all of it', () => {
  const word = textMarkup('x'.repeat(2500));
  document.body.innerHTML = `<div class="item-inner">${word} said Sam</div>
    <div class="item-inner"><div class="rich-text">${word}</div></div>`;
  const shown = Array.from(document.querySelectorAll('.item-inner'), (text) => {
    for (const piece of text.querySelectorAll('*')) {
      // `textContent` includes hidden text, so what the styles hide has to go first.
      if (getComputedStyle(piece).display === 'none') piece.remove();
    }
    return text.textContent;
  });
  expect(shown).toEqual([`${'x'.repeat(1000)} said Sam`, 'x'.repeat(2500)]);
});
