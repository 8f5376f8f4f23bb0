import { wait } from '../../../core/wait';
import { closePopup, pageObject } from '../../../page-kit';
import { dialogs } from '../../../platform/dialogs';
import { currentSession } from '../../../records/session';
import { convertQuote, wantsInvoice } from '../convert-quote';
import { viewing } from '../view/viewing';
import { editForm, editing, isOverJob, POPUP } from './editing';
import { openJob } from './job-link';
import { once, send } from './send';
import { isComplete, readDocument } from './written-document';

const BEFORE_REOPENING = 350;

export const convertToInvoice = (): Promise<void> => once(convert);

/** Saves the quote and has the server make an invoice of it. */
async function convert(): Promise<void> {
  if (!(await wantsInvoice())) return;
  const written = readDocument();
  if (!isComplete(written)) return;
  Object.assign(written, { invoiceType: editing.type });
  const session = currentSession();
  const form = editForm();
  // Of a job's quote the server also says what has become of the job. By then another may be open.
  const extra = isOverJob(editing.backpage) ? { jobID: openJob()?.jobID } : {};
  const saved = await send(session, written, () => void dialogs.alert('Please try again.'));
  if (!saved) return;
  const invoice = await convertQuote(saved.invoiceID, saved.invoiceNumber, extra);
  // Whoever has left the editor meanwhile isn't brought back.
  if (session.signal.aborted || !form.isConnected) return;
  editing.id = invoice?.id ?? saved.invoiceID;
  await showAgain(invoice ? 'invoice' : 'quote');
}

async function showAgain(word: 'invoice' | 'quote'): Promise<void> {
  const { id, backpage, inModal } = editing;
  if (!inModal) {
    viewing.changedID = id;
    void window.invoiceviewPage?.open(id, word, backpage);
    return;
  }
  closePopup(POPUP);
  await wait(BEFORE_REOPENING);
  (await pageObject('invoiceEditPage')).openInvoiceModal(id, word, backpage);
}
