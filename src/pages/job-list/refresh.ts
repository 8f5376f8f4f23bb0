import { activePage } from '../../page-kit';
import { showCounts, showView } from './show-view';
import { jobs, readList } from './state';

/** Reads the jobs anew, and shows them where people are in the list if they are on it. */
export async function refresh(): Promise<void> {
  await readList();
  const page = activePage();
  if (page?.name !== 'joblist') return;
  showCounts(page);
  if (page.element.dataset.mode === 'active') showView(jobs.currentTab);
}
