const FAR_ENOUGH = 72;
/** The strip follows the finger at half its speed, like a thing on a spring. */
const SPRING = 0.5;

/**
 * Lets people pull a `page-content` down to refresh it. The spinner stands until what `refresh`
 * returns has ended, or until `pullToRefreshDone`.
 */
export function pullToRefresh(content: HTMLElement, refresh: () => unknown): void {
  const strip = document.createElement('div');
  strip.className = 'pull-strip';
  strip.innerHTML = '<span class="spinner"></span>';
  content.prepend(strip);

  let start: number | undefined;
  let pulled = 0;
  const show = (height: number): void => {
    strip.style.height = `${height}px`;
  };
  /** Ends a pull and tells how far it went: nowhere for a tap. */
  const letGo = (): number => {
    const height = pulled;
    pulled = 0;
    strip.classList.remove('pull-strip-held');
    if (!strip.dataset.refreshing) show(0);
    return height;
  };

  content.addEventListener('touchstart', ({ touches: [touch] }) => {
    start = content.scrollTop > 0 || strip.dataset.refreshing ? undefined : touch?.clientY;
  });
  content.addEventListener(
    'touchmove',
    (event) => {
      const distance = (event.touches[0]?.clientY ?? 0) - (start ?? Number.POSITIVE_INFINITY);
      if (distance <= 0 || content.scrollTop > 0) return;
      event.preventDefault();
      strip.classList.add('pull-strip-held');
      pulled = distance * SPRING;
      show(pulled);
    },
    { passive: false },
  );
  content.addEventListener('touchcancel', letGo);
  content.addEventListener('touchend', async () => {
    if (letGo() < FAR_ENOUGH) return;
    strip.dataset.refreshing = 'true';
    show(FAR_ENOUGH);
    try {
      await refresh();
    } finally {
      pullToRefreshDone(strip);
    }
  });
}

/** Puts the spinner away, on whatever page shows one. */
export function pullToRefreshDone(
  strip = document.querySelector<HTMLElement>('.pull-strip[data-refreshing]'),
): void {
  if (!strip) return;
  delete strip.dataset.refreshing;
  strip.style.height = '0';
}
