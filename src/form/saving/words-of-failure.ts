import { failureText } from '../../api/network/catalogue/notices';
import { dialogs } from '../../platform/dialogs';

/** Whatever went wrong as people read it: our own words, a record of ours or one of the server's. */
export function wordsOf(failure: unknown): string {
  if (!failure) return 'Unknown error. Please try again.';
  if (failure instanceof Error) return failure.message;
  const { msg, error } = Object(failure) as { msg?: unknown; error?: unknown };
  return failureText({ msg: msg ?? error ?? failure });
}

/** Tells why something hasn't worked. Without a failure people have been told already. */
export function tellFailure(failure: unknown, title = 'Error'): void {
  if (failure) void dialogs.alert(wordsOf(failure), title);
}
