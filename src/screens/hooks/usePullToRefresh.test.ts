/*
 * Checks that a pull ties the menu page's handlers to the synchronisation and starts it once, and
 * that a pull while one runs adds no second handler.
 */
import { expect, test, vi } from 'vitest';
import { sync } from '../../api/sync';
import { freshDevice } from '../../testing/device';
import { usePullToRefresh } from './usePullToRefresh';

test('a pull starts a synchronisation that the menu page follows, unless one runs', async () => {
  freshDevice();
  const init = vi.spyOn(sync, 'init').mockResolvedValue();
  const menu = { syncStart: vi.fn(), resourceSyncProgress: vi.fn(), syncFinished: vi.fn() };
  // The handlers are looked up through window, so the page must be there before the pull.
  Object.assign(window, { dashboardPage: menu });

  const { onPull } = usePullToRefresh();
  await onPull();
  expect(sync.events).toMatchObject({
    FDS: [menu.syncStart],
    RDP: [menu.resourceSyncProgress],
    TIMEOUT: [menu.syncFinished],
  });
  expect(init).toHaveBeenCalledOnce();

  sync.inSync = true;
  await onPull();
  expect(sync.events.FDS).toHaveLength(1);
});
