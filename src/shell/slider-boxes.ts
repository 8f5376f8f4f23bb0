/** Keeps a slider and its number box in one table in step, whenever they came into the page. */
import { on } from '../page-kit';

on(document, 'change', '.slider-helper', (_event, box) => {
  const range = partner(box, '.slider-has-helper');
  if (!range) return;
  const input = box as HTMLInputElement;
  // The slider keeps a number within its bounds and on its steps. An emptied box says nothing.
  if (input.value) range.value = input.value;
  input.value = range.value;
});

on(document, 'input', '.slider-has-helper', (_event, range) => {
  const box = partner(range, '.slider-helper');
  if (box) box.value = (range as HTMLInputElement).value;
});

function partner(element: HTMLElement, selector: string): HTMLInputElement | null | undefined {
  return element.closest('table')?.querySelector<HTMLInputElement>(selector);
}
