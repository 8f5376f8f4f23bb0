import { drawnAgain } from './drawn-again';
import { elementFrom } from './markup';
import { activePage, initPagesIn, leavePagesIn, startAtTitle } from './pages';
import { removePageToast } from './toast';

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

/** What lies over the page, the topmost last: popups, the side panel, the preloader, a sketch. */
const covers: HTMLElement[] = [];

/** What a cover may lie over, other covers included. Dialogs, toasts and the like lie over it. */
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

  const layer = document.createElement('div');
  layer.className = 'popup-layer';
  layer.append(element);
  let uncover = (): void => {};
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
      uncover();
      settle();
    },
  };
  element.addEventListener('click', ({ target }) => {
    if ((target as Element).closest('.popup-close')) popup.close();
  });

  open.push(popup);
  removePageToast();
  // A toast keeps clear of the foot only of what stands before it.
  document.body.insertBefore(layer, document.querySelector('body > .toast'));
  uncover = cover(layer, element);
  initPagesIn(element);
  return popup;
}

/**
 * Leaves all taps and keys to a layer, and the focus to what begins it, until the function that it gives
 * is called.
 */
export function cover(layer: HTMLElement, start = layer): () => void {
  const focusedBefore = focusedElement();
  start.tabIndex = -1;
  covers.push(layer);
  letOnlyTopAnswer();
  start.focus({ preventScroll: true });
  return () => {
    const place = covers.indexOf(layer);
    if (place < 0) return;
    covers.splice(place, 1);
    letOnlyTopAnswer();
    giveFocusTo(focusedBefore);
  };
}

/** A frame, such as the diary's, forgets which of its rows has the focus while nobody can reach it. */
function focusedElement(): Element | null {
  const { activeElement } = document;
  const frame = activeElement instanceof HTMLIFrameElement ? activeElement.contentDocument : null;
  return frame?.querySelector(':focus') ?? activeElement;
}

/** What had it before may have gone meanwhile, with its page or with a popup. */
function giveFocusTo(before: Element | null): void {
  const page = activePage()?.element;
  const control = before && drawnAgain(before);
  if (control) control.focus({ preventScroll: true });
  else if (open.length > 0) open.at(-1)?.element.focus({ preventScroll: true });
  else if (page) startAtTitle(page);
}

/** Neither a tap nor a key reaches what lies beneath the topmost cover, and no reader tells of it. */
function letOnlyTopAnswer(): void {
  const top = covers.findLast(({ isConnected }) => isConnected);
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
