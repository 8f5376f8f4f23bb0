const listeners = new WeakMap<HTMLElement, () => void>();

/** How far from its end a list asks for more, in screens. */
const CLOSE = 0.5;

/**
 * Calls back when a scrolling element comes close to its end, once until it has grown or been left.
 * A new handler for the same element replaces the old one; null ends it.
 */
export function onNearEnd(scroller: HTMLElement, handler: (() => void) | null): void {
  const before = listeners.get(scroller);
  if (before) scroller.removeEventListener('scroll', before);
  listeners.delete(scroller);
  if (!handler) return;

  let askedAtHeight = 0;
  const listener = (): void => {
    const { scrollTop, scrollHeight, clientHeight } = scroller;
    if (scrollTop + clientHeight * (1 + CLOSE) < scrollHeight) {
      askedAtHeight = 0;
    } else if (scrollHeight !== askedAtHeight) {
      askedAtHeight = scrollHeight;
      handler();
    }
  };
  listeners.set(scroller, listener);
  scroller.addEventListener('scroll', listener, { passive: true });
}
