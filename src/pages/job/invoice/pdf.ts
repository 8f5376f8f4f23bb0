import { isQuote } from '../../accounts/documents';
import { viewPDF } from '../../accounts/pdf';
import { visit } from '../visit';

/** Shows the document as the client gets it. */
export async function invoiceViewPDF(): Promise<void> {
  const { invoiceData } = visit;
  if (!invoiceData) return;
  const { id, invoicenumber } = invoiceData;
  await viewPDF(isQuote(invoiceData) ? 'quote' : 'invoice', id, invoicenumber);
}
