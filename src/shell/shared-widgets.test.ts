/*
 * Tries several small widgets in a browser document: template popups, a passcode pad, a card
 * expiry picker, sliders with number boxes, and accordions. Popups, pad and picker are made by a
 * call, while sliders and accordions are imported just for their effect and must react to markup
 * that `show` adds afterwards. The tests tap, scroll or send events as people would cause them,
 * then read the document or the calls that were recorded. Open popups, `quillaven` and
 * `window.currentKeyPadInstance` are shared by the tests, so leftovers of one can reach the next.
 */
import { afterEach, beforeAll, beforeEach, expect, it, vi } from 'vitest';
import { quillaven } from '../namespace';
import { views } from '../views';
import { createCCExpiryPicker } from './card-expiry-picker';
import './collapsible-sections';
import { generatePopup } from './generic-popup';
import { openPopups, pages } from './page-kit';
import { spawnSecurityPad } from './security-pad';
import './slider-boxes';

beforeAll(() => {
  // Keeps the real templates and adds a tiny one, whose `{{text}}` shows what becomes of markup in
  // the data.
  quillaven.views = { ...views, tNote: '<p>{{text}}</p>' };
});
beforeEach(() => {
  for (const popup of openPopups()) popup.close();
});
afterEach(() => vi.useRealTimers());

const show = (content: string): HTMLElement =>
  pages.open('widgets', `<div class="page">${content}</div>`).element;
/**
 * A selector that finds nothing is passed over silently, so a wrong one shows only in the
 * expectations that follow.
 */
const tap = (container: ParentNode, selector: string): void =>
  container.querySelector<HTMLElement>(selector)?.click();

it('opens a template under a title, one popup for each id', () => {
  generatePopup('note', 'Note', 'tNote', { text: 'first' });
  // The same id takes the place of the first popup, and an empty id makes one of its own: three
  // calls leave two popups.
  const { element } = generatePopup('note', 'Note', 'tNote', { text: '<b>second</b>' }, false);
  generatePopup('', false, 'tNote', { text: 'no id' });
  expect(openPopups()).toHaveLength(2);
  expect(element.querySelector('.title')?.textContent).toBe('Note');
  expect(element.querySelector('p')?.textContent).toBe('<b>second</b>');
  expect(element.classList.contains('tablet-fullscreen')).toBe(false);
  // The popup without an id is the later of the two; `false` as its title leaves out the whole
  // bar.
  expect(openPopups()[1]?.element.querySelector('.navbar')).toBeNull();
  tap(element, '.back');
  expect(document.getElementById('note')).toBeNull();
});

it('takes four digits of a passcode and shows only how many there are', async () => {
  const typed: string[] = [];
  const onBack = vi.fn();
  const popup = spawnSecurityPad((_popup, digits) => typed.push(digits), onBack);
  // Looks the field up at each call, so it gives what is on screen at that moment.
  const shown = (): string | undefined => popup.element.querySelector('input')?.value;
  const press = (key: string): void =>
    [...popup.element.querySelectorAll<HTMLElement>('.keypad button')]
      .find(({ textContent }) => textContent === key)
      ?.click();

  expect(shown()).toBe('____');
  press('0');
  press('7');
  expect(shown()).toBe('**__');
  press('⌫');
  for (const key of ['1', '2', '3', '4']) press(key);
  // Deleting is reported like typing: `07` becomes `0`. With 1, 2 and 3 the code is full at
  // `0123`, so the 4 is not reported.
  expect(typed).toEqual(['0', '07', '0', '01', '012', '0123']);
  // Emptying the value from outside must also redraw the placeholders.
  if (window.currentKeyPadInstance) window.currentKeyPadInstance.value = '';
  expect(shown()).toBe('____');

  tap(popup.element, '#security-backbutton');
  expect(onBack).toHaveBeenCalledOnce();
  // The global is expected to be empty only once the popup has closed.
  await popup.closed;
  expect(window.currentKeyPadInstance).toBeNull();
  expect(spawnSecurityPad(() => {}).element.querySelector('#security-backbutton')).toBeNull();
});

// From 2027 the years run ten on, to 2037. From 2019 that would be 2029, but 2030 is expected.
it.each([
  ['2027-03-05', '2037'],
  ['2019-03-05', '2030'],
])('offers card years from %s until %s', async (today, lastYear) => {
  // Only the date is faked: scrolling and `expect.poll` need timers that really run.
  vi.useFakeTimers({ now: new Date(today), toFake: ['Date'] });
  const page = show('<input class="cc_expiry">');
  const picker = createCCExpiryPicker();
  picker.open();
  const [months, years] = document.querySelectorAll('.picker-wheel');
  expect(months?.textContent).toMatch(/^January.*December$/);
  expect(years?.firstElementChild?.textContent).toBe(today.slice(0, 4));
  expect(years?.lastElementChild?.textContent).toBe(lastYear);

  // Index 2 is March, and scrolling by two row heights brings it up. The wheel of years isn't
  // touched and stays at its first, so 2027 gives `03/27`.
  const month = months?.children[2] as HTMLElement;
  months?.scrollTo({ top: 2 * month.offsetHeight });
  await expect.poll(() => picker.value[0]).toBe('03');
  expect(page.querySelector('input')?.value).toBe(`03/${today.slice(2, 4)}`);
  picker.close();
});

it('keeps a slider and its box in step, also when they came later', () => {
  const page = show(`<table><tr>
    <td><input type="range" class="slider-has-helper" min="0" max="100"></td>
    <td><input type="number" class="slider-helper"></td></tr></table>`);
  const [range, box] = page.querySelectorAll('input') as unknown as HTMLInputElement[];
  if (!range || !box) throw new Error('No slider');
  // Above the maximum of 100, so the box itself is corrected and the slider goes along.
  box.value = '250';
  box.dispatchEvent(new Event('change', { bubbles: true }));
  expect([box.value, range.value]).toEqual(['100', '100']);
  range.value = '30';
  range.dispatchEvent(new Event('input', { bubbles: true }));
  expect(box.value).toBe('30');
});

it.each([
  // kind of head, entries, page on show; what the first and the second tap ask of the form
  ['formRow-accordion', 0, '0', ['repeat', 'repeat']],
  ['formRow-accordion', 2, '0', []],
  ['formRepeatable-accordion', 0, '0', ['next']],
  ['formRepeatable-accordion', 2, '0', ['back']],
  ['formRepeatable-accordion', 2, '5', []],
])('opening a %s with %i entries and page %s', (kind, entries, onShow, asked) => {
  const actions: string[] = [];
  // Only notes its name. The number of entries therefore stays the same between the taps, and an
  // empty `formRow` asks for `repeat` both times.
  const action = (name: string) => ({ exec: () => actions.push(name) });
  // Takes the place of the whole `api`; anything beyond these branches is undefined.
  quillaven.api = {
    form: {
      objects: { formRepeatable: { getMax: () => entries } },
      events: {
        formRow: { repeat: action('repeat') },
        formRepeatable: { next: action('next'), back: action('back') },
      },
    },
  } as unknown as typeof quillaven.api;
  const page = show(`
    <div class="qv-accordion-item has-open-button ${kind}" form-id="f1" repeatedcount="0">
      Parts <a class="open-button">Open</a></div>
    <div class="qv-accordion-item-content" repeatpage="${onShow}">
      <a class="formRepeatable-next"></a><a class="formRepeatable-back"></a></div>`);
  const body = page.querySelector('.qv-accordion-item-content');
  // The first tap opens and the second closes. `actions` gathers what both ask for, in order.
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
  // The click bubbles from the button to the head, which must tell it from a tap on itself.
  tap(page, '.button');
  expect(opened()).toBe(false);
  tap(page, '.qv-accordion-repeatable-item');
  expect(opened()).toBe(true);
});
