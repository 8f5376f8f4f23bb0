import { type Id, isAsked, sameId } from '../../core/values';
import { currentSession } from '../../records/session';
import { log_error } from '../base/log-error';
import { user } from '../db/user';

/** What a company may ask for between a sign-in and the work, by its name in the server's reply. */
type Step = 'reset_password' | 'two_fa_required';

interface Waiting {
  userID: Id;
  /** For signing in off line later. */
  credential: string;
  steps: Set<Step>;
  goOn(): void;
}

let waiting: Waiting | undefined;
let allTaken = Promise.resolve();

/** Ends once the worker who has signed in has no step left to take, or leaves. */
export const allStepsTaken = (): Promise<void> => allTaken;

/** Whether the sign-in still lacks a step: until the last one it may be anybody who knows the password. */
export const hasStepsLeft = (): boolean => Boolean(waiting?.steps.size);

/**
 * The credential that may be stored for signing in off line: none as long as the worker has steps to
 * take, so that nobody passes them by off line. Then the last step stores it.
 */
export function credentialFor(
  reply: { userID: Id } & Partial<Record<Step, unknown>>,
  credential: string,
): string | undefined {
  const asked = (['reset_password', 'two_fa_required'] as const).filter((step) =>
    isAsked(reply[step]),
  );
  if (asked.length === 0) return credential;
  allTaken = new Promise((goOn) => {
    waiting = { userID: reply.userID, credential, steps: new Set(asked), goOn };
  });
  currentSession().signal.addEventListener('abort', forget, { once: true });
  return undefined;
}

function forget(): void {
  waiting?.goOn();
  waiting = undefined;
}

/** A worker has taken a step, which may have changed the credential. */
export async function stepTaken(step: Step, userID: Id, credential?: string): Promise<void> {
  const left = waiting && sameId(waiting.userID, userID) ? waiting : undefined;
  left?.steps.delete(step);
  if (left && credential !== undefined) left.credential = credential;
  const password = credential ?? left?.credential;
  if (left?.steps.size) return;
  left?.goOn();
  if (password === undefined) return;
  // The company has let the worker in; a device that can't store this keeps nobody from working.
  await user.update.promise(userID, { password }).catch(log_error);
}
