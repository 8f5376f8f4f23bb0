/*
 * Plays a keyboard by shrinking the visual viewport, then measures where the foot, the popup layer
 * and the focused field end up. The app's own styles are loaded because they turn the height that
 * the code sets into a layout. Both tests share one set of listeners and one remembered height, so
 * each ends with `covers(0)`.
 */
import { beforeAll, expect, test } from 'vitest';
import '../styles/app.css';
import { makeRoomForKeyboard } from './keyboard';

const view = window.visualViewport as VisualViewport;
const whole = document.documentElement.clientHeight;
const covers = (height: number): void => {
  // An own property hides the browser's getter, and the event runs the listener before
  // `dispatchEvent` returns.
  Object.defineProperty(view, 'height', { configurable: true, value: whole - height });
  view.dispatchEvent(new Event('resize'));
};
/**
 * A missing element gives NaN, which fails the comparisons below.
 */
const bottom = (selector: string): number =>
  document.querySelector(selector)?.getBoundingClientRect().bottom ?? Number.NaN;

beforeAll(makeRoomForKeyboard);

test('a keyboard over the page leaves the field, its button and the foot in sight', () => {
  // Otherwise the page of the tests is as high as its window.
  document.body.style.minHeight = '0';
  document.body.innerHTML = `
    <div class="page">
      <div class="page-content">
        <div style="height: ${whole - 200}px"></div>
        <input><button type="button" id="next">Login</button>
        <div style="height: 900px"></div>
      </div>
      <div class="foot"><button type="button">Save</button></div>
    </div>
    <div class="popup-layer"></div>`;
  document.querySelector('input')?.focus();
  // 50 pixels are under the limit of 120, so this counts as an address bar and nothing moves.
  covers(50);
  expect(bottom('.foot')).toBe(whole);

  // With a page 800 high the keyboard covers 400. The field starts at about 600, so it has to be
  // scrolled up.
  covers(whole / 2);
  expect([bottom('.foot'), bottom('.popup-layer')]).toEqual([whole / 2, whole / 2]);
  for (const field of ['input', '#next']) {
    expect(bottom(field)).toBeLessThanOrEqual(whole / 2 - 40);
    expect(bottom(field)).toBeGreaterThan(0);
  }
  covers(0);
  expect(bottom('.foot')).toBe(whole);
});

test('the field stands clear of a foot that lies over what scrolls', () => {
  document.body.innerHTML = `
    <div class="page">
      <div class="page-content" style="padding: 0">
        <div style="height: ${whole - 200}px"></div>
        <input>
        <div style="height: 900px"></div>
        <div class="foot" style="position: sticky; bottom: 0"><button class="button">Save</button></div>
      </div>
    </div>`;
  // Without its own scrolling on focus, only the keyboard's arrival can bring the field into
  // sight.
  document.querySelector('input')?.focus({ preventScroll: true });
  covers(whole / 2);
  const foot = document.querySelector('.foot')?.getBoundingClientRect();
  expect(bottom('input')).toBeLessThanOrEqual(foot?.top ?? 0);
  covers(0);
});
