import { dialogs } from '../../../platform/dialogs';
import { NO_CONNECTION } from '../errors';
import type { Failure } from '../gateway';
import type { OnFailure } from './command';

/** A failure as people read it. The server gives its words as a text, or as the `message` of a record. */
export function failureText(failure?: Failure | Error): string {
  if (failure instanceof Error) return failure.message;
  const msg = failure?.msg || NO_CONNECTION;
  return String(typeof msg === 'object' && 'message' in msg ? msg.message : msg);
}

/** For commands whose callers don't handle failures. */
export function errorAlert(failure?: Failure | Error): void {
  dialogs.alert(failureText(failure), 'Error');
}

/** The diary reads in the background: a lost line is nothing to stop the worker for. */
export const diaryAlert: OnFailure = (failure) => {
  if (failure) dialogs.alert(failureText(failure));
};
