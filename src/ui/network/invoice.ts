/*
 * Asks the company server for an invoice's details and for payment and quote links; the answer may
 * be false instead of an object, so callers must check it before use.
 */
import type { Id, InvoiceDetails, PaynowLink, QuoteAcceptLink } from '../adapters/types';
import { ask } from './answers';
import { createGlobalPayload, createPayload } from './payloads';

const PATH = '/crm/invoice';

export const getPaynowLink = (invoiceId: Id): Promise<PaynowLink | false> =>
  ask(PATH, createGlobalPayload('crm/invoice', 'getPayNowLink', { invoiceId }));

export const getQuoteAcceptLink = (quoteId: Id): Promise<QuoteAcceptLink | false> =>
  ask(PATH, createGlobalPayload('crm/invoice', 'getQuoteAcceptLink', { quoteId }));

export const read = (invoiceId: Id): Promise<InvoiceDetails | false> =>
  ask(PATH, createPayload('invoice', 'fetchDetails', { id: invoiceId }));
