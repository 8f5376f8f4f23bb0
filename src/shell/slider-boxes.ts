/** Keeps a slider and its number box in one table in step, whenever they came into the page. */
import { on } from '../page-kit';

on(document, 'change', '.slider-helper', (_event, box) => {
  const range = partner(box, '.slider-has-helper');
  if (!range) return;
  const input = box as HTMLInputElement;
  if (Number(input.value) > Number(range.max)) input.value = range.max;
  range.value = input.value;
});

on(document, 'input', '.slider-has-helper', (_event, range) => {
  const box = partner(range, '.slider-helper');
  if (box) box.value = (range as HTMLInputElement).value;
});

function partner(element: HTMLElement, selector: string): HTMLInputElement | null | undefined {
  return element.closest('table')?.querySelector<HTMLInputElement>(selector);
}
