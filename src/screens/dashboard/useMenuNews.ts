/*
 * Keeps the workflows and badges of the menu in state and updates them from two window events, one
 * for the job count and one for the loaded workflows.
 */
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
  // `first` counts on the first render only; later values are ignored.
  const [news, setNews] = useState(first);
  useEffect(() => {
    const ending = new AbortController();
    const { signal } = ending;
    // Merges into the old badges: { accounts: 2 } and a count of 5 give { accounts: 2, jobs: 5 }.
    const takeJobs = ({ detail: { count } }: WindowEventMap['api.db.job.count']): void =>
      setNews((old) => ({ ...old, badges: { ...old.badges, jobs: count } }));
    const takeWorkflows = ({ detail }: WindowEventMap['workflows.listLoaded']): void =>
      setNews((old) => ({ ...old, workflows: detail }));
    window.addEventListener('api.db.job.count', takeJobs, { signal });
    window.addEventListener('workflows.listLoaded', takeWorkflows, { signal });
    return () => ending.abort();
  }, []);
  return news;
}
