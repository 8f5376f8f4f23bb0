import { dialogs } from '../../../platform/dialogs';
import { log_error } from '../../base/log-error';
import { errors, NO_CONNECTION, SERVER_PROBLEM, saysNothing } from '../errors';

const OUR_FAULT = 'Something went wrong. Please try again.';

/** What browsers throw for a fault in this program. Their words are for developers. */
const faults = [TypeError, RangeError, ReferenceError, SyntaxError];

/**
 * Whatever went wrong as people read it: our own words, a record of ours or one of the server's. A fault
 * in the program goes to the error log.
 */
export function failureText(failure?: unknown): string {
  if (faults.some((fault) => failure instanceof fault)) {
    log_error(failure);
    return OUR_FAULT;
  }
  if (failure instanceof Error) return failure.message;
  const { msg, error, type } = Object(failure) as Partial<Record<string, unknown>>;
  const told = msg ?? error ?? failure;
  if (typeof told === 'object' && told) return textIn(told) ?? SERVER_PROBLEM;
  const isRefusal = type === errors.POST;
  return !isRefusal && saysNothing(told) ? SERVER_PROBLEM : String(told || NO_CONNECTION);
}

const textIn = ({
  message,
  msg,
  info,
  error,
}: Partial<Record<string, unknown>>): string | undefined =>
  [message, msg, info, error].find(
    (text): text is string => typeof text === 'string' && text !== '',
  );

/** For commands whose callers don't handle failures. */
export function errorAlert(failure?: unknown): void {
  void dialogs.alert(failureText(failure), 'Error');
}

/** The same, for work that rejects with nothing when people know already or have changed their mind. */
export function tellFailure(failure?: unknown, title = 'Error'): void {
  if (failure) void dialogs.alert(failureText(failure), title);
}

/** The diary reads in the background: a lost line is nothing to stop the worker for. */
export function diaryAlert(failure?: unknown): void {
  if (failure) void dialogs.alert(failureText(failure));
}
