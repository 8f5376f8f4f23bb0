import type { Fields } from '../../host-page';
import type { ChangeReply, Id, ListReply, SearchQuery } from './common';

/** An account in the company's books. */
export interface AccountRow {
  id: string;
  name: string;
  description: string;
  code: string;
  type: string;
  taxtype: string;
  /** "1" when payments may be booked to it. */
  enablepayment?: unknown;
  externalsourceid: string;
}

export interface AccountsAdapter {
  list(query?: SearchQuery): Promise<ListReply<AccountRow>>;
}

export interface PaynowLink extends ChangeReply {
  paynow_link?: string;
  stripe_enabled?: boolean;
  paynow_enabled?: boolean;
}

export interface QuoteAcceptLink extends ChangeReply {
  quoteaccept_link?: string;
  quoteaccept_enabled?: boolean;
  quote_status?: number;
}

/** An invoice with the messages that take it to the client. */
export interface InvoiceDetails extends ChangeReply {
  invoice?: Fields;
  messageEmail?: Fields;
  messageSms?: string;
  attachments?: unknown[];
}

/** All three give false when the server is out of reach. */
export interface InvoiceAdapter {
  /** Where the client pays. */
  getPaynowLink(invoiceId: Id): Promise<PaynowLink | false>;
  /** Where the client accepts the quote. */
  getQuoteAcceptLink(quoteId: Id): Promise<QuoteAcceptLink | false>;
  read(invoiceId: Id): Promise<InvoiceDetails | false>;
}

/** Rows of the report on invoices. */
export interface InvoicesAdapter {
  create(invoice: Fields): Promise<undefined>;
  update(invoice: Fields): Promise<undefined>;
  /** Null when there is no such invoice. */
  read(id: Id, type?: unknown): Promise<Fields | null>;
}
