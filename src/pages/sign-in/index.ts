import { log_error } from '../../api/log-error';
import { failureText } from '../../api/network/catalogue/notices';
import type { Failure } from '../../api/network/gateway';
import type { FederatedAccount } from '../../api/network/sign-in';
import { login, loginResponse } from '../../api/network/sign-in';
import { myNS } from '../../namespace';
import { loadedPage, pages } from '../../page-kit';
import { dialogs } from '../../platform/dialogs';
import { signsInByItself } from '../../shell/start';
import { doLogin } from './do-login';
import { refuseUnfinishedSignIn } from './missing-steps';
import tIndexPage from './tIndexPage.hbs';
import { followUpdateNotice, isUpdateNotice, openUpdate } from './update-notice';

/** The page on which the app starts, and to which every log-out leads. */
export const indexPage = {
  /** Somebody has signed out since the page was loaded, or in with another provider's account. */
  hasSignedOn: false,

  open(): void {
    pages.open('index', tIndexPage());
  },

  init(): void {
    window.mountScreen?.('login', { signInOnMount: signsInByItself() }, false);
  },

  /** Signs in with the account that another provider has vouched for, and remembers it. */
  federatedLoginResponse({ u, p, c, t, provider }: FederatedAccount): void {
    const remembered = { ssoLogin: true, ssoToken: t, signOnType: provider };
    Object.assign(myNS.settings, remembered, { hasPassword: false });
    login(u, p, c, t, true, false, indexPage.loginProcess, (failure) => {
      if (isUpdateNotice(Object(failure?.msg))) void indexPage.loginFail(failure);
      // Without a failure another sign-in has taken this one's place.
      else if (failure) void dialogs.alert(failureText(failure));
    });
  },

  /** Goes on after a sign-in with another provider's account. */
  async loginProcess(): Promise<void> {
    const reply = loginResponse();
    if (!reply) return;
    indexPage.hasSignedOn = true;
    clearJobFilters();
    const refusal = await refuseUnfinishedSignIn(reply);
    if (await followUpdateNotice(reply)) return;
    if (refusal) await dialogs.alert(refusal);
    else await doLogin();
  },

  /** A company may refuse a sign-in because the app is too old. */
  async loginFail(failure?: Failure): Promise<void> {
    await followUpdateNotice(Object(failure?.msg));
  },

  openUpdate,
};

/** A list that is out of order keeps nobody from signing in. */
function clearJobFilters(): void {
  try {
    loadedPage('joblistPage')?.jobList.complete.clearFilters();
  } catch (error) {
    log_error(error);
  }
}

pages.onInit('index', indexPage.init);
