import { expect, test, vi } from 'vitest';
import { quillaven } from '../../namespace';
import { usePullToRefresh } from './usePullToRefresh';

test('a pull starts a synchronisation that the menu page follows, unless one runs', async () => {
  const listeners = new Map<string | undefined, (...told: unknown[]) => void>();
  const sync = {
    inSync: false,
    eventTypes: { FORM_DOWNLOAD_START: 'FDS', RESOURCE_DOWNLOAD_PROGRESS: 'RDP', TIMEOUT: 'TO' },
    attachListener: vi.fn((code, listener) => listeners.set(code, listener)),
    init: vi.fn(),
    cancel: vi.fn(),
  };
  Object.assign(quillaven, { api: { sync } });
  const menu = { syncStart: vi.fn(), resourceSyncProgress: vi.fn(), syncFinished: vi.fn() };
  Object.assign(window, { dashboardPage: menu });

  const { onPull } = usePullToRefresh();
  await onPull();
  for (const code of ['FDS', 'RDP', 'TO']) listeners.get(code)?.(code);
  expect(Object.values(menu).map(({ mock }) => mock.calls)).toEqual([
    [['FDS']],
    [['RDP']],
    [['TO']],
  ]);
  expect(sync.init).toHaveBeenCalledOnce();

  sync.inSync = true;
  sync.attachListener.mockClear();
  await onPull();
  expect(sync.attachListener).not.toHaveBeenCalled();
});
