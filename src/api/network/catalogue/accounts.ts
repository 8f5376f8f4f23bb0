import { type Id, isSetId, recordIn } from '../../../core/values';
import {
  type Asks,
  documentEmail,
  family,
  ofExisting,
  pageNumber,
  type Row,
  whenNew,
} from './command';
import type { ServerAttachment } from './company';
import { errorAlert } from './notices';
import { addPayment2 } from './record-payment';

/** Names a kind of document between screens, to the server and in the address of its PDF. */
export type DocumentWord = 'invoice' | 'quote' | 'pay';

/** With an empty word the server goes by the document's id. */
type AskedWord = DocumentWord | '';

/** Numbers may arrive as text. */
export interface DocumentLine {
  /** 0 for one that isn't stored yet. */
  id: Id;
  /** The item of the price list, if it was made from one. */
  itemid: Id;
  code: string;
  description: string;
  quantity: Id;
  /** The price of one before the discount. */
  unitamount: Id;
  /** Per cent. */
  discount: Id;
  accountcode: string;
  /** The `type` of the tax rate. */
  taxtype: string;
  taxamount: Id;
}

interface DocumentSignature {
  /** The strokes as JSON text. */
  data: string;
  name: string;
  date: string;
}

interface DocumentPayment {
  payamount: Id;
  date: Id;
}

/** An invoice, quote or expense. Dates are unix seconds, 0 for none. */
export interface AccountsDocument extends Row {
  id: Id;
  /** 0 invoice, 1 expense, 2 quote. */
  type: Id;
  invoicenumber: string;
  reference: string;
  invoicedate: Id;
  /** When it is due, or a quote expires. */
  expectedpaydate: Id;
  addressto: string;
  /** Of these addresses, one counts where `addressto` is empty. */
  primaryAddressID: Id;
  addresses: Record<string, object>;
  title: string;
  /** Markup, as `terms` is. */
  summary: string;
  terms: string;
  pdfnotes: string;
  status: Id;
  currency: string;
  subtotal: Id;
  tax: Id;
  total: Id;
  amountpaid: Id;
  /** "1" once all of it is paid. */
  paid: Id;
  payments: Record<string, DocumentPayment> | readonly DocumentPayment[];
  /** 0 none, 2 on top of the prices, else within them. */
  taxtype: Id;
  lineitems: Record<string, DocumentLine>;
  signatures: Record<string, DocumentSignature> | readonly never[] | '' | null | false;
  /** The number that it had as a quote. */
  historicquoteno: string;
  lastemailed: Id;
  /** The numbers of what it is linked to, by kind and id; perhaps as JSON text. */
  attachedto: string | Partial<Record<'job' | 'quote' | 'invoice', Record<string, Id>>>;
  history: unknown;
  billingname: string;
  /** Where word of a payment goes. */
  primaryemail: string;
  contactid: Id;
  clientid: Id;
  leadid: Id;
  cantEdit: Id;
  cantEditMessage: string;
}

export interface SavedDocument {
  invoiceID: Id;
  invoiceNumber: string;
  amount: Id;
  paid: Id;
}

/** The invoice that a quote has become. */
export interface ConvertedQuote {
  id: Id;
  invoiceNumber?: string;
  reference?: string;
  /** The job for which it was converted, as it is now. */
  extra?: { jobData?: Row };
}

interface DocumentJob {
  /** 1 when there is one. */
  hasJob: Id;
  job: { status: Id; assignedTo: Id };
  id: Id;
  /** Whose document it is. */
  clientData: { id: Id; primarycontact: Id };
}

/** A document as the lists have it. */
export interface ListedDocument extends Row {
  id: Id;
  type: Id;
  status: Id;
  invoicenumber: string;
  reference: string;
  /** Its number and reference while it was a quote. */
  historicquoteno?: string;
  historicreference?: string;
  invoicedate: Id;
  expectedpaydate: Id;
  lastemailed: Id;
  addressto: string;
  total: Id;
  amountpaid: Id;
  currency: string;
  companyname: string;
  clientid: Id;
  primaryContact: Id;
  primaryContactName: string;
  primaryContactPhone: string;
  primaryContactEmail: string;
  leadid: Id;
  /** The records that it is linked to, by their kind; perhaps as JSON text. */
  attachedto?: string | object;
}

export interface ListedPayment extends Row {
  id: Id;
  /** The document that it belongs to, and its kind, number and reference. */
  invoiceID: Id;
  type: Id;
  invoicenumber: string;
  invReference: string;
  companyName: string;
  payamount: Id;
  currency: string;
  /** As people read it. */
  date: string;
  reference: string;
  total: Id;
  amountOwed: Id;
  paysource: string;
}

interface EmailText {
  content: string;
  title: string;
  /** Where a copy for the user goes. */
  bcc: string;
  client?: { primarycontactemail?: string };
}

/** New lines get their ids with the answer: without it they would be added again, like a new document. */
function addsMore(command: Row): boolean {
  const { line }: Row = { ...recordIn(command.data) };
  const lines: Row[] = Object.values(recordIn(line));
  return whenNew('id')(command) || lines.some(({ id }) => !isSetId(id));
}

const documents = family('crm/invoice');
const alerting = documents.sent({ once: false, notice: errorAlert });

const one = (invoiceID: Id): Asks => ({ invoiceID });

/** The accounts documents, which stand among the commands about clients. */
export const accountCommands = {
  invoice: {
    load: ofExisting(
      'document',
      documents.repeatable.command(
        'load',
        (id: Id, leadID: Id, invoiceType: AskedWord): Asks<AccountsDocument> => ({
          leadID,
          invoiceType,
          id,
        }),
      ),
      (stored, id) => !isSetId(id) || isSetId(stored.id),
    ),
    /** A refusal's `msg` is a record: `code` 401 asks to connect the accounting software again. */
    edit: documents
      .sent({ once: addsMore })
      .command(
        'edit',
        (id: Id, data: Row): Asks<SavedDocument> => ({ id, data: JSON.stringify(data) }),
      ),
    quoteToInvoice: documents.once.command(
      'quoteToInvoice',
      (invoiceID: Id, extra: { jobID?: Id }): Asks<ConvertedQuote> => ({ invoiceID, extra }),
    ),
    changeDueDate: alerting.command('changeDueDate', (invoiceID: Id, date: string) => ({
      date,
      invoiceID,
    })),
    /** Opens a lost or expired quote again. */
    open: alerting.command('open', one),
    /** Cancels an invoice, marks a quote lost. */
    cancel: alerting.command('cancel', one),
    job: alerting.command('job', (invoiceID: Id): Asks<DocumentJob> => ({ invoiceID })),
    fetchAttachments: alerting.command(
      'loadAttachments',
      (invoiceID: Id): Asks<{ res: ServerAttachment[] }> => ({ invoiceID }),
    ),
    email: documents.once.command('email', documentEmail),
    addPayment2,
    /** The address at which the client sees the document and pays. */
    payNowLink: family('invoice').repeatable.command(
      'getPayNowLink',
      (invoiceId: Id): Asks<{ paynow_link: string }> => ({ invoiceId }),
    ),
    addPayment: documents.once.command(
      'addPayment',
      (id: Id, datePaid: string, accountCode: string, reference: string, payAmount: Id) => ({
        id,
        datePaid,
        accountCode,
        reference,
        payAmount,
      }),
    ),
  },
  emailText: {
    invoice: alerting.command(
      'emailText',
      (id: Id, invoiceType: AskedWord): Asks<EmailText> => ({ id, invoiceType }),
    ),
  },
  reversePayment: documents.once.command('undoPayment', (id: Id) => ({ id })),
  secureLink: documents.repeatable.command('link', (id: Id, invoicetype: AskedWord) => ({
    id,
    invoicetype,
  })),
};

/** One page of a list. Client 0 stands for all of them, and `searchType` "all" for any state of payment. */
const list = (
  page: number,
  clientID: Id,
  searchValue: string,
  searchType: Id,
): Asks<{ data: ListedDocument[]; serverTime: Id }> => ({
  page: pageNumber(page),
  clientID,
  searchType,
  searchValue,
});

export const accountsLists = {
  fetchInvoices: family('invoice').repeatable.quietly.command('list', list),
  fetchQuotes: family('quote').repeatable.quietly.command('list', list),
  fetchExpenses: family('pay').repeatable.quietly.command('list', list),
  fetchPayments: family('invoice').repeatable.quietly.command(
    'listPayments',
    (page: number, invoiceID: Id, searchValue: string): Asks<{ data: ListedPayment[] }> => ({
      page: pageNumber(page),
      invoiceID,
      searchValue,
    }),
  ),
};
