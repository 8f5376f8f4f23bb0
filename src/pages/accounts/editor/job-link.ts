import { log_error } from '../../../api/base/log-error';
import { load } from '../../../api/db/job/listed-jobs';
import { updateEx } from '../../../api/db/job/write-jobs';
import { attachDocument, isRefused } from '../../../api/job/attach-document';
import type { SavedDocument } from '../../../api/network/catalogue/accounts';
import { failureText } from '../../../api/network/catalogue/notices';
import { type Id, sameId } from '../../../core/values';
import { loadedPage, pageObject } from '../../../page-kit';
import { dialogs } from '../../../platform/dialogs';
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
  const before = { invoiceID: job.invoiceID, invoiceNumber: job.invoiceNumber };
  Object.assign(job, { invoiceID, invoiceNumber });
  const stored = updateEx(jobID, {
    invoiceID,
    invoiceNumber,
    invoiceAmount: amount,
    invoiceAmountPaid: paid,
    ...(isNew && { syncd: 0 }),
  }).catch(log_error);
  showDocument();
  try {
    await stored;
    if (isNew) await attachDocument(session, jobID, invoiceID);
    if (isFromDiary) void showInDiary(jobID);
  } catch (failure) {
    if (session.signal.aborted) return;
    const isBroken = !isRefused(failure);
    // The next send-back makes up for it. The diary also shows jobs that the device hasn't got.
    if (isBroken && (await load.for(session, jobID))) return;
    const way = ` ${invoiceNumber} is saved: choose it for the job in the job's editor.`;
    void dialogs.alert(failureText(failure) + (isBroken ? way : ''), 'Error');
    Object.assign(job, before);
    showDocument();
  }
}
