import { pageObject, pages } from '../../page-kit';
import type { JobRow } from './rows';
import { clearJobList, jobs } from './state';

/** Where the way back from a job leads. */
export type Source = 'joblist' | 'calendar';

/** Opens a job of the list, unless people have gone elsewhere while the screen was being loaded. */
export async function openRow(job: JobRow, source: Source = 'joblist'): Promise<void> {
  const { forms } = jobs;
  const signal = pages.beginNavigation();
  // Of a page that can't be had people have been told.
  const page = await pageObject('jobeditPage').catch(() => Promise.reject(''));
  if (signal.aborted) return;
  await page.open(job, forms, source);
  clearJobList();
}
