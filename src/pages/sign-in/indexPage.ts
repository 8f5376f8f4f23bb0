import { log_error } from '../../api/base/log-error';
import { failureText } from '../../api/network/catalogue/notices';
import type { Failure } from '../../api/network/gateway';
import { leave, logOut } from '../../api/network/log-out';
import {
  type FederatedAccount,
  login,
  loginResponse,
  type SignedIn,
} from '../../api/network/sign-in';
import { isAsked } from '../../core/values';
import { myNS } from '../../namespace';
import { loadPart, openPopups, pages } from '../../page-kit';
import { dialogs } from '../../platform/dialogs';
import { currentSession, endSession, isSignedIn } from '../../records/session';
import { signsInByItself } from '../../shell/start/start-up';
import { doLogin } from './do-login';
import tIndexPage from './tIndexPage.hbs';
import { followUpdateNotice, isUpdateNotice, openUpdate } from './update-notice';

/** The page on which the app starts, and to which every log-out leads. Whoever sees it isn't signed in. */
export const indexPage = {
  /** Somebody has signed out since the page was loaded, or in with another provider's account. */
  hasSignedOn: false,

  open(): void {
    if (isSignedIn()) leave();
    // Whoever signs in next could send what stands in them.
    closePopups();
    pages.open('index', tIndexPage());
  },

  init(): void {
    window.mountScreen?.('login', { signInOnMount: signsInByItself() }, false);
  },

  /** Signs in with the account that another provider has vouched for, and remembers it. */
  async federatedLoginResponse({ u, p, c, t, provider }: FederatedAccount): Promise<void> {
    const { ssoLogin, ssoToken, signOnType, hasPassword } = myNS.settings;
    const before = { ssoLogin, ssoToken, signOnType, hasPassword };
    const remembered = { ssoLogin: true, ssoToken: t, signOnType: provider };
    Object.assign(myNS.settings, remembered, { hasPassword: false });
    closePopups();
    try {
      await login.promise(u, p, c, t, true, false);
    } catch (error) {
      const failure = error as Failure | undefined;
      // Its token would go along with the next sign-in.
      if (myNS.settings.ssoToken === t) Object.assign(myNS.settings, before);
      if (isUpdateNotice(Object(failure?.msg))) void indexPage.loginFail(failure);
      // Without a failure another sign-in has taken this one's place.
      else if (failure) void dialogs.alert(failureText(failure));
      return;
    }
    await indexPage.loginProcess();
  },

  /** Goes on after a sign-in with another provider's account. */
  async loginProcess(): Promise<void> {
    const reply = loginResponse();
    if (!reply) return;
    const { signal } = currentSession();
    indexPage.hasSignedOn = true;
    if (await followUpdateNotice(reply)) {
      if (!signal.aborted) endSession();
      return;
    }
    const isDone = await takeSteps(reply);
    if (signal.aborted) return;
    if (isDone) return doLogin();
    logOut();
    indexPage.open();
  },

  /** A company may refuse a sign-in because the app is too old. */
  async loginFail(failure?: Failure): Promise<void> {
    await followUpdateNotice(Object(failure?.msg));
  },

  openUpdate,
};

/** The welcome of a new phone is one too: it would lie over the steps and the main menu. */
function closePopups(): void {
  for (const popup of openPopups()) popup.close();
}

/** Whoever leaves a step, or can't have it, isn't signed in. */
async function takeSteps(reply: SignedIn): Promise<boolean> {
  if (!isAsked(reply.two_fa_required) && !isAsked(reply.reset_password)) return true;
  const steps = await loadPart(() => import('./steps/take-steps')).catch(log_error);
  return steps ? steps.takeSteps(reply) : false;
}

pages.onInit('index', indexPage.init);
