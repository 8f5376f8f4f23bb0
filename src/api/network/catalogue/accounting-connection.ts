import { GLOBAL_TOAST } from '../../../page-kit';
import { dialogs } from '../../../platform/dialogs';
import { type BrowserWindow, inAppBrowser } from '../../../platform/in-app-browser';
import { type Asks, family } from './command';
import { errorAlert } from './notices';

interface Profiles {
  salt: string;
  /** Set when the connection needs a step in the browser. */
  url?: string;
  entries: Record<string, { title: string }>;
}

const integrate = family('integrate').sent({ once: false, notice: errorAlert });

const authProfile = integrate.command('profile', (api: string): Asks<Profiles> => ({ api }));

const authGetURL = integrate.command(
  'getURL',
  (api: string, salt: string): Asks<{ url: string }> => ({ api, salt, params: { crm: true } }),
);

/** The connection page ends at an address that says so. */
const HANDSHAKE = 'shook';

const WINDOW_BLOCKED =
  'The connection page could not be opened. Please allow this page to open windows, then try again.';

const auth = {
  /** The connection page's window while it is open. */
  inApp: undefined as BrowserWindow | undefined,

  async xero(success?: () => void): Promise<void> {
    try {
      const { salt } = await authProfile.promise('xero');
      const { url } = await authGetURL.promise('Xero', salt);
      await showConnection(url, 'Xero', success);
    } catch (failure) {
      errorAlert(failure);
    }
  },
};

/** Shows a platform's connection page until that says that it is done. */
export async function showConnection(
  url: string,
  platform: string,
  success?: () => void,
): Promise<void> {
  const open = (): BrowserWindow | undefined =>
    inAppBrowser.open(url, (address) => {
      if (!address.includes(HANDSHAKE)) return;
      success?.();
      auth.inApp?.close();
      auth.inApp = undefined;
      GLOBAL_TOAST.show(`Successfully connected to ${platform}.`);
    });
  auth.inApp = open();
  if (auth.inApp) return;
  // The tap that led here is too long ago for some browsers.
  const question = `Sign in to ${platform} to connect it.`;
  if ((await dialogs.confirm(question, '', 'Sign in,Cancel')) !== 1) return;
  auth.inApp = open();
  if (!auth.inApp) errorAlert({ msg: WINDOW_BLOCKED });
}

/** Connects the company's accounting software. */
export const accountingConnection = { authProfile, authGetURL, auth };
