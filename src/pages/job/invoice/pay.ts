/*
 * Hands the job's loaded document to the payment form or the sharing menu, and does nothing while
 * none is loaded.
 */
import { sync } from '../../../api/sync';
import { takePayment } from '../../../shell/payment/take-payment';
import { owed } from '../../accounts/documents';
import { shareDocument } from '../../accounts/pay-now/share-document';
import { visit } from '../visit';
import { loadInvoiceDetails } from './panel';

export function invoiceAddPayment(): void {
  const { job, invoiceData } = visit;
  if (!job || !invoiceData) return;
  const document = {
    id: job.invoiceID,
    number: invoiceData.invoicenumber,
    kind: 'invoice',
    owed: owed(invoiceData),
    email: job.primaryContactEmail,
  };
  // Sync and reload start side by side and aren't waited for; the reload passes false, as nobody
  // asked for it.
  void takePayment(document, () => {
    void sync.init();
    void loadInvoiceDetails(false);
  });
}

export function invoiceShareModal(): void {
  const { invoiceData, jobID } = visit;
  if (invoiceData) shareDocument(invoiceData, jobID);
}
