import { activePage } from './pages';
import { openPopups } from './popup';
import { preloader } from './preloader';

/**
 * Waits for what is about to be shown over the page. Until then one tap counts: nobody can tap again,
 * or something else. When people have gone elsewhere by then, nothing follows, ever.
 */
export async function toShow<Result>(work: Promise<Result>): Promise<Result> {
  const here = [activePage(), openPopups().at(-1)];
  const done = preloader.show();
  const result = await work.finally(done);
  return here.some((place) => place?.signal.aborted) ? new Promise(() => {}) : result;
}
