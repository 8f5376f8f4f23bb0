/*
 * Draws the chosen part of the jobs as a virtual list and writes the counts on the buttons. Both
 * read the shared `jobs`, so that must have been filled first. `showView` also records the choice
 * in `jobs.currentTab`, from which the next call tells whether the same part is drawn anew.
 */
import { activePage, find, GLOBAL_TOAST, markChoice, type Page, VirtualList } from '../../page-kit';
import { type JobRow, jobLines } from './rows';
import { jobs } from './state';
import tJobList from './tJobList.hbs';
import { jobsOf, type View, viewNames } from './views';

/** About how high a row is with what most jobs tell. */
const ROW_HEIGHT = 170;

type Entry = [key: string, job: JobRow];

export function showCounts({ element }: Page): void {
  for (const button of viewButtons(element)) {
    const view = button.dataset.view as View;
    const count = jobs.count[view];
    button.textContent = viewNames[view];
    // Setting the text above has removed an earlier chip, so a count of 0 leaves the bare name.
    if (!count) continue;
    const chip = document.createElement('span');
    chip.className = 'tab-chip';
    chip.textContent = String(count);
    button.append(' ', chip);
  }
}

let shownList: VirtualList<Entry> | undefined;

/** Shows a part of the jobs. In the same part drawn anew people stay at the job that they see. */
export function showView(view: View): void {
  const page = activePage();
  if (page?.name !== 'joblist') return;
  // Must be read before `currentTab` and `shownList` are replaced below.
  const [seen] = (view === jobs.currentTab && shownList?.itemAtTop) || [];
  const past = shownList?.scrolledPast;
  jobs.currentTab = view;
  markChoice(find(page.element, `.joblist-views > [data-view="${view}"]`));
  const isIn = jobsOf(view);
  const entries = Object.entries(jobs.list).filter(([, job]) => isIn(job));
  const list = showEntries(page, entries);
  shownList = list;
  if (seen) {
    void list.shown.then(() => {
      list.scrollTo(
        entries.findIndex(([key]) => key === seen),
        past,
      );
    });
  }
  if (view === 'taxi') GLOBAL_TOAST.show('Swipe right to accept', page);
}

const viewButtons = (page: HTMLElement): NodeListOf<HTMLElement> =>
  page.querySelectorAll('.joblist-views > button');

function showEntries({ element }: Page, entries: Entry[]): VirtualList<Entry> {
  return new VirtualList<Entry>(find(element, '#joblistPage_content'), {
    items: entries,
    rowHeight: ROW_HEIGHT,
    renderRow: ([key, job]) => tJobList({ [key]: job }),
    search: {
      form: find(element, '.joblist-search'),
      matches:
        (query) =>
        ([, job]) =>
          textOf(job).includes(query),
    },
  });
}

/**
 * Keyed by the row object: `readList` makes new rows, so an outdated text is never found for them.
 */
const texts = new WeakMap<JobRow, string>();

/** All that the row shows, in small letters. */
function textOf(job: JobRow): string {
  const known = texts.get(job);
  if (known) return known;
  const lines = jobLines(job).map(({ label, text }) => `${label} ${text}`);
  // Runs of white space become one blank, so a query matches across line breaks.
  const text = [job.title, ...lines].join(' ').replace(/\s+/g, ' ').toLowerCase();
  texts.set(job, text);
  return text;
}
