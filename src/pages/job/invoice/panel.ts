import { accountCommands } from '../../../api/network/catalogue/accounts';
import { failureText } from '../../../api/network/catalogue/notices';
import { Latest } from '../../../core/latest';
import { isOn, isSetId, sameId } from '../../../core/values';
import { quillavenState } from '../../../namespace';
import { offerAnotherTry } from '../../../shell/server-list';
import { type OpenJob, visit } from '../visit';
import { figuresOf } from './figures';
import tJobInvoice from './tJobInvoice.hbs';

export const isOffLine = (): boolean => isOn(quillavenState.offlineMode);

export const hasInvoice = ({ invoiceID }: Pick<OpenJob, 'invoiceID'>): boolean =>
  isSetId(invoiceID) && !sameId(invoiceID, -1);

const OFF_LINE =
  "You are working in offline mode. This document is kept on your company's server and can't be shown now.";

const loads = new Latest();

/** Reads the document anew. Nobody waits for what they haven't asked for: then the screen stays free. */
export async function loadInvoiceDetails(isAsked = true): Promise<void> {
  const { job } = visit;
  const signal = loads.begin(visit.signal);
  visit.invoiceProblem = '';
  drawInvoice();
  if (!job || !hasInvoice(job) || isOffLine()) return;
  try {
    const invoiceData = await accountCommands.invoice.load.promise(job.invoiceID, 0, '', isAsked);
    if (!signal.aborted) Object.assign(visit, { invoiceData });
  } catch (failure) {
    // What was known before may be paid by now.
    const invoiceProblem = failureText(failure);
    if (!signal.aborted) Object.assign(visit, { invoiceData: null, invoiceProblem });
  }
  if (!signal.aborted) drawInvoice();
}

/** Shows what is known of the document now, or why nothing is. */
export function drawInvoice(): void {
  const content = document.querySelector('#job_accounts_content');
  const { job } = visit;
  if (!content || !job) return;
  // The office may have linked another one since.
  if (!sameId(visit.invoiceData?.id, job.invoiceID)) visit.invoiceData = null;
  const { invoiceData, invoiceProblem } = visit;
  content.innerHTML = tJobInvoice({
    ...(invoiceData ? figuresOf(invoiceData) : { number: job.invoiceNumber }),
    isNew: !hasInvoice(job),
    isLoaded: invoiceData !== null,
    canShare: !isOffLine(),
  });
  const place = content.querySelector<HTMLElement>('.job-invoice-missing');
  const reason = isOffLine() ? OFF_LINE : invoiceProblem;
  if (place && reason) offerAnotherTry(place, loadInvoiceDetails, reason);
}
