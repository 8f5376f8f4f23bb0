import { rmSync } from 'node:fs';
import type { TestProject } from 'vitest/node';
import { buildPage, serveSite } from '../tools/built-page';

declare module 'vitest' {
  interface ProvidedContext {
    /** The built page, for who serves it with a sample company of its own. */
    pageFolder: string;
    pageAddress: string;
  }
}

/** Builds the page once for all. */
export default async function servePage(project: TestProject): Promise<() => Promise<void>> {
  const folder = buildPage('first build');
  const site = await serveSite(folder);
  project.provide('pageFolder', folder);
  project.provide('pageAddress', site.address);
  return async () => {
    await site.close();
    rmSync(folder, { recursive: true });
  };
}
