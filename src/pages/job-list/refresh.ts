import { activePage, closePopup, keepFocus } from '../../page-kit';
import { showCounts, showView } from './show-view';
import { jobs, readList } from './state';

/** Reads the jobs anew, and shows them where people are in the list if they are on it. */
export async function refresh(): Promise<void> {
  await readList();
  const page = activePage();
  if (page?.name !== 'joblist') {
    // The card of a client lists jobs too.
    window.dispatchEvent(new Event('jobs.changed'));
    return;
  }
  showCounts(page);
  if (page.element.dataset.mode === 'active') await keepFocus(() => showView(jobs.currentTab));
}

/** The job editor has saved a job. It may have been opened over that of the diary, which is out of date now. */
export function takeSavedJob(): Promise<void> {
  closePopup('popupCalendarJobDetails');
  return refresh();
}
