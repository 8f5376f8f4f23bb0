import { type Id, isOn, isSetId } from '../../../core/values';
import { quillavenState } from '../../../namespace';
import type { Session } from '../../../records/session';
import {
  type CanRetry,
  type Failure,
  header,
  post,
  postPromise,
  type RequestInFlight,
  type ServerCommand,
} from '../gateway';

/** A record of which nobody here names the members. */
export type Row = Record<string, unknown>;

declare const reply: unique symbol;

/** A command's own fields in their order on the wire, and the reply that it asks for. */
export type Asks<Reply = Row> = Row & { readonly [reply]?: Reply };

export type OnReply<Reply = Row> = (reply: Reply) => void;

/** Comes without a failure when a command without preloader ran out of retries. */
export type OnFailure = (failure?: Failure) => void;

/**
 * A command as callers have it: with callbacks behind its own arguments, or as a promise.
 *
 *     closeJob(7, done, failed)     await closeJob.promise(7)
 */
export interface Command<Own extends unknown[], Reply = Row>
  extends Awaitable<[...own: Own, showPreloader?: boolean], Reply> {
  (
    ...args: [...own: Own, success?: OnReply<Reply>, error?: OnFailure, showPreloader?: boolean]
  ): RequestInFlight | false;
}

interface Awaitable<Args extends unknown[], Reply> {
  /** Whoever awaits it hears of every failure, also off line, and tells the worker: `errorAlert` does. */
  promise(...args: Args): Promise<Reply>;
  /** The same for work that began in that session: once it has ended, nothing is sent in another's name. */
  for(session: Session, ...args: Args): Promise<Reply>;
}

/** A command that is a promise by itself, and under `promise` too: so all are awaited alike. */
interface PromiseCommand<Args extends unknown[], Reply = Row> extends Awaitable<Args, Reply> {
  (...args: Args): Promise<Reply>;
}

/** A command by its two forms. */
export const commandOf = <WithCallbacks extends object, Args extends unknown[], Reply>(
  withCallbacks: WithCallbacks,
  promise: (...args: Args) => Promise<Reply>,
): WithCallbacks & Awaitable<Args, Reply> =>
  Object.assign(withCallbacks, {
    promise,
    async for({ signal }: Session, ...args: Args): Promise<Reply> {
      signal.throwIfAborted();
      return promise(...args);
    },
  });

export const promiseCommand = <Args extends unknown[], Reply>(
  ask: (...args: Args) => Promise<Reply>,
): PromiseCommand<Args, Reply> => commandOf((...args: Args) => ask(...args), ask);

/**
 * A command whose promise fails when the server has sent nothing in place of a record: that would open as an
 * empty one, which the next save puts in the place of the real one.
 */
export function ofExisting<Own extends unknown[], Reply>(
  kind: string,
  command: Command<Own, Reply>,
  isThere: (reply: Reply, ...own: Own) => boolean,
): Command<Own, Reply> {
  const { promise } = command;
  return commandOf(command, async (...asked: Parameters<typeof promise>) => {
    const reply = await promise(...asked);
    if (isThere(reply, ...(asked as unknown as Own))) return reply;
    throw new Error(`This ${kind} couldn’t be loaded. It may have been deleted.`);
  });
}

/** How a command travels. */
interface SendOptions {
  /** The blocking preloader, unless the caller's last argument says otherwise. */
  preloader?: boolean;
  /** The preloader's. */
  title?: string;
  /** False for the commands that carry only the sign-in details. */
  header?: boolean;
  /**
   * Sent a second time it would do its work again: take money, add a record, write to a client. So a
   * broken line ends it, and the worker hears that the outcome is unknown.
   */
  once: boolean | ((command: Row) => boolean);
  /**
   * Nobody is asked whether to send it again: people can go on without the answer, or the caller tells
   * them what its lack means.
   */
  asksNobody?: boolean;
  /** Tells the worker of a failure, before the callbacks of a caller hear of it. */
  notice?: OnFailure;
}

interface CommandMaker {
  /**
   * Makes a command by its `post`. `fields` makes what it carries of the caller's own arguments.
   * Callbacks and the preloader flag follow those, so it takes no defaults: its arguments are counted.
   * `meanwhile` is what the device does as soon as the command is on its way; off line, nothing.
   */
  command<Own extends unknown[], Reply = Row>(
    post: string,
    fields: (...own: Own) => Asks<Reply>,
    meanwhile?: (...own: Own) => void,
  ): Command<Own, Reply>;
  /** Makes one that is called for its promise alone. */
  promise<Own extends unknown[], Reply = Row>(
    post: string,
    fields: (...own: Own) => Asks<Reply>,
  ): PromiseCommand<[...own: Own, showPreloader?: boolean], Reply>;
}

interface Family {
  /** For what may be sent again when the line breaks: it reads, or does what is done already. */
  repeatable: CommandMaker & {
    /** Without the blocking preloader. */
    quietly: CommandMaker;
  };
  /** For what may not happen twice. */
  once: CommandMaker;
  sent(options: SendOptions): CommandMaker;
}

/** The commands of one `type`. */
export function family(type: string): Family {
  const sent = (options: SendOptions): CommandMaker => ({
    command: (operation, fields, meanwhile) =>
      makeCommand({ type, post: operation }, fields, options, meanwhile),
    promise: (operation, fields) =>
      promiseCommand(makeCommand({ type, post: operation }, fields, options).promise),
  });
  return {
    repeatable: { ...sent({ once: false }), quietly: sent({ once: false, preloader: false }) },
    once: sent({ once: true }),
    sent,
  };
}

function makeCommand<Own extends unknown[], Reply>(
  name: { type: string; post: string },
  fields: (...own: Own) => Asks<Reply>,
  { notice, preloader, title, once, asksNobody, ...options }: SendOptions,
  meanwhile?: (...own: Own) => void,
): Command<Own, Reply> {
  const canRetry = (command: Row): CanRetry =>
    (typeof once === 'function' ? once(command) : once) ? 'never' : !asksNobody;
  const ownOf = (args: unknown[]): Own => args.slice(0, fields.length) as Own;
  const recordOf = (own: Own): ServerCommand => complete({ ...name, ...fields(...own) }, options);
  const withCallbacks: (...args: unknown[]) => RequestInFlight | false = (...args) => {
    const own = ownOf(args);
    const command = recordOf(own);
    const added = args.slice(fields.length) as [OnReply?, OnFailure?, boolean?];
    const [success, error, showPreloader = preloader] = added;
    const fail = heardBy(notice, error);
    const sending = post(command, success, fail, showPreloader, title, canRetry(command));
    if (sending) meanwhile?.(...own);
    return sending;
  };
  const ask = async (...args: unknown[]): Promise<Reply> => {
    const own = ownOf(args);
    const command = recordOf(own);
    const [showPreloader = preloader] = args.slice(fields.length) as [boolean?];
    const answer = postPromise(command, showPreloader, title, canRetry(command));
    if (!isOn(quillavenState.offlineMode)) meanwhile?.(...own);
    return (await answer) as Reply;
  };
  return commandOf(withCallbacks, ask);
}

/** Without anyone to hear of a broken line, the gateway itself tells the worker. */
function heardBy(notice?: OnFailure, error?: OnFailure): OnFailure | undefined {
  if (!notice) return error;
  return (failure) => {
    notice(failure);
    error?.(failure);
  };
}

const complete = <Command extends Row>(
  command: Command,
  options: Pick<SendOptions, 'header'>,
): Command => (options.header === false ? command : header(command));

/** For commands that add a record when its id is 0. An existing one may be changed again. */
export const whenNew =
  (idField: string) =>
  (command: Row): boolean =>
    !isSetId(command[idField]);

/** Off line the caller goes on with an empty record. */
export const emptyOffLine = <Own extends unknown[], Reply>(
  command: Pick<PromiseCommand<Own, Reply>, 'promise'>,
): PromiseCommand<Own, Partial<Reply>> =>
  promiseCommand(async (...own) =>
    isOn(quillavenState.offlineMode) ? {} : command.promise(...own),
  );

/** Lists count their pages from 0; whatever isn't a page is the first. */
export const pageNumber = (page?: number | false): number => Math.max(Number(page) || 0, 0);

/** A document on its way to a client, with a copy to the worker on request. Both texts are markup. */
export const documentEmail = (
  id: Id,
  to: string,
  subject: string,
  content: string,
  bcc: boolean,
): Row => ({ id, to, subject, content, bcc });
