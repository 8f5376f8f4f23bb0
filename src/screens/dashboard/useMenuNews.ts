import { useEffect, useState } from 'react';
import type { Id } from '../../core/values';
import type { Badges } from './areas';

export interface WorkflowEntry {
  id: Id;
  title: string;
}

interface MenuNews {
  workflows: readonly WorkflowEntry[];
  badges: Badges;
}

/** What the menu shows, kept up to date with what a synchronisation brings. */
export function useMenuNews(first: MenuNews): MenuNews {
  const [news, setNews] = useState(first);
  useEffect(() => {
    const ending = new AbortController();
    const listen = <Detail>(event: string, take: (detail: Detail) => void): void =>
      window.addEventListener(event, (told) => take((told as CustomEvent<Detail>).detail), {
        signal: ending.signal,
      });
    listen<{ count: number }>('api.db.job.count', ({ count }) =>
      setNews((old) => ({ ...old, badges: { ...old.badges, jobs: count } })),
    );
    listen<WorkflowEntry[]>('workflows.listLoaded', (workflows) =>
      setNews((old) => ({ ...old, workflows })),
    );
    return () => ending.abort();
  }, []);
  return news;
}
