import { log_error } from '../../api/base/log-error';
import { prepareDevice } from '../../api/file/prepare-device';
import { logOut } from '../../api/network/log-out';
import { federatedLogin } from '../../api/network/sign-in';
import { settingsLoad, useManagedPassword } from '../../api/settings';
import { idle } from '../../core/idle';
import { quillavenEndCall, quillavenPause, quillavenResume } from '../../core/life-cycle-chains';
import { isOn } from '../../core/values';
import { myNS } from '../../namespace';
import { activePage, loadedPage, pageObject } from '../../page-kit';
import { hasDatabase } from '../../platform/database/has-database';
import { dialogs } from '../../platform/dialogs';
import { files } from '../../platform/files';
import { filePath } from '../../platform/files/path';
import { managedConfiguration } from '../../platform/managed-configuration';
import { forgetStartParameters, startParameters } from '../../platform/start-address';
import { backButtonRouter, closeByEscape } from '../back-button/back-button';
import { recolourPage } from '../company-colour';
import { openDevice } from './open-device';
import { signsInOnMount } from './sign-in-decision';

let endStart: () => void;
/** The settings are loaded, or can't be had, and the sign-in screen stands. */
export const started = new Promise<void>((resolve) => {
  endStart = resolve;
});

export function onBodyLoad(): void {
  document.addEventListener('backbutton', backButtonRouter);
  document.addEventListener('keydown', closeByEscape);
  document.addEventListener('deviceready', onDeviceReady, { once: true });
}

export async function onDeviceReady(): Promise<void> {
  document.addEventListener('pause', quillavenPause);
  document.addEventListener('resume', quillavenResume);
  document.addEventListener('endcallbutton', quillavenEndCall);
  if (ssoLoginAttempt()) void tryUrlParams(startParameters()).then(forgetStartParameters);
  await quillavenInit();
}

export async function quillavenInit(): Promise<void> {
  // A new device has nothing to wait for: its database opens behind the sign-in screen.
  const isNew = !(await hasDatabase());
  if (isNew) await offerSignIn().finally(endStart).then(idle);
  const isOpen = await openDevice();
  // Not earlier: until then another tab may be at work with these files.
  void clearTempFolder();
  prepareDevice().catch(log_error);
  try {
    if (isOpen && !isNew) {
      await settingsLoad();
      await offerSignIn();
    }
  } finally {
    endStart();
  }
}

/** Shows the sign-in screen with what the device remembers; it may sign in by itself. */
async function offerSignIn(): Promise<void> {
  await applyManagedConfiguration();

  const { settings } = myNS;
  // A password from device management isn't stored: what was noted of it goes too.
  if (settings.password === '') Object.assign(settings, { hasPassword: false, passwordLength: 0 });
  recolourPage(settings.colourCode);
  const isNobody = settings.company === '' && settings.username === '';
  // Whoever comes by a link has an account, and is signed in by it.
  if (isNobody && !ssoLoginAttempt()) await startTour();
  if (isOn(settings.ssoLogin) && settings.signOnType !== '') {
    (await pageObject('indexPage')).showSSOSignOn?.();
  }
  await window.mountScreen?.('login', { signInOnMount: signsInByItself() });
}

/** People may do without it. */
async function startTour(): Promise<void> {
  const tour = await import('../onboard/onboard').catch(log_error);
  tour?.onboard.init();
}

/** Whether the sign-in screen would sign in by itself if it were shown now. */
export function signsInByItself(): boolean {
  const hasSignedOn = loadedPage('indexPage')?.hasSignedOn ?? false;
  return signsInOnMount(myNS.settings, { hasSignedOn, federated: ssoLoginAttempt() });
}

/** Deletes the files that the last run left for a moment; folders stay. */
export async function clearTempFolder(): Promise<void> {
  const entries = await files.temporary.list().catch(() => []);
  const left = entries.filter(({ kind }) => kind === 'file');
  await Promise.allSettled(left.map(({ name }) => files.temporary.removeFile(filePath(name))));
}

/** What the company's device management sets goes before what the worker typed. */
async function applyManagedConfiguration(): Promise<void> {
  const company = await managedConfiguration.get('company');
  if (!company) return;
  const username = await managedConfiguration.get('username');
  const password = await managedConfiguration.get('password');
  myNS.settings.company = company;
  if (username) myNS.settings.username = username;
  if (password) useManagedPassword(password);
}

/** Whether the page was opened by the link of a federated sign-in. */
export function ssoLoginAttempt(): boolean {
  const query = startParameters();
  return Boolean(query.get('u') && query.get('a'));
}

/** Takes the whole address of a link on the app's own scheme. */
export function handleOpenURL(url: string): void {
  const [, path, query] = /^[^:]*:([^?#]*)\??([^#]*)/.exec(url) ?? [];
  if (path === '//federatedsignon') void tryUrlParams(new URLSearchParams(query));
}

/** Anybody may send a link; the work of whoever is signed in doesn't end by itself. */
async function mayReplaceWorker(): Promise<boolean> {
  const question = `You are signed in as ${myNS.settings.username}. This link signs you out, and in with another account. Do you want to go on?`;
  return (await dialogs.confirm(question, 'Quillaven', 'Yes,No')) === 1;
}

/**
 * Signs in with the code and token that a federated sign-in left in a link. It waits for the start,
 * which would otherwise lay the stored settings over what this sign-in brings.
 */
export async function tryUrlParams(query: URLSearchParams): Promise<void> {
  if (query.get('type') !== 'federatedLogin') return;
  await started;
  const isAtWork = (activePage()?.name ?? 'index') !== 'index';
  if (isAtWork && !(await mayReplaceWorker())) return;
  try {
    const reply = await federatedLogin(query.get('u') ?? '', query.get('a') ?? '');
    const signInPage = await pageObject('indexPage');
    if (isAtWork) {
      logOut();
      signInPage.open();
    }
    signInPage.federatedLoginResponse(reply);
  } catch {
    void dialogs.alert('Issue with sign in, please try again.');
  }
}
