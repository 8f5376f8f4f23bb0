/**
 * Keeps the whole page on the device, so that it opens and loads its lazy parts without a network.
 * One build is kept as one cache. A new build is fetched whole beside it and takes over at the next
 * start, so a page never meets files of another build. Nothing but the page's own files is kept.
 */

/** Put in by the build: its id, and all files of the page relative to this one. */
declare const PAGE: { build: string; files: string[] };

interface LastingEvent extends Event {
  waitUntil(work: Promise<unknown>): void;
}

interface FetchEvent extends LastingEvent {
  /** iPhones don't tell whether a page is loaded anew. */
  request: Request & { isReloadNavigation?: boolean };
  respondWith(response: Promise<Response>): void;
}

interface WorkerScope {
  registration: ServiceWorkerRegistration;
  clients: { claim(): Promise<void>; matchAll(): Promise<{ frameType: string }[]> };
  skipWaiting(): Promise<void>;
  addEventListener(type: 'install' | 'activate', listener: (event: LastingEvent) => void): void;
  addEventListener(type: 'fetch', listener: (event: FetchEvent) => void): void;
  addEventListener(type: 'message', listener: (event: MessageEvent) => void): void;
}

const worker = self as unknown as WorkerScope;
const cacheName = `page-${PAGE.build}`;
const addresses = new Set(PAGE.files.map((file) => new URL(file, location.href).href));

worker.addEventListener('install', (event) => event.waitUntil(keepPage()));
worker.addEventListener('activate', (event) => event.waitUntil(takeOver()));
worker.addEventListener('message', ({ data }) => {
  if (data === 'take over') void worker.skipWaiting();
});
worker.addEventListener('fetch', (event) => {
  const address = keptAddress(event.request);
  if (address) event.respondWith(answer(event.request, address));
});

async function keepPage(): Promise<void> {
  const cache = await caches.open(cacheName);
  await Promise.all(
    Array.from(addresses, async (address) => {
      await cache.put(address, (await sameInLastBuild(address)) ?? (await fetchFile(address)));
    }),
  );
}

/** Files under `assets/` are named after their content, so they needn't be fetched again. */
const sameInLastBuild = async (address: string): Promise<Response | undefined> =>
  address.includes('/assets/') ? caches.match(address) : undefined;

async function fetchFile(address: string): Promise<Response> {
  const response = await fetch(address, { cache: 'no-cache' });
  const isRight = response.ok && (await isOfThisBuild(address, response));
  if (!isRight) throw new Error(`${address}: ${response.status}`);
  return response;
}

/**
 * The next build may be put on the server meanwhile. Then its page comes, on many servers also in place
 * of a file that is gone. A page names files of its own build.
 */
async function isOfThisBuild(address: string, response: Response): Promise<boolean> {
  if (!response.headers.get('Content-Type')?.startsWith('text/html')) return true;
  if (!/(\/|\.html)$/.test(address)) return false;
  const named = (await response.clone().text()).match(/assets\/[^"]+/g) ?? [];
  return named.every((file) => addresses.has(new URL(file, location.href).href));
}

async function takeOver(): Promise<void> {
  // In the order in which they were begun: those after this one's belong to a build that is on its way.
  const names = await caches.keys();
  const older = names.slice(0, names.indexOf(cacheName));
  await Promise.all(older.map((name) => caches.delete(name)));
  await worker.clients.claim();
}

function keptAddress({ method, url }: Request): string | undefined {
  const { origin, pathname } = new URL(url);
  const address = origin + pathname.replace(/\/index\.html$/, '/');
  return method === 'GET' && addresses.has(address) ? address : undefined;
}

let hasHandedOver = false;

async function answer(request: FetchEvent['request'], address: string): Promise<Response> {
  if (request.destination === 'document' && (await newBuildCanTakeOver(request))) return handOver();
  return (await caches.match(address, { cacheName })) ?? fetch(request);
}

/** A page in another tab still needs the files of this build. One that is loaded anew is still there too. */
async function newBuildCanTakeOver({
  isReloadNavigation = true,
}: FetchEvent['request']): Promise<boolean> {
  if (hasHandedOver || !worker.registration.waiting) return false;
  // A frame goes with its page.
  const pages = (await worker.clients.matchAll()).filter(({ frameType }) => frameType !== 'nested');
  return pages.length <= (isReloadNavigation ? 1 : 0);
}

/** A reload never leaves the old build's worker without a page, so the start itself hands over. */
function handOver(): Response {
  // A build that can't take over keeps nobody out: the next try opens this one.
  hasHandedOver = true;
  worker.registration.waiting?.postMessage('take over');
  const headers = { 'Content-Type': 'text/html' };
  return new Response(`<script>(${startAgain})()</script>`, { headers });
}

/**
 * Runs in the page that stands in for the start. It asks for the new build only once the worker of that is
 * at work: before, browsers may lose the request, and the page stays blank. So it goes on asking, each time
 * with more patience for a slow phone.
 */
function startAgain(): void {
  const start = (): void => location.reload();
  const keepAsking = (patience: number): void => {
    setTimeout(() => {
      start();
      keepAsking(2 * patience);
    }, patience);
  };
  keepAsking(5000);
  navigator.serviceWorker.ready.then(({ waiting, active }) => {
    const next = waiting ?? active;
    if (next?.state === 'activated') start();
    else next?.addEventListener('statechange', () => next.state === 'activated' && start());
  });
}
