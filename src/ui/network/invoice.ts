import type { Id, InvoiceDetails, PaynowLink, QuoteAcceptLink } from '../adapters/types';
import type { Fields } from '../host-page';
import { post } from './http-client';
import { createGlobalPayload, createPayload } from './payloads';

/** False when the server is out of reach. */
const ask = <Reply>(command: Fields): Promise<Reply | false> =>
  post<Reply>('/crm/invoice', command).catch(() => false);

export const getPaynowLink = (invoiceId: Id): Promise<PaynowLink | false> =>
  ask(createGlobalPayload('crm/invoice', 'getPayNowLink', { invoiceId }));

export const getQuoteAcceptLink = (quoteId: Id): Promise<QuoteAcceptLink | false> =>
  ask(createGlobalPayload('crm/invoice', 'getQuoteAcceptLink', { quoteId }));

export const read = (invoiceId: Id): Promise<InvoiceDetails | false> =>
  ask(createPayload('invoice', 'fetchDetails', { id: invoiceId }));
