import { updateLoginDate } from '../../core/login-clock';
import { setTimezoneOffset } from '../../core/time-zone';
import { type Id, isOn, type Switch, sameId } from '../../core/values';
import { myNS } from '../../namespace';
import { beginSession } from '../../records/session';
import type { Settings } from '../../records/shared-records';
import { rememberHash } from '../base/remember-hash';
import { mayStorePassword } from '../settings';

/** As typed, or as the sign-in screen kept it. */
export interface Credentials {
  company: string;
  username: string;
  password: string;
  remember: Switch;
}

/** Who signed in, as the company server or the device's user row tells it. */
export interface Account {
  userID: Id;
  companyID: Id;
  tradingName: string;
  colourCode: string;
  /** Ends kiosk mode. */
  securityKey: string;
  countryCode: string;
  /** Hours from UTC. */
  timezone: string | number;
  flags: string | number;
  crmFlags: string | number;
  companyFlags: string | number;
  /** JSON text of a record. */
  userVars: string;
  companyVars: string;
}

type KeptCredential = Pick<Settings, 'password' | 'hasPassword' | 'passwordLength'>;

/** What is kept of the password: nothing, the hash of an earlier sign-in, or a new one. */
export async function credentialToKeep(
  { password, remember }: Credentials,
  { userID, companyID }: Pick<Account, 'userID' | 'companyID'>,
): Promise<KeptCredential> {
  if (!isOn(remember)) return { password: '', hasPassword: false, passwordLength: 0 };
  if (isOn(myNS.settings.hasPassword)) return myNS.settings;
  const hash = await rememberHash(userID, companyID, password);
  mayStorePassword(hash);
  return { password: hash, hasPassword: true, passwordLength: password.length };
}

const HASH = /^[0-9a-f]{64}$/;

/**
 * What is stored for sign-ins off line. The company's device management may have handed the app the
 * password itself, which is only ever held in memory.
 */
export async function credentialToStore(
  { password }: KeptCredential,
  { userID, companyID }: Pick<Account, 'userID' | 'companyID'>,
): Promise<string> {
  if (password === '' || HASH.test(password)) return password;
  return rememberHash(userID, companyID, password);
}

/**
 * Fills the shared records, so that the page belongs to this worker from here on. Commands that have
 * left by now still speak for the session before.
 */
export function enterAccount(
  account: Account,
  { company, username, remember }: Credentials,
  { password, hasPassword, passwordLength }: KeptCredential,
  serverTime: number,
): AbortSignal {
  const signal = beginSession();
  updateLoginDate(Math.floor(serverTime));
  setTimezoneOffset(account.timezone);

  const { session, settings } = myNS;
  const isSameWorker = settings.company === company && settings.username === username;
  const { userID, companyID, tradingName, colourCode, securityKey, countryCode } = account;
  const ofWorker = { company, username, remember, password, hasPassword, passwordLength };
  // The diary's filter names users of the company before, whom nobody here could take out again.
  if (!sameId(settings.lastCompanyID, companyID)) delete settings.calendarSettings?.userFilter;
  const ofCompany = { lastCompanyID: companyID, tradingName, colourCode, securityKey };
  Object.assign(settings, ofWorker, ofCompany);

  Object.assign(session, { userID, companyID, countryCode, loggedIn: true });
  session.flags = Number(account.flags);
  session.crmFlags = Number(account.crmFlags);
  session.companyFlags = Number(account.companyFlags);
  const { userVars, companyVars } = isSameWorker ? session : { userVars: {}, companyVars: {} };
  session.userVars = readVariables(account.userVars) ?? userVars;
  session.companyVars = readVariables(account.companyVars) ?? companyVars;
  return signal;
}

function readVariables(text: string): Record<string, unknown> | undefined {
  try {
    const variables: unknown = JSON.parse(text);
    return typeof variables === 'object' && variables ? { ...variables } : undefined;
  } catch {
    return undefined;
  }
}
