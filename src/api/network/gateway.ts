/**
 * The one way to the company server. A command is a record of `type`, `post` and the operation's
 * fields; it is completed here and posted form-encoded.
 *
 *     post(header({ type: 'job', post: 'fetch', jobID }), (reply) => …, (failure) => …)
 *     const reply = await postPromise(header({ type: 'job', post: 'fetch', jobID }), false)
 *
 * A broken line is retried without a word, then the worker is asked. A command that would do its work
 * twice, such as taking money or adding a record, is given `canRetry` "never" and sent once.
 */
import { isOn } from '../../core/values';
import { SUPPORT_CONTACT } from '../../deployment';
import { myNS, quillavenState } from '../../namespace';
import { preloader } from '../../page-kit';
import { dialogs } from '../../platform/dialogs';
import { currentSession, isSignedIn, NO_CREDENTIALS, type Session } from '../../records/session';
import { callBack } from '../base/callbacks';
import { log_error } from '../base/log-error';
import { commandTime } from './command-time';
import { errors, NO_CONNECTION, SERVER_PROBLEM, TIMED_OUT } from './errors';
import { postForm, TransportFailure } from './form-request';
import { lacksSignal } from './server-address';
import { takeSilentRetry } from './silent-retries';

export type ServerCommand = { type: string; post: string; [field: string]: unknown };

export type ServerReply = Record<string, unknown>;

/** `msg` is the server's own text or record, or a text about the line. */
export interface Failure {
  msg?: unknown;
  type?: string;
  /** Of an error page, or of whatever else has come in place of the server's answer; 0 when nothing has. */
  status?: number;
}

/** Whether the worker may be asked to try again in the end; "never" also rules out silent retries. */
export type CanRetry = boolean | 'never';

export interface RequestInFlight {
  /** Neither callback is called any more. */
  abort(): void;
}

/** A command on its way: what a retry needs to send it again. */
interface Call {
  server: string;
  cmd: ServerCommand;
  showPreloader: boolean;
  title: string;
  canRetry: CanRetry;
  session: Session;
  /** The caller's, who may abort it. */
  signal?: AbortSignal;
}

const TIMEOUT = 60_000;
const REQUEST_TIMEOUT = 408;
export const OUTCOME_UNKNOWN =
  'The server did not confirm this, so it is not known whether it went through. Please check before you try again.';

/** Whether the server may have carried out a command all the same. */
export const isUnconfirmed = (failure: unknown): boolean =>
  (failure as Failure | undefined)?.msg === OUTCOME_UNKNOWN;

/** Completes a command with the stored credentials and the session, while somebody is signed in. */
export function header<Command extends Record<string, unknown>>(cmd: Command): Command {
  const { username, password, company } = isSignedIn() ? myNS.settings : NO_CREDENTIALS;
  return Object.assign(cmd, {
    mobile_version: myNS.config.version,
    username,
    password,
    company,
    [myNS.config.SESSION_KEY]: myNS.session.sessionID,
  });
}

/** Fills what a command lacks or holds empty with the details of the current sign-in. */
export function signCmd<Command extends Record<string, unknown>>(cmd: Command): Command {
  const { company, username, password, token } = isSignedIn() ? myNS.loginDetails : NO_CREDENTIALS;
  for (const [name, detail] of Object.entries({ company, username, password, token })) {
    if (!cmd[name] && detail !== undefined) Object.assign(cmd, { [name]: detail });
  }
  return Object.assign(cmd, { _mobile: true, _ajax: true });
}

/** With this a command fails off line. The mode may change before a retry too. */
const wentOffLine: Failure = { msg: NO_CONNECTION, type: errors.NO_NETWORK };

/** Sends a command. Off line nothing is sent, nobody is called, and the answer is false. */
export function post(
  cmd: ServerCommand,
  onSuccess?: (reply: ServerReply) => void,
  /** Without a failure when a command without preloader ran out of retries. */
  err?: (failure?: Failure) => void,
  showPreloader = true,
  title = '',
  canRetry: CanRetry = true,
): RequestInFlight | false {
  if (isOn(quillavenState.offlineMode)) return false;
  const ending = new AbortController();
  const { signal } = ending;
  void callBack(
    begin({ cmd, showPreloader, title, canRetry, signal }),
    (reply) => handle(() => onSuccess?.(reply)),
    (failure?: Failure) => {
      // Off line nobody is called.
      if (signal.aborted || failure === wentOffLine) return;
      // Empty answers are a broken line to them.
      const told = failure?.status && failure.msg === undefined ? undefined : failure;
      handle(() => (err ? err(told) : tellIfLineBroke(told)));
    },
  );
  return { abort: () => ending.abort() };
}

/** Runs a callback. An error that it throws is reported, and people get its code. */
function handle(answer: () => void): void {
  try {
    answer();
  } catch (error) {
    preloader.hide();
    reportWithCode(error);
  }
}

/** For commands to whose failure nobody listens. */
function tellIfLineBroke(failure?: Failure): void {
  const isOfLine = failure?.type === errors.TRANSPORT || failure?.type === errors.NO_NETWORK;
  if (isOfLine) void dialogs.alert(isUnconfirmed(failure) ? OUTCOME_UNKNOWN : NO_CONNECTION);
}

/** Off line the promise rejects, for a lack of connection. */
export async function postPromise(
  cmd: ServerCommand,
  showPreloader = true,
  title = '',
  canRetry: CanRetry = true,
): Promise<ServerReply> {
  return begin({ cmd, showPreloader, title, canRetry });
}

/** A retry goes where the first attempt went and as it was signed, whoever has signed in since. */
function begin(call: Omit<Call, 'server' | 'session'>): Promise<ServerReply> {
  signCmd(call.cmd);
  return send({ ...call, server: myNS.config.server, session: currentSession() });
}

/**
 * Gives the reply, or rejects with the failure: when a silent command ran out of retries, with nothing but the status
 * of its empty answers, if there were any.
 */
async function send(call: Call): Promise<ServerReply> {
  if (isOn(quillavenState.offlineMode)) throw wentOffLine;
  // Tried all the same, it would end in doubt, though nothing has left the phone.
  if (call.canRetry === 'never' && lacksSignal()) throw { ...wentOffLine };
  const stopped = new AbortController();
  const wayOut = { take: () => stopped.abort() };
  const endPreloader = call.showPreloader && preloader.showWithWayOut(call.title, wayOut);
  try {
    const address = `${call.server}?d=${commandTime()}`;
    const signal = call.signal ? AbortSignal.any([call.signal, stopped.signal]) : stopped.signal;
    const reply = await postForm(address, call.cmd, TIMEOUT, signal);
    return receive(call, reply as ServerReply | null);
  } catch (failure) {
    if (call.signal?.aborted || !(failure instanceof TransportFailure)) throw failure;
    if (endPreloader) endPreloader();
    preloader.hide();
    if (stopped.signal.aborted) throw stoppedWaiting(call);
    await askForRetry(call, failure);
  } finally {
    if (endPreloader) endPreloader();
  }
  return send(call);
}

/**
 * Every answer refreshes the ids of the session in which its command was sent. Without a worker there
 * are none: only a sign-in brings them, no late answer and none to what anybody may send.
 */
function takeSessionIds(reply: ServerReply, { signal }: Session): void {
  if (signal.aborted || !isSignedIn()) return;
  const ids = {
    sessionID: reply[myNS.config.SESSION_KEY],
    userID: reply.userID,
    companyID: reply.companyID,
  };
  for (const [name, id] of Object.entries(ids)) {
    if (id !== undefined) Object.assign(myNS.session, { [name]: id });
  }
}

function receive(call: Call, reply: ServerReply | null): ServerReply {
  if (reply === null) throw refusalOfNothing(call);
  takeSessionIds(reply, call.session);
  if (!reply.error) return reply;
  preloader.hide();
  throw { msg: reply.error, type: errors.POST } satisfies Failure;
}

/** Nobody can tell what an empty answer means, so it is reported, and whoever waits is let go. */
function refusalOfNothing({ cmd, canRetry }: Call): Failure {
  preloader.hide();
  // The answer to a report is not reported: that would never end.
  if (cmd.post !== 'submitError') reportWithCode(new TypeError('The server answered null.'));
  return { msg: canRetry === 'never' ? OUTCOME_UNKNOWN : SERVER_PROBLEM, type: errors.POST };
}

/** The worker gets a code under which support finds the report. */
export function reportWithCode(thrown: unknown): void {
  const ERRORCODE = Math.random().toString(36).slice(2, 7).padEnd(5, '0');
  const error = typeof thrown === 'object' && thrown !== null ? thrown : { message: thrown };
  log_error(Object.assign(error, { ERRORCODE }));
  void dialogs.alert(
    `An error has occured, if this error happens regularly please contact ${SUPPORT_CONTACT} with the following code "${ERRORCODE}"`,
    'Error',
  );
}

const reported = new Set<string>();

/** Such a fault may stay for hours: the log hears of the first answer of its kind. What it says may be secret. */
function reportStray({ type, post: operation }: ServerCommand, status: number): void {
  const command = `${type} ${operation}`;
  const kind = `${command} ${status}`;
  // The answer to a report is not reported: that would never end.
  if (status === 0 || operation === 'submitError' || reported.has(kind)) return;
  reported.add(kind);
  log_error({ command, status });
}

/** Settles when the command is to be sent again, and rejects with its failure when it isn't. */
async function askForRetry(call: Call, failure: TransportFailure): Promise<void> {
  const { canRetry, showPreloader } = call;
  const { status } = failure;
  reportStray(call.cmd, status);
  const hasBody = failure.reason !== 'timeout' && failure.body !== '';
  if (hasBody && (canRetry !== 'never' || isRefusal(failure))) {
    throw { msg: failure.body ?? '', status } satisfies Failure;
  }
  if (canRetry === 'never')
    throw { msg: OUTCOME_UNKNOWN, type: errors.TRANSPORT, status } satisfies Failure;
  if (takeSilentRetry()) return;
  if (!showPreloader) throw status ? ({ status } satisfies Failure) : undefined;
  const isWanted =
    canRetry && (await dialogs.confirm('Network problem. Re-try?', '', 'Yes,No')) === 1;
  if (!isWanted) throw lineFailure(failure);
}

const stoppedWaiting = ({ canRetry }: Call): Failure => ({
  msg: canRetry === 'never' ? OUTCOME_UNKNOWN : TIMED_OUT,
  type: errors.TRANSPORT,
});

/** Other error pages may hide a command that was carried out: a proxy's, or one that came too late. */
const isRefusal = ({ status }: TransportFailure): boolean =>
  status >= 400 && status < 500 && status !== REQUEST_TIMEOUT;

function lineFailure({ reason }: TransportFailure): Failure {
  if (reason === 'timeout') return { msg: TIMED_OUT, type: errors.TRANSPORT };
  if (reason) return { msg: reason, type: errors.TRANSPORT };
  return { msg: NO_CONNECTION, type: errors.NO_NETWORK };
}
