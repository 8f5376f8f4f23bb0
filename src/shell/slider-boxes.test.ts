/*
 * Checks that a slider and the number box in its table row follow each other, though the markup is
 * added only after the module has been loaded.
 */
import { expect, it } from 'vitest';
import './slider-boxes';

it('keeps a slider and its box in step, also when they came later', () => {
  document.body.innerHTML = `<table><tr>
    <td><input type="range" class="slider-has-helper" min="0" max="100"></td>
    <td><input type="number" class="slider-helper"></td></tr></table>`;
  const [range, box] = document.querySelectorAll('input') as unknown as HTMLInputElement[];
  if (!range || !box) throw new Error('No slider');
  const kept: string[] = [];
  // Each entry leaves two values, box then slider: 250 is cut to 100, -5 is raised to 0, 12 stays,
  // and an empty box gets the 12 back.
  for (const typed of ['250', '-5', '12', '']) {
    box.value = typed;
    box.dispatchEvent(new Event('change', { bubbles: true }));
    kept.push(box.value, range.value);
  }
  expect(kept).toEqual(['100', '100', '0', '0', '12', '12', '12', '12']);
  range.value = '30';
  range.dispatchEvent(new Event('input', { bubbles: true }));
  expect(box.value).toBe('30');
});
