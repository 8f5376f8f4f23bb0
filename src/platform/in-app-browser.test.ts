/*
 * Opens real windows on pages of the app's own origin, whose addresses the opener may read, and
 * spies on `window.open` to get hold of them. One test follows a known address through the
 * polling, the other an address that comes late or not at all.
 */
import { expect, test, vi } from 'vitest';
import { inAppBrowser } from './in-app-browser';

test('tells where the window gets to, which has no way back into the app', async () => {
  const seen = vi.fn();
  const open = vi.spyOn(window, 'open');
  const page = (name: string): string =>
    new URL(`/company-server/file/${name}`, location.href).href;
  const opened = inAppBrowser.open(page('connect'), seen);
  // The polling may report the blank page first, so only the last call counts.
  await vi.waitFor(() => expect(seen).toHaveBeenLastCalledWith(page('connect')));
  const shown = open.mock.results[0]?.value as Window;
  expect(shown.opener).toBeNull();
  opened?.close();
  expect(shown.closed).toBe(true);
});

test('a window opens in the tap and gets its address when the server has answered', async () => {
  const open = vi.spyOn(window, 'open');
  const lastWindow = (): Window => open.mock.results.at(-1)?.value as Window;
  const address = new URL('/company-server/file/connect', location.href).href;
  let resolve = (_address: string): void => {};
  const answer = new Promise<string>((answered) => {
    resolve = answered;
  });
  const opened = inAppBrowser.open(answer, () => {});
  // The promise is still pending here, so the window shows the waiting text.
  expect(lastWindow().document.body.textContent).toBe('Loading...');
  resolve(address);
  await vi.waitFor(() => expect(lastWindow().location.href).toBe(address));
  opened?.close();

  // A rejected promise closes the window that was already opened for it.
  inAppBrowser.converse(Promise.reject(new Error('Unknown login code.')), () => {}, {
    clearCache: false,
  });
  await vi.waitFor(() => expect(lastWindow().closed).toBe(true));
});
