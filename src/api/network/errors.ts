import { dialogs } from '../../platform/dialogs';
import type { TransportFailure } from './form-request';

export const NO_CONNECTION = 'No network connection could be established.';
export const TIMED_OUT =
  'Connection to server timed out. Please check your internet connection, or the server may be busy.';
export const SERVER_PROBLEM = 'The server has a problem. Please try again.';

/** What a proxy or a Wi-Fi log-in sends in place of an answer. It says nothing to people. */
export const isWebPage = (text: unknown): boolean =>
  typeof text === 'string' && /^\s*<(!|\?|html|head|body|meta|title|script|style)/i.test(text);

export const errors = {
  /** The server refused the command. */
  POST: 'POST',
  NO_NETWORK: 'NO_NETWORK',
  TRANSPORT: 'TRANSPORT',

  /** Shows the failure of a request that doesn't go through the gateway. */
  fail(request?: Pick<TransportFailure, 'status' | 'body'>, reason?: string | number): void {
    const answered = request && reason !== 'timeout';
    if (answered && request.body === null) return;
    if (!answered || !request.body) dialogs.alert(NO_CONNECTION);
    else if (isWebPage(request.body)) dialogs.alert(SERVER_PROBLEM);
    else dialogs.alert(`Error::${request.status}:${request.body}`);
  },

  failMsg(msg: unknown): void {
    dialogs.alert(String(msg));
  },
};
