import { rmSync } from 'node:fs';
import type { TestProject } from 'vitest/node';
import { buildPage, serveSite } from '../tools/built-page';
import { keepPage } from './kept-page';

declare module 'vitest' {
  interface ProvidedContext {
    /** The built page, for who serves it with a sample company of its own. */
    pageFolder: string;
    pageAddress: string;
    /** The same as a second and a third build, for deployments. */
    newerPages: string[];
    /** What a phone's browser has on its disk that has fetched the page. */
    keptPage: string;
  }
}

/** Builds the page once for all, three times side by side. */
export default async function servePage(project: TestProject): Promise<() => Promise<void>> {
  const builds = ['first build', 'second build', 'third build'];
  const [folder = '', ...newer] = await Promise.all(builds.map(buildPage));
  const site = await serveSite(folder);
  project.provide('pageFolder', folder);
  project.provide('pageAddress', site.address);
  project.provide('newerPages', newer);
  const kept = await keepPage(site.address);
  project.provide('keptPage', kept);
  return async () => {
    await site.close();
    for (const made of [folder, ...newer, kept]) rmSync(made, { recursive: true });
  };
}
