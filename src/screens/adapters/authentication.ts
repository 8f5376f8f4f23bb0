import { failureText } from '../../api/network/catalogue/notices';
import type { Failure } from '../../api/network/gateway';
import { logOut } from '../../api/network/log-out';
import { login, loginResponse } from '../../api/network/sign-in';
import { isOn } from '../../core/values';
import { myNS, quillavenState } from '../../namespace';
import { loadedPage } from '../../page-kit';
import { isUpdateNotice } from '../../pages/sign-in/update-notice';
import { started } from '../../shell/start/start-up';
import type { AuthenticationAdapter, Credentials, LoginResult } from '../../ui/adapters/types';
import { useNSStore } from '../stores/useNSStore';

/** Stands in the form for the credential that the device keeps. */
const KEPT_PASSWORD = '*********';

const UNREACHABLE =
  "The server can't be reached. Check your connection, or switch on offline mode below.";

export const authentication: AuthenticationAdapter = {
  /** Signs in with the password that was typed or, without one, with the kept credential. */
  login(credentials) {
    const { updateSettings } = useNSStore.getState();
    updateSettings({ autoSignOn: credentials.autoSignOn ? 1 : 0 });
    const isTyped = credentials.password !== '' && credentials.password !== KEPT_PASSWORD;
    if (!isTyped) {
      const { password } = myNS.settings;
      // Who has typed a wrong one before goes on with the kept one, and keeps it.
      updateSettings({ hasPassword: password !== '' });
      return signIn({ ...credentials, password });
    }
    // What was remembered, also of an account with another provider, ends here.
    updateSettings({ hasPassword: false, passwordLength: 0 });
    updateSettings({ ssoLogin: false, ssoToken: '', signOnType: '' });
    return signIn(credentials);
  },

  async read() {
    await started;
    const { settings } = myNS;
    return {
      company: settings.company,
      username: settings.username || 'admin',
      remember: isOn(settings.remember),
      autoSignOn: isOn(settings.autoSignOn),
      password: isOn(settings.hasPassword) ? KEPT_PASSWORD : '',
      ssoLogin: isOn(settings.ssoLogin),
      signOnType: settings.signOnType,
    };
  },

  async logout() {
    logOut();
    useNSStore.getState().setSettingsFromNS();
    useNSStore.getState().setSessionFromNS();
  },
};

async function signIn({
  username,
  password,
  company,
  remember,
}: Credentials): Promise<LoginResult> {
  try {
    await login.promise(
      // Phone keyboards put a blank behind each word that they complete.
      username.trim(),
      password,
      company.trim(),
      myNS.settings.ssoToken,
      remember,
      quillavenState.offlineMode,
      false,
    );
  } catch (reason) {
    const failure = reason as Failure | undefined;
    loadedPage('indexPage')?.loginFail(failure);
    return { success: false, message: messageOf(failure) };
  }
  useNSStore.getState().setSessionFromNS();
  return { success: true, loginResponse: { ...loginResponse() } };
}

/** A broken line comes without words. A notice of a newer app has been shown in a dialog by now. */
function messageOf(failure?: Failure): string {
  if (!failure?.msg) return UNREACHABLE;
  return isUpdateNotice(Object(failure.msg)) ? '' : failureText(failure);
}
