import { afterAll, inject } from 'vitest';
import { serveSite } from '../tools/built-page';

export { pageAddress } from './kept-page';

const site = await serveSite(inject('pageFolder'));
afterAll(() => site.close());

/**
 * The same for whoever isn't a phone, and for phones that are to fetch the page. Each walk has a sample
 * company of its own: another would do its jobs and fill its lists.
 */
export const serverAddress = site.address;
