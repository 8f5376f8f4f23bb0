/** How long after the finger has left the screen its click comes. */
const CLICK_FOLLOWS = 50;

/** A gesture ends in a click on whatever lies under the finger, unless it is taken away. */
export function swallowNextClick(): void {
  const ending = new AbortController();
  const { signal } = ending;
  const swallow = (event: Event): void => {
    event.preventDefault();
    event.stopPropagation();
    ending.abort();
  };
  document.addEventListener('click', swallow, { capture: true, signal });
  for (const type of ['pointerup', 'pointercancel']) {
    document.addEventListener(type, () => setTimeout(() => ending.abort(), CLICK_FOLLOWS), {
      capture: true,
      signal,
    });
  }
}
