import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { NO_CONNECTION } from '../api/network/errors';
import { quillavenState } from '../namespace';
import { pages } from '../page-kit';
import { ServerList } from './server-list';

type Ask = (page: number, text: string) => Promise<number[]>;

const ROW_HEIGHT = 100;

/** A list on a page of its own. */
function open(fetch: Ask): ServerList<number> {
  const { element } = pages.open(
    'notes',
    `<div class="page"><form class="searchbar"><input type="search"></form>
      <div class="page-content"><ul></ul><p id="none" hidden>No notes found</p></div></div>`,
  );
  return new ServerList(element.querySelector('ul') as HTMLElement, {
    fetch,
    renderRow: (row) => `<li style="height: ${ROW_HEIGHT}px">${row}</li>`,
    notFound: find('#none'),
    searchForm: find('form'),
  });
}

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

beforeEach(() => {
  quillavenState.offlineMode = false;
});
afterEach(() => vi.useRealTimers());

test('brings the next page when people come near the end, until a page is short', async () => {
  const fetch = vi.fn<Ask>(async (page) => count(page * 20, page < 2 ? 20 : 5));
  open(fetch);
  await expect.poll(shown).toEqual(count(0, 20));
  expect(fetch).toHaveBeenCalledTimes(1);

  for (const rows of [40, 45]) {
    find('.page-content').scrollTo(0, 99 * ROW_HEIGHT);
    await expect.poll(shown).toEqual(count(0, rows));
  }
  for (const top of [0, 99 * ROW_HEIGHT]) {
    find('.page-content').scrollTo(0, top);
    await new Promise((scrolled) => setTimeout(scrolled, 50));
  }
  expect(find('.list-end').childElementCount).toBe(0);
  expect(fetch).toHaveBeenCalledTimes(3);
});

test('fills a screen that is higher than a page of rows', async () => {
  const { element } = pages.open('large', '<div class="page"><ul class="page-content"></ul></div>');
  const fetch = vi.fn<Ask>(async (page) => [page, page]);
  new ServerList(element.querySelector('ul') as HTMLElement, {
    fetch,
    renderRow: (row) => `<li style="height: 200px">${row}</li>`,
    pageSize: 2,
    notFound: document.createElement('p'),
  });
  await expect.poll(() => shown().length).toBeGreaterThan(6);
  expect(shown().slice(0, 6)).toEqual([0, 0, 1, 1, 2, 2]);
});

test('asks once for what people type, and drops the answers that this overtakes', async () => {
  vi.useFakeTimers();
  const waiting: ((rows: number[]) => void)[] = [];
  const fetch = vi.fn<Ask>(() => new Promise((resolve) => waiting.push(resolve)));
  open(fetch);
  for (const text of [' G', ' Ga', ' Gas ']) {
    type(text);
    await vi.advanceTimersByTimeAsync(200);
  }
  await vi.advanceTimersByTimeAsync(50);
  expect(fetch.mock.calls).toEqual([
    [0, ''],
    [0, 'Gas'],
  ]);
  const [first, second] = waiting;
  second?.([7]);
  await vi.advanceTimersByTimeAsync(0);
  first?.([1, 2, 3]);
  await vi.advanceTimersByTimeAsync(0);
  expect(shown()).toEqual([7]);
});

test('says why nothing comes, and lets people try again', async () => {
  quillavenState.offlineMode = '1';
  const fetch = vi.fn<Ask>().mockRejectedValueOnce({ msg: '<b>Closed</b>' }).mockResolvedValue([]);
  open(fetch);
  const again = (): void => find('.list-end button').click();
  expect(find('.list-end').textContent).toContain(NO_CONNECTION);
  expect(fetch).not.toHaveBeenCalled();

  quillavenState.offlineMode = false;
  again();
  await expect.poll(() => find('.list-end').textContent).toContain('<b>Closed</b>');
  expect(find('#none').hidden).toBe(true);
  again();
  await expect.poll(() => find('#none').hidden).toBe(false);
  expect(find('.list-end').textContent).toBe('');
});
