import { accounts } from '../../../api/network/catalogue/accounts';
import { errorAlert } from '../../../api/network/catalogue/notices';
import { isOn, isSetId, sameId } from '../../../core/values';
import { quillavenState } from '../../../namespace';
import { type OpenJob, sameVisit, visit } from '../visit';
import { figuresOf } from './figures';
import tJobInvoice from './tJobInvoice.hbs';

export const isOffLine = (): boolean => isOn(quillavenState.offlineMode);

export const hasInvoice = ({ invoiceID }: OpenJob): boolean =>
  isSetId(invoiceID) && !sameId(invoiceID, -1);

/**
 * Reads the document anew. Nobody waits for what they haven't asked for: then the screen stays free,
 * and a failure is passed over.
 */
export async function loadInvoiceDetails(isAsked = true): Promise<void> {
  const { job } = visit;
  drawInvoice();
  if (!job || !hasInvoice(job) || isOffLine()) return;
  const isSame = sameVisit();
  try {
    const invoice = await accounts.invoice.load.promise(job.invoiceID, 0, '', isAsked);
    if (!isSame()) return;
    visit.invoiceData = invoice;
    drawInvoice();
  } catch (failure) {
    if (isAsked && isSame()) errorAlert(failure);
  }
}

/** Shows what is known of the document now. */
export function drawInvoice(): void {
  const content = document.querySelector('#job_accounts_content');
  const { job } = visit;
  if (!content || !job) return;
  // The office may have linked another one since.
  if (!sameId(visit.invoiceData?.id, job.invoiceID)) visit.invoiceData = null;
  const { invoiceData } = visit;
  content.innerHTML = tJobInvoice({
    ...figuresOf(invoiceData ?? {}),
    isNew: !hasInvoice(job),
    isLoaded: invoiceData !== null,
    canShare: invoiceData !== null && !isOffLine(),
  });
}
