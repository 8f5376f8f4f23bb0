import { getTemplate } from '../../../core/templates';
import type { Id } from '../../../core/values';
import { find, markChoice, type Page, pageObject, searchBar } from '../../../page-kit';
import tClientJobs from './tClientJobs.hbs';

export function drawJobs({ element }: Page): void {
  find(element, '#clientviewPage_jobcontent').innerHTML = tClientJobs();
  searchBar(find(element, '#crmJobListSearchBar'));
}

/** The client's jobs that the device has. */
export async function showActive(page: Page, clientID: Id): Promise<void> {
  markChoice(find(page.element, buttons.active));
  const jobList = await pageObject('joblistPage');
  jobList.generateList((jobs) => {
    if (page.signal.aborted || !isShown(page, 'active')) return;
    const content = find(page.element, '#clientjoblistPage_content');
    content.innerHTML = `<ul>${getTemplate('tJobList')(jobs)}</ul>`;
    jobList.bindRowActions(content);
    search(page);
  }, clientID);
}

/** The client's latest completed jobs, which the server has. */
export async function showComplete(page: Page, clientID: Id): Promise<void> {
  markChoice(find(page.element, buttons.complete));
  const { complete } = (await pageObject('joblistPage')).jobList;
  if (page.signal.aborted || !isShown(page, 'complete')) return;
  const input = find<HTMLInputElement>(page.element, '#crmJobListSearchBar input');
  input.value = '';
  search(page);
  const content = find(page.element, '#clientjoblistPage_content');
  content.innerHTML =
    '<div><ul id="joblistPage_completed_ul"></ul><div class="list-end"></div><div class="searchbar-not-found" hidden>Nothing found</div></div>';
  find(page.element, '.searchbar-not-found').hidden = true;
  Object.assign(complete, { filterData: { clientID }, searchAssignedTo: [] });
  complete.showIn(find(content, 'div'), undefined, Number.POSITIVE_INFINITY);
  complete.getList();
}

type Part = 'active' | 'complete';

const buttons = { active: '#clientTabJobActive', complete: '#clientTabJobComplete' };

export const isShown = ({ element }: Page, part: Part): boolean =>
  find(element, buttons[part]).ariaCurrent !== null;

/** What has been typed goes on to count for rows that are drawn anew. */
const search = ({ element }: Page): unknown =>
  find(element, '#crmJobListSearchBar input').dispatchEvent(new Event('input', { bubbles: true }));
