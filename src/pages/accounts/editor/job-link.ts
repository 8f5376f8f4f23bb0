import { log_error } from '../../../api/base/log-error';
import { load } from '../../../api/db/job/listed-jobs';
import { updateEx } from '../../../api/db/job/write-jobs';
import type { SavedDocument } from '../../../api/network/catalogue/accounts';
import { jobs } from '../../../api/network/catalogue/jobs';
import { failureText } from '../../../api/network/catalogue/notices';
import { errors } from '../../../api/network/errors';
import type { Failure } from '../../../api/network/gateway';
import { type Id, sameId } from '../../../core/values';
import { loadedPage, pageObject } from '../../../page-kit';
import { dialogs } from '../../../platform/dialogs';
import { currentSession, type Session } from '../../../records/session';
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

/** Where the device notes the document that a broken line has kept from a job, until people have decided. */
const noteOf = ({ companyID }: Session, jobID: Id): string => `unlinked/${companyID}/${jobID}`;

/** Offers whoever begins a new document for a job the one that it should have already. False when they want another. */
export async function takesUnlinked(job: JobOfDocument, isFromDiary: boolean): Promise<boolean> {
  const session = currentSession();
  const note = noteOf(session, job.jobID);
  const document: SavedDocument | null = JSON.parse(localStorage.getItem(note) ?? 'null');
  if (!document) return false;
  const question = `${document.invoiceNumber} has been written for this job. Use it?`;
  const answer = await dialogs.confirm(question, '', 'Yes,No');
  if (answer === 2) localStorage.removeItem(note);
  // The office may have linked another one meanwhile.
  const isLacking = !hasInvoice((openJob() ?? job).job);
  if (answer === 1 && isLacking) await linkToJob(session, document, job, isFromDiary);
  return answer !== 2;
}

/** Gives the job its document, also when another job is open by now. */
export async function linkToJob(
  session: Session,
  document: SavedDocument,
  { jobID, job: known }: JobOfDocument,
  isFromDiary: boolean,
): Promise<void> {
  const { invoiceID, invoiceNumber, amount, paid } = document;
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
  const note = noteOf(session, jobID);
  try {
    await linked;
    localStorage.removeItem(note);
    if (isFromDiary) void showInDiary(jobID);
  } catch (failure) {
    if (session.signal.aborted) return;
    const isRefused = (failure as Failure | undefined)?.type === errors.POST;
    const told = failureText(failure);
    const way = `${invoiceNumber} is saved: choose it for the job in the job's editor.`;
    void dialogs.alert(isRefused ? told : `${told} ${way}`, 'Error');
    await stored;
    const row = await load.for(session, jobID);
    // The office has linked another one since.
    if (row && !sameId(row.invoiceID, invoiceID)) return;
    // The job is without a document again, here as on the server. The document stays.
    job.invoiceID = none;
    await updateEx(jobID, {
      invoiceID: none ?? 0,
      invoiceNumber: '',
      invoiceAmount: 0,
      invoiceAmountPaid: 0,
    }).catch(log_error);
    showDocument();
    if (isRefused) localStorage.removeItem(note);
    else localStorage.setItem(note, JSON.stringify(document));
  }
}
