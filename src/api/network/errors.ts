import { dialogs } from '../../platform/dialogs';
import type { TransportFailure } from './form-request';

export const NO_CONNECTION = 'No network connection could be established.';
export const TIMED_OUT =
  'Connection to server timed out. Please check your internet connection, or the server may be busy.';

export const errors = {
  /** The server refused the command. */
  POST: 'POST',
  NO_NETWORK: 'NO_NETWORK',
  TRANSPORT: 'TRANSPORT',

  /** Shows the failure of a request that doesn't go through the gateway. */
  fail(request?: Pick<TransportFailure, 'status' | 'body'>, reason?: string | number): void {
    const answered = request && reason !== 'timeout';
    if (answered && request.body === null) return;
    dialogs.alert(
      answered && request.body ? `Error::${request.status}:${request.body}` : NO_CONNECTION,
    );
  },

  failMsg(msg: unknown): void {
    dialogs.alert(String(msg));
  },
};
