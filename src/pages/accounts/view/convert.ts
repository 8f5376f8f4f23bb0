import { accounts } from '../../../api/network/catalogue/accounts';
import { wait } from '../../../core/wait';
import { activePage, pageObject, pages } from '../../../page-kit';
import { dialogs } from '../../../platform/dialogs';
import { currentSession } from '../../../records/session';
import { ask } from '../ask';
import { openLinkedJob } from '../linked-job';
import { goBackTo } from '../way-back';
import { viewing } from './viewing';

export const convertToJob = (): Promise<void> =>
  openLinkedJob(viewing.id, viewing.data.invoicenumber ?? '');

/** The server takes a moment to have the invoice ready. */
const BEFORE_REOPENING = 1000;

/** Has the server make an invoice of the quote, and shows the document as what it is then. */
export async function convertToInvoice(): Promise<void> {
  const question = 'Are you sure you wish to convert this quote into an invoice?';
  if ((await dialogs.confirm(question)) !== 1) return;
  const { id, backpage, mode, data } = viewing;
  const { signal } = currentSession();
  const view = await pageObject('invoiceviewPage');
  const blank = mode === 'window' ? pages.open('blank', '<div class="page"></div>') : undefined;
  const invoice = await ask(accounts.invoice.quoteToInvoice, id, {});
  if (signal.aborted) return;
  await wait(BEFORE_REOPENING);
  if (signal.aborted || blank?.signal.aborted) return;
  const now = invoice ? ([invoice.id, 'invoice'] as const) : ([id, 'quote'] as const);
  if (!blank) {
    await view.openModal(...now, backpage);
    return;
  }
  await view.open(...now, backpage);
  // Nobody is left on an empty page.
  if (activePage()?.name === 'blank') goBackTo(backpage, data.leadid);
}
