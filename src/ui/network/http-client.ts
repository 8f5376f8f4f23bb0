import type { Fields } from '../host-page';
import { refuseOffLine, serverAddress, withLegacyHeader } from './company-server';
import { formBody } from './form-body';

interface RequestConfig {
  headers?: Record<string, string>;
}

/** The whole answer, for those who need more of it than its body. */
export interface Reply<Body> {
  status: number;
  headers: Record<string, string>;
  data: Body;
}

/** Milliseconds to wait after the first, second and third failed attempt; the fourth is the last. */
const PAUSES = [1000, 2000, 3000];

const HEADERS = {
  Accept: 'application/json, text/plain, */*',
  'X-Requested-With': 'XMLHttpRequest',
};

/**
 * Posts a command, form-encoded, and gives the reply's body, or with `full` the whole response.
 * A reply that carries an `error` is an answer like any other.
 */
export async function post<Answer = unknown>(
  path: string,
  data: Fields = {},
  config: RequestConfig = {},
  full = false,
): Promise<Answer> {
  const fields = {
    // The same for every attempt, so that the server can tell a repetition.
    __nonce: crypto.randomUUID(),
    ...withLegacyHeader(data, config),
  };
  const headers = { 'Content-Type': 'application/x-www-form-urlencoded', ...config.headers };
  // A redirection would carry the worker's credentials to another host.
  const request: RequestInit = {
    method: 'POST',
    body: String(formBody(fields)),
    redirect: 'error',
  };
  const reply = await send(path, request, headers);
  return (full ? reply : reply.data) as Answer;
}

/** Reads from the company server, without the worker's credentials. */
export async function get<Answer = unknown>(
  path: string,
  params: Fields = {},
  config: RequestConfig = {},
  full = false,
): Promise<Answer> {
  const query = String(formBody(params));
  const address = query ? `${path}${path.includes('?') ? '&' : '?'}${query}` : path;
  const reply = await send(address, { method: 'GET' }, config.headers);
  return (full ? reply : reply.data) as Answer;
}

/** A sign-in may change the server address and the token between two attempts. */
async function send(
  path: string,
  request: RequestInit,
  headers: RequestConfig['headers'],
): Promise<Reply<unknown>> {
  for (let attempt = 0; ; attempt++) {
    refuseOffLine();
    try {
      const response = await fetch(serverAddress(path), {
        ...request,
        headers: { ...HEADERS, ...headers, ...bearer() },
      });
      const { ok, status } = response;
      const text = await response.text();
      if (!ok) throw new Error(`Request failed with status code ${status}`);
      return { status, headers: Object.fromEntries(response.headers), data: parsed(text) };
    } catch (error) {
      const pause = PAUSES[attempt];
      if (!pause) throw error;
      await new Promise((resolve) => setTimeout(resolve, pause));
    }
  }
}

function bearer(): Record<string, string> {
  const token = sessionStorage.getItem('authJwt');
  return token ? { Authorization: `Bearer ${token}` } : {};
}

/** A reply that isn't JSON is a text. */
function parsed(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch {
    return text;
  }
}
