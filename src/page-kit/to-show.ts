import type { PageObjects } from '../namespace';
import { pageObject } from './page-objects';
import { activePage } from './pages';
import { openPopups } from './popup';
import { waitFor } from './preloader';

/**
 * Waits for what is about to be shown over the page. Until then one tap counts: nobody can tap again,
 * or something else. When people have gone elsewhere by then, nothing follows, ever; when they stop
 * waiting, it rejects with nothing.
 */
export async function toShow<Result>(work: Promise<Result>): Promise<Result> {
  return unlessLeft(waitFor(work));
}

/** The same for the object of a page that opens something over this one, or in its place. */
export const pageToShow = <Name extends keyof PageObjects>(
  name: Name,
): Promise<PageObjects[Name]> => unlessLeft(pageObject(name));

async function unlessLeft<Result>(work: Promise<Result>): Promise<Result> {
  const here = [activePage(), openPopups().at(-1)];
  const result = await work;
  return here.some((place) => place?.signal.aborted) ? new Promise(() => {}) : result;
}
