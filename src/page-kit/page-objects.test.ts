import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { wait } from '../core/wait';
import { dialogs } from '../platform/dialogs';
import { enterPages, loadedPage, pageObject } from './page-objects';
import { pages } from './pages';
import { pageToShow } from './to-show';

const opened = vi.fn();
const assetList = { open: (id?: number) => void opened('assets', id) };
const clientList = { open: () => void opened('clients') };

/** Ends the loads under way, in the order given. */
let arrive: { assets(): void; clients(): void };
const loadAssets = vi.fn(
  () => new Promise((resolve) => (arrive.assets = () => resolve(assetList))),
);
const answers: number[] = [];
/**
 * Takes one queued answer per dialog and gives 2 once the queue is empty. `clearAllMocks` doesn't
 * empty `answers`, so a test has to use up what it pushes.
 */
const confirm = vi.spyOn(dialogs, 'confirm').mockImplementation(async () => answers.shift() ?? 2);

beforeEach(() => {
  vi.clearAllMocks();
  arrive = { assets() {}, clients() {} };
  pages.open('dashboard', '<div class="page"></div>');
  enterPages({
    compliancelistPage: { load: loadAssets as () => Promise<typeof assetList> },
    clientlistPage: {
      load: () => new Promise((resolve) => (arrive.clients = () => resolve(clientList))),
    },
  });
});
afterEach(() => document.querySelector('.toast')?.remove());

const settled = (): Promise<void> => wait();

test('a page loads when it is first opened, and impatient taps open it once', async () => {
  expect(loadedPage('compliancelistPage')).toBeUndefined();
  expect(loadAssets).not.toHaveBeenCalled();

  window.compliancelistPage?.open(1);
  // The second tap shares the load under way but aborts the first tap's signal, so only `open(2)`
  // reaches the page.
  window.compliancelistPage?.open(2);
  const asNeighbour = pageObject('compliancelistPage');
  arrive.assets();
  expect(await asNeighbour).toBe(assetList);
  await settled();
  expect(opened.mock.calls).toEqual([['assets', 2]]);
  expect(loadAssets).toHaveBeenCalledOnce();
  expect([window.compliancelistPage, loadedPage('compliancelistPage')]).toEqual([
    assetList,
    assetList,
  ]);
});

test('what a page was to show over another one stays closed once people have left that', async () => {
  const showOver = vi.fn();
  void pageToShow('clientlistPage').then(showOver);
  pages.open('joblist', '<div class="page"></div>');
  arrive.clients();
  await settled();
  expect(loadedPage('clientlistPage')).toBe(clientList);
  expect(showOver).not.toHaveBeenCalled();
  expect(await pageToShow('clientlistPage')).toBe(clientList);
});

test('nobody has to wait for a page whose code never comes', async () => {
  // Has to come before `pageObject`, which starts the 8000 ms timer that draws the cancel button.
  vi.useFakeTimers();
  const waiting = expect(pageObject('compliancelistPage')).rejects.toBeUndefined();
  vi.advanceTimersByTime(8000);
  document.querySelector<HTMLElement>('.preloader-cancel')?.click();
  await waiting;
  vi.useRealTimers();
  expect(document.querySelector('.preloader')).toBeNull();
});

test('what arrives late opens over nothing that people have gone on to', async () => {
  window.compliancelistPage?.open();
  window.clientlistPage?.open();
  arrive.assets();
  arrive.clients();
  await settled();
  expect(opened.mock.calls).toEqual([['clients']]);

  enterPages({ compliancelistPage: { load: loadAssets as () => Promise<typeof assetList> } });
  window.compliancelistPage?.open();
  pages.open('index', '<div class="page"></div>');
  arrive.assets();
  await settled();
  expect(opened).toHaveBeenCalledOnce();
});

test('a page that can not be loaded is told in words, and tried again at once or with the next tap', async () => {
  loadAssets.mockRejectedValueOnce(new TypeError('Failed to fetch'));
  window.compliancelistPage?.open();
  await settled();
  expect(confirm.mock.calls[0]?.[0]).toContain("couldn't be loaded");
  expect(opened).not.toHaveBeenCalled();

  answers.push(1);
  loadAssets
    .mockRejectedValueOnce(new TypeError('Failed to fetch'))
    .mockResolvedValueOnce(assetList);
  // The first load fails, answer 1 starts the second, and 3 is still passed on. With the earlier
  // tap's dialog that makes two.
  window.compliancelistPage?.open(3);
  await settled();
  expect(opened.mock.calls).toEqual([['assets', 3]]);
  expect(confirm).toHaveBeenCalledTimes(2);
});

test('where there are only a few pages, whoever asks for another hears that it is missing', async () => {
  await expect(pageObject('formsNLPage')).rejects.toThrow('formsNLPage');
});
