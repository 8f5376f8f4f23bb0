import { preview } from 'vite';
import { afterAll, inject } from 'vitest';

const server = await preview({ build: { outDir: inject('pageFolder') }, logLevel: 'warn' });
afterAll(() => server.close());

/** Each walk has a sample company of its own: another would do its jobs and fill its lists. */
export const pageAddress = server.resolvedUrls?.local[0] ?? '';
