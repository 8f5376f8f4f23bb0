import { log_error } from '../../api/base/log-error';
import { replaceQuote } from '../../api/db/job/write-jobs';
import { storeJob } from '../../api/job/store-job';
import {
  accountCommands,
  accountsLists,
  type ConvertedQuote,
} from '../../api/network/catalogue/accounts';
import { errorAlert } from '../../api/network/catalogue/notices';
import { isUnconfirmed } from '../../api/network/gateway';
import { waitForAnswer } from '../../api/network/wait-for-answer';
import type { Id } from '../../core/values';
import { dialogs } from '../../platform/dialogs';
import { currentSession, type Session } from '../../records/session';

declare global {
  interface WindowEventMap {
    /** A quote has become an invoice, which has an id and a number of its own. */
    'quote.converted': CustomEvent<{ quoteID: Id; invoice: ConvertedQuote }>;
  }
}

const YES = 1;

/** A quote becomes an invoice only when people say so. */
export const wantsInvoice = async (
  title = 'Convert to Invoice?',
  buttons = 'Yes,No',
): Promise<boolean> => {
  const question = 'Are you sure you wish to convert this quote into an invoice?';
  return (await dialogs.confirm(question, title, buttons)) === YES;
};

/**
 * Has the server make an invoice of a quote. The jobs on the device take the invoice over, and so does
 * every screen that still shows the quote. Nothing comes back once people have been told why it failed.
 */
export async function convertQuote(
  quoteID: Id,
  number: string,
  extra: { jobID?: Id } = {},
): Promise<ConvertedQuote | undefined> {
  const session = currentSession();
  const invoice = await invoiceOf(session, quoteID, number, extra);
  if (!invoice || session.signal.aborted) return undefined;
  await moveJobs(session, quoteID, invoice).catch(log_error);
  window.dispatchEvent(new CustomEvent('quote.converted', { detail: { quoteID, invoice } }));
  window.dispatchEvent(new Event('jobs.changed'));
  return invoice;
}

async function invoiceOf(
  session: Session,
  quoteID: Id,
  number: string,
  extra: { jobID?: Id },
): Promise<ConvertedQuote | undefined> {
  try {
    return await accountCommands.invoice.quoteToInvoice.for(session, quoteID, extra);
  } catch (failure) {
    const looking = isUnconfirmed(failure) && waitForAnswer(findInvoice(session, number));
    const made = looking && (await looking.catch(() => {}));
    if (made) return made;
    if (!session.signal.aborted) errorAlert(failure);
    return undefined;
  }
}

/** What became of a quote stays among the quotes, under the number that it had. */
async function findInvoice(session: Session, number: string): Promise<ConvertedQuote | undefined> {
  const { data } = await accountsLists.fetchQuotes.for(session, 0, 0, number, 'all');
  const found = Object.values(data).find(({ historicquoteno }) => historicquoteno === number);
  if (!number || !found) return undefined;
  const { id, invoicenumber: invoiceNumber, reference } = found;
  return { id, invoiceNumber, reference };
}

async function moveJobs(
  session: Session,
  quoteID: Id,
  { id, invoiceNumber, extra }: ConvertedQuote,
): Promise<void> {
  await replaceQuote.for(session, quoteID, id, invoiceNumber ?? '');
  if (extra?.jobData) await storeJob.for(session, extra.jobData);
}
