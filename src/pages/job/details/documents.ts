import { list } from '../../../api/db/resources/list';
import { log_error } from '../../../api/log-error';
import { find, hasPage, type Page, pageObject } from '../../../page-kit';
import { visit } from '../visit';

/** Shows the documents that the office has put with the job. */
export function showDocuments(page: Page): void {
  if (hasPage('resourcelistPage')) listDocuments(page).catch(log_error);
}

async function listDocuments({ element, signal }: Page): Promise<void> {
  const { job, jobID } = visit;
  const filter = { jobID, parentID: job?.parentID ?? 0, onlyJob: true };
  const { documents } = await list.promise(null, filter);
  const section = find(element, '#job_attachments');
  section.hidden = Object.keys(documents).length === 0;
  if (section.hidden) return;
  const library = await pageObject('resourcelistPage');
  if (signal.aborted || visit.jobID !== jobID) return;
  library.showIn(find(section, '.qv-accordion-item-content'), documents);
}
