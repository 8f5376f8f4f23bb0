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

/** One entry lies above the start of the page, so a back press never leaves it. */
function guardHistory(): void {
  const standGuard = (): void => history.pushState({ app: 'open' } satisfies Mark, '');
  if (mark() !== 'open') {
    // The page's query belongs to the entry above alone, where it can be taken away once it is used.
    const { href, pathname } = location;
    history.replaceState({ app: 'start' } satisfies Mark, '', pathname);
    history.pushState({ app: 'open' } satisfies Mark, '', href);
  }
  window.addEventListener('popstate', () => {
    const reached = mark();
    if (!reached) return;
    if (reached === 'start') standGuard();
    raise('backbutton');
  });
}

/** Leaves the app: closes its window, or goes back to where the page was opened from. */
export function exitApp(): void {
  window.close();
  history.go(-2);
}
