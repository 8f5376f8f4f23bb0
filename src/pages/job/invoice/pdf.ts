import { downloadUnderNotice } from '../../../api/file/open-online';
import { isSetId } from '../../../core/values';
import { myNS } from '../../../namespace';
import { GLOBAL_TOAST } from '../../../page-kit';
import { DeviceFullError } from '../../../platform/device-full';
import { dialogs } from '../../../platform/dialogs';
import { isQuote } from '../../accounts/documents';
import { openDocument } from '../../documents/open-document';
import { visit } from '../visit';
import { isOffLine, loadInvoiceDetails } from './panel';

/** Shows the document as the client gets it. */
export async function invoiceViewPDF(): Promise<void> {
  const { sessionID, companyID } = myNS.session;
  if (!isSetId(sessionID) || isOffLine()) {
    void dialogs.alert('Please login online mode to view PDF.', 'Error');
    return;
  }
  // A quote lies elsewhere than an invoice.
  if (!visit.invoiceData) await loadInvoiceDetails();
  const { invoiceData } = visit;
  if (!invoiceData) return;
  const { id, invoicenumber } = invoiceData;
  const kind = isQuote(invoiceData) ? 'quote' : 'invoice';
  // The address opens the document to whoever has it: it goes into no message and no report.
  const address = `${myNS.config.server}file/crm/${companyID}/${kind}/${id}/?sid=${sessionID}`;
  try {
    const file = await downloadUnderNotice(address, `${id}${kind}.pdf`);
    await openDocument(file, invoicenumber);
  } catch (error) {
    const isFull = error instanceof DeviceFullError;
    GLOBAL_TOAST.show(isFull ? error.message : 'Error downloading file.');
  }
}
