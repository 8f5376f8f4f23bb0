/*
 * Lists the job's documents in their section of the page and mails one on request. The resource
 * list page draws the entries and handles the mail, so it is fetched only when there is something
 * to list.
 */
import { log_error } from '../../../api/base/log-error';
import { list } from '../../../api/db/resources/list';
import { find, on, type Page, pageObject, pageToShow } from '../../../page-kit';
import { canEmail } from '../can-email';
import { visit } from '../visit';

/** Shows the documents that the office has put with the job, if there are any. */
export function showDocuments(page: Page): void {
  listDocuments(page).catch(log_error);
}

async function listDocuments({ element }: Page): Promise<void> {
  const { job, jobID, signal } = visit;
  const section = find(element, '#job_attachments');
  const filter = { jobID, parentID: job?.parentID ?? 0, onlyJob: true };
  const { documents } = await list.promise(null, filter);
  const hasSome = Object.keys(documents).length > 0;
  const library = hasSome && (await pageObject('resourcelistPage'));
  // This signal was taken from the visit before both waits, so a visit that ended during either
  // leaves the section untouched.
  if (signal.aborted) return;
  section.hidden = !hasSome;
  if (!library) return;
  const content = find(section, '#job_attachments_content');
  library.showIn(content, documents);
  on(content, 'click', '.resource-email', (_event, action) => emailModal(action));
}

/** Sends a document of the job to its client. */
export async function emailModal(action: HTMLElement): Promise<void> {
  if (!canEmail()) return;
  const library = await pageToShow('resourcelistPage');
  // Without a primary contact email the address is passed as an empty string.
  library.emailModal(action, visit.job?.primaryContactEmail ?? '');
}
