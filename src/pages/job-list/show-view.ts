import {
  activePage,
  find,
  GLOBAL_TOAST,
  markChoice,
  type Page,
  searchBar,
  VirtualList,
} from '../../page-kit';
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
    if (!count) continue;
    const chip = document.createElement('span');
    chip.className = 'tab-chip';
    chip.textContent = String(count);
    button.append(' ', chip);
  }
}

/** Shows a part of the jobs. The same part drawn anew stays where people have scrolled to. */
export function showView(view: View): void {
  const page = activePage();
  if (page?.name !== 'joblist') return;
  const scroller = find(page.element, '.page-content');
  const place = view === jobs.currentTab ? scroller.scrollTop : 0;
  jobs.currentTab = view;
  markChoice(find(page.element, `.joblist-views > [data-view="${view}"]`));
  const entries = Object.entries(jobs.list).filter(([, job]) => jobsOf(view)(job));
  showEntries(page, entries);
  scroller.scrollTop = place;
  if (view === 'taxi') GLOBAL_TOAST.show('Swipe right to accept', page.signal);
}

const viewButtons = (page: HTMLElement): NodeListOf<HTMLElement> =>
  page.querySelectorAll('.joblist-views > button');

/** What has been typed in the search goes on to count when another part is shown. */
function showEntries({ element }: Page, entries: Entry[]): void {
  const list = new VirtualList<Entry>(find(element, '#joblistPage_content'), {
    items: [],
    rowHeight: ROW_HEIGHT,
    renderRow: ([key, job]) => tJobList({ [key]: job }),
  });
  const form = find(element, '.joblist-search');
  searchBar(form, (query) => {
    list.replaceAll(query ? entries.filter(([, job]) => textOf(job).includes(query)) : entries);
    return list.items.length;
  });
  find(form, 'input').dispatchEvent(new Event('input', { bubbles: true }));
}

const texts = new WeakMap<JobRow, string>();

/** All that the row shows, in small letters. */
function textOf(job: JobRow): string {
  const known = texts.get(job);
  if (known) return known;
  const lines = jobLines(job).map(({ label, text }) => `${label} ${text}`);
  const text = [job.title, ...lines].join(' ').replace(/\s+/g, ' ').toLowerCase();
  texts.set(job, text);
  return text;
}
