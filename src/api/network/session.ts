import { myNS } from '../../namespace';

/**
 * Every sign-in and every log-out begins a new session. Commands remember the one they were sent
 * in, so that a late answer doesn't sign the previous worker back in.
 */
let current = 0;

export const currentSession = (): number => current;

export function beginSession(): number {
  current += 1;
  return current;
}

/** Every answer refreshes the ids of the session in which its command was sent. */
export function takeSessionIds(reply: Record<string, unknown>, sentIn: number): void {
  if (sentIn !== current) return;
  const ids = {
    sessionID: reply[myNS.config.SESSION_KEY],
    userID: reply.userID,
    companyID: reply.companyID,
  };
  for (const [name, id] of Object.entries(ids)) {
    if (id !== undefined) Object.assign(myNS.session, { [name]: id });
  }
}
