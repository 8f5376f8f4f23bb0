import { expect, test, vi } from 'vitest';
import { inAppBrowser } from './in-app-browser';

test('tells where the window gets to', async () => {
  const seen = vi.fn();
  const page = (name: string): string =>
    new URL(`/company-server/file/${name}`, location.href).href;
  const opened = inAppBrowser.open(page('connect'), seen);
  await vi.waitFor(() => expect(seen).toHaveBeenLastCalledWith(page('connect')));
  opened?.close();
});
