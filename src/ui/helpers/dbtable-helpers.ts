import type { Fields } from '../host-page';
import { replyIn } from '../network/answers';
import { refuseOffLine, serverAddress, withLegacyHeader } from '../network/company-server';

/** One page of a list script. */
export interface TableRequest {
  post: string;
  type?: string;
  url?: string;
  start?: number | string;
  length?: number | string;
  global?: boolean;
  /** Flat: nested fields carry bracketed names, see `convertJSON`. */
  data?: Fields;
}

export interface TableReply {
  /** The rows, or a record of them. */
  data?: unknown;
  recordsFiltered?: number | string;
  meta?: unknown;
  error?: unknown;
  [member: string]: unknown;
}

export interface TableCallbacks {
  onSuccess?(reply: TableReply): void;
  /** Given the reply that carries an `error`, or what went wrong on the way. */
  onError?(failure: unknown): void;
  onFinally?(): void;
}

/** One change to many rows. The callbacks find the two messages on `this`; nothing else shows them. */
export interface TableAction extends TableCallbacks {
  post: string;
  action: string;
  ids?: readonly (number | string)[];
  extraPayloadData?: Fields;
  successMessage?: string;
  errorMessage?: string;
  onBefore?(): void;
  /** Further options of the request. */
  rest?: Partial<TableRequest>;
}

/** The server's list scripts and the actions on their rows. Each request is sent once. */
export const DbTableHelpers = {
  async fetchAsync(request: TableRequest): Promise<Response> {
    const { post, type = 'dbtable', url = '', start = 0, length = 50 } = request;
    const { global = true, data = {} } = request;
    refuseOffLine();
    return fetch(serverAddress(url), {
      method: 'POST',
      headers: { 'Content-Type': 'application/x-www-form-urlencoded; charset=UTF-8' },
      body: plainForm({
        post,
        type,
        _ajax: true,
        'data[start]': start,
        'data[length]': length,
        ...withLegacyHeader(data),
        global: global || undefined,
      }),
      // A redirection would carry the worker's credentials to another host.
      redirect: 'error',
    });
  },

  async fetchJson(request: TableRequest): Promise<TableReply> {
    const reply = await replyIn<TableReply>(await DbTableHelpers.fetchAsync(request));
    if (reply.error) throw new Error(String(reply.error));
    return reply;
  },

  /** Tells the outcome through the callbacks; a request that got no answer gives nothing. */
  fetch: (request: TableRequest & TableCallbacks): Promise<TableReply | undefined> =>
    tellOutcome(
      () => DbTableHelpers.fetchAsync(request),
      request,
      (reply) => Boolean(reply.error),
    ),

  async actionAsync(options: TableAction): Promise<TableReply | undefined> {
    const action = {
      successMessage: 'Successfully performed action',
      errorMessage: 'Failed to perform action',
      ...options,
    };
    action.onBefore?.();
    const ids = (action.ids ?? []).map((id) => [`ids[${id}]`, id]);
    return DbTableHelpers.fetch({
      post: action.post,
      data: { action: action.action, ...Object.fromEntries(ids), ...action.extraPayloadData },
      onSuccess: (reply) => action.onSuccess?.(reply),
      onError: (failure) => action.onError?.(failure),
      onFinally: () => action.onFinally?.(),
      ...action.rest,
    });
  },

  action(options: TableAction): void {
    void DbTableHelpers.actionAsync(options);
  },

  /** Nested members under bracketed names: `{ extra: { order: [1] } }` gives `extra[order]` "[1]". */
  convertJSON(source: object, parent = ''): Fields {
    return Object.assign(
      {},
      ...Object.entries(source).map(([member, value]) => {
        const name = parent ? `${parent}[${member}]` : member;
        if (value === null || value === undefined) return {};
        if (Array.isArray(value)) return { [name]: parent ? JSON.stringify(value) : value };
        if (typeof value === 'object') return DbTableHelpers.convertJSON(value, name);
        return { [name]: value };
      }),
    );
  },

  /** Decodes character references and leaves everything else, tags included, as it is. */
  replaceHtmlEntities(text: string): string {
    const reader = document.createElement('textarea');
    return text.replace(/&#?\w+;?/g, (reference) => {
      reader.innerHTML = reference;
      return reader.value;
    });
  },

  commaSeparatedValueToArray: (text: string): string[] => text.split(','),

  /** "[4,7]" gives "4" and "7". */
  stringArrayToArray: (text: string): string[] => text.replace('[', '').replace(']', '').split(','),
};

export async function tellOutcome(
  send: () => Promise<Response>,
  callbacks: TableCallbacks,
  isRefusal: (reply: TableReply) => boolean,
): Promise<TableReply | undefined> {
  let reply: TableReply | undefined;
  let failure: unknown;
  try {
    reply = (await (await send()).json()) as TableReply;
    if (isRefusal(reply)) failure = reply;
    else callbacks.onSuccess?.(reply);
  } catch (error) {
    failure = error;
  }
  try {
    if (failure) callbacks.onError?.(failure);
    return reply;
  } finally {
    callbacks.onFinally?.();
  }
}

/** Every value as its plain text, a list with commas between. Values that aren't set stay behind. */
export function plainForm(fields: Fields): URLSearchParams {
  const set = Object.entries(fields).filter(([, value]) => value !== undefined && value !== null);
  return new URLSearchParams(set.map(([name, value]) => [name, String(value)]));
}
