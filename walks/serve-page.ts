import type { TestProject } from 'vitest/node';
import { serveBuiltPage } from '../tools/built-page';

declare module 'vitest' {
  interface ProvidedContext {
    pageAddress: string;
  }
}

/** One built page serves all walks. */
export default async function servePage(project: TestProject): Promise<() => Promise<void>> {
  const page = await serveBuiltPage('2025.01.01-09:00');
  project.provide('pageAddress', page.address);
  return page.close;
}
