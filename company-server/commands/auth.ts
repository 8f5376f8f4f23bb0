/*
 * Answers sign-in by comparing posted fields with the company and the users held in
 * `company.data`. The password path runs through `signedIn`, and `login` then flattens the user
 * and the company into one session reply. The federated path takes two commands: the first
 * confirms the company's code, the second turns a token into the user name, password and code that
 * `signedIn` compares.
 */
import { createHash } from 'node:crypto';
import { hoursFromUtc } from '../hours-from-utc.ts';
import { readSample } from '../sample/files.ts';
import type { User } from '../sample/users.ts';
import type { Command, Family, Fields, SampleCompany } from '../types.ts';

const login: Command = (fields, company) => {
  const user = signedIn(fields, company);
  if (!user) return { error: 'The company, username or password is incorrect.' };
  const { id, name, colour, countryCode, timeZone, flags, variables } = company.data.company;
  // The user's prompts are spread last, so a prompt that shares a name with an earlier field of
  // the reply wins.
  return {
    sid: company.sid,
    userID: user.id,
    companyID: id,
    __serverTime: Date.now() / 1000,
    secureServer: '',
    tradingName: name,
    securityKey: user.passcode,
    timezoneValue: timeZone,
    timezone: hoursFromUtc(timeZone),
    signatureBase64: user.signature ? readSample(user.signature).toString('base64') : false,
    countryCode,
    flags: user.flags,
    crmFlags: user.permissions,
    companyFlags: flags,
    userVars: JSON.stringify(user.variables),
    companyVars: JSON.stringify(variables),
    colourCode: colour,
    serverID: 1,
    multiSessionPrevention: false,
    ...user.prompts,
  };
};

/** The user whose company, name and password these are. */
export function signedIn(fields: Fields, { data }: SampleCompany): User | undefined {
  // User names must match in case, whereas the company's code is lowered before comparing, so the
  // stored code has to be in lower case.
  const user = data.users.find(({ username }) => username === fields.username);
  const isOurs = String(fields.company).toLowerCase() === data.company.code;
  if (!isOurs || !user) return undefined;
  // Either the password or its hash will do. The hash covers the password, so once that changes, a
  // hash kept from before no longer matches.
  const accepted = [user.password, rememberHash(user, data.company.id)];
  return accepted.includes(String(fields.password)) ? user : undefined;
}

/** What a device keeps in place of the password. */
const rememberHash = ({ id, password }: User, companyID: number): string =>
  createHash('sha256').update(`${id}_${companyID}_${password}`).digest('hex');

/** Copperline's staff may also sign in with their Microsoft accounts, under the company's code. */
const requestSSOFederated: Command = ({ urlCode }, { data }) =>
  urlCode === data.company.code ? {} : { error: 'Unknown login code.' };

/** The sign-in page hands back the worker's user name as access token. */
const federatedLogin: Command = ({ urlCode, token }, { data }) => {
  const user = data.users.find(({ username }) => username === token);
  if (urlCode !== data.company.code || !user) return { error: 'The sign-in has expired.' };
  const { username, password } = user;
  return { u: username, p: password, c: urlCode, t: `sso-${username}`, provider: 'Microsoft' };
};

export const auth: Family = { login, requestSSOFederated, federatedLogin };
