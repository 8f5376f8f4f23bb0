import { execFile } from 'node:child_process';
import { cpSync, mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { promisify } from 'node:util';
import { type Plugin, preview } from 'vite';

/** A built page on a server, with the sample company behind it. */
export interface Site {
  address: string;
  /** Replaces the page by that of another folder, as a deployment does. */
  deploy(folder: string): void;
  close(): Promise<void>;
}

/** Builds the page into a folder of its own, and tells which. */
export async function buildPage(buildStamp: string): Promise<string> {
  const folder = mkdtempSync(join(tmpdir(), 'built-page-'));
  // Without the lock several may be built at a time, each into its own folder.
  const options = ['--outDir', folder, '--emptyOutDir', '--logLevel', 'warn', '--bypass-lock'];
  const env = { ...process.env, NODE_ENV: 'production', VITE_BUILD_STAMP: buildStamp };
  await promisify(execFile)('npx', ['vite', 'build', ...options], { env });
  return folder;
}

/** Serves a copy of the page in that folder, uncompressed. Each answer waits for what `beforeAnswer` does. */
export async function serveSite(
  folder: string,
  beforeAnswer: (path?: string) => unknown = () => {},
): Promise<Site> {
  const served = mkdtempSync(join(tmpdir(), 'site-'));
  const deploy = (from: string): void => {
    rmSync(served, { recursive: true });
    cpSync(from, served, { recursive: true });
  };
  deploy(folder);
  const waiting: Plugin = {
    name: 'before-answer',
    configurePreviewServer({ middlewares }) {
      middlewares.use(async ({ url, headers }, _, answer) => {
        // Each phone fetches the whole page, and packing takes longer than handing it over.
        delete headers['accept-encoding'];
        await beforeAnswer(url);
        answer();
      });
    },
  };
  const server = await preview({
    build: { outDir: served },
    logLevel: 'warn',
    plugins: [waiting],
  });
  return {
    address: server.resolvedUrls?.local[0] ?? '',
    deploy,
    async close() {
      await server.close();
      rmSync(served, { recursive: true });
    },
  };
}
