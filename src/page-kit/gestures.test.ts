/*
 * Sends made-up presses to one element and counts the swipes reported. The handler is registered
 * once for all cases, so its mock is cleared before each.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { SimpleGesture } from './gestures';

const element = document.createElement('div');
const onSwipe = vi.fn();
document.body.append(element);
SimpleGesture.addSwipe(element, onSwipe);
beforeEach(() => onSwipe.mockClear());

/**
 * Decides whether `pointer` sends touch or mouse events, to suit the device running the test.
 */
const hasTouch = 'ontouchstart' in window || navigator.maxTouchPoints > 0;

function pointer(phase: 'down' | 'move' | 'up', x: number, y: number): void {
  if (!hasTouch) {
    element.dispatchEvent(new MouseEvent(`mouse${phase}`, { clientX: x, clientY: y }));
    return;
  }
  const touch = new Touch({ identifier: 1, target: element, pageX: x, pageY: y });
  const type = { down: 'touchstart', move: 'touchmove', up: 'touchend' }[phase];
  element.dispatchEvent(new TouchEvent(type, { targetTouches: phase === 'up' ? [] : [touch] }));
}

it.each([
  ['up by 5 px', [[50, 95]], 0],
  ['up by 6 px', [[50, 94]], 1],
  [
    'up and on, in one press',
    [
      [50, 94],
      [50, 60],
    ],
    1,
  ],
  ['down', [[50, 300]], 0],
  ['sideways', [[300, 100]], 0],
])('a press that moves %s', (_name, moves, swipes) => {
  pointer('down', 50, 100);
  for (const [x = 0, y = 0] of moves) pointer('move', x, y);
  pointer('up', 50, 100);
  // A move after the release, 100 px up, must add no swipe.
  pointer('move', 50, 0);
  // With 0 swipes the expected list is empty, so any call fails the case.
  expect(onSwipe.mock.calls).toEqual(Array(swipes).fill(['up']));
});
