import { accountingConnection } from '../../../api/network/catalogue/accounting-connection';
import { accountCommands, type SavedDocument } from '../../../api/network/catalogue/accounts';
import { failureText } from '../../../api/network/catalogue/notices';
import type { Failure } from '../../../api/network/gateway';
import { oneAtATime } from '../../../core/one-at-a-time';
import { isSetId, sameId } from '../../../core/values';
import { GLOBAL_TOAST, loadedPage } from '../../../page-kit';
import { dialogs } from '../../../platform/dialogs';
import type { Session } from '../../../records/session';
import { sendOnce } from '../../../shell/send-once';
import { editForm, editing, isOverJob } from './editing';
import { noteUnlinked, openJob } from './job-link';
import { keepIDs, type Refusal, type WrittenDocument } from './written-document';

/** The accounting software wants people to sign in again. */
const NOT_CONNECTED = 401;

/**
 * Sends the document. When it is refused, people are told, keep their form, and nothing comes back.
 * Whoever gives `onConnected` goes on from there once the accounting software is connected again.
 */
export async function send(
  session: Session,
  written: WrittenDocument,
  onConnected?: () => void,
): Promise<SavedDocument | undefined> {
  // A back press may close it before the answer comes.
  const form = editForm();
  const isNew = !isSetId(written.id);
  const job = isNew && isOverJob(editing.backpage) ? openJob() : undefined;
  const jobEditor =
    isNew && editing.backpage === 'job-modal' ? loadedPage('jobnewPage') : undefined;
  const jobID = job?.jobID ?? jobEditor?.jobData.id;
  const ofNewJob = jobEditor ? `document of a new job for client ${written.clientid}` : '';
  try {
    const saved = await sendOnce(
      () => accountCommands.invoice.edit.for(session, written.id, written),
      form,
      // A job lacks it until it is linked, or the job itself is saved: until then people may write another.
      isSetId(jobID) ? `document of job ${jobID}` : ofNewJob,
    );
    return session.signal.aborted ? undefined : saved;
  } catch (failure) {
    // Without a failure people would rather not send it again.
    if (!failure || session.signal.aborted) return undefined;
    const { invoiceID, invoiceNumber } = Object((failure as Failure).msg) as Refusal;
    // The server has it all the same: who closes the editor now would write a second one.
    if (invoiceID && invoiceNumber) {
      if (job) await noteUnlinked(session, { invoiceID, invoiceNumber, amount: 0, paid: 0 }, job);
      void jobEditor?.selectInvoice(invoiceID, invoiceNumber);
    }
    tellRefusal(form, failure, onConnected);
    return undefined;
  }
}

function tellRefusal(form: HTMLFormElement, failure: Failure, onConnected?: () => void): void {
  const refusal = Object(failure.msg) as Refusal;
  keepIDs(form, refusal);
  if (!sameId(refusal.code, NOT_CONNECTED)) {
    void dialogs.alert(refusal.info || failureText(failure));
    return;
  }
  if (!onConnected) GLOBAL_TOAST.show('There was a problem authenticating with Xero.');
  void accountingConnection.auth.xero(onConnected);
}

const alone = oneAtATime();

/** One tap at a time. */
export const once = (work: () => Promise<unknown>): Promise<void> => alone(work, editForm());
