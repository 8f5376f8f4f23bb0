import { expect, test, vi } from 'vitest';
import { inAppBrowser } from './in-app-browser';

test('tells where the window gets to, which has no way back into the app', async () => {
  const seen = vi.fn();
  const open = vi.spyOn(window, 'open');
  const page = (name: string): string =>
    new URL(`/company-server/file/${name}`, location.href).href;
  const opened = inAppBrowser.open(page('connect'), seen);
  await vi.waitFor(() => expect(seen).toHaveBeenLastCalledWith(page('connect')));
  const shown = open.mock.results[0]?.value as Window;
  expect(shown.opener).toBeNull();
  opened?.close();
  expect(shown.closed).toBe(true);
});
