/** The server's answer, unless it has refused: then this fails in the server's words. */
export function accepted<Reply>(reply: Reply): Reply {
  const error = (reply as { error?: unknown } | null)?.error;
  if (error) throw new Error(String(error));
  return reply;
}
