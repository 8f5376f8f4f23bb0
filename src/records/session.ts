import { type Id, isSetId } from '../core/values';
import { myNS } from '../namespace';
import type { MyNS } from './shared-records';

/**
 * Who work is done for. Take it when the work begins, before the first wait, and hand it on to
 * whatever the work asks for afterwards: by then somebody else may have signed in.
 */
export interface Session {
  readonly userID: Id;
  readonly companyID: Id;
  /** Aborted once somebody has signed in or out: then nobody is left to see what still arrives. */
  readonly signal: AbortSignal;
}

let life = new AbortController();

/** The session of whoever is signed in now. */
export const currentSession = (): Session => {
  const { userID, companyID } = myNS.session;
  return { userID, companyID, signal: life.signal };
};

/** Every sign-in and every log-out ends the session before; the server gives the next its own id. */
export function beginSession(): AbortSignal {
  myNS.session.sessionID = '';
  const before = life;
  life = new AbortController();
  before.abort(new Error('Signed out.'));
  return life.signal;
}

/**
 * Whether somebody is signed in. Only then do credentials go out with commands, and only then do
 * answers refresh the ids here: the device may remember the last worker's all the while. An answer may
 * also take the worker's id away, and the next one bring it back.
 */
export const isSignedIn = (): boolean =>
  myNS.session.loggedIn === true || isSetId(myNS.session.userID);

/** The credentials of nobody. */
export const NO_CREDENTIALS: MyNS['loginDetails'] = { company: '', username: '', password: '' };

/** Nobody is signed in from here on, and nobody's rights are left. */
export function endSession(): AbortSignal {
  const ids = { userID: 0, companyID: 0 };
  const rights = { flags: 0, crmFlags: 0, companyFlags: 0, multiSessionPrevention: false };
  Object.assign(myNS.session, ids, rights, { loggedIn: undefined });
  myNS.loginDetails = { ...NO_CREDENTIALS };
  return beginSession();
}

/**
 * Work that belongs to somebody. `work(7)` does it for whoever is signed in, `work.for(session, 7)`
 * for whoever was when it began.
 */
export const forSession = <Values extends unknown[], Result>(
  work: (session: Session, ...values: Values) => Result,
): ((...values: Values) => Result) & { for: typeof work } =>
  Object.assign((...values: Values) => work(currentSession(), ...values), { for: work });
