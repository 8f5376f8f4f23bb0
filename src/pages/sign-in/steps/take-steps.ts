/** What a company may ask for between a sign-in and the work, in panels over the sign-in screen. */
import type { SignedIn } from '../../../api/network/sign-in';
import { isAsked } from '../../../core/values';
import { myNS } from '../../../namespace';
import { find } from '../../../page-kit';
import { currentSession } from '../../../records/session';
import { auth } from './auth';
import { needsCode } from './needs-code';
import { passwordreset } from './password-reset';

/** Puts a panel into the slot and calls one of the two when the worker is done with it. */
type Panel = (slot: HTMLElement, taken: () => void, left: () => void) => void;

/** Tells whether the worker has taken every step. */
export async function takeSteps(reply: SignedIn): Promise<boolean> {
  const { signal } = currentSession();
  if ((await needsCode(reply)) && !(await show(verification, signal))) return false;
  return !isAsked(reply.reset_password) || show(newPassword(reply), signal);
}

const verification: Panel = (slot, taken, left) => {
  slot.innerHTML = auth.generateHTML();
  auth.registerEvents(slot, taken, left);
};

const newPassword =
  ({ userID, companyID, pw_length, pw_complexity }: SignedIn): Panel =>
  (slot, taken, left) => {
    const { username } = myNS.loginDetails;
    slot.innerHTML = passwordreset.generateHTML();
    const options = { userID, companyID, username, pw_length, pw_complexity };
    passwordreset.registerEvents(slot, options, taken);
    find(slot, '[data-back]').addEventListener('click', left);
  };

/** A step ends with its session too: somebody else signs in, by a link perhaps. */
async function show(panel: Panel, signal: AbortSignal): Promise<boolean> {
  if (signal.aborted) return false;
  const slot = find(document, '#login-page-2fa');
  const covered = document.getElementById('sign-in-screen');
  slot.hidden = false;
  // From there a keyboard would reach what only a whole sign-in opens.
  covered?.toggleAttribute('inert', true);
  try {
    return await new Promise<boolean>((resolve) => {
      const left = (): void => resolve(false);
      signal.addEventListener('abort', left, { once: true });
      panel(slot, () => resolve(true), left);
    });
  } finally {
    covered?.toggleAttribute('inert', false);
    slot.hidden = true;
    slot.replaceChildren();
  }
}
