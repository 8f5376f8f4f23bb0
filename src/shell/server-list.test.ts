/*
 * Runs a real `ServerList` in a browser that lays out and scrolls, because the list learns from an
 * `IntersectionObserver` when to ask for more. `open` puts it on a fresh page around a mocked
 * `fetch`, helpers scroll or type as people would, and the tests compare the rows in the document
 * with the pages that were asked for. Scrolling and answers take effect later, so many
 * expectations poll or follow a wait. The offline flag and the timers are shared by the tests and
 * are reset around each one.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { wait } from '../core/wait';
import { quillavenState } from '../namespace';
import { pages } from '../page-kit';
import { ServerList } from './server-list';

type Ask = (page: number, text: string) => Promise<number[]>;

const ROW_HEIGHT = 100;

/** A list on a page of its own. */
function open(fetch: Ask, pageSize?: number): ServerList<number> {
  // `.page-content` is the section and also its own scroller, because `closest` starts at the
  // element itself.
  pages.open(
    'notes',
    `<div class="page"><form class="searchbar"><input type="search"></form>
      <div class="page-content"><ul></ul><div class="list-end"></div>
        <p class="searchbar-not-found" hidden>No notes found</p></div></div>`,
  );
  return new ServerList(find('.page-content'), {
    fetch,
    // With a fixed height the distances are known: a full page of 20 rows is 2000 pixels high.
    renderRow: (row) => `<li style="height: ${ROW_HEIGHT}px">${row}</li>`,
    pageSize,
    searchForm: find('form'),
  });
}

/**
 * The cast hides the `null` for what isn't there, and `isSpinning` counts on that `null`.
 */
const find = (selector: string): HTMLElement => document.querySelector(selector) as HTMLElement;
const shown = (): number[] =>
  [...document.querySelectorAll('li')].map(({ textContent }) => Number(textContent));
const count = (from: number, rows: number): number[] =>
  Array.from({ length: rows }, (_none, place) => from + place);
const type = (text: string): void => {
  const input = find('input') as HTMLInputElement;
  input.value = text;
  input.dispatchEvent(new Event('input', { bubbles: true }));
};
/** The list notices where people are with the next picture that the browser draws. */
const noticed = async (): Promise<void> => {
  // Observers are served after the callbacks of a frame, so the second frame is the first that can
  // come after their news.
  for (const _frame of [1, 2]) await new Promise(requestAnimationFrame);
  await wait();
};
const scrollTo = async (top: number): Promise<void> => {
  find('.page-content').scrollTo(0, top);
  await noticed();
};
/**
 * 9900 pixels are more than the 80 rows that a test reaches at most; the browser stops at the real
 * end.
 */
const toEnd = (): Promise<void> => scrollTo(99 * ROW_HEIGHT);
const isSpinning = (): boolean => find('.list-end .spinner') !== null;

beforeEach(() => {
  quillavenState.offlineMode = false;
});
afterEach(() => vi.useRealTimers());

test('brings the next page when people come near the end, until a page is short', async () => {
  // Two full pages and a short one: 20 + 20 + 5 = 45 rows.
  const fetch = vi.fn<Ask>(async (page) => count(page * 20, page < 2 ? 20 : 5));
  open(fetch).reload();
  await expect.poll(shown).toEqual(count(0, 20));
  await scrollTo(3 * ROW_HEIGHT);
  expect(fetch).toHaveBeenCalledTimes(1);

  for (const rows of [40, 45]) {
    await toEnd();
    await expect.poll(shown).toEqual(count(0, rows));
  }
  // After the short page the observer is disconnected, so coming to the end anew asks for nothing.
  await scrollTo(0);
  await toEnd();
  expect(isSpinning()).toBe(false);
  expect(fetch).toHaveBeenCalledTimes(3);
});

test('a search begins at its top, and asks for no page that nobody has come to', async () => {
  const fetch = vi.fn<Ask>(async (page) => count(page * 20, 20));
  const list = open(fetch);
  list.reload();
  for (const rows of [20, 40, 60]) {
    await expect.poll(shown).toHaveLength(rows);
    await toEnd();
  }
  await expect.poll(shown).toHaveLength(80);
  fetch.mockClear();
  // The list is scrolled far down by now. If it kept that place, the end of the new rows would be
  // in sight at once and page 1 would be asked for too early.
  list.reload();
  await expect.poll(shown).toHaveLength(20);
  await toEnd();
  await expect.poll(shown).toHaveLength(40);
  // Stays in place, and only gives an unwanted request for page 2 the time to show up.
  await scrollTo(find('.page-content').scrollTop);
  expect(fetch.mock.calls.map(([page]) => page)).toEqual([0, 1]);
});

test('looks behind a last full page again whenever people come back to the end', async () => {
  const fetch = vi.fn<Ask>(async (page) => (page === 0 ? count(0, 20) : []));
  open(fetch).reload();
  await expect.poll(shown).toHaveLength(20);
  // The second `toEnd` changes nothing for the observer, as people are still there. Leaving for
  // the top and coming back does, so the calls go from 1 to 2, then to 3.
  for (const asked of [2, 3]) {
    await toEnd();
    await toEnd();
    expect(fetch).toHaveBeenCalledTimes(asked);
    await scrollTo(0);
  }
  expect([shown().length, isSpinning()]).toEqual([20, true]);
  expect(find('.searchbar-not-found').hidden).toBe(true);
});

test('fills a screen that is higher than a page of rows, and rests while nobody sees it', async () => {
  const fetch = vi.fn<Ask>(async (page) => [page, page]);
  const list = open(fetch, 2);
  find('.page-content').hidden = true;
  list.show([0, 0]);
  await noticed();
  expect(fetch).not.toHaveBeenCalled();
  find('.page-content').hidden = false;
  // After each full page of 2 rows the end is observed afresh, which reports without any
  // scrolling. So page follows page until the end lies more than half a screen below.
  await expect.poll(() => shown().length).toBeGreaterThan(6);
  expect(shown().slice(0, 6)).toEqual([0, 0, 1, 1, 2, 2]);
});

test('asks once for what people type, and drops the answers that this overtakes', async () => {
  vi.useFakeTimers();
  const waiting: ((rows: number[]) => void)[] = [];
  const fetch = vi.fn<Ask>(() => new Promise((resolve) => waiting.push(resolve)));
  open(fetch).reload();
  for (const text of [' G', ' Ga', ' Gas ']) {
    type(text);
    await vi.advanceTimersByTimeAsync(200);
  }
  // Each text came 200 ms after the one before and restarted the 250 ms. Now 200 + 50 have passed
  // since the last.
  await vi.advanceTimersByTimeAsync(50);
  expect(fetch.mock.calls).toEqual([
    [0, ''],
    [0, 'Gas'],
  ]);
  const [first, second] = waiting;
  // The later search is answered first. The signal of the earlier request was aborted when that
  // search began, so its rows 1, 2, 3 must not replace the 7.
  second?.([7]);
  await vi.advanceTimersByTimeAsync(0);
  first?.([1, 2, 3]);
  await vi.advanceTimersByTimeAsync(0);
  expect(shown()).toEqual([7]);
});

test('says why nothing comes, and lets people try again', async () => {
  const fetch = vi.fn<Ask>().mockResolvedValue([]);
  const list = open(fetch);
  quillavenState.offlineMode = '1';
  list.reload();
  // Needs no waiting: the list looks at the offline flag before it awaits anything.
  expect(find('.list-end').textContent).toContain('offline mode');
  expect(fetch).not.toHaveBeenCalled();

  quillavenState.offlineMode = false;
  // Counts as page 0 without a request, so the end asks for page 1.
  list.show(count(0, 20));
  fetch.mockRejectedValueOnce({ msg: '<b>Closed</b>' });
  await toEnd();
  expect(find('.list-end').textContent).toContain('<b>Closed</b>');
  expect(shown()).toHaveLength(20);
  fetch.mockResolvedValueOnce([20]);
  // Asks for page 1 again, not for page 2, and its one row joins the 20 that stayed.
  find('.list-end button').click();
  await expect.poll(shown).toEqual(count(0, 21));
  expect(fetch.mock.calls).toEqual([
    [1, ''],
    [1, ''],
  ]);

  // The answers for one call are used up, so the mock is back to its empty list.
  list.reload();
  await expect.poll(() => find('.searchbar-not-found').hidden).toBe(false);
  expect(find('.list-end').textContent).toBe('');
});
