import type { Id } from '../../core/values';
import { dialogs } from '../../platform/dialogs';
import type { Session } from '../../records/session';
import { unattached, updateEx } from '../db/job/write-jobs';
import { jobs } from '../network/catalogue/jobs';
import { failureText } from '../network/catalogue/notices';
import { errors } from '../network/errors';
import type { Failure } from '../network/gateway';

const noDocument = { invoiceID: 0, invoiceNumber: '', invoiceAmount: 0, invoiceAmountPaid: 0 };

/** Whether the office has said no. Otherwise the line has broken. */
export const isRefused = (failure: unknown): boolean =>
  (failure as Failure | undefined)?.type === errors.POST;

/**
 * Has the office attach the document that the job's row holds. What it refuses leaves the job without one,
 * here as there; after a broken line the next send-back tries again.
 */
export async function attachDocument(
  session: Session,
  jobID: Id,
  invoiceID: Id,
  showPreloader = true,
): Promise<void> {
  try {
    await jobs.editJobAttachInvoice.for(session, jobID, invoiceID, showPreloader);
  } catch (failure) {
    if (isRefused(failure)) await updateEx(jobID, { ...noDocument, syncd: 1 });
    throw failure;
  }
  await updateEx(jobID, { syncd: 1 });
}

/** Makes up for what broken lines have kept from the office. */
export async function attachWaiting(session: Session): Promise<void> {
  for (const { jobID, invoiceID, invoiceNumber } of await unattached.promise(session.companyID)) {
    try {
      await attachDocument(session, jobID, invoiceID, false);
    } catch (failure) {
      if (!isRefused(failure)) continue;
      const why = failureText(failure);
      void dialogs.alert(`${invoiceNumber} is saved, but the job #${jobID} can't have it: ${why}`);
      window.dispatchEvent(new Event('jobs.changed'));
    }
  }
}
