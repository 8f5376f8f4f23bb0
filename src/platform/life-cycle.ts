/**
 * Raises the phone's own events on `document`: "deviceready", "pause", "resume", "backbutton" and
 * "endcallbutton". A browser has no end-call button; a native container or a test raises that one.
 */
const raise = (type: string): boolean =>
  document.dispatchEvent(new Event(type, { cancelable: true }));

/** Marks our two entries in the page's history, apart from those that a "#" link leaves. */
type Mark = { app: 'start' | 'open' };

const mark = (): Mark['app'] | undefined => (history.state as Mark | null)?.app;

/** Call it once, when everything that waits for "deviceready" is listening. */
export function startLifeCycle(): void {
  document.addEventListener('visibilitychange', () => raise(document.hidden ? 'pause' : 'resume'));
  guardHistory();
  raise('deviceready');
}

let isLeaving = false;

const standGuard = (): void => history.pushState({ app: 'open' } satisfies Mark, '');

/** One entry lies above the start of the page, so a back press never leaves it unless it is asked to. */
function guardHistory(): void {
  if (mark() !== 'open') {
    // The page's query belongs to the entry above alone, where it can be taken away once it is used.
    const { href, pathname } = location;
    history.replaceState({ app: 'start' } satisfies Mark, '', pathname);
    history.pushState({ app: 'open' } satisfies Mark, '', href);
  }
  window.addEventListener('popstate', () => {
    const reached = mark();
    if (!reached) return;
    isLeaving = false;
    raise('backbutton');
    if (reached === 'start' && !isLeaving) standGuard();
  });
}

/**
 * Leaves the app: closes its window, or goes back to where the page was opened from. A page may not close
 * a window that people have opened, and nothing lies before it there: then the next back press, which
 * the phone takes itself, leaves the app, unless people go on with it.
 */
export function exitApp(): void {
  isLeaving = true;
  window.close();
  history.go(mark() === 'start' ? -1 : -2);
  const goOn = (): void => {
    if (mark() === 'start') standGuard();
  };
  window.addEventListener('pointerdown', goOn, { once: true });
}
