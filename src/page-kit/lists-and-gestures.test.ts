/*
 * Sends input, touch, pointer and scroll changes to the list and gesture parts of the page kit and
 * reads the outcome from the DOM and from mock handlers. The tests of search, pulling and rows
 * build their markup with `show`, while the picker and the photo browser bring their own elements.
 * What settles through scrolling or a promise is polled for; the rest must hold as soon as the
 * event has been dispatched.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import {
  createPicker,
  keepFocus,
  on,
  openPopups,
  PhotoBrowser,
  pages,
  pullToRefresh,
  pullToRefreshDone,
  searchBar,
} from '.';

// A test that fails midway may leave its popup open, and that would cover the page of the next
// test.
beforeEach(() => {
  for (const popup of openPopups()) popup.close();
});

const show = (content: string): HTMLElement =>
  pages.open('lists', `<div class="page"><div class="page-content">${content}</div></div>`).element;
const find = (container: ParentNode, selector: string): HTMLElement =>
  container.querySelector(selector) as HTMLElement;

/**
 * Moves a pointer from 200, 200 in four equal steps: with `right` at 100 it passes x = 225, 250,
 * 275 and 300, and is lifted there. `down` slants the path, which makes it look like scrolling.
 */
function drag(element: HTMLElement, right: number, down = 0): void {
  const pointer = (type: string, share: number): void => {
    const place = { clientX: 200 + right * share, clientY: 200 + down * share };
    element.dispatchEvent(new PointerEvent(type, { bubbles: true, ...place }));
  };
  pointer('pointerdown', 0);
  for (const share of [0.25, 0.5, 0.75, 1]) pointer('pointermove', share);
  pointer('pointerup', 1);
}

it('hides the rows without the typed text and says when none is left', () => {
  const page = show(`
    <form class="searchbar" data-search-list=".jobs" data-search-in=".item-inner">
      <input type="search"><button type="button" class="searchbar-clear"></button></form>
    <ul class="jobs"><li><p class="item-inner">Gate motor</p><a>Tap</a></li>
      <li><p class="item-inner">Leaking TAP</p></li></ul>
    <p class="searchbar-not-found" hidden>Nothing found</p>`);
  searchBar(find(page, 'form'));
  const input = find(page, 'input') as HTMLInputElement;
  const search = (text: string): (string | boolean | null)[] => {
    input.value = text;
    input.dispatchEvent(new InputEvent('input', { bubbles: true }));
    return [...shown(), find(page, '.searchbar-not-found').hidden];
  };
  // Asks the browser what is displayed, so a paragraph counts as hidden too when it is the `li`
  // around it that is.
  const shown = (): (string | null)[] =>
    [...page.querySelectorAll<HTMLElement>('.item-inner')]
      .filter((row) => row.checkVisibility())
      .map(({ textContent }) => textContent);

  // Spaces around the text and the case of letters don't matter. "Gate motor" goes although its
  // link reads "Tap", because `data-search-in` limits the search to `.item-inner`.
  expect(search(' tap ')).toEqual(['Leaking TAP', true]);
  // No texts are left, and the lone `false` says that the "Nothing found" line is no longer
  // hidden.
  expect(search('roof')).toEqual([false]);
  find(page, '.searchbar-clear').click();
  expect(shown()).toHaveLength(2);
});

it('refreshes after a long pull and spins until it is done', async () => {
  const content = find(show('Jobs'), '.page-content');
  let end = (): void => {};
  // Each call hands the `resolve` of its promise to `end`, so the test decides when a refresh is
  // over.
  const refresh = vi.fn(() => new Promise<void>((resolve) => (end = resolve)));
  pullToRefresh(content, refresh);
  const pull = (distance: number): void => {
    const touch = (type: string, clientY: number): void => {
      const touches = [new Touch({ identifier: 1, target: content, clientY })];
      content.dispatchEvent(new TouchEvent(type, { touches, cancelable: true }));
    };
    touch('touchstart', 100);
    touch('touchmove', 100 + distance);
    touch('touchend', 100 + distance);
  };
  const spins = (): boolean => content.querySelector('[data-refreshing]') !== null;

  pull(60);
  expect([refresh.mock.calls.length, spins()]).toEqual([0, false]);
  pull(300);
  expect([refresh.mock.calls.length, spins()]).toEqual([1, true]);
  // A touch during the refresh must neither start a second one nor keep the spinner on after `end`
  // has settled the promise.
  pull(0);
  end();
  await expect.poll(spins).toBe(false);
  pull(0);
  expect(refresh).toHaveBeenCalledOnce();
  // Nobody settles the promise of this second refresh, so it has to be `pullToRefreshDone` that
  // stops the spinner.
  pull(300);
  pullToRefreshDone();
  expect(spins()).toBe(false);
});

it('turns its wheels to a value and tells what people read', async () => {
  const onChange = vi.fn();
  const onClose = vi.fn();
  const picker = createPicker(
    [{ values: [1, 2, 3], displayValues: ['one', 'two', 'three'] }, { values: ['day', 'week'] }],
    onChange,
    onClose,
    '<button class="popup-close">Save</button>',
  );
  expect(openPopups()).toEqual([]);
  picker.open();
  const wheel = find(document, '.picker-wheel');
  // Scrolling by two row heights brings the third value, 3, into place. The picker hears of it
  // through scrolling, hence the poll.
  wheel.scrollTop = 2 * (wheel.firstElementChild as HTMLElement).offsetHeight;
  await expect.poll(() => picker.value).toEqual(['3', 'day']);
  // Values come back as strings, even those given as numbers. The second wheel has no
  // `displayValues`, so "day" serves as both value and text.
  expect(onChange).toHaveBeenLastCalledWith(picker, ['3', 'day'], ['three', 'day']);
  find(document, '.popup-close').click();
  await expect.poll(() => onClose.mock.calls).toEqual([[picker]]);
});

it('goes through photos, takes one away, and closes after the last', async () => {
  const photos = ['a', 'b', 'c'].map((index) => ({ index, url: `data:,${index}` }));
  const browser = new PhotoBrowser({ photos });
  const shown = (): unknown => browser.active?.index;
  browser.next();
  await expect.poll(shown).toBe('b');
  // c is replaced while b is showing; the new url is checked further down, once c comes up.
  browser.replace('c', 'data:,drawn');
  // Taking b out of a, b, c falls back to a, and the next step then leads straight to c.
  browser.removeActive();
  expect(shown()).toBe('a');
  browser.next();
  await expect.poll(shown).toBe('c');
  expect(browser.active?.url).toBe('data:,drawn');
  // These two calls take away c and then a. With no photo left the browser closes by itself, which
  // resolves `closed`.
  browser.removeActive();
  browser.removeActive();
  await browser.closed;
  expect(document.querySelector('.photo-browser-in')).toBeNull();
});

it('offers the actions of a row in a sheet, each once', () => {
  const onPrint = vi.fn();
  const page = show(`<ul><li class="swipeout">
    <button class="swipeout-content"><b class="item-title">Safety check</b></button>
    <button class="swipeout-more">More</button>
    <div class="swipeout-actions-left"><a>Clone</a><a class="print">Print</a></div>
    <div class="swipeout-actions-right"><a>Clone</a><a class="print">Print</a><a style="display: none">Quote</a></div>
  </li></ul>`);
  on(page, 'click', '.print', onPrint);
  page.querySelector<HTMLElement>('.swipeout-more')?.click();
  // The sheet is named after the `.item-title` of its row.
  const sheet = document.querySelector('[role="dialog"][aria-label="Safety check"]');
  const choices = [...(sheet?.querySelectorAll('button') ?? [])];
  // Clone and Print stand on both sides of the row but are offered once each, and Quote is left
  // out because it isn't displayed.
  expect(choices.map(({ textContent }) => textContent)).toEqual(['Clone', 'Print']);
  choices[1]?.click();
  // The handler is bound to the links of the row, not to the sheet. The choice has to reach just
  // one of the two Print links, or this would count 2.
  expect(onPrint).toHaveBeenCalledOnce();
  expect(sheet?.isConnected).toBe(false);
});

it('acts on the row that people chose, and stays there, though the list is drawn anew meanwhile', async () => {
  const onEdit = vi.fn();
  const row = (id: number, news = ''): string => `<li class="swipeout" data-id="${id}">${news}
    <button class="swipeout-more">More</button><div class="swipeout-actions-right"><a>Edit</a></div></li>`;
  const page = show(`<ul>${row(1)}${row(2)}</ul>`);
  on(page, 'click', 'li a', (_event, { parentElement }) =>
    onEdit(parentElement?.closest('li')?.dataset.id),
  );
  const list = find(page, 'ul');
  const more = (): HTMLElement => find(list, '[data-id="2"] button');
  more().focus();
  await keepFocus(() => {
    list.innerHTML = row(3) + row(1) + row(2, '<b>Due</b>');
  });
  // The button that had the focus went away with the old markup. The focus is now on its successor
  // in row 2, although that row moved from second to third place and has other content.
  expect(document.activeElement).toBe(more());
  more().click();
  // The list is drawn anew while the sheet is open, so the row that the sheet came from is no
  // longer in the page. The choice must still act on row 2, which now comes first.
  list.innerHTML = row(2, '<b>Late</b>') + row(1);
  find(document, '.choice').click();
  expect(onEdit).toHaveBeenCalledExactlyOnceWith('2');
  expect(document.activeElement).toBe(more());
});

it('opens the actions of the side that a row is swiped from, one row at a time', () => {
  const row = '<li class="swipeout"><a class="swipeout-content">Job</a>';
  const page = show(`<ul>
    ${row}<div class="swipeout-actions-left"><a>Call</a></div><div class="swipeout-actions-right"><a>Edit</a></div></li>
    ${row}<div class="swipeout-actions-right"><a>Edit</a></div></li></ul>`);
  const [first, second] = page.querySelectorAll<HTMLElement>('.swipeout');
  if (!first || !second) throw new Error('No rows');
  const open = (): (string | undefined)[] => [first.dataset.open, second.dataset.open];

  // 20 pixels are too short for a swipe, and the next drag goes 60 across but 200 down, which
  // counts as scrolling.
  drag(first, 20);
  drag(first, 60, 200);
  expect(open()).toEqual([undefined, undefined]);
  drag(first, 100);
  expect(open()).toEqual(['left', undefined]);
  // While the left actions are open, a swipe back just closes them. It takes another one to open
  // the right side.
  drag(first, -100);
  expect(open()).toEqual([undefined, undefined]);
  drag(first, -100);
  // The first row has been opened again by the drag before. Swiping the second row closes it, and
  // nothing opens in its place, since the second row has no actions on the left.
  drag(second, 100);
  expect(open()).toEqual([undefined, undefined]);
  drag(second, -100);
  expect(open()).toEqual([undefined, 'right']);
});
