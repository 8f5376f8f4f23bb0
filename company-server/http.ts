import type { IncomingMessage, ServerResponse } from 'node:http';
import { gzipSync } from 'node:zlib';

export type Answer = (request: Request, url: URL) => Response | Promise<Response>;

/** What a connection that breaks looks like to the caller. */
export const lostConnection = (): Response => Response.error();

const unheard = new WeakSet<Response>();

/** The same for an answer that the server has given; a copy of it can still arrive. */
export function lostOnItsWay(answer: Response): Response {
  unheard.add(answer);
  return answer;
}

export const json = (value: unknown, status = 200): Response =>
  Response.json(value, { status, headers: { 'Cache-Control': 'no-store' } });

export const text = (body: string, status = 200): Response =>
  // Some statuses allow no body, not even an empty one.
  new Response(body || null, {
    status,
    headers: { 'Content-Type': 'text/plain; charset=utf-8' },
  });

/** Lets a function on web requests answer Node's server. */
export function listener(answer: Answer) {
  return async (incoming: IncomingMessage, outgoing: ServerResponse): Promise<void> => {
    const response = await answerOf(answer, incoming);
    if (response.type === 'error' || unheard.has(response)) {
      outgoing.socket?.destroy();
      return;
    }
    outgoing.statusCode = response.status;
    response.headers.forEach((value, name) => {
      outgoing.setHeader(name, value);
    });
    let body = Buffer.from(await response.arrayBuffer());
    const announced = Number(response.headers.get('content-length') ?? 0);
    if (!announced && isWorthPacking(body, response) && acceptsGzip(incoming)) {
      outgoing.setHeader('Content-Encoding', 'gzip');
      body = gzipSync(body, { level: FASTEST });
    }
    const { socket } = outgoing;
    // An answer that is shorter than announced has been cut off.
    outgoing.end(body, () => announced > body.length && socket?.end());
  };
}

const FASTEST = 1;

const acceptsGzip = ({ headers }: IncomingMessage): boolean =>
  String(headers['accept-encoding']).includes('gzip');

/** Pictures and PDFs are packed already, and what fits into one packet arrives as fast as it is. */
const isWorthPacking = ({ length }: Buffer, { headers }: Response): boolean =>
  length > 1400 && /^text|json/.test(headers.get('content-type') ?? '');

async function answerOf(answer: Answer, incoming: IncomingMessage): Promise<Response> {
  try {
    const request = await webRequest(incoming);
    return await answer(request, new URL(request.url));
  } catch (problem) {
    console.error('company server:', problem);
    return text(`The sample company server failed: ${problem}`, 500);
  }
}

async function webRequest(incoming: IncomingMessage & { originalUrl?: string }): Promise<Request> {
  const address = `http://${incoming.headers.host}${incoming.originalUrl ?? incoming.url}`;
  const headers = new Headers();
  for (const [name, value] of Object.entries(incoming.headers)) {
    if (!name.startsWith(':')) headers.set(name, String(value));
  }
  const method = incoming.method ?? 'GET';
  if (method === 'GET' || method === 'HEAD') return new Request(address, { method, headers });

  const pieces: Buffer[] = [];
  for await (const piece of incoming) pieces.push(piece);
  return new Request(address, { method, headers, body: Buffer.concat(pieces) });
}
