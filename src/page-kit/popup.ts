import { elementFrom } from './markup';
import { initPagesIn, leavePagesIn } from './pages';

export interface Popup {
  readonly element: HTMLElement;
  /** Closing it twice does no harm. */
  close(): void;
  /** Settles however the popup closes: by its own link, by the back button or by a caller. */
  readonly closed: Promise<void>;
  /** Ends with the popup. */
  readonly signal: AbortSignal;
}

const open: Popup[] = [];

/** What a popup covers, other popups included. Dialogs, toasts and the like lie over it. */
const COVERED = '.view-main, .panel-left, .notifications-under, .popup-layer';

/**
 * Opens a popup over everything that is open. `markup` is one element of class `popup`; it fills
 * a phone's screen, and a tablet's with the class `tablet-fullscreen`. A control of class
 * `popup-close` inside closes it. A closed popup is gone from the document at once.
 */
export function openPopup(markup: string): Popup {
  const element = elementFrom(markup);
  element.classList.add('popup');
  element.role = 'dialog';
  element.ariaModal = 'true';
  element.ariaLabel ??= element.querySelector('.title, h2')?.textContent ?? null;
  element.tabIndex = -1;

  const layer = document.createElement('div');
  layer.className = 'popup-layer';
  layer.append(element);
  const focusedBefore = document.activeElement;
  let settle = (): void => {};
  const closed = new Promise<void>((resolve) => {
    settle = resolve;
  });

  const life = new AbortController();
  void closed.then(() => life.abort());
  const popup: Popup = {
    element,
    closed,
    signal: life.signal,
    close() {
      if (!open.includes(popup)) return;
      open.splice(open.indexOf(popup), 1);
      leavePagesIn(element);
      layer.remove();
      letOnlyTopAnswer();
      const isThere = focusedBefore instanceof HTMLElement && focusedBefore.isConnected;
      (isThere ? focusedBefore : open.at(-1)?.element)?.focus({ preventScroll: true });
      settle();
    },
  };
  element.addEventListener('click', ({ target }) => {
    if ((target as Element).closest('.popup-close')) popup.close();
  });

  open.push(popup);
  // A toast keeps clear of the foot only of what stands before it.
  document.body.insertBefore(layer, document.querySelector('body > .toast'));
  letOnlyTopAnswer();
  element.focus({ preventScroll: true });
  initPagesIn(element);
  return popup;
}

/** Neither a tap nor a key reaches what lies beneath the topmost popup, and no reader tells of it. */
function letOnlyTopAnswer(): void {
  const top = open.at(-1)?.element.parentElement;
  for (const part of document.querySelectorAll<HTMLElement>(COVERED)) {
    part.inert = top !== undefined && part !== top;
  }
}

/** For popups that leave some of the page in sight: a tap there closes them. */
export function closeByTapBeside({ element, close }: Popup): void {
  const layer = element.parentElement;
  layer?.addEventListener('click', ({ target }) => {
    if (target === layer) close();
  });
}

/** The popups on screen, the topmost last. */
export function openPopups(): readonly Popup[] {
  return [...open];
}

/** Closes the popup with this element or element id, if it is open. */
export function closePopup(which: HTMLElement | string): void {
  open.find(({ element }) => element === which || (which && element.id === which))?.close();
}
