import { storeJob } from '../../../api/job/store-job';
import { log_error } from '../../../api/log-error';
import { accounts } from '../../../api/network/catalogue/accounts';
import type { Id } from '../../../core/values';
import { wait } from '../../../core/wait';
import { closePopup, pageObject } from '../../../page-kit';
import { dialogs } from '../../../platform/dialogs';
import { currentSession, type Session } from '../../../records/session';
import { ask } from '../ask';
import { editForm, editing, POPUP } from './editing';
import { once, send } from './send';
import { isComplete, readDocument } from './written-document';

const BEFORE_REOPENING = 350;

export const convertToInvoice = (): Promise<void> => once(convert);

/** Saves the quote and has the server make an invoice of it. */
async function convert(): Promise<void> {
  const question = 'Are you sure you wish to convert this quote into an invoice?';
  if ((await dialogs.confirm(question, 'Convert to Invoice?', 'Yes,No')) !== 1) return;
  const written = readDocument();
  if (!isComplete(written)) return;
  Object.assign(written, { invoiceType: editing.type });
  const session = currentSession();
  const form = editForm();
  const saved = await send(session, written, () => void dialogs.alert('Please try again.'));
  if (!saved) return;
  editing.id = saved.invoiceID;
  const word = await makeInvoice(session, saved.invoiceID);
  // Whoever has left the editor meanwhile isn't brought back.
  if (!session.signal.aborted && form.isConnected) await showAgain(word);
}

/** Tells what the document is now. */
async function makeInvoice(session: Session, quoteID: Id): Promise<'invoice' | 'quote'> {
  const isJobs = ['job-view-modal', 'job-view-modal-cal'].includes(editing.backpage);
  const page = isJobs ? await pageObject('jobeditPage') : undefined;
  const extra = page ? { jobID: page.jobID } : {};
  const made = await ask(accounts.invoice.quoteToInvoice, quoteID, extra);
  if (!made) return 'quote';
  editing.id = made.id;
  const jobData = made.extra?.jobData;
  if (page && jobData) {
    await storeJob.for(session, jobData).catch(log_error);
    if (page.job) page.job.invoiceID = made.id;
    void page.loadInvoiceDetails();
  }
  return 'invoice';
}

async function showAgain(word: 'invoice' | 'quote'): Promise<void> {
  const { id, backpage, inModal } = editing;
  if (!inModal) {
    void window.invoiceviewPage?.open(id, word, backpage);
    return;
  }
  closePopup(POPUP);
  await wait(BEFORE_REOPENING);
  (await pageObject('invoiceEditPage')).openInvoiceModal(id, word, backpage);
}
