import { log_error } from '../../../api/base/log-error';
import { updateEx } from '../../../api/db/job/write-jobs';
import type { SavedDocument } from '../../../api/network/catalogue/accounts';
import { jobs } from '../../../api/network/catalogue/jobs';
import { errorAlert } from '../../../api/network/catalogue/notices';
import { pageObject } from '../../../page-kit';
import type { Session } from '../../../records/session';
import { showInDiary } from '../../job/diary-popup';
import { hasInvoice } from '../../job/invoice/panel';

/** Gives the open job the document that was written over it. */
export async function linkToJob(
  session: Session,
  { invoiceID, invoiceNumber, amount, paid }: SavedDocument,
  isFromDiary: boolean,
): Promise<void> {
  const page = await pageObject('jobeditPage');
  const { job, jobID } = page;
  if (!job) return;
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
  void page.loadInvoiceDetails();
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
    void page.loadInvoiceDetails();
  }
}
