import { isOn } from '../../core/values';
import { myNS, quillaven } from '../../namespace';
import { loadedPage, preloader } from '../../page-kit';
import { endSession } from '../../records/session';
import { settingsSave } from '../settings';

/**
 * Signs the worker out, for every screen that offers it; the caller then opens the sign-in page,
 * which from here on waits for somebody to sign in.
 * The kept credential stays, unless the worker didn't want it kept or the account was a federated
 * one, which is forgotten altogether.
 */
export function logOut(): void {
  const { settings, session } = myNS;
  leave();
  if (isOn(settings.ssoLogin) && settings.signOnType !== '') {
    Object.assign(settings, { ssoLogin: false, ssoToken: '', signOnType: '' });
    Object.assign(settings, { company: '', username: '' });
    forgetCredential();
    settingsSave();
  }
  if (!isOn(settings.remember)) forgetCredential();
  session.companyID = '';
  session.userID = '';
  const signInPage = loadedPage('indexPage');
  if (signInPage) signInPage.hasSignedOn = true;
}

/** Ends the work of whoever is signed in. The sign-in page may sign them in again by itself. */
export function leave(): void {
  quillaven.api?.sync?.cancelSync();
  // A link or a broken database may sign somebody out who is filling in a form.
  quillaven.api?.form?.dump?.exec();
  endSession();
  preloader.endAll();
  window.endContiniousSync?.();
}

function forgetCredential(): void {
  Object.assign(myNS.settings, { hasPassword: false, password: '' });
}
