/*
 * Tests pages, popups, the side panel, notifications, the preloader, long presses and toasts
 * through the exports of the kit, judging by the DOM, the focus and abort signals. The tests share
 * one document, so open popups and the preloader are cleared before each of them, and a test that
 * adds an init handler takes it off again at its end. Tests of delays use fake timers, and the
 * real ones return afterwards.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import {
  activePage,
  closePopup,
  GLOBAL_TOAST,
  leftPanel,
  on,
  onLongPress,
  openActionSheet,
  openPopup,
  openPopups,
  pageOf,
  pages,
  preloader,
  showNotification,
  waitFor,
} from '.';

beforeEach(() => {
  for (const popup of openPopups()) popup.close();
  preloader.hide();
});
afterEach(() => vi.useRealTimers());

const page = (content = ''): string => `<div class="page">${content}</div>`;

it('shows one page at a time and ends what belongs to the one before', () => {
  const names: string[] = [];
  const off = pages.onInit('first', ({ name, element }) => {
    names.push(`${name}:${element.isConnected}`);
  });
  const first = pages.open('first', page('<a id="only"></a>'));
  // `true` says that the page was already in the document when the handler ran, and the check
  // right after `open` shows that the handler isn't put off until later.
  expect(names).toEqual(['first:true']);
  expect(activePage()?.element).toBe(first.element);

  pages.open('second', page('<a id="only"></a>'));
  expect(first.signal.aborted).toBe(true);
  // Both pages hold an element with the id `only`. A single match means that the first page has
  // left the document, so ids may repeat from page to page.
  expect(document.querySelectorAll('#only')).toHaveLength(1);
  expect(activePage()).toMatchObject({ name: 'second', signal: { aborted: false } });
  off();
  pages.open('first', page());
  expect(names).toHaveLength(1);
});

it('lets an init handler go on to another page', () => {
  const off = pages.onInit('locked', () => pages.open('elsewhere', page()));
  // The handler opens another page before the outer `open` returns, so the page that this call
  // hands back has already ended.
  expect(pages.open('locked', page()).signal.aborted).toBe(true);
  expect(activePage()?.name).toBe('elsewhere');
  off();
});

it('handles taps of what comes later, and once however often a screen sets itself up', () => {
  const { element } = pages.open('jobs', page('<ul></ul>'));
  const tapped: string[] = [];
  for (const round of ['first', 'second']) {
    // The second round binds the same event and selector to the same element and so replaces the
    // first. Otherwise one tap would be noted twice.
    on(element, 'click', '.row', (_event, row) => tapped.push(`${round} ${row.id}`));
  }
  // The row arrives after the binding, and the tap lands on the `<b>` inside it. Both work because
  // the page listens and looks for the `.row` around the target.
  element.insertAdjacentHTML('beforeend', '<div class="row" id="a"><b>Gate</b></div>');
  element.querySelector('b')?.click();
  expect(tapped).toEqual(['second a']);
});

it('settles a popup however it closes, tells the page in it, and leaves nothing behind', async () => {
  const signals: AbortSignal[] = [];
  const off = pages.onInit('form', ({ signal }) => signals.push(signal));
  const open = (id: string): ReturnType<typeof openPopup> =>
    openPopup(
      `<div class="popup" id="${id}"><a class="popup-close"></a><div class="page" data-name="form"></div></div>`,
    );
  // Each popup is closed in its own way: by a tap on its `.popup-close`, by its id, and by the
  // caller. The `closed` promise of all three must settle.
  const [own, byId, byCaller] = [open('own'), open('by-id'), open('by-caller')];
  expect(openPopups()).toEqual([own, byId, byCaller]);

  own.element.querySelector<HTMLElement>('.popup-close')?.click();
  closePopup('by-id');
  byCaller.close();
  // Closing again, or closing an id that isn't there, does nothing, so callers needn't keep track
  // of whether a popup is still open.
  byCaller.close();
  closePopup('never-there');
  await Promise.all([own.closed, byId.closed, byCaller.closed]);
  // The page inside each popup got a signal of its own from the init handler, and that is aborted
  // when its popup closes.
  expect(signals.map(({ aborted }) => aborted)).toEqual([true, true, true]);
  expect(document.querySelector('.popup, .popup-layer')).toBeNull();
  off();
});

it('only what is on top answers, and the focus returns to where it was', () => {
  const { element } = pages.open('jobs', page('<button id="add">Add</button>'));
  const add = element.querySelector('button') as HTMLElement;
  // `inert` also holds for everything inside an element, so it is enough that one ancestor has it.
  const reachable = (target: HTMLElement): boolean => !target.closest('[inert]');
  const popupWith = (id: string): [ReturnType<typeof openPopup>, HTMLElement] => {
    const popup = openPopup(`<div class="popup"><button id="${id}">More</button></div>`);
    return [popup, popup.element.firstElementChild as HTMLElement];
  };
  add.focus();
  const [below, first] = popupWith('first');
  first.focus();
  const [above, second] = popupWith('second');
  expect([add, first, second].map(reachable)).toEqual([false, false, true]);

  above.close();
  expect([add, first].map(reachable)).toEqual([false, true]);
  expect(document.activeElement).toBe(first);
  below.close();
  expect([reachable(add), document.activeElement]).toEqual([true, add]);

  // The third popup is closed from beneath the fourth. The focus must stay in the fourth and not
  // go back to where it was before the third opened.
  const [gone] = popupWith('third');
  const [left] = popupWith('fourth');
  gone.close();
  expect(left.element.contains(document.activeElement)).toBe(true);
});

it('goes on at the title of a new page, unless something on it has the focus already', () => {
  const focused = (): string | undefined => document.activeElement?.textContent ?? undefined;
  pages
    .open('jobs', page('<h1>Jobs</h1><button>Add</button>'))
    .element.querySelector('button')
    ?.focus();
  const popup = openPopup('<div class="popup"><button>Open</button></div>');
  pages.open('job', page('<h1>Leaking tap</h1>'));
  // The Add button had the focus before the popup opened, but its page was replaced meanwhile.
  // With nothing to go back to, the focus goes to the title of the new page.
  popup.close();
  expect(focused()).toBe('Leaking tap');

  // The handler focuses the button while the page is being opened, and the title must not take
  // that focus away.
  const off = pages.onInit('search', ({ element }) => element.querySelector('button')?.focus());
  pages.open('search', page('<h1>Search</h1><button>Find</button>'));
  expect(focused()).toBe('Find');
  off();
});

it('keeps the focus in the side panel while that is open, over a popup too', () => {
  const { element } = openPopup(
    '<div class="popup"><button class="panel-open" aria-label="Leave the drawing"></button></div>',
  );
  leftPanel.fill('<button class="panel-close">Save</button>');
  const opener = element.firstElementChild as HTMLElement;
  opener.focus();
  opener.click();
  const panel = document.querySelector<HTMLElement>(
    '[role="dialog"][aria-label="Leave the drawing"]',
  );
  expect([document.activeElement, panel?.inert]).toEqual([panel, false]);
  // The panel was opened from within the popup, so now the popup is the part that can't be
  // reached. Closing the panel has to lift that before the focus can return to the opener.
  expect(opener.closest('[inert]')).not.toBeNull();
  panel?.querySelector('button')?.click();
  expect(document.activeElement).toBe(opener);
});

it('lets a notification be opened with the keys', async () => {
  const onTap = vi.fn();
  const { element, close } = showNotification({ text: 'New job', onTap });
  element.focus();
  // Enter does what a tap does. Here that is `onTap`, which takes the place of closing, so the
  // test closes the notification itself.
  await userEvent.keyboard('{Enter}');
  expect(onTap).toHaveBeenCalledOnce();
  close();
});

it('keeps the preloader for everyone who still needs it', () => {
  const title = (): string | undefined => document.querySelector('.preloader')?.textContent?.trim();
  const saved = preloader.show('Saving...');
  const loaded = preloader.show();
  expect(title()).toBe('Loading...');
  // The second call of `loaded` must not use up the claim of whoever is saving: the title goes
  // back to "Saving..." and doesn't vanish.
  loaded();
  loaded();
  expect(title()).toBe('Saving...');
  saved();
  expect(title()).toBeUndefined();
});

it('lets people stop waiting for what never comes', async () => {
  vi.useFakeTimers();
  // The expectation is attached before the clock moves, so the rejection finds a handler when it
  // comes. Giving up rejects with `undefined`, not with an error.
  const waiting = expect(waitFor(new Promise(() => {}))).rejects.toBeUndefined();
  vi.advanceTimersByTime(8000);
  document.querySelector<HTMLElement>('.preloader-cancel')?.click();
  await waiting;
  expect(document.querySelector('.preloader')).toBeNull();
});

it('closes an action sheet before the choice acts, and by a tap beside it', () => {
  const seen: number[] = [];
  // The action notes how many popups are open while it runs. 0 means that the sheet was gone by
  // then, so an action can open a popup of its own.
  openActionSheet([{ text: 'Take Photo', onTap: () => seen.push(openPopups().length) }]);
  document.querySelector<HTMLElement>('.choice')?.click();
  expect(seen).toEqual([0]);

  openActionSheet([{ text: 'Take Photo' }]);
  document.querySelector<HTMLElement>('.popup-layer')?.click();
  expect(openPopups()).toEqual([]);
});

it('tells a long press from a tap and a scroll', () => {
  vi.useFakeTimers();
  const { element } = pages.open('forms', page('<a class="form">Site check</a>'));
  const held = vi.fn();
  const tapped = vi.fn();
  // A screen may set itself up twice.
  for (const _time of [1, 2]) onLongPress(element, '.form', held);
  on(element, 'click', '.form', tapped);
  const row = element.querySelector('a') as HTMLElement;
  const pointer = (type: string, x = 0): void => {
    row.dispatchEvent(new PointerEvent(type, { bubbles: true, clientX: x }));
  };
  // Holds the row for `time` milliseconds, after sliding by `moved` pixels if given, then lifts
  // and clicks as a browser does. The second at the end keeps one press from affecting the next.
  const press = (time: number, moved = 0): void => {
    pointer('pointerdown');
    if (moved) pointer('pointermove', moved);
    vi.advanceTimersByTime(time);
    pointer('pointerup');
    row.click();
    vi.advanceTimersByTime(1000);
  };

  press(300);
  expect([held.mock.calls.length, tapped.mock.calls.length]).toEqual([0, 1]);
  // 500 ms would be long enough, but sliding by 40 pixels exceeds the 10 allowed. The press is
  // dropped and its click counts as a tap.
  press(500, 40);
  expect([held.mock.calls.length, tapped.mock.calls.length]).toEqual([0, 2]);
  // Held still for longer than 400 ms: the handler runs once despite the two bindings, and the
  // click that follows is swallowed, so the taps stay at 2.
  press(500);
  expect([held.mock.calls.length, tapped.mock.calls.length]).toEqual([1, 2]);

  // The phone's own menu takes the finger over; what people tap next counts again.
  pointer('pointerdown');
  vi.advanceTimersByTime(500);
  pointer('pointercancel');
  // No click follows a cancelled press. If the swallowing outlasted this second, the tap of the
  // short press below would be lost.
  vi.advanceTimersByTime(1000);
  press(100);
  expect([held.mock.calls.length, tapped.mock.calls.length]).toEqual([2, 3]);
});

it('shows one toast, the latest, for a moment', () => {
  vi.useFakeTimers();
  GLOBAL_TOAST.show('Email sent.');
  vi.advanceTimersByTime(2000);
  GLOBAL_TOAST.show('Payment added.');
  // This is four seconds after the first toast but two after the second, which is still there: the
  // time of the first must not end the one that replaced it.
  vi.advanceTimersByTime(2000);
  expect(document.querySelector('.toast')?.textContent).toBe('Payment added.');
  vi.advanceTimersByTime(2000);
  expect(document.querySelector('.toast')).toBeNull();

  const hint = 'Swipe for more actions.';
  // A toast that is given a page belongs to it and goes as soon as another page opens.
  GLOBAL_TOAST.show(hint, pages.open('list', page('')));
  const menu = pages.open('menu', page(''));
  expect(document.querySelector('.toast')).toBeNull();

  GLOBAL_TOAST.show(hint, menu);
  const { close } = openPopup('<div></div>');
  // While a popup lies over the page, a toast of that page isn't shown at all. Once the popup has
  // closed, the same call works again.
  GLOBAL_TOAST.show('The list has been updated.', menu);
  expect(document.querySelector('.toast')).toBeNull();
  close();
  GLOBAL_TOAST.show(hint, menu);
  expect(document.querySelector('.toast')?.textContent).toBe(hint);
  GLOBAL_TOAST.show('Email sent.');
  // A toast without a page isn't tied to what is on top, so it outlasts a popup that opens and
  // closes.
  openPopup('<div></div>').close();
  expect(document.querySelector('.toast')?.textContent).toBe('Email sent.');
});

it('finds the page of an element for screens that are mounted into it', () => {
  const { element } = pages.open('menu', page('<div id="slot"></div>'));
  expect(pageOf(element.querySelector('#slot'))?.name).toBe('menu');
  // The body lies around the pages and not in one, so the search upwards finds nothing.
  expect(pageOf(document.body)).toBeUndefined();
});
