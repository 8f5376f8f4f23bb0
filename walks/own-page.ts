import { afterAll, inject } from 'vitest';
import { serveSite } from '../tools/built-page';

const site = await serveSite(inject('pageFolder'));
afterAll(() => site.close());

/** Each walk has a sample company of its own: another would do its jobs and fill its lists. */
export const pageAddress = site.address;
