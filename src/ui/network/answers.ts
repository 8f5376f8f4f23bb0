import type { Fields } from '../host-page';
import { get, post } from './http-client';

/** The server's answer, unless it has refused: then this fails in the server's words. */
export function accepted<Reply>(reply: Reply): Reply {
  const error = (reply as { error?: unknown } | null)?.error;
  if (error) throw new Error(String(error));
  return reply;
}

/** False when the server is out of reach. A refusal is an answer. */
export const ask = <Reply>(path: string, command: Fields): Promise<Reply | false> =>
  post<Reply>(path, command).catch(() => false);

/** A single record; nothing when the server is out of reach or hasn't got it. */
export async function readRecord<Item>(path: string): Promise<Item | undefined> {
  const reply = await get<{ payload?: Item }>(path).catch(() => undefined);
  return accepted(reply)?.payload;
}
