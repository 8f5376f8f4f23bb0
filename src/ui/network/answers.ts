import type { Fields } from '../host-page';
import { get, post } from './http-client';

/** The log-in of a Wi-Fi, or a busy proxy, answers with a page, and as if all were well. */
export const NO_REPLY = 'The company server sent no reply. Check your connection and try again.';

/** Sends a command and gives the server's reply, be it a refusal or empty. A text isn't one. */
export async function sendCommand<Reply>(path: string, fields: Fields): Promise<Reply> {
  const reply = await post<Reply>(path, fields);
  if (reply && typeof reply === 'string') throw new Error(NO_REPLY);
  return reply;
}

/** The reply that a response holds. */
export const replyIn = <Reply>(response: Response): Promise<Reply> =>
  response.json().catch((cause) => Promise.reject(new Error(NO_REPLY, { cause })));

/** The server's answer, unless it has refused: then this fails in the server's words. */
export function accepted<Reply>(reply: Reply): Reply {
  const error = (reply as { error?: unknown } | null)?.error;
  if (error) throw new Error(String(error));
  return reply;
}

/** False when the server is out of reach. A refusal is an answer. */
export const ask = <Reply>(path: string, fields: Fields): Promise<Reply | false> =>
  sendCommand<Reply>(path, fields).catch(() => false);

/** A single record; nothing when the server is out of reach or hasn't got it. */
export async function readRecord<Item>(path: string): Promise<Item | undefined> {
  const reply = await get<{ payload?: Item }>(path).catch(() => undefined);
  return accepted(reply)?.payload;
}
