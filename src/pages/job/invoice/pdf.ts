import { isQuote } from '../../accounts/documents';
import { mayGetPDF, viewPDF } from '../../accounts/pdf';
import { visit } from '../visit';
import { loadInvoiceDetails } from './panel';

/** Shows the document as the client gets it. */
export async function invoiceViewPDF(): Promise<void> {
  // A quote lies elsewhere than an invoice.
  if (!visit.invoiceData && mayGetPDF()) await loadInvoiceDetails();
  const { invoiceData } = visit;
  if (!invoiceData) return;
  const { id, invoicenumber } = invoiceData;
  await viewPDF(isQuote(invoiceData) ? 'quote' : 'invoice', id, invoicenumber);
}
