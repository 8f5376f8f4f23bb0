import { failureText } from '../../api/network/catalogue/notices';
import type { Failure } from '../../api/network/gateway';
import { federatedLogin, requestSSOFederated } from '../../api/network/sign-in';
import { isMobile } from '../../core/device-kind';
import { recordIn } from '../../core/values';
import { myNS } from '../../namespace';
import { pageObject } from '../../page-kit';
import { dialogs } from '../../platform/dialogs';
import { inAppBrowser, type PageMessage } from '../../platform/in-app-browser';
import { isSignedIn } from '../../records/session';

const FAILED = 'Issue with sign in, please try again.';

/** What the company's sign-in page posts when the provider has vouched for the worker. */
interface SignOn {
  action?: unknown;
  /** The login code. */
  u?: unknown;
  /** The access token. */
  a?: unknown;
}

/** Signing in with an account that the worker has with another provider. */
export const sso = {
  /**
   * Opens the company's sign-in page. The sign-in goes on by itself with what that page posts. Without a
   * window it takes the app's place, and leads back by a link that signs in.
   */
  async handleMicrosoftSignIn(
    code: string,
    clearCache = false,
    onSuccess: () => void = () => {},
  ): Promise<void> {
    const { server } = myNS.config;
    const address = requestSSOFederated(code).then(() => signInAddress(server, code));
    const hear = ({ data, from }: PageMessage): void => {
      // Only the company's server is believed: before its page, the window shows those of others.
      if (originOf(from) !== originOf(server)) return;
      browser?.close();
      // The window may have stayed open behind a worker who has signed in otherwise, and is at work.
      if (isSignedIn()) return;
      signOn(data, onSuccess).catch(tell);
    };
    const browser = inAppBrowser.converse(address, hear, { clearCache });
    try {
      const known = await address;
      if (!browser) location.assign(known);
    } catch (failure) {
      window.alert(failureText(failure));
    }
  },
};

async function signOn(data: unknown, onSuccess: () => void): Promise<void> {
  const { action, u, a }: SignOn = recordIn(data);
  if (action !== 'signOn') return;
  const account = await federatedLogin(String(u ?? ''), String(a ?? ''));
  (await pageObject('indexPage')).federatedLoginResponse(account);
  onSuccess();
}

function tell(failure?: Partial<Failure> & { error?: unknown }): void {
  const text = failure?.msg ? failureText(failure) : String(failure?.error || FAILED);
  void dialogs.alert(text);
}

function signInAddress(server: string, code: string): string {
  const platform = (isMobile.iOS() && 'ios') || (isMobile.Android() && 'android') || 'unknown';
  const query = `betatemplate=true&version=v2&platform=${platform}`;
  return `${server}appsignin/?${query}&loginUrlCode=${encodeURIComponent(code)}&loginType=Microsoft`;
}

const originOf = (address: string): string | undefined =>
  URL.canParse(address) ? new URL(address).origin : undefined;
