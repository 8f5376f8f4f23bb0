import { myNS } from '../../namespace';

let current = new AbortController();

/**
 * Who waits for something on a worker's behalf keeps the session that it belongs to. Once somebody
 * has signed in or out, `aborted` is true: what still arrives is for nobody.
 */
export const currentSession = (): AbortSignal => current.signal;

/** Every sign-in and every log-out ends the session before. */
export function beginSession(): AbortSignal {
  const before = current;
  current = new AbortController();
  before.abort(new Error('Signed out.'));
  return current.signal;
}

/**
 * Every answer refreshes the ids of the session in which its command was sent; a late one doesn't
 * sign the previous worker back in.
 */
export function takeSessionIds(reply: Record<string, unknown>, sentIn: AbortSignal): void {
  if (sentIn.aborted) return;
  const ids = {
    sessionID: reply[myNS.config.SESSION_KEY],
    userID: reply.userID,
    companyID: reply.companyID,
  };
  for (const [name, id] of Object.entries(ids)) {
    if (id !== undefined) Object.assign(myNS.session, { [name]: id });
  }
}
