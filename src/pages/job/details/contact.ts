/*
 * Fills the contact row of the job page and binds its mail and text message links. Details stored
 * with the job are shown at once if one of them is of a usable type; otherwise the office is
 * asked, its answer is stored, and the rows are drawn from that. The row is hidden whenever there
 * is nothing to draw.
 */
import { log_error } from '../../../api/base/log-error';
import { contact as contacts } from '../../../api/db/crm/contact';
import { type ContactDetail, readContactDetails } from '../../../api/db/crm/contact-details';
import type { ServerRecord } from '../../../api/db/rows/server-records';
import { fetchContactDetailsAsync } from '../../../api/network/catalogue/crm';
import { type Id, isSetId } from '../../../core/values';
import { find, on, type Page, pageToShow } from '../../../page-kit';
import { contactRows } from '../../../shell/contacts/contact-rows';
import { type OpenJob, visit } from '../visit';

/** Without any of these the office is asked for what it knows of the contact now. */
const usable = ['Email', 'Work Phone', 'Home Phone', 'Phone', 'Mobile Phone', 'Mobile'];

/** Shows how the job's contact is reached. Where the device knows no way, the office is asked. */
export function showContact(page: Page): void {
  const { element } = page;
  on(element, 'click', '.job-client-email', async (_event, link) =>
    (await pageToShow('joblistPage')).swipe.email(link),
  );
  on(element, 'click', '.job-client-sms', async (_event, link) =>
    (await pageToShow('invoicelistPage')).smsModal(link),
  );
  const { job } = visit;
  if (!job || !isSetId(job.contactid)) {
    showRows(page, '');
    return;
  }
  const details = readContactDetails(job.cacheData);
  // One usable type is enough to show all details. A contact with nothing but a Fax entry still
  // goes to the office.
  if (details.some(({ type }) => usable.includes(type))) showRows(page, rowsOf(job, details));
  else askOffice(page, job, job.contactid).catch(log_error);
}

async function askOffice(page: Page, job: OpenJob, contactID: Id): Promise<void> {
  // Keeps the row empty and hidden during the wait, and afterwards too if the request fails.
  showRows(page, '');
  const known = await fetchContactDetailsAsync(contactID);
  await contacts.edit.update(contactID, known as ServerRecord);
  // The answer is stored by now, even if the worker has left. Comparing the job object itself
  // keeps these details off another job's page.
  if (page.signal.aborted || visit.job !== job) return;
  showRows(page, rowsOf(job, readContactDetails(known.cacheData)));
}

function rowsOf(job: OpenJob, details: readonly ContactDetail[]): string {
  const { jobID, leadID, crmid, contactid = 0, invoiceID, name } = job;
  const about = { callType: 'job', callID: jobID, leadID, clientid: crmid, contactid } as const;
  return contactRows(details, { ...about, invoiceID, jobID, name: name ?? '' });
}

function showRows({ element }: Page, rows: string): void {
  find(element, '#job_edit_cacheData').innerHTML = rows;
  find(element, '#job_edit_cacheData_li').hidden = rows === '';
}
