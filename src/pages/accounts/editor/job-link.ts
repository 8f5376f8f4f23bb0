import { log_error } from '../../../api/base/log-error';
import { updateEx } from '../../../api/db/job/write-jobs';
import type { SavedDocument } from '../../../api/network/catalogue/accounts';
import { jobs } from '../../../api/network/catalogue/jobs';
import { errorAlert } from '../../../api/network/catalogue/notices';
import { type Id, sameId } from '../../../core/values';
import { loadedPage, pageObject } from '../../../page-kit';
import type { Session } from '../../../records/session';
import { showInDiary } from '../../job/diary-popup';
import { hasInvoice } from '../../job/invoice/panel';
import type { OpenJob } from '../../job/visit';

/** The job over which a document is written. */
export interface JobOfDocument {
  jobID: Id;
  job: OpenJob;
}

export function openJob(): JobOfDocument | undefined {
  const { job, jobID = 0 } = loadedPage('jobeditPage') ?? {};
  return job ? { job, jobID } : undefined;
}

/** Gives the job its document, also when another job is open by now. */
export async function linkToJob(
  session: Session,
  { invoiceID, invoiceNumber, amount, paid }: SavedDocument,
  { jobID, job: known }: JobOfDocument,
  isFromDiary: boolean,
): Promise<void> {
  const page = await pageObject('jobeditPage');
  const isOpen = (): boolean => sameId(page.jobID, jobID);
  const showDocument = (): unknown => isOpen() && page.loadInvoiceDetails();
  // The server may have sent the open job again.
  const job = (isOpen() && page.job) || known;
  const isNew = !hasInvoice(job);
  const { invoiceID: none } = job;
  job.invoiceID = invoiceID;
  const stored = updateEx(jobID, {
    invoiceID,
    invoiceNumber,
    invoiceAmount: amount,
    invoiceAmountPaid: paid,
  }).catch(log_error);
  const linked = isNew ? jobs.editJobAttachInvoice.for(session, jobID, invoiceID) : undefined;
  showDocument();
  try {
    await linked;
    if (isFromDiary) void showInDiary(jobID);
  } catch (failure) {
    if (session.signal.aborted) return;
    errorAlert(failure);
    // The job is without a document again, here as on the server. The document stays.
    job.invoiceID = none;
    await stored;
    await updateEx(jobID, {
      invoiceID: none ?? 0,
      invoiceNumber: '',
      invoiceAmount: 0,
      invoiceAmountPaid: 0,
    }).catch(log_error);
    showDocument();
  }
}
