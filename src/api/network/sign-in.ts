import { deviceName } from '../../core/device-name';
import { type Id, isOn, isSetId, type Switch } from '../../core/values';
import { myNS, quillavenState } from '../../namespace';
import { filePath } from '../../platform/files/path';
import { endSession, isSignedIn } from '../../records/session';
import { callBack } from '../base/callbacks';
import { log_error } from '../base/log-error';
import { transactionError } from '../db/error-report';
import { kioskExitCode, user } from '../db/user';
import { dataFiles } from '../file-tree/data-files';
import { settingsSave } from '../settings';
import { errors, SERVER_PROBLEM } from './errors';
import { postForm } from './form-request';
import { type Failure, postPromise, type ServerReply } from './gateway';
import { isTrustedServer } from './server-address';
import {
  type Account,
  type Credentials,
  credentialToKeep,
  credentialToStore,
  enterAccount,
} from './sign-in-records';
import { credentialFor } from './steps-left';

/** The company server's answer; older servers write numbers as text. */
interface LoginReply extends Omit<Account, 'countryCode'> {
  /** The id of the session that begins. */
  sid?: Id;
  countryCode: string | false;
  /** Unix seconds, with a fraction. */
  __serverTime: string | number;
  /** Where this company's commands go from now on. */
  secureServer?: unknown;
  timezoneValue: string;
  /** A PNG picture; false or "false" for a worker without one; missing when it hasn't changed. */
  signatureBase64?: string | false;
  serverID?: Id;
  multiSessionPrevention?: unknown;
  /** An expired password has to be replaced before anything else. */
  reset_password?: unknown;
  pw_length?: string | number;
  pw_complexity?: unknown;
  two_fa_required?: unknown;
  two_fa_details?: { status?: { email?: string; phone_number?: string } };
  /** A newer app waits in the store, for those who want it or for everyone. */
  update?: unknown;
  force_update?: unknown;
  update_msg?: string;
}

/** What another provider's sign-in turns into: credentials, and the token that goes with them. */
export interface FederatedAccount {
  u: string;
  p: string;
  c: string;
  t: string;
  /** Such as "Microsoft". */
  provider: string;
}

const PROTECTION_TIMEOUT = 60_000;

/** The server's reply or, after a sign-in off line, what the device knows of the worker. */
export type SignedIn = Pick<Account, 'userID' | 'companyID'> & Partial<LoginReply>;

let lastReply: SignedIn | undefined;

/** What the last sign-in brought, for the steps that follow it. */
export const loginResponse = (): SignedIn | undefined => (isSignedIn() ? lastReply : undefined);

/**
 * Signs a worker in, on line or against what the last sign-in on line left on the device. It is done
 * once the settings are stored, and fails without a failure when another sign-in or a log-out
 * overtook this one.
 */
async function signIn(
  username: string,
  password: string,
  company: string,
  token: string,
  remember: Switch,
  offlinemode: Switch,
  showPreloader = true,
): Promise<void> {
  const credentials = { company, username, password, remember };
  const signal = endSession();
  const details = { company, username, password, token };
  myNS.loginDetails = details;
  quillavenState.offlineMode = isOn(offlinemode);
  try {
    await (isOn(offlinemode)
      ? signInOffLine(credentials, signal)
      : signInOnLine(credentials, signal, showPreloader));
  } catch (failure) {
    // Unless another sign-in has taken its place, it leaves nobody signed in.
    if (myNS.loginDetails === details) endSession();
    throw inWords(failure as Failure | Error | undefined);
  }
}

function signInWithCallbacks(
  username: string,
  password: string,
  company: string,
  token: string,
  remember: Switch,
  offlinemode: Switch,
  success?: () => void,
  error?: (failure?: Failure) => void,
  showPreloader?: boolean,
): void {
  const signedIn = signIn(username, password, company, token, remember, offlinemode, showPreloader);
  void callBack(signedIn, success, (failure) => error?.(failure));
}

export const login = Object.assign(signInWithCallbacks, { promise: signIn });

function inWords(failure: Failure | Error | undefined): Failure | undefined {
  if (!(failure instanceof Error)) return failure;
  log_error(failure);
  return { msg: failure.message };
}

async function signInOnLine(
  credentials: Credentials,
  signal: AbortSignal,
  showPreloader: boolean,
): Promise<void> {
  const { username, password, company } = credentials;
  const token = myNS.settings.ssoToken || myNS.loginDetails.token;
  const who = { username, password, company, token };
  const command = { post: 'login', type: 'auth', ...who, ...thisDevice() };
  const reply = await postPromise(command, showPreloader, 'Signing In...');
  const account = reply as unknown as LoginReply;
  if (!isSetId(account.userID)) throw { msg: SERVER_PROBLEM, type: errors.POST };
  const kept = await credentialToKeep(credentials, account);
  const stored = await credentialToStore(kept, account);
  if (signal.aborted) return Promise.reject();

  lastReply = account;
  if (isTrustedServer(account.secureServer)) myNS.config.server = account.secureServer;
  const countryCode = account.countryCode || 'AU';
  const securityKey = kioskExitCode(account.securityKey);
  const known = { ...account, countryCode, securityKey };
  enterAccount(known, credentials, kept, Number(account.__serverTime));
  myNS.session.sessionID = account.sid ?? '';
  myNS.settings.timezoneValue = account.timezoneValue;
  myNS.session.serverID = Number(account.serverID) || 0;
  keepForOffLine(known, credentials, credentialFor(account, stored));
  announceSignIn(account.multiSessionPrevention);
  await Promise.all([saveSettings(), keepSignature(account).catch(log_error)]);
}

async function signInOffLine(credentials: Credentials, signal: AbortSignal): Promise<void> {
  const { company, username, password } = credentials;
  const account = await user.load.promise(company, username, password);
  const kept = await credentialToKeep(credentials, account);
  if (signal.aborted) return Promise.reject();

  lastReply = account;
  const timezone = account.timezone || -new Date().getTimezoneOffset() / 60;
  const [userVars, companyVars] = [account.userVars || '{}', account.companyVars || '{}'];
  const known = { ...account, timezone, userVars, companyVars };
  void askSessionProtection(enterAccount(known, credentials, kept, Date.now() / 1000));
  await saveSettings();
}

/** A signature field can fill itself with the worker's own signature. */
async function keepSignature({ userID, signatureBase64 }: LoginReply): Promise<void> {
  if (signatureBase64 === undefined) return;
  const path = filePath('user', userID, 'signature.base64');
  if (!signatureBase64 || signatureBase64 === 'false') await dataFiles.removeFile(path);
  else await dataFiles.write(path, `data:image/png;base64,${signatureBase64}`);
}

function keepForOffLine(account: Account, credentials: Credentials, password?: string): void {
  const kept = user.keep.promise({
    id: account.userID,
    companyID: account.companyID,
    companyName: credentials.company,
    username: credentials.username,
    password,
    tradingName: account.tradingName,
    countryCode: account.countryCode,
    colourCode: account.colourCode,
    securityKey: account.securityKey,
    userVars: account.userVars,
    companyVars: account.companyVars,
    flags: Number(account.flags),
    crmFlags: Number(account.crmFlags),
    companyFlags: Number(account.companyFlags),
    timezone: account.timezone,
  });
  kept.catch(transactionError);
}

/**
 * A device that is full, or can't store the settings for another reason, keeps nobody from signing
 * in: the stored ones stay as they were, and the worker hears why.
 */
async function saveSettings(): Promise<void> {
  window.addColour?.(myNS.settings.colourCode ?? '').catch(log_error);
  await settingsSave.promise().catch(transactionError);
}

/** The newer screens start to watch over the account's single device when they hear of it. */
function announceSignIn(multiSessionPrevention: unknown): void {
  myNS.session.multiSessionPrevention = isOn(multiSessionPrevention);
  window.postMessage({ type: 'loginSuccess' }, location.origin);
}

/**
 * A worker who signed in off line may have a line all the same. Then the server tells whether the
 * account is limited to one device; without an answer all stays as it is.
 */
async function askSessionProtection(signal: AbortSignal): Promise<void> {
  const { companyID, userID } = myNS.session;
  const who = { companyID, userID, _mobile: true, _ajax: true };
  const question = { post: 'sessionProtection', type: 'security', ...who };
  const reply = await postForm(myNS.config.server, question, PROTECTION_TIMEOUT).catch(() => null);
  if (!reply || signal.aborted) return;
  announceSignIn((reply as { data?: unknown }).data);
}

const thisDevice = (): Record<string, unknown> => ({
  mobile_version: myNS.config.version,
  app_version: myNS.config.app_version,
  pushID: myNS.session.pushID,
  device: deviceName(),
});

/** Turns what the federated sign-in page handed back into the credentials of an ordinary sign-in. */
export async function federatedLogin(urlCode: string, token: string): Promise<FederatedAccount> {
  const command = { post: 'federatedLogin', type: 'auth', urlCode, token, ...thisDevice() };
  return (await postPromise(command, true, 'Signing In...')) as unknown as FederatedAccount;
}

/** The federated sign-in page is opened only when the company server agrees. */
export function requestSSOFederated(urlCode: string): Promise<ServerReply> {
  const command = { post: 'requestSSOFederated', type: 'auth', device: deviceName(), urlCode };
  return postPromise(command, true, 'Requesting...');
}
