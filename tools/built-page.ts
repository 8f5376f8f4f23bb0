import { execFileSync } from 'node:child_process';
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { type Plugin, preview } from 'vite';

/** The built page in a folder of its own, served with the sample company behind it. */
export interface BuiltPage {
  folder: string;
  address: string;
  /** Replaces the page by a newer build, as a deployment does. */
  deploy(buildStamp: string): void;
  close(): Promise<void>;
}

/** Each answer waits for what `beforeAnswer` does. */
export async function serveBuiltPage(
  buildStamp: string,
  beforeAnswer: (path?: string) => unknown = () => {},
): Promise<BuiltPage> {
  const folder = mkdtempSync(join(tmpdir(), 'built-page-'));
  build(folder, buildStamp);
  const waiting: Plugin = {
    name: 'before-answer',
    configurePreviewServer({ middlewares }) {
      middlewares.use(async ({ url }, _, answer) => {
        await beforeAnswer(url);
        answer();
      });
    },
  };
  const server = await preview({
    build: { outDir: folder },
    logLevel: 'warn',
    plugins: [waiting],
  });
  return {
    folder,
    address: server.resolvedUrls?.local[0] ?? '',
    deploy: (newStamp) => build(folder, newStamp),
    async close() {
      await server.close();
      rmSync(folder, { recursive: true });
    },
  };
}

function build(folder: string, buildStamp: string): void {
  const parameters = ['vite', 'build', '--outDir', folder, '--emptyOutDir', '--logLevel', 'warn'];
  execFileSync('npx', parameters, {
    stdio: 'inherit',
    env: { ...process.env, NODE_ENV: 'production', VITE_BUILD_STAMP: buildStamp },
  });
}
