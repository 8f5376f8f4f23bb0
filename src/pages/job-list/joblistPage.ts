/*
 * Runs the job list page: it shows the jobs of the device, follows changes to them, and switches
 * between active and completed jobs. `open` reads the list before it opens the page, because
 * opening leads to `init`, which binds the buttons and draws from the shared `jobs` state.
 * `joblistPage` is that same state object with methods added, so `joblistPage.list` and
 * `jobs.list` are one. The listeners at the end live as long as the app and not just as long as
 * the page.
 */
import { callBack } from '../../api/base/callbacks';
import { events } from '../../api/events';
import { syncJobs } from '../../api/job/refresh';
import { tellFailure } from '../../api/network/catalogue/notices';
import type { Id } from '../../core/values';
import {
  activePage,
  find,
  GLOBAL_TOAST,
  markChoice,
  on,
  type Page,
  pages,
  pageToShow,
} from '../../page-kit';
import '../../shell/template-helpers';
import { followChanges } from '../../shell/follow-changes';
import { tellIfNotHere } from '../../shell/not-here-yet';
import { complete } from './completed/complete';
import { openJob } from './open-job';
import { openRow } from './open-row';
import { refresh, takeSavedJob } from './refresh';
import { bindRowActions, swipe } from './row-actions';
import { showCounts, showView } from './show-view';
import { clearJobList, jobs, readList } from './state';
import tJobListPage from './tJobListPage.hbs';
import type { View } from './views';
import './job-list.css';

/**
 * `bindBars` calls the views by the `data-view` of the tapped button, so these keys have to equal
 * the values in the template.
 */
const jobList = {
  all: () => showView('all'),
  day: () => showView('day'),
  week: () => showView('week'),
  taxi: () => showView('taxi'),

  active(): void {
    const page = activePage();
    if (page) showMode(page, 'active');
    // The tab is kept while the completed jobs are shown, so people come back to the view they
    // left.
    showView(jobs.currentTab);
  },
  completed(): void {
    const page = activePage();
    if (!page) return;
    showMode(page, 'completed');
    find<HTMLInputElement>(page.element, '.joblist-search input').value = '';
    complete.getList();
  },
  complete,
};

/** The jobs that are dispatched to the worker, and those that anyone may take. */
export const joblistPage = Object.assign(jobs, {
  jobList,
  swipe,
  bindRowActions,
  openJob,
  clearJobList,

  /** Reads the jobs of the device anew, with a client's id that client's alone. */
  generateList(done: (list: typeof jobs.list) => void, clientID: Id = 0): void {
    void callBack(readList(clientID), done);
  },

  /** Shows what the device has at once, then brings what the office has changed. */
  async open(): Promise<void> {
    const navigation = pages.beginNavigation();
    // The sync starts before the device is read, so both run side by side. A failed sync counts as
    // no changes, and the page still opens with what the device has.
    const changes = syncJobs().catch(() => 0);
    await readList();
    if (navigation.aborted) return;
    jobs.currentFilter = 'active';
    const page = pages.open('joblist', tJobListPage());
    // People may leave during either wait, so the page is checked here and again after the
    // refresh.
    if ((await changes) === 0 || page.signal.aborted) return;
    await refresh();
    if (!page.signal.aborted) GLOBAL_TOAST.show('Job list has been updated.', page);
  },

  init(): void {
    const page = activePage();
    if (page?.name !== 'joblist') return;
    // The page of a client asks for its completed jobs without a name. A customer picked here stays.
    if (!complete.filterData.clientName) delete complete.filterData.clientID;
    bindBars(page);
    bindRowActions(find(page.element, '#joblistPage_content'));
    complete.showIn(
      find(page.element, '.joblist-completed'),
      find(page.element, '.joblist-search-completed'),
    );
    // Both modes get the counts, but only the active one goes on to draw rows and show the hint.
    showCounts(page);
    if (page.element.dataset.mode !== 'active') return;
    jobList.all();
    GLOBAL_TOAST.show('Swipe for more actions.', page);
  },

  loadJob(row: HTMLElement): void {
    // A row whose key is no longer in the list is passed over, for instance after `clearJobList`.
    const job = jobs.list[row.getAttribute('key') ?? ''];
    if (job) openRow(job).catch(tellFailure);
  },

  onSaveJobFromModal: takeSavedJob,

  async OnJobSyncedCallback(): Promise<void> {
    // Elsewhere nothing is read, as `open` reads the list anew anyway.
    if (activePage()?.name === 'joblist') await refresh();
  },

  exitToDashboard(): void {
    clearJobList();
    window.dashboardPage?.open();
  },
});

function bindBars(page: Page): void {
  const { element } = page;
  on(element, 'click', '.joblist-back', joblistPage.exitToDashboard);
  on(element, 'click', '.joblist-modes > button', (_event, { dataset }) =>
    dataset.mode === 'active' ? jobList.active() : jobList.completed(),
  );
  on(element, 'click', '.joblist-views > button', (_event, { dataset }) =>
    jobList[dataset.view as View](),
  );
  on(element, 'click', '.joblist-filter', complete.showFilter);
  on(element, 'click', '.joblist-new', async () => {
    const editor = await pageToShow('jobnewPage');
    editor.openModal(0, {}, 'job', joblistPage.onSaveJobFromModal);
  });
}

/** What belongs to the other mode is hidden by the style sheet. */
function showMode({ element }: Page, mode: typeof jobs.currentFilter): void {
  jobs.currentFilter = mode;
  // `init` reads this attribute too, to tell whether the active jobs are to be drawn.
  element.dataset.mode = mode;
  markChoice(find(element, `.joblist-modes > [data-mode="${mode}"]`));
}

// Both helpers get the signal of the page, which ties them to its life.
pages.onInit('joblist', ({ element, signal }) => {
  joblistPage.init();
  tellIfNotHere(find(element, '.searchbar-not-found'), 'jobs', signal);
  followChanges(['jobs', 'tables'], signal, refresh);
});
window.addEventListener('job.downloaded', ({ detail: jobID }) => {
  // An id that is not listed finds no row and changes nothing. A found row is only marked here and
  // shows it when next drawn.
  const row = jobs.list[jobs.jobIDToList[jobID] ?? ''];
  if (row) row.downloaded = 1;
});
events.register.OnJobSynced(() => void joblistPage.OnJobSyncedCallback());
// Bound to the document, this also serves rows that are drawn later or on other pages, provided
// their key is in `jobs.list`.
on(document, 'click', '.joblist-load-job', (_event, row) => joblistPage.loadJob(row));
