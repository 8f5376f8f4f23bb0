export interface BrowserWindow {
  close(): void;
}

const LOOK_EVERY = 250;

/**
 * A window of its own, with an address bar, for pages that aren't the app's. A browser tells where
 * such a window has got to only when the page there is of the app's own origin; a native container
 * knows every address and puts its own function in place.
 */
export const inAppBrowser = {
  open(address: string, onLoadStart: (address: string) => void): BrowserWindow | undefined {
    const opened = window.open(address, '_blank', 'popup,location');
    if (!opened) return;
    let last = '';
    const look = setInterval(() => {
      if (opened.closed) return clearInterval(look);
      const now = readableAddress(opened);
      if (!now || now === last) return;
      last = now;
      onLoadStart(now);
    }, LOOK_EVERY);
    return {
      close() {
        clearInterval(look);
        opened.close();
      },
    };
  },

  /** Shows a page without an address bar. It can't reach back into the app. */
  show(address: string): void {
    const opened = window.open(address, '_blank', 'location=no');
    if (opened) opened.opener = null;
  },
};

function readableAddress(page: Window): string | undefined {
  try {
    return page.location.href;
  } catch {
    // The page belongs to another site.
  }
}
