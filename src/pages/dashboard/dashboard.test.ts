/*
 * Follows the menu page as it feeds its screen, starts a synchronisation, shows how that goes and
 * takes up one that was broken off. The start of the sync engine is a spy, so the tests drive the
 * engine by its events, its interrupted flag and window events, and read the outcome from calls
 * and the document. They share one engine, database and window, so the resets between them matter.
 */
import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { api } from '../../api';
import { close } from '../../api/db/connection';
import { NO_CONNECTION } from '../../api/network/errors';
import { setInterrupted } from '../../api/sync-state/sync-state';
import { quillavenResume } from '../../core/life-cycle-chains';
import { myNS, quillavenState } from '../../namespace';
import { pages } from '../../page-kit';
import { switchOfflineMode } from '../../shell/offline-mode';
import { freshDevice } from '../../testing/device';
import { dashboardPage } from './dashboardPage';
import { refresh } from './follow-sync';

const { sync, db } = api;
const mountScreen = vi.fn(async () => {});
/**
 * Taken before the spy replaces it, because two tests need the real start.
 */
const { init } = sync;
const startSync = vi.spyOn(sync, 'init').mockResolvedValue();
const openSignIn = vi.fn();

beforeAll(async () => {
  freshDevice();
  Object.assign(window, { dashboardPage, mountScreen, indexPage: { open: openSignIn } });
  const workflow = (id: number): object => ({
    id,
    title: `Register ${id}`,
    userID: 31,
    deleted: 0,
  });
  await db.compliance.update.promise([12, 3, 7].map(workflow) as never);
});
beforeEach(() => {
  Object.assign(myNS.session, { companyID: 7, userID: 31 });
  sync.clean();
  setInterrupted(false);
  vi.clearAllMocks();
});
afterAll(close);

async function openMenu(): Promise<void> {
  dashboardPage.open();
  // The menu's init starts the sync last, after mounting the screen. An earlier call in the same
  // test satisfies this wait as well.
  await vi.waitFor(() => expect(startSync).toHaveBeenCalled());
}

test('who pulls to refresh without a signal hears so', async () => {
  quillavenState.offlineMode = true;
  startSync.mockImplementationOnce(init);
  refresh();
  await vi.waitFor(() => expect(document.querySelector('.toast')?.textContent).toBe(NO_CONNECTION));
  quillavenState.offlineMode = false;
});

const notices = (): number => document.querySelectorAll('.notification-text').length;

test('the menu is given its workflows in order and the count of jobs, then the device syncs', async () => {
  await openMenu();
  const workflows = [3, 7, 12].map((id) => ({ id, title: `Register ${id}` }));
  expect(mountScreen).toHaveBeenLastCalledWith('dashboard', { workflows, badges: {} });

  await db.job.update.promise({ id: 40, assignedTo: 31, title: 'Leaking tap', deleted: 0 });
  await openMenu();
  // The first opening has already called startSync, so openMenu() didn't wait for the second one;
  // the wait has to be here.
  await vi.waitFor(() =>
    expect(mountScreen).toHaveBeenLastCalledWith('dashboard', { workflows, badges: { jobs: 1 } }),
  );
});

test('the sync bar shows a synchronisation, and only one begun by the menu tells of a time-out', async () => {
  await openMenu();
  sync.triggerEvent('', 'FDS', {});
  expect(document.getElementById('sync_progressbar')).not.toBeNull();
  sync.triggerEvent('', 'TIMEOUT', {});
  expect([document.getElementById('sync_progressbar'), notices()]).toEqual([null, 1]);

  refresh();
  sync.triggerEvent('', 'FDS', {});
  sync.triggerEvent('', 'TIMEOUT', {});
  // Still 1: that is the notice of the first time-out, and the follower that refresh() attaches
  // only hides the bar and cleans up.
  expect([document.getElementById('sync_progressbar'), notices()]).toEqual([null, 1]);
});

test('a synchronisation under way keeps the listeners that it has', async () => {
  sync.inSync = true;
  const listener = vi.fn();
  sync.attachListener('FINISHED', listener);
  await openMenu();
  refresh();
  expect(sync.events).toEqual({ FINISHED: [listener] });
});

test('a synchronisation that a lost signal broke off goes on when it returns, on any page', async () => {
  pages.open('joblist', '<div class="page"></div>');
  window.dispatchEvent(new Event('online'));
  expect(startSync).not.toHaveBeenCalled();
  setInterrupted(true);
  window.dispatchEvent(new Event('online'));
  expect(startSync).toHaveBeenCalledOnce();
  setInterrupted(false);
});

test('what the server answers wrongly is asked for ever more seldom, until the line or a run is good again', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  const triesWithin = async (seconds: number): Promise<number> => {
    startSync.mockClear();
    await vi.advanceTimersByTimeAsync(seconds * 1000);
    return startSync.mock.calls.length;
  };
  const beginAnew = {
    'a signal': () => window.dispatchEvent(new Event('online')),
    'a return to the app': quillavenResume,
    'a run that went well': () => {
      setInterrupted(false);
      window.dispatchEvent(new Event('sync.over'));
      setInterrupted(true, true);
    },
  };
  // The failure is reported a moment later, because a new beginning sets the rest back to 30 s
  // only after sync.init() has returned. Reported at once, it would time the next try by the
  // doubled rest.
  const fail = (isAnswered: boolean) => () =>
    Promise.resolve().then(() => setInterrupted(true, isAnswered));
  startSync.mockImplementation(fail(true));
  setInterrupted(true, true);
  for (const [event, begin] of Object.entries(beginAnew)) {
    begin();
    const tries: number[] = [];
    // The rest doubles with each try, from 30 s up to 480, and 960 is cut to 900. After the
    // seventh try the next is due in 900 s, so 899 brings none.
    for (const rest of [30, 60, 120, 240, 480, 900, 900, 899]) tries.push(await triesWithin(rest));
    expect([event, ...tries]).toEqual([event, 1, 1, 1, 1, 1, 1, 1, 0]);
  }
  startSync.mockImplementation(fail(false));
  // One second was left of the 900, so a try comes now. It fails without an answer, which sets the
  // rest back to 30 s: tries at 30, 60 and 90 make the 3 below.
  expect(await triesWithin(1)).toBe(1);
  expect(await triesWithin(90)).toBe(3);
  setInterrupted(false);
  // Clearing the mocks keeps their implementations, so the failing one has to be replaced here.
  startSync.mockResolvedValue();
  vi.useRealTimers();
});

test('a synchronisation that was begun off line goes on with the next switch', async () => {
  quillavenState.offlineMode = true;
  await init();
  switchOfflineMode(false);
  expect(startSync).toHaveBeenCalledOnce();
  setInterrupted(false);
});

test('what a broken database loses during a synchronisation comes after it', () => {
  sync.inSync = true;
  window.dispatchEvent(new Event('database.mended'));
  // With a run still under way, the signal would only set a timer for a later try.
  sync.inSync = false;
  startSync.mockClear();
  window.dispatchEvent(new Event('online'));
  expect(startSync).toHaveBeenCalledOnce();
  setInterrupted(false);
});

test('a menu that was left before it was ready starts nothing', async () => {
  const count = vi.spyOn(db.job.count, 'promise');
  dashboardPage.open();
  pages.open('joblist', '<div class="page"></div>');
  // Waits for the same reads as the menu's init, so that it can reach its check of the signal
  // before the test looks for calls.
  await count.mock.results[0]?.value;
  await db.compliance.list.promise();
  expect(mountScreen).not.toHaveBeenCalled();
  expect(startSync).not.toHaveBeenCalled();
});

test('older controls open their screens and log out once', () => {
  const openRegister = vi.fn();
  Object.assign(window, { compliancelistPage: { open: openRegister } });
  const { element } = pages.open(
    'menu',
    '<div class="page"><a class="dashboard-compliance" data-id="7"></a><a class="logout"></a></div>',
  );
  dashboardPage.attachEvents();
  dashboardPage.attachEvents();
  element.querySelector<HTMLElement>('.dashboard-compliance')?.click();
  expect(openRegister).toHaveBeenCalledExactlyOnceWith('7');

  const logOut = element.querySelector<HTMLElement>('.logout');
  logOut?.click();
  // The log-out handler takes itself off before it does its work, so a second tap finds none.
  logOut?.click();
  expect(openSignIn).toHaveBeenCalledOnce();
  expect(myNS.session.userID).toBe('');
});
