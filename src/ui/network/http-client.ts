import axios, { type AxiosRequestConfig, type AxiosResponse } from 'axios';
import type { Fields } from '../host-page';
import { refuseOffLine, serverAddress, withLegacyHeader } from './company-server';

interface RequestConfig extends AxiosRequestConfig {
  headers?: Record<string, string>;
}

/** Milliseconds to wait after the first, second and third failed attempt; the fourth is the last. */
const PAUSES = [1000, 2000, 3000];

const HEADERS = {
  'X-Requested-With': 'XMLHttpRequest',
  'Content-Type': 'application/x-www-form-urlencoded',
};

/**
 * Posts a command, form-encoded, and gives the reply's body, or with `full` the whole response.
 * A reply that carries an `error` is an answer like any other.
 */
export async function post<Reply = unknown>(
  path: string,
  data: Fields = {},
  config: RequestConfig = {},
  full = false,
): Promise<Reply> {
  const fields = {
    // The same for every attempt, so that the server can tell a repetition.
    __nonce: crypto.randomUUID(),
    ...withLegacyHeader(data, config),
  };
  const response = await send(path, { ...config, method: 'post', data: fields });
  return (full ? response : response.data) as Reply;
}

/** Reads from the company server, without the worker's credentials. */
export async function get<Reply = unknown>(
  path: string,
  params: Fields = {},
  config: RequestConfig = {},
  full = false,
): Promise<Reply> {
  const response = await send(path, { ...config, method: 'get', params });
  return (full ? response : response.data) as Reply;
}

/** A sign-in may change the server address and the token between two attempts. */
async function send(path: string, config: RequestConfig): Promise<AxiosResponse> {
  for (let attempt = 0; ; attempt++) {
    refuseOffLine();
    try {
      const headers = { ...HEADERS, ...config.headers, ...bearer() };
      return await axios.request({ ...config, url: serverAddress(path), headers });
    } catch (error) {
      const pause = PAUSES[attempt];
      if (!pause) throw withoutRequest(error);
      await new Promise((resolve) => setTimeout(resolve, pause));
    }
  }
}

function bearer(): Record<string, string> {
  const token = sessionStorage.getItem('authJwt');
  return token ? { Authorization: `Bearer ${token}` } : {};
}

/** The library's own error holds everything that was sent, and failures end up in logs. */
const withoutRequest = (error: unknown): Error =>
  new Error(error instanceof Error ? error.message : String(error));
