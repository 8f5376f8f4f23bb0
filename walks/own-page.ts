import type { BrowserContextOptions } from 'playwright';
import { afterAll, inject } from 'vitest';
import { serveSite } from '../tools/built-page';
import { newPhone, type Phone } from './phone';

export { pageAddress } from './kept-page';

const site = await serveSite(inject('pageFolder'));
afterAll(() => site.close());

/** Each walk has a sample company of its own: another would do its jobs and fill its lists. */
export const serverAddress = site.address;

/** A phone that has fetched the page, and never opened it. It finds it at `pageAddress`, whatever the server. */
export const phoneWithPage = (
  { server = serverAddress, ...more }: BrowserContextOptions & { server?: string } = {},
  beforePage?: () => void,
): Promise<Phone> => newPhone(more, beforePage, { profile: inject('keptPage'), server });
