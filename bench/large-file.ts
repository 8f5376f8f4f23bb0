import type { BrowserCommand } from 'vitest/node';
import { filePath } from '../src/platform/files/path.ts';
import { newPhone } from '../walks/phone.ts';
import { watchMemory } from './memory.ts';

const SIZE = 200_000_000;

/** What it costs to bring a large file onto a fresh device and to send it back. */
export interface Cost {
  ms: number;
  /** The most that the browser took, beyond what it had before. */
  memoryMB: number;
}

interface Route {
  from: string;
  to: string;
  /** Where the app keeps the file. */
  path: ReturnType<typeof filePath>;
}

/** They run in the page. */
const ways = {
  async throughTheApp({ from, to, path }: Route): Promise<void> {
    const { api, uploader } = window.quillaven as NonNullable<typeof window.quillaven>;
    await api.resource.download({ file: 'drawings.pdf', url: from });
    await new Promise((sent, failed) => {
      uploader.add('drawings', to, path, {}, sent, failed, undefined, true);
    });
  },
  async plainly({ from, to }: Route): Promise<void> {
    const folder = await navigator.storage.getDirectory();
    const file = await folder.getFileHandle('drawings.pdf', { create: true });
    const { body } = await fetch(from);
    await body?.pipeTo(await file.createWritable());
    await fetch(to, { method: 'PUT', body: await file.getFile() });
  },
};

type Way = keyof typeof ways;

declare module 'vitest/browser' {
  interface BrowserCommands {
    moveLargeFile(pageAddress: string, way: Way): Promise<Cost>;
  }
}

export const moveLargeFile: BrowserCommand<[pageAddress: string, way: Way]> = async (
  _context,
  pageAddress,
  way,
): Promise<Cost> => {
  const company = new URL('company-server/', pageAddress).href;
  source ??= storedFile(company);
  const route: Route = {
    from: await source,
    to: await inbox(company),
    path: filePath('r0', 'drawings.pdf'),
  };
  const { page, close } = await newPhone();
  await page.goto(pageAddress);
  await page.waitForFunction(() => window.quillaven?.uploader);

  const memoryPeak = await watchMemory(page);
  const start = performance.now();
  await page.evaluate(ways[way], route);
  const cost = { ms: performance.now() - start, memoryMB: await memoryPeak() };
  await close();
  return cost;
};

async function storageAddress(company: string): Promise<string> {
  const body = new URLSearchParams({ type: 'upload', post: 'request' });
  return (await (await fetch(company, { method: 'POST', body })).json()).upload_url;
}

let source: Promise<string> | undefined;

/** The address of a large file in the company's storage. */
async function storedFile(company: string): Promise<string> {
  const address = await storageAddress(company);
  await fetch(address, { method: 'PUT', body: Buffer.alloc(SIZE, 'x') });
  return address;
}

/** An address that takes a file and keeps nothing of it, since a bench sends it many times. */
async function inbox(company: string): Promise<string> {
  const body = JSON.stringify({ type: 'storage', post: 'attachment', reply: { status: 200 } });
  await fetch(`${company}~/reply`, { method: 'POST', body });
  return storageAddress(company);
}
