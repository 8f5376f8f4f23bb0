import { log_error } from '../../../api/base/log-error';
import { updateEx } from '../../../api/db/job/write-jobs';
import { deleteFile, exists, writeFile } from '../../../api/file-tree/data-files';
import type { SavedDocument } from '../../../api/network/catalogue/accounts';
import { jobCommands } from '../../../api/network/catalogue/jobs';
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

/** No tool of repair empties this folder. */
const FOLDER = 'misc';

/** The file that notes a job's new document until the office has linked it, or people want another. */
const noteOf = ({ companyID }: Session, jobID: Id): string => `unlinked-${companyID}-${jobID}.json`;

/** To be called as soon as a document is saved: the app may be ended before the office has linked it. */
export async function noteUnlinked(
  session: Session,
  { invoiceID, invoiceNumber, amount, paid }: SavedDocument,
  { jobID, job }: JobOfDocument,
): Promise<void> {
  if (hasInvoice(job)) return;
  const note = JSON.stringify({ invoiceID, invoiceNumber, amount, paid });
  await writeFile(FOLDER, noteOf(session, jobID), note).catch(log_error);
}

/** Offers whoever begins a new document for a job the one that it should have already. False when they want another. */
export async function takesUnlinked(job: JobOfDocument, isFromDiary: boolean): Promise<boolean> {
  const session = currentSession();
  const note = noteOf(session, job.jobID);
  const file = await exists(FOLDER, note);
  if (!file) return false;
  const document: SavedDocument = JSON.parse(await file.text());
  const question = `${document.invoiceNumber} has been written for this job. Use it?`;
  const answer = await dialogs.confirm(question, '', 'Yes,No');
  if (answer === 2) await deleteFile(FOLDER, note);
  // The office may have linked another one meanwhile.
  const isLacking = !hasInvoice((openJob() ?? job).job);
  if (answer === 1 && isLacking) await linkToJob(session, document, job, isFromDiary);
  return answer !== 2;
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
  // The open job may be read anew at any time.
  const jobNow = (): OpenJob => (isOpen() && page.job) || known;
  const show = (id: Id): void => {
    jobNow().invoiceID = id;
    if (isOpen()) page.loadInvoiceDetails();
  };
  const { invoiceID: before } = jobNow();
  const isNew = !hasInvoice(jobNow());
  show(invoiceID);
  try {
    if (isNew) await jobCommands.editJobAttachInvoice.for(session, jobID, invoiceID);
  } catch (failure) {
    // The job is without a document again, unless the office has linked another one since.
    if (sameId(jobNow().invoiceID, invoiceID)) show(before);
    if (session.signal.aborted) return;
    const isRefused = (failure as Failure | undefined)?.type === errors.POST;
    const told = failureText(failure);
    const way = `${invoiceNumber} is saved: choose it for the job in the job's editor.`;
    void dialogs.alert(isRefused ? told : `${told} ${way}`, 'Error');
    return;
  }
  if (!hasInvoice(jobNow())) show(invoiceID);
  // The device keeps what the office has, and the note until then.
  await updateEx(jobID, {
    invoiceID,
    invoiceNumber,
    invoiceAmount: amount,
    invoiceAmountPaid: paid,
  }).then(() => deleteFile(FOLDER, noteOf(session, jobID)), log_error);
  if (isFromDiary) void showInDiary(jobID);
}
