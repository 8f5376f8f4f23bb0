/*
 * Shows the job list with sample jobs. Once the page is loaded, the counts are updated if a page
 * is active, and the content is then replaced by the rows inside one `ul`.
 */
import { activePage, find } from '../../page-kit';
import '../../pages/job-list/job-list.css';
import { showCounts } from '../../pages/job-list/show-view';
import tJobList from '../../pages/job-list/tJobList.hbs';
import tJobListPage from '../../pages/job-list/tJobListPage.hbs';
import '../../shell/template-helpers';
import { jobs } from '../../testing/samples/jobs';
import { viewsOf } from './view';

function renderJobList(): void {
  const page = activePage();
  if (page) showCounts(page);
  find(document, '#joblistPage_content').innerHTML = `<ul>${tJobList(jobs)}</ul>`;
}

export const JobList = viewsOf('joblist', tJobListPage)(renderJobList);
