import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { dialogs } from '../platform/dialogs';
import { comesLater, enterPages, loadedPage, pageObject } from './page-objects';
import { pages } from './pages';

const opened = vi.fn();
const jobList = { open: (id?: number) => void opened('jobs', id) };
const clientList = { open: () => void opened('clients') };

/** Ends the loads under way, in the order given. */
let arrive: { jobs(): void; clients(): void };
const loadJobs = vi.fn(() => new Promise((resolve) => (arrive.jobs = () => resolve(jobList))));
const answers: number[] = [];
const confirm = vi.spyOn(dialogs, 'confirm').mockImplementation(async () => answers.shift() ?? 2);

beforeEach(() => {
  vi.clearAllMocks();
  arrive = { jobs() {}, clients() {} };
  pages.open('dashboard', '<div class="page"></div>');
  enterPages({
    joblistPage: { load: loadJobs as () => Promise<typeof jobList> },
    clientlistPage: {
      load: () => new Promise((resolve) => (arrive.clients = () => resolve(clientList))),
    },
    formsNLPage: { load: comesLater() },
  });
});
afterEach(() => document.querySelector('.toast')?.remove());

const settled = (): Promise<void> => new Promise((resolve) => setTimeout(resolve));

test('a page loads when it is first opened, and impatient taps open it once', async () => {
  expect(loadedPage('joblistPage')).toBeUndefined();
  expect(loadJobs).not.toHaveBeenCalled();

  window.joblistPage?.open(1);
  window.joblistPage?.open(2);
  const asNeighbour = pageObject('joblistPage');
  arrive.jobs();
  expect(await asNeighbour).toBe(jobList);
  await settled();
  expect(opened.mock.calls).toEqual([['jobs', 2]]);
  expect(loadJobs).toHaveBeenCalledOnce();
  expect([window.joblistPage, loadedPage('joblistPage')]).toEqual([jobList, jobList]);
});

test('what arrives late opens over nothing that people have gone on to', async () => {
  window.joblistPage?.open();
  window.clientlistPage?.open();
  arrive.jobs();
  arrive.clients();
  await settled();
  expect(opened.mock.calls).toEqual([['clients']]);

  enterPages({ joblistPage: { load: loadJobs as () => Promise<typeof jobList> } });
  window.joblistPage?.open();
  pages.open('index', '<div class="page"></div>');
  arrive.jobs();
  await settled();
  expect(opened).toHaveBeenCalledOnce();
});

test('a page that can not be loaded is told in words, and tried again at once or with the next tap', async () => {
  loadJobs.mockRejectedValueOnce(new TypeError('Failed to fetch'));
  window.joblistPage?.open();
  await settled();
  expect(confirm.mock.calls[0]?.[0]).toContain("couldn't be loaded");
  expect(opened).not.toHaveBeenCalled();

  answers.push(1);
  loadJobs.mockRejectedValueOnce(new TypeError('Failed to fetch')).mockResolvedValueOnce(jobList);
  window.joblistPage?.open(3);
  await settled();
  expect(opened.mock.calls).toEqual([['jobs', 3]]);
  expect(confirm).toHaveBeenCalledTimes(2);
});

test('a page that is still to be built says so', async () => {
  window.formsNLPage?.open();
  await settled();
  expect(document.querySelector('.toast')?.textContent).toContain('comes with a later version');
  await expect(pageObject('formsNLPage')).rejects.toThrow('formsNLPage');
});
