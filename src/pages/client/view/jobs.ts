/*
 * Shows a client's jobs in one pane, either the active or the completed ones, drawn by the shared
 * job list page into the same content element. `drawJobs` builds the pane and returns the loader
 * for the tab, which fills it on the first visit only. The marked button is the record of which
 * list is wanted, so both loaders mark it before they wait and check it again afterwards.
 */
import { getTemplate } from '../../../core/templates';
import { find, markChoice, on, type Page, pageObject, searchBar } from '../../../page-kit';
import { followChanges } from '../../../shell/follow-changes';
import { card, cardPage } from './card';
import tClientJobs from './tClientJobs.hbs';

/** The client's jobs. Those on the device are listed when people first turn to them. */
export function drawJobs(pane: HTMLElement, { signal }: Page): () => Promise<void> {
  pane.innerHTML = tClientJobs();
  searchBar(find(pane, '#crmJobListSearchBar'));
  on(pane, 'click', buttons.active, () => void jobLists.active());
  on(pane, 'click', buttons.complete, () => void jobLists.complete());
  on(pane, 'click', '.joblist-client-newjob', () => void newJob());
  // `jobLists` outlives the pane, so a newly drawn card has to start as not yet visited.
  jobLists.wereShown = false;
  followChanges(['jobs'], signal, async () => {
    // A change redraws only the active jobs, and only while they are chosen; before the first
    // visit there is nothing to refresh.
    if (jobLists.wereShown && isShown(pane, 'active')) await jobLists.active();
  });
  return async () => {
    if (jobLists.wereShown) return;
    // Set before the wait, so that a second tap on the tab doesn't start a second load.
    jobLists.wereShown = true;
    await jobLists.active();
  };
}

export const jobLists = {
  /** Whether people have turned to the jobs since the card was drawn. */
  wereShown: false,

  /** The client's jobs that the device has. */
  async active(): Promise<void> {
    const page = cardPage();
    if (!page) return;
    const { element, signal } = page;
    markChoice(find(element, buttons.active));
    const jobList = await pageObject('joblistPage');
    jobList.generateList((jobs) => {
      // By the time the jobs arrive, the card may be gone or the completed jobs chosen; drawing
      // then would overwrite the wrong list.
      if (signal.aborted || !isShown(element, 'active')) return;
      const content = find(element, '#clientjoblistPage_content');
      content.innerHTML = `<ul>${getTemplate('tJobList')(jobs)}</ul>`;
      jobList.bindRowActions(content);
      // The new rows haven't been filtered yet, so the search field is made to report its text
      // again.
      search(element);
    }, card.id);
  },

  /** The client's latest completed jobs, which the server has. */
  async complete(): Promise<void> {
    const page = cardPage();
    if (!page) return;
    const { element, signal } = page;
    markChoice(find(element, buttons.complete));
    const { complete } = (await pageObject('joblistPage')).jobList;
    if (signal.aborted || !isShown(element, 'complete')) return;
    const input = find<HTMLInputElement>(element, '#crmJobListSearchBar input');
    // The old search term is cleared and announced while the previous rows are still there, before
    // the completed jobs replace them.
    input.value = '';
    search(element);
    const content = find(element, '#clientjoblistPage_content');
    content.innerHTML =
      '<div><ul id="joblistPage_completed_ul"></ul><div class="list-end"></div><div class="searchbar-not-found" hidden>Nothing found</div></div>';
    // The new markup has its own message for an empty result, so the outer one is hidden.
    find(element, '#clientjoblistPage_pagecontent > .searchbar-not-found').hidden = true;
    // The list object is shared, so the filter must name this client before `getList` runs.
    Object.assign(complete, { filterData: { clientID: card.id }, searchAssignedTo: [] });
    complete.showIn(find(content, 'div'), undefined, Number.POSITIVE_INFINITY);
    complete.getList();
  },
};

type Part = 'active' | 'complete';

const buttons = { active: '#clientTabJobActive', complete: '#clientTabJobComplete' };

/**
 * Reads the choice from the button itself, where a missing `aria-current` means not chosen.
 */
const isShown = (element: HTMLElement, part: Part): boolean =>
  find(element, buttons[part]).ariaCurrent !== null;

/** What has been typed goes on to count for rows that are drawn anew. */
const search = (element: HTMLElement): unknown =>
  find(element, '#crmJobListSearchBar input').dispatchEvent(new Event('input', { bubbles: true }));

async function newJob(): Promise<void> {
  const { primaryContact = 0 } = card.viewData.details;
  (await pageObject('jobnewPage')).newFromCRM(card.id, primaryContact, 'clientview');
}
