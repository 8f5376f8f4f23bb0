import { log_error } from '../api/base/log-error';
import { tellFailure } from '../api/network/catalogue/notices';
import { keepFocus } from '../page-kit';

declare global {
  interface WindowEventMap {
    /**
     * The server has confirmed a record whose editor people have left, or may have it though it didn't
     * confirm it. A list that they have gone back to lacks it: they would add it again.
     */
    'records.changed': Event;
  }
}

/** A burst of news is shown at once. */
const QUIET_TIME = 200;

/** Lets a page show what the device has got for it since: on a new phone people may be there first. */
export function followChanges(
  what: readonly ('forms' | 'jobs' | 'jobTypes' | 'resources' | 'tables' | 'stages' | 'records')[],
  signal: AbortSignal,
  showChanges: () => Promise<void>,
): void {
  let refresh: ReturnType<typeof setTimeout>;
  const showSoon = (): void => {
    clearTimeout(refresh);
    refresh = setTimeout(() => {
      if (!signal.aborted) keepFocus(showChanges).catch(log_error);
    }, QUIET_TIME);
  };
  for (const name of what) window.addEventListener(`${name}.changed`, showSoon, { signal });
}

/**
 * People come back at once to what they have seen before, and what has become of it follows. `leave` is for
 * a place that has nothing to show until then: nobody is kept there when the server doesn't answer.
 */
export async function showNews<Known>(
  place: AbortSignal | undefined,
  known: Known,
  asking: Promise<Known | undefined>,
  show: (news: Known) => unknown,
  leave?: () => void,
): Promise<void> {
  const news = await asking.catch((failure: unknown) =>
    leave && !place?.aborted ? tellFailure(failure) : log_error(failure),
  );
  if (place?.aborted) return;
  if (!news) leave?.();
  else if (JSON.stringify(news) !== JSON.stringify(known)) await show(news);
}
