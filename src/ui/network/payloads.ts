import type { Fields } from '../host-page';

/** A command for the server's general gateway, which chooses its handler by `type` and `post`. */
export const createGlobalPayload = (type: string, post: string, data: Fields = {}): Fields => ({
  type,
  post,
  ...data,
});

/** A command for a handler with a path of its own. Without a `type` the path alone chooses it. */
export const createPayload = (
  type: string | undefined,
  post: string,
  data: Fields = {},
): Fields => ({ ...(type && { type }), post, ...data });
