import type { Id } from '../core/values';
import { myNS } from '../namespace';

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
 * Work that belongs to somebody. `work(7)` does it for whoever is signed in, `work.for(session, 7)`
 * for whoever was when it began.
 */
export const forSession = <Values extends unknown[], Result>(
  work: (session: Session, ...values: Values) => Result,
): ((...values: Values) => Result) & { for: typeof work } =>
  Object.assign((...values: Values) => work(currentSession(), ...values), { for: work });
