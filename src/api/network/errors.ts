import { dialogs } from '../../platform/dialogs';
import type { TransportFailure } from './form-request';

export const NO_CONNECTION = 'No network connection could be established.';
export const TIMED_OUT =
  'Connection to server timed out. Please check your internet connection, or the server may be busy.';
export const SERVER_PROBLEM = 'The server has a problem. Please try again.';

/** A reply lacks what was asked for. To people that is a broken line, though the server is there. */
export const HALF_AN_ANSWER = { msg: SERVER_PROBLEM, status: 200 };

/** Whether a command has failed without a word of the company server: maybe a proxy's page has come instead. */
export const isOfLine = (failure?: unknown): boolean => {
  const { msg, type, status } = Object(failure);
  return !failure || type === errors.NO_NETWORK || (!type && (msg ?? status) !== undefined);
};

/** Whether a command or an upload got an answer, be it an error page: then the fault may stay for long. */
export const isAnswered = (failure?: unknown): boolean => {
  const { type, status, errObject } = Object(failure);
  return type === errors.POST || (status ?? errObject?.status) > 0;
};

/** What comes in place of an answer, or half of one: pages of a proxy or a Wi-Fi, records, an HTTP status. */
const forMachines = [
  /^\s*<(!|\?|html|head|body|meta|title|script|style|center|h\d|br)/i,
  /^\s*(\{|\[\s*[[{"])/,
  /^\s*\d{3}[\s.]*$/,
  /^\s*(\d{3}\s)?\s*(internal server error|bad gateway|service unavailable|gateway time-?out|(page )?not found|forbidden|too many requests|request entity too large)[\s.]*$/i,
];

export const saysNothing = (text: unknown): boolean =>
  Boolean(text) && forMachines.some((pattern) => pattern.test(String(text)));

export const errors = {
  /** The server refused the command. */
  POST: 'POST',
  NO_NETWORK: 'NO_NETWORK',
  TRANSPORT: 'TRANSPORT',

  /** Shows the failure of a request that doesn't go through the gateway. */
  fail(request?: Pick<TransportFailure, 'status' | 'body'>, reason?: string | number): void {
    const answered = request && reason !== 'timeout';
    if (answered && request.body === null) return;
    if (!answered || !request.body) void dialogs.alert(NO_CONNECTION);
    else if (saysNothing(request.body)) void dialogs.alert(SERVER_PROBLEM);
    else void dialogs.alert(`Error::${request.status}:${request.body}`);
  },

  failMsg(msg: unknown): void {
    void dialogs.alert(String(msg));
  },
};
