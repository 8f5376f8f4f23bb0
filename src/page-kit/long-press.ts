import { on } from './events';
import { swallowNextClick } from './swallow-click';

const HELD_FOR = 400;
const MAY_MOVE = 10;

/**
 * Calls the handler when a finger rests on a matching element; the tap that ends it does nothing.
 * Binding the same selector to the same root again replaces the earlier handler.
 */
export function onLongPress(
  root: HTMLElement,
  selector: string,
  handler: (element: HTMLElement) => void,
): void {
  on(root, 'pointerdown', selector, (down, element) => {
    const ending = new AbortController();
    const { signal } = ending;
    const timer = setTimeout(() => {
      ending.abort();
      swallowNextClick();
      handler(element);
    }, HELD_FOR);
    const end = (): void => ending.abort();
    signal.addEventListener('abort', () => clearTimeout(timer));
    for (const type of ['pointerup', 'pointercancel', 'scroll']) {
      document.addEventListener(type, end, { signal, capture: true });
    }
    document.addEventListener(
      'pointermove',
      (move) => {
        if (Math.hypot(move.pageX - down.pageX, move.pageY - down.pageY) > MAY_MOVE) end();
      },
      { signal },
    );
  });
}
