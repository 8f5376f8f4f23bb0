import { hostPage } from '../../host-page';
import { isOffLine } from '../../network/company-server';
import { post } from '../../network/http-client';
import { createGlobalPayload } from '../../network/payloads';

/** The company's record as the server sends it. */
export interface CompanyProfile {
  /** Such as "+61". */
  defaultAreaCode?: string;
  [field: string]: unknown;
}

/** What this page has learnt of the company, and in which sign-in. */
interface Knowledge {
  signIn: string;
  company?: CompanyProfile;
  /** The server's answer, or the wait for it; a failed request has an empty one. */
  answer?: Promise<CompanyProfile | undefined>;
}

const CACHE_KEY = 'company-data-cache-23';
const CACHE_TIME = 60_000;

let latest: Knowledge | undefined;

/** Nothing learnt in one sign-in counts in the next. */
function knowledge(): Knowledge {
  const { companyID, userID, sessionID } = hostPage.myNS?.session ?? {};
  const signIn = [companyID, userID, sessionID].join('/');
  if (latest?.signIn === signIn) return latest;
  if (latest) sessionStorage.removeItem(CACHE_KEY);
  latest = { signIn };
  return latest;
}

/** The profile that a screen begins with: the one given, or what the page knows already. */
export function initialProfile(given: CompanyProfile | string): CompanyProfile {
  const known = knowledge();
  if (typeof given === 'string') {
    const profile = parsed<CompanyProfile>(() => fromBase64(given)) ?? {};
    if (profile.private !== true) known.company = profile;
    return profile;
  }
  if (!isEmpty(given)) {
    if (!readCache()) writeCache(given);
    return given;
  }
  known.company ??= readCache();
  return known.company ?? {};
}

/** Asks the server once for each sign-in, unless forced to ask again. */
export async function fetchProfile(force = false): Promise<CompanyProfile | undefined> {
  const known = knowledge();
  if (known.company && !force) return known.company;
  if (isOffLine() || !isSignedIn()) return undefined;
  if (!known.answer || force) known.answer = askServer();
  const company = await known.answer;
  return known === knowledge() ? company : fetchProfile();
}

export const isEmpty = (profile: CompanyProfile | undefined): boolean =>
  Object.keys(profile ?? {}).length === 0;

async function askServer(): Promise<CompanyProfile | undefined> {
  try {
    const command = createGlobalPayload('user', 'whoAmI');
    return (await post<{ company?: CompanyProfile }>('/', command)).company;
  } catch {
    return undefined;
  }
}

/** A page without a session record leaves the question to the server. */
function isSignedIn(): boolean {
  const session = hostPage.myNS?.session;
  return !session || (Number(session.companyID) > 0 && Number(session.userID) > 0);
}

function readCache(): CompanyProfile | undefined {
  const entry = parsed<{ expires: number; payload: CompanyProfile }>(() =>
    decodeURIComponent(atob(sessionStorage.getItem(CACHE_KEY) ?? '')),
  );
  return entry && entry.expires > Date.now() ? entry.payload : undefined;
}

function writeCache(payload: CompanyProfile): void {
  const entry = JSON.stringify({ expires: Date.now() + CACHE_TIME, payload });
  sessionStorage.setItem(CACHE_KEY, btoa(encodeURIComponent(entry)));
}

function parsed<Value>(read: () => string): Value | undefined {
  try {
    return JSON.parse(read());
  } catch {
    return undefined;
  }
}

function fromBase64(text: string): string {
  const bytes = Uint8Array.from(atob(text), (character) => character.charCodeAt(0));
  return new TextDecoder().decode(bytes);
}
