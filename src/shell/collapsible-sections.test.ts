import { expect, it } from 'vitest';
import { form } from '../api/form';
import './collapsible-sections';
import { pages } from '../page-kit';

const show = (content: string): HTMLElement =>
  pages.open('sections', `<div class="page">${content}</div>`).element;
const tap = (container: ParentNode, selector: string): void =>
  container.querySelector<HTMLElement>(selector)?.click();

// With 0 entries a table head asks for a row on both taps, since closing is not exempt and the
// count stays 0. A repeatable head with an open button asks on opening only: `next` for 0 entries,
// `back` for 2 entries on page 0, nothing on page 5.
it.each([
  // kind of head, entries, page on show; what the first and the second tap ask of the form
  ['formRow-accordion', 0, '0', ['repeat', 'repeat']],
  ['formRow-accordion', 2, '0', []],
  ['formRepeatable-accordion', 0, '0', ['next']],
  ['formRepeatable-accordion', 2, '0', ['back']],
  ['formRepeatable-accordion', 2, '5', []],
])('opening a %s with %i entries and page %s', (kind, entries, onShow, asked) => {
  const actions: string[] = [];
  const action = (name: string) => ({ exec: () => actions.push(name) });
  Object.assign(form, {
    objects: { formRepeatable: { getMax: () => entries } },
    events: {
      formRow: { repeat: action('repeat') },
      formRepeatable: { next: action('next'), back: action('back') },
    },
  });
  const page = show(`
    <div class="qv-accordion-item has-open-button ${kind}" form-id="f1" repeatedcount="0">
      Parts <a class="open-button">Open</a></div>
    <div class="qv-accordion-item-content" repeatpage="${onShow}">
      <a class="formRepeatable-next"></a><a class="formRepeatable-back"></a></div>`);
  const body = page.querySelector('.qv-accordion-item-content');
  tap(page, '.qv-accordion-item');
  expect(body?.classList.contains('qv-accordion-visible')).toBe(true);
  expect(page.querySelector('.open-button')?.textContent).toBe('Close');
  tap(page, '.qv-accordion-item');
  expect(body?.classList.contains('qv-accordion-visible')).toBe(false);
  expect(actions).toEqual(asked);
});

it('folds an entry by its head but not by the buttons on it', () => {
  const page = show(`
    <div class="qv-accordion-repeatable-item">Item <a class="button">Delete</a></div>
    <div class="qv-accordion-item-repeatable-content"></div>`);
  const opened = (): boolean => page.querySelector('.qv-accordion-visible') !== null;
  // The click bubbles up to the head, whose handler returns because the target lies within a
  // `.button`.
  tap(page, '.button');
  expect(opened()).toBe(false);
  tap(page, '.qv-accordion-repeatable-item');
  expect(opened()).toBe(true);
});
