import { contact as contacts } from '../../../api/db/crm/contact';
import { type ContactDetail, readContactDetails } from '../../../api/db/crm/contact-details';
import type { ServerRecord } from '../../../api/db/rows/server-records';
import { fetchContactDetailsAsync } from '../../../api/network/catalogue/crm';
import { type Id, isSetId } from '../../../core/values';
import { find, on, type Page, pageObject } from '../../../page-kit';
import { contactRows } from '../../../shell/contacts/contact-rows';
import { type OpenJob, visit } from '../visit';

/** Without any of these the office is asked for what it knows of the contact now. */
const usable = ['Email', 'Work Phone', 'Home Phone', 'Phone', 'Mobile Phone', 'Mobile'];

/** Shows how the job's contact is reached. It takes its time when the office has to be asked. */
export async function showContact({ element, signal }: Page): Promise<void> {
  on(element, 'click', '.job-client-email', async (_event, link) =>
    (await pageObject('joblistPage')).swipe.email(link),
  );
  on(element, 'click', '.job-client-sms', async (_event, link) =>
    (await pageObject('invoicelistPage')).smsModal(link),
  );
  const { job } = visit;
  const rows = job && isSetId(job.contactid) ? await rowsOf(job, job.contactid) : '';
  if (signal.aborted || visit.job !== job) return;
  find(element, '#job_edit_cacheData').innerHTML = rows;
  find(element, '#job_edit_cacheData_li').hidden = rows === '';
}

async function rowsOf(job: OpenJob, contactid: Id): Promise<string> {
  const { jobID, leadID, crmid, invoiceID, name } = job;
  const about = { callType: 'job', callID: jobID, leadID, clientid: crmid, contactid } as const;
  const details = await detailsOf(job, contactid).catch(() => []);
  return contactRows(details, { ...about, invoiceID, jobID, name: name ?? '' });
}

async function detailsOf(job: OpenJob, contactID: Id): Promise<ContactDetail[]> {
  const details = readContactDetails(job.cacheData);
  if (details.some(({ type }) => usable.includes(type))) return details;
  const known = await fetchContactDetailsAsync(contactID);
  await contacts.edit.update(contactID, known as ServerRecord);
  return readContactDetails(known.cacheData);
}
