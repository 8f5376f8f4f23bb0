export interface BrowserWindow {
  close(): void;
}

export interface PageMessage {
  data: unknown;
  /** The address, or the origin, of the page that has sent it. */
  from: string;
}

const LOOK_EVERY = 250;

/**
 * Browsers open a window only in a tap. When its address has yet to come from the server, hand over the
 * promise: the window opens at once, and closes again when no address comes.
 */
type Address = string | Promise<string>;

/**
 * A window of its own, with a plain white address bar at its top, for pages that aren't the app's. A
 * browser tells where such a window has got to only when the page there is of the app's own origin; a
 * native container knows every address and puts its own function in place.
 */
export const inAppBrowser = {
  open(address: Address, onLoadStart: (address: string) => void): BrowserWindow | undefined {
    const opened = openWindow(address, 'popup,location');
    if (!opened) return;
    // A page there could put another, one that looks like the sign-in, in the app's place.
    opened.opener = null;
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

  /**
   * Shows a page without an address bar and hears what is posted to the app from that window, whoever
   * is on show there. A native container can begin without what it keeps of earlier visits; a browser
   * leaves that to the person. Nothing comes back where no window can be had that reaches the app.
   */
  converse(
    address: Address,
    onMessage: (message: PageMessage) => void,
    _options: { clearCache: boolean },
  ): BrowserWindow | undefined {
    const opened = isOnHomeScreen() ? null : openWindow(address, 'popup,location=no');
    if (!opened) return;
    const hear = ({ source, origin, data }: MessageEvent): void => {
      if (source === opened) onMessage({ data, from: origin });
    };
    const end = (): void => {
      clearInterval(look);
      window.removeEventListener('message', hear);
    };
    const look = setInterval(() => opened.closed && end(), LOOK_EVERY);
    window.addEventListener('message', hear);
    return {
      close() {
        end();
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

/** On an iPhone's. A window that it opens from there has no way back into the app. */
const isOnHomeScreen = (): boolean => 'standalone' in navigator && navigator.standalone === true;

function openWindow(address: Address, features: string): Window | null {
  if (typeof address === 'string') return window.open(address, '_blank', features);
  const opened = window.open('', '_blank', features);
  if (opened) sayWait(opened.document);
  address.then(
    (known) => opened?.location.replace(known),
    () => opened?.close(),
  );
  return opened;
}

function sayWait({ documentElement, body }: Document): void {
  documentElement.style.colorScheme = 'light dark';
  body.style.cssText = 'font: 1rem system-ui; text-align: center; margin-top: 40vh';
  body.textContent = 'Loading...';
}

function readableAddress(page: Window): string | undefined {
  try {
    return page.location.href;
  } catch {
    // The page belongs to another site.
  }
}
