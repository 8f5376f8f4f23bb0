const CLEAR_SWIPE = 5;

const hasTouch = 'ontouchstart' in window || navigator.maxTouchPoints > 0;

/** Tells of upward swipes on an element. Taps on it go on working. */
export const SimpleGesture = {
  addSwipe(element: HTMLElement, callbackFn: (direction: 'up') => void): void {
    let start: number | undefined;
    const [down, move, up] = hasTouch
      ? (['touchstart', 'touchmove', 'touchend'] as const)
      : (['mousedown', 'mousemove', 'mouseup'] as const);

    element.addEventListener(
      down,
      (event) => {
        start = heightOf(event) ?? start;
      },
      { passive: true },
    );
    element.addEventListener(
      move,
      (event) => {
        const height = heightOf(event);
        if (start === undefined || height === undefined || start - height <= CLEAR_SWIPE) return;
        start = undefined;
        callbackFn('up');
      },
      { passive: true },
    );
    element.addEventListener(up, () => {
      start = undefined;
    });
  },
};

/** Where on the page the pointer is; nothing while several fingers are down. */
function heightOf(event: MouseEvent | TouchEvent): number | undefined {
  if (event instanceof MouseEvent) return event.pageY;
  return event.targetTouches.length === 1 ? event.targetTouches[0]?.pageY : undefined;
}
