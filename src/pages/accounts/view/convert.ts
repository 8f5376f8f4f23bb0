/*
 * Turns the viewed quote into a job or an invoice, taking its id, number and way back from the
 * shared `viewing`. Over another screen `convertToInvoice` only sends the command. On a page it
 * puts up a blank page, converts, and reopens whatever the document is afterwards, or goes back
 * when the invoice may not be viewed.
 */
import { wait } from '../../../core/wait';
import { pageObject, pages, preloader } from '../../../page-kit';
import { currentSession } from '../../../records/session';
import { convertQuote, wantsInvoice } from '../convert-quote';
import { mayOpenDocument } from '../documents';
import { openLinkedJob } from '../linked-job';
import { goBackTo } from '../way-back';
import { viewing } from './viewing';

export const convertToJob = (): Promise<void> =>
  openLinkedJob(viewing.id, viewing.data.invoicenumber ?? '');

/** The server takes a moment to have the invoice ready. */
const BEFORE_REOPENING = 1000;

/** Has the server make an invoice of the quote, and shows the document as what it is then. */
export async function convertToInvoice(): Promise<void> {
  if (!(await wantsInvoice('', 'OK,Cancel'))) return;
  const { id, mode, backpage, data } = viewing;
  const number = data.invoicenumber ?? '';
  if (mode === 'modal') {
    await convertQuote(id, number);
    return;
  }
  const { signal } = currentSession();
  const view = await pageObject('invoiceviewPage');
  const blank = pages.open('blank', '<div class="page"></div>');
  const done = preloader.show();
  try {
    const invoice = await convertQuote(id, number);
    if (invoice) {
      // From the blank page, `open` takes a known id for a return and skips `load`. The id has to
      // be the invoice's already, while `changedID` has `bringNews` fetch it.
      Object.assign(viewing, { id: invoice.id, type: 'invoice', changedID: invoice.id });
      await wait(BEFORE_REOPENING);
    }
    // After a sign-out or a move to another page, nothing may open over what is there now.
    if (signal.aborted || blank.signal.aborted) return;
    done();
    if (invoice && !mayOpenDocument('invoice', 'view')) goBackTo(backpage, data.leadid);
    else await view.open(invoice?.id ?? id, invoice ? 'invoice' : 'quote', backpage);
  } finally {
    done();
  }
}
