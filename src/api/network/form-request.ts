import { myNS } from '../../namespace';
import { showActivity } from '../../page-kit';
import { encodeForm } from './form-encoding';

const NO_CONTENT = 204;

/** A request that brought no usable answer. */
export class TransportFailure extends Error {
  override name = 'TransportFailure';
  constructor(
    /** "timeout", the HTTP status, 0 when no answer arrived at all, or what was wrong with the answer. */
    readonly reason: string | number,
    readonly status = 0,
    /** The answer's text: empty when nothing came, null when the answer can't have any. */
    readonly body: string | null = '',
  ) {
    super(`Request failed: ${reason}`);
  }
}

/**
 * Posts a form-encoded record and gives the parsed answer; anything else is a `TransportFailure`.
 * Redirects are refused: they would carry the worker's credentials to another host.
 */
export async function postForm(
  address: string,
  fields: object,
  timeout: number,
  aborted?: AbortSignal,
): Promise<unknown> {
  const request: RequestInit = {
    method: 'POST',
    headers: { 'Content-Type': 'application/x-www-form-urlencoded; charset=UTF-8' },
    body: encodeForm(fields),
    redirect: 'error',
  };
  const { status, body } = await requestText(address, request, timeout, aborted);
  try {
    return JSON.parse(body ?? '');
  } catch {
    throw new TransportFailure("The server's answer could not be read.", status, body);
  }
}

/** Gives the text of an answer that tells of success. */
export async function requestText(
  address: string,
  request: RequestInit,
  timeout: number,
  aborted: AbortSignal = new AbortController().signal,
): Promise<{ status: number; body: string | null }> {
  const endActivity = myNS.session.hideIndicator ? undefined : showActivity();
  const late = new AbortController();
  const timer = setTimeout(() => late.abort(), timeout);
  try {
    const signal = AbortSignal.any([late.signal, aborted]);
    const response = await fetch(address, { ...request, signal });
    const { ok, status } = response;
    const body = status === NO_CONTENT ? null : await response.text();
    if (!ok) throw new TransportFailure(status, status, body);
    return { status, body };
  } catch (error) {
    if (error instanceof TransportFailure) throw error;
    throw new TransportFailure(late.signal.aborted ? 'timeout' : 0);
  } finally {
    clearTimeout(timer);
    endActivity?.();
  }
}
