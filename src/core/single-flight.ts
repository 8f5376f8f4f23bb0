import type { Id } from './values';

interface SingleFlight<Result, News> {
  (id: Id, onNews?: (news: News) => void): Promise<Result>;
  /** The outcome of the work that is going on for an id, if any is. */
  running(id: Id): Promise<Result> | undefined;
}

/**
 * Makes work that runs once at a time for each id: whoever asks for it meanwhile hears its news from
 * then on, and gets the same outcome.
 */
export function singleFlight<Result, News = never>(
  work: (id: Id, tell: (news: News) => void) => Promise<Result>,
): SingleFlight<Result, News> {
  const running = new Map<
    string,
    { outcome: Promise<Result>; listeners: Set<(news: News) => void> }
  >();

  const join = (id: Id, onNews?: (news: News) => void): Promise<Result> => {
    const key = String(id);
    const begin = () => {
      const listeners = new Set<(news: News) => void>();
      const tell = (news: News): void => listeners.forEach((listener) => void listener(news));
      const outcome = work(id, tell).finally(() => running.delete(key));
      return { outcome, listeners };
    };
    const current = running.get(key) ?? begin();
    running.set(key, current);
    if (onNews) current.listeners.add(onNews);
    return current.outcome;
  };
  return Object.assign(join, { running: (id: Id) => running.get(String(id))?.outcome });
}
