/*
 * Runs an HTTP server that takes files at signed addresses and gives them back. A request first
 * meets `withCrossOrigin`, which settles preflights and adds headers to the other answers, then
 * `answerWith`, which finds the company copy and the file name behind the signature. Uploads are
 * appended to the copy's `stored` list, and reads take the latest entry of that name.
 */
import { createServer, type Server } from 'node:http';
import type { AddressInfo } from 'node:net';
import type { CompanyCopy } from './company-copy.ts';
import { readFields } from './form-fields.ts';
import { type Answer, listener, text } from './http.ts';

const crossOrigin = {
  'Access-Control-Allow-Origin': '*',
  'Access-Control-Allow-Methods': 'GET, PUT, POST',
  'Access-Control-Allow-Headers': '*',
  'Access-Control-Max-Age': '600',
};

export interface Storage {
  /** Where signed addresses begin. */
  address: string;
  close(): void;
}

/**
 * The storage service behind signed upload addresses: another origin than the page's, as in real
 * life. An address is `<storage>/<company copy>/<signature>/<file name>`.
 */
export async function openStorage(
  companyCopy: (id: string) => CompanyCopy | undefined,
): Promise<Storage> {
  const server = createServer(listener(withCrossOrigin(answerWith(companyCopy))));
  // Port 0 lets the system pick a free port, which is known once the server listens; `portOf` has
  // to come after this wait.
  await new Promise<void>((resolve) => server.listen(0, 'localhost', resolve));
  // An open server would otherwise keep the process alive until `close` is called.
  server.unref();
  return { address: `http://localhost:${portOf(server)}/`, close: () => server.close() };
}

const portOf = (server: Server): number => (server.address() as AddressInfo).port;

const withCrossOrigin =
  (answer: Answer): Answer =>
  async (request, url) => {
    // Browsers send this preflight ahead of a cross-origin PUT, so it is answered before any
    // signature is looked up.
    if (request.method === 'OPTIONS')
      return new Response(null, { status: 204, headers: crossOrigin });
    const response = await answer(request, url);
    // An error response has status 0, which the `Response` constructor refuses with a RangeError,
    // so it passes through unchanged.
    if (response.type === 'error') return response;
    return new Response(response.body, {
      status: response.status,
      headers: { ...Object.fromEntries(response.headers), ...crossOrigin },
    });
  };

const answerWith =
  (companyCopy: (id: string) => CompanyCopy | undefined): Answer =>
  (request, url) => {
    // The path starts with a slash, which makes the first piece empty. The file name at its end is
    // ignored: the name comes from the signature.
    const [, id = '', signature = ''] = url.pathname.split('/');
    const company = companyCopy(id);
    const name = company?.uploadNames.get(signature);
    if (!company || name === undefined) return text('This address was not signed.', 403);
    // Reads skip the scripted answers, which apply to uploads alone.
    if (request.method === 'GET') return storedFile(company, name);
    return company.scripted.answer('storage', name, async () => {
      await keep(request, company, name);
      return text('');
    });
  };

function storedFile(company: CompanyCopy, name: string): Response {
  const file = company.stored.findLast((stored) => stored.name === name);
  return file ? new Response(file.content) : text('Nothing was stored here.', 404);
}

async function keep(request: Request, company: CompanyCopy, name: string): Promise<void> {
  const { method } = request;
  const contentType = request.headers.get('content-type') ?? '';
  // Any other body is the file itself. A form carries it in its `file` field, and the remaining
  // fields are kept beside it.
  if (!contentType.startsWith('multipart/form-data')) {
    company.stored.push({ name, method, contentType, fields: {}, content: await request.blob() });
    return;
  }
  const { file, ...fields } = (await readFields(request)).fields;
  // A form without a file still leaves an entry, with empty content.
  const content = file instanceof Blob ? file : new Blob([]);
  company.stored.push({ name, method, contentType, fields, content });
}
