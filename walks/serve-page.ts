import type { TestProject } from 'vitest/node';
import { serveBuiltPage } from '../tools/built-page';

declare module 'vitest' {
  interface ProvidedContext {
    /** The built page, for who serves it with a sample company of its own. */
    pageFolder: string;
    pageAddress: string;
  }
}

/** Builds the page once for all. */
export default async function servePage(project: TestProject): Promise<() => Promise<void>> {
  const page = await serveBuiltPage('2025.01.01-09:00');
  project.provide('pageFolder', page.folder);
  project.provide('pageAddress', page.address);
  return page.close;
}
