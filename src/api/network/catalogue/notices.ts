import { dialogs } from '../../../platform/dialogs';
import { isWebPage, NO_CONNECTION, SERVER_PROBLEM } from '../errors';
import type { Failure } from '../gateway';
import type { OnFailure } from './command';

/** A failure as people read it. The server gives its words as a text or within a record. */
export function failureText(failure?: Failure | Error): string {
  if (failure instanceof Error) return failure.message;
  const msg = failure?.msg;
  if (typeof msg === 'object' && msg) return textIn(msg) ?? SERVER_PROBLEM;
  return isWebPage(msg) ? SERVER_PROBLEM : String(msg || NO_CONNECTION);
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
export function errorAlert(failure?: Failure | Error): void {
  dialogs.alert(failureText(failure), 'Error');
}

/** The diary reads in the background: a lost line is nothing to stop the worker for. */
export const diaryAlert: OnFailure = (failure) => {
  if (failure) dialogs.alert(failureText(failure));
};
