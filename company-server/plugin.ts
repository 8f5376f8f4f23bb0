import type { EventEmitter } from 'node:events';
import type { IncomingMessage } from 'node:http';
import type { Duplex } from 'node:stream';
import type { Connect, Plugin } from 'vite';
import { answerArticles } from './articles.ts';
import { CompanyCopy, type CompanyKind, companyKinds } from './company-copy.ts';
import { answerCommand } from './gateway.ts';
import { ticketWizard, userGuide } from './help-pages.ts';
import { listener } from './http.ts';
import { answerRecord } from './records.ts';
import { signInPage } from './sign-in-page.ts';
import { answerFile } from './static-files.ts';
import { openStorage, type Storage } from './storage.ts';
import { answerTest } from './test-desk.ts';

const ROOT = '/company-server/';

/** The copy that people look at; its commands have no id in their address. */
const MAIN = 'main';

interface Host {
  middlewares: Connect.Server;
  httpServer: Pick<EventEmitter, 'on' | 'once'> | null;
}

/**
 * Serves the sample company on the page's own origin, whether the page is developed, tested or
 * built. `/company-server/` is the company that people look at; `/company-server/<any id>/` is a
 * fresh copy, made when it is first asked for. The beginning of the id may name its kind, as in "large-7".
 */
export function companyServer(): Plugin {
  return { name: 'company-server', configureServer: serve, configurePreviewServer: serve };
}

async function serve({ middlewares, httpServer }: Host): Promise<void> {
  const copies = new Map<string, CompanyCopy>();
  const storage: Storage = await openStorage((id) => copies.get(id));
  httpServer?.once('close', () => storage.close());

  const companyCopy = (id: string, origin: string): CompanyCopy => {
    const known = copies.get(id);
    if (known) return known;
    const address = `${origin}${ROOT}${id === MAIN ? '' : `${id}/`}`;
    const copy = new CompanyCopy(address, `${storage.address}${id}/`, kindOf(id));
    copies.set(id, copy);
    return copy;
  };

  const answer = listener((request, url) => {
    const { id, path } = route(url.pathname);
    const company = companyCopy(id, url.origin);
    if (path.startsWith('file/')) return answerFile(path.slice(5), url, company);
    if (path.startsWith('api/')) return answerRecord(path.slice(4), url, company);
    if (path.startsWith('appsignin/')) return signInPage(url, company);
    if (path.startsWith('articles/')) return answerArticles(path.slice(9), url);
    if (path.startsWith('support/')) return userGuide();
    if (path.startsWith('help/')) return ticketWizard();
    if (path.startsWith('~/')) return answerTest(request, url, path.slice(2), company);
    return answerCommand(request, company);
  });

  const connect = (request: IncomingMessage, socket: Duplex, head: Buffer): void => {
    const address = new URL(request.url ?? '', `http://${request.headers.host}`);
    if (!address.pathname.startsWith(ROOT)) return;
    const { id, path } = route(address.pathname);
    if (path.startsWith('app/')) companyCopy(id, address.origin).hub.connect(request, socket, head);
  };
  httpServer?.on('upgrade', connect);

  middlewares.use((request, response, next) => {
    const path = request.url ?? '';
    if (path.startsWith(ROOT) && isOurs(request.method, path)) void answer(request, response);
    else next();
  });
}

/** The development server offers our own source files under the same addresses. */
const isOurs = (method = '', path: string): boolean =>
  method === 'POST' ||
  /^([^/]+\/)?(file|api|appsignin|articles|support|help|~)\//.test(path.slice(ROOT.length));

const kindOf = (id: string): CompanyKind => {
  const name = id === MAIN ? process.env.SAMPLE_COMPANY : id;
  return companyKinds.find((kind) => name?.startsWith(kind)) ?? 'usual';
};

/** Splits an address into the copy's id and what lies below it. */
function route(pathname: string): { id: string; path: string } {
  const path = pathname.slice(ROOT.length);
  const isMain = /^($|(app|api|appsignin|articles|support|help|file|~)\/)/.test(path);
  if (isMain) return { id: MAIN, path };
  const [id = '', ...steps] = path.split('/');
  return { id, path: steps.join('/') };
}
