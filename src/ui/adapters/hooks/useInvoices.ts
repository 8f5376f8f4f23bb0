import type { InvoiceAdapter } from '../types';
import useAdapter from './useAdapter';

/** What there is to know of a single invoice or quote. */
export default function useInvoices(): InvoiceAdapter & { ready: boolean } {
  const { ready, withAdapter } = useAdapter('invoice');
  return {
    getPaynowLink: (invoiceID) => withAdapter((adapter) => adapter.getPaynowLink(invoiceID)),
    getQuoteAcceptLink: (quoteID) => withAdapter((adapter) => adapter.getQuoteAcceptLink(quoteID)),
    read: (invoiceID) => withAdapter((adapter) => adapter.read(invoiceID)),
    ready,
  };
}
