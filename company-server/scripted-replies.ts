import { json, lostConnection, lostOnItsWay, text } from './http.ts';

/** What a test wants in place of the sample company's own answer. */
export interface ScriptedReply {
  /** Replaces the reply: a record goes out as JSON, a text as it is. */
  body?: unknown;
  /** Refuses the command in these words (or with this record). */
  error?: unknown;
  status?: number;
  /** A page where JSON is expected, as proxies and overloaded servers send it. */
  html?: string;
  /** Comes only when the test releases it; alone, the company's own answer does. */
  held?: boolean;
  /** Carries the command out at once; its answer comes only when the test releases it. */
  late?: boolean;
  /** Never answers. */
  silence?: boolean;
  /** Breaks the connection, and carries nothing out. */
  lost?: boolean;
  /** Carries the command out, and breaks the connection before a byte of the answer. */
  unheard?: boolean;
  /** Sends the whole request on to another address. */
  movedTo?: string;
  /** Breaks it in the middle of the text in `body`; without one, in that of the company's own answer. */
  cut?: boolean;
}

interface QueuedReply extends ScriptedReply {
  released?: Promise<void>;
}

interface HeldReply {
  type: string;
  post: string;
  letGo(): void;
}

/** Replies wait in a queue for each command; each is used once. */
export class ScriptedReplies {
  private readonly queues = new Map<string, QueuedReply[]>();
  private held: HeldReply[] = [];

  add(type: string, post: string, reply: ScriptedReply): void {
    const key = `${type} ${post}`;
    const released =
      reply.held || reply.late
        ? new Promise<void>((letGo) => this.held.push({ type, post, letGo }))
        : undefined;
    this.queues.set(key, [...(this.queues.get(key) ?? []), { ...reply, released }]);
  }

  /** Lets held replies go, also those for which nobody has asked yet: all, one family's or one command's. */
  release(type?: string, post?: string): void {
    const isMeant = (reply: HeldReply): boolean =>
      reply.type === (type ?? reply.type) && reply.post === (post ?? reply.post);
    for (const reply of this.held.filter(isMeant)) reply.letGo();
    this.held = this.held.filter((reply) => !isMeant(reply));
  }

  /** The scripted answer to one request, or the company's own. */
  async answer(
    type: string,
    post: string,
    own: () => Response | Promise<Response>,
    inEnvelope: (reply: object) => object = (reply) => reply,
  ): Promise<Response> {
    const reply = this.queues.get(`${type} ${post}`)?.shift();
    if (!reply) return own();
    if (reply.late) {
      const answer = await own();
      await reply.released;
      return answer;
    }
    await reply.released;
    if (reply.silence) return new Promise(() => {});
    if (reply.lost) return lostConnection();
    if (reply.unheard) return lostOnItsWay(await own());
    if (reply.movedTo) return Response.redirect(reply.movedTo, 307);
    if (reply.cut) return halfOf(String(reply.body ?? (await (await own()).text())));
    if (reply.html !== undefined) return page(reply.html, reply.status);
    if (reply.error !== undefined) return json(inEnvelope({ error: reply.error }), reply.status);
    if (typeof reply.body === 'string') return text(reply.body, reply.status);
    if (isRecord(reply.body)) return json(inEnvelope(reply.body), reply.status);
    if (reply.body !== undefined) return json(reply.body, reply.status);
    return reply.status ? text('', reply.status) : own();
  }
}

const isRecord = (value: unknown): value is object =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

const halfOf = (body: string): Response =>
  new Response(body.slice(0, body.length / 2), { headers: { 'Content-Length': `${body.length}` } });

const page = (html: string, status = 200): Response =>
  new Response(html, { status, headers: { 'Content-Type': 'text/html; charset=utf-8' } });
