import type { Id } from './values';

/**
 * Makes work that runs once at a time for each id: whoever asks for it meanwhile hears its news from
 * then on, and gets the same outcome.
 */
export function sharedWork<Result, News = never>(
  work: (id: Id, tell: (news: News) => void) => Promise<Result>,
): (id: Id, onNews?: (news: News) => void) => Promise<Result> {
  const running = new Map<
    string,
    { outcome: Promise<Result>; listeners: Set<(news: News) => void> }
  >();

  return (id, onNews) => {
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
}
