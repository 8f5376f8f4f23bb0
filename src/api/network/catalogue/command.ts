import { type Id, isOn, isSetId } from '../../../core/values';
import { quillavenState } from '../../../namespace';
import {
  type CanRetry,
  type Failure,
  header,
  post,
  postPromise,
  type RequestInFlight,
} from '../gateway';

/** A record of which nobody here names the members. */
export type Row = Record<string, unknown>;

declare const reply: unique symbol;

/** A command's own fields in their order on the wire, and the reply that it asks for. */
export type Asks<Reply = Row> = Row & { readonly [reply]?: Reply };

export type OnReply<Reply = Row> = (reply: Reply) => void;

/** Comes without a failure when a command without preloader ran out of retries. */
export type OnFailure = (failure?: Failure) => void;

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
  once?: boolean | ((command: Row) => boolean);
  /** Tells the worker of a failure, before the caller hears of it. */
  notice?: OnFailure;
}

type CallbackCommand<Own extends unknown[], Reply> = (
  ...args: [...own: Own, success?: OnReply<Reply>, error?: OnFailure, showPreloader?: boolean]
) => RequestInFlight | false;

type PromiseCommand<Own extends unknown[], Reply> = (
  ...args: [...own: Own, showPreloader?: boolean]
) => Promise<Reply>;

/**
 * Makes a command's fields of the caller's own arguments. Callbacks and the preloader flag follow
 * those, so it takes no defaults: its arguments are counted.
 */
type Fields<Own extends unknown[], Reply> = (...own: Own) => Asks<Reply>;

interface CommandForms {
  callback<Own extends unknown[], Reply = Row>(
    post: string,
    fields: Fields<Own, Reply>,
  ): CallbackCommand<Own, Reply>;
  /** Off line the promise stays pending. */
  promise<Own extends unknown[], Reply = Row>(
    post: string,
    fields: Fields<Own, Reply>,
  ): PromiseCommand<Own, Reply>;
}

interface Name {
  type: string;
  post: string;
}

interface Family extends CommandForms {
  /** Without the blocking preloader. */
  quietly: CommandForms;
  /** For what may not happen twice. */
  once: CommandForms;
  sent(options: SendOptions): CommandForms;
}

/** The commands of one `type`, in the forms in which the catalogue offers them. */
export function family(type: string): Family {
  const sent = (options: SendOptions): CommandForms => ({
    callback: (operation, fields) => callbackCommand({ type, post: operation }, fields, options),
    promise: (operation, fields) => promiseCommand({ type, post: operation }, fields, options),
  });
  return {
    ...sent({}),
    quietly: sent({ preloader: false }),
    once: sent({ once: true }),
    sent,
  };
}

function callbackCommand<Own extends unknown[], Reply>(
  name: Name,
  fields: Fields<Own, Reply>,
  { notice, preloader, title, once, ...options }: SendOptions,
): CallbackCommand<Own, Reply> {
  return (...args) => {
    const own = args.slice(0, fields.length) as Own;
    const added = args.slice(fields.length) as [OnReply?, OnFailure?, boolean?];
    const [success, error, showPreloader = preloader] = added;
    const command = complete({ ...name, ...fields(...own) }, options);
    const fail = heardBy(notice, error);
    return post(command, success, fail, showPreloader, title, canRetry(command, once));
  };
}

/** Without anyone to hear of a broken line, the gateway itself tells the worker. */
function heardBy(notice?: OnFailure, error?: OnFailure): OnFailure | undefined {
  if (!notice) return error;
  return (failure) => {
    notice(failure);
    error?.(failure);
  };
}

function promiseCommand<Own extends unknown[], Reply>(
  name: Name,
  fields: Fields<Own, Reply>,
  { preloader, title, once, ...options }: SendOptions,
): PromiseCommand<Own, Reply> {
  return (...args) => {
    const own = args.slice(0, fields.length) as Own;
    const [showPreloader = preloader] = args.slice(fields.length) as [boolean?];
    const command = complete({ ...name, ...fields(...own) }, options);
    const retry = canRetry(command, once);
    return postPromise(command, showPreloader, title, retry) as Promise<Reply>;
  };
}

const complete = <Command extends Row>(command: Command, options: SendOptions): Command =>
  options.header === false ? command : header(command);

const canRetry = (command: Row, once: SendOptions['once']): CanRetry =>
  (typeof once === 'function' ? once(command) : once) ? 'never' : true;

/** For commands that add a record when its id is 0. An existing one may be changed again. */
export const whenNew =
  (idField: string) =>
  (command: Row): boolean =>
    !isSetId(command[idField]);

/** Off line the caller goes on with an empty record. */
export const emptyOffLine =
  <Own extends unknown[], Reply>(
    ask: (...own: Own) => Promise<Reply>,
  ): ((...own: Own) => Promise<Partial<Reply>>) =>
  async (...own) =>
    isOn(quillavenState.offlineMode) ? {} : ask(...own);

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
