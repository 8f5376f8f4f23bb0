/**
 * While a form opens, people may stop waiting for the server. It then opens as it does without a signal:
 * with what the device has.
 */
import { isOn } from '../../core/values';
import { quillavenState } from '../../namespace';
import { preloader } from '../../page-kit';

/** Aborted when people stop waiting. One form opens at a time. */
let waiting = new AbortController();

/** Shows that a form is on its way. Returns the function that ends it. */
export function waitForForm(title: string): () => void {
  waiting = new AbortController();
  return preloader.showWithWayOut(title, { take: () => waiting.abort() });
}

export const hasStopped = (): boolean => waiting.signal.aborted;

/** For whoever opens the next form. */
export function waitAgain(): void {
  waiting = new AbortController();
}

export const isOffLine = (): boolean =>
  isOn(quillavenState.offlineMode) || !navigator.onLine || hasStopped();

/** What the server answers, or nothing once people have stopped waiting for it. */
export function unlessStopped<Answer>(asking: Promise<Answer>): Promise<Answer | undefined> {
  const { signal } = waiting;
  return new Promise((resolve, reject) => {
    if (signal.aborted) resolve(undefined);
    signal.addEventListener('abort', () => resolve(undefined));
    asking.then(resolve, reject);
  });
}
