/**
 * Raises the phone's own events on `document`: "deviceready", "pause", "resume", "backbutton" and
 * "endcallbutton". A browser has no end-call button; a native container or a test raises that one.
 */
const raise = (type: string): boolean =>
  document.dispatchEvent(new Event(type, { cancelable: true }));

/**
 * Marks our entries in the page's history, apart from those that a "#" link leaves: how many of them lie
 * below, and whether a tap made them.
 */
interface Mark {
  below: number;
  byTap: boolean;
}

const mark = (): Mark | null => history.state as Mark | null;

/** Call it once, when everything that waits for "deviceready" is listening. */
export function startLifeCycle(): void {
  document.addEventListener('visibilitychange', () => raise(document.hidden ? 'pause' : 'resume'));
  guardHistory();
  raise('deviceready');
}

let isLeaving = false;

/** So many back presses, one right after the other, stay on the page. */
const PRESSES = 5;

/**
 * Entries lie above the start of the page, so a back press never leaves it unless it is asked to. Browsers
 * pass over those that were made without a tap, so the next tap puts others on top.
 */
function guardHistory(): void {
  if (!mark()?.below) {
    // The page's query belongs to the entry above alone, where it can be taken away once it is used.
    const { href, pathname } = location;
    history.replaceState({ below: 0, byTap: false } satisfies Mark, '', pathname);
    putOnTop(false, href);
  }
  window.addEventListener('popstate', () => {
    const reached = mark();
    if (!reached) return;
    if (isLeaving) history.back();
    else raise('backbutton');
    if (reached.below === 0 && !isLeaving) putOnTop(false);
  });
  const onTap = (): void => {
    isLeaving = false;
    const top = mark();
    if (!top || (top.byTap && top.below === PRESSES)) return;
    for (let below = top.below; below < PRESSES; below += 1) putOnTop(true);
  };
  window.addEventListener('click', onTap, { capture: true });
}

const putOnTop = (byTap: boolean, address?: string): void =>
  history.pushState({ below: (mark()?.below ?? 0) + 1, byTap } satisfies Mark, '', address);

/**
 * Leaves the app: closes its window, or goes back to where the page was opened from. A page may not close
 * a window that people have opened, and nothing lies before it there: then the next back press, which
 * the phone takes itself, leaves the app, unless people go on with it.
 */
export function exitApp(): void {
  isLeaving = true;
  window.close();
  history.go(-(mark()?.below || 1));
}
