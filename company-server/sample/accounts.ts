import { atHour, type Entry } from '../entries.ts';
import { clients, contacts } from './clients.ts';

/** Kinds of accounts documents by the server's code. */
export const documentKind = { invoice: '0', expense: '1', quote: '2' } as const;
const prefixes = {
  [documentKind.invoice]: 'INV',
  [documentKind.expense]: 'PO',
  [documentKind.quote]: 'QU',
};

export const documentNumber = (type: unknown, id: number): string =>
  `${prefixes[String(type) as keyof typeof prefixes]}-${String(id).padStart(5, '0')}`;

const GST = 0.1;

const document = (
  id: number,
  type: string,
  clientID: number,
  [description, quantity, unitamount]: [string, number, number],
  paid = 0,
): Entry => {
  const client = clients.find((row) => row.id === clientID);
  const contact = contacts.find((row) => row.clientID === clientID);
  const subtotal = quantity * unitamount;
  const tax = subtotal * GST;
  return {
    id,
    type,
    invoicenumber: documentNumber(type, id),
    reference: '',
    historicquoteno: '',
    clientid: clientID,
    billingname: client?.companyName,
    companyname: client?.companyName,
    contactid: contact?.id,
    primaryemail: client?.primaryContactEmail,
    primaryContact: contact?.id,
    primaryContactName: client?.primaryContactName,
    primaryContactPhone: client?.primaryContactPhone,
    primaryContactEmail: client?.primaryContactEmail,
    leadid: 0,
    invoicedate: atHour(9, -10),
    expectedpaydate: atHour(9, 4),
    addressto: client?.primaryAddress,
    primaryAddressID: client?.primaryAddressID,
    addresses: {},
    title: '',
    summary: '',
    terms: 'Payment within 14 days.',
    pdfnotes: '',
    status: 1,
    taxtype: 2,
    currency: 'AUD',
    lineitems: {
      1: {
        id: id * 10,
        itemid: 0,
        code: '',
        description,
        quantity,
        unitamount,
        discount: 0,
        accountcode: '200',
        taxtype: 'OUTPUT',
        taxamount: tax,
      },
    },
    subtotal,
    tax,
    total: subtotal + tax,
    amountpaid: paid,
    paid: paid >= subtotal + tax ? '1' : '0',
    lastemailed: 0,
    signatures: {},
    attachedto: {},
    history: [],
    cantEdit: '0',
    cantEditMessage: '',
  };
};

export const documents: Entry[] = [
  document(31, documentKind.invoice, 701, ['Replace hot water valve', 1, 320]),
  document(32, documentKind.invoice, 704, ['New bathroom tap, fitted', 1, 180], 198),
  document(33, documentKind.quote, 702, ['Yearly pump service', 2, 1200]),
  document(34, documentKind.expense, 705, ['Circulating pump', 1, 410]),
];

export const payments: Entry[] = [
  {
    id: 61,
    invoiceID: 32,
    payamount: 198,
    amount: 198,
    date: atHour(16, -2),
    reference: 'EFT 5531',
  },
];

/** What the company has set for its documents, as the settings screens read and save it. */
export const accountsSettings: Record<string, Record<string, unknown>> = {
  Auth: { auth: 'xero' },
  Invoice: {
    defaultSalesDueDate: '+14 Days',
    emailFooter: 'Copperline Plumbing & Electrical',
    firstTime: 0,
    inUse: 1,
    invoiceDrafts: 0,
    invoiceEmail: '',
    invoiceJobCompleted: 1,
    invoiceJobs: 0,
    invoiceList: [],
    invoicePaymentAdvice: 1,
    invoicePrefix: 'INV-',
    invoiceStatus: 'AUTHORISED',
    nextInvoiceNumber: 35,
    quoteNum: 30,
    quoteUnit: 'Days',
  },
  Quote: {
    quoteEmail: '',
    quotePrefix: 'QU-',
    quoteReminder: 0,
    quoteSummary: 'Thank you for asking us.',
    quoteTC: 'Prices hold for 30 days.',
    quoteTitle: 'Your quote',
    defaultQuoteExpiry: '+30 Days',
    nextQuoteNumber: 35,
    quoteNum: 30,
    quoteUnit: 'Days',
  },
  Expense: { purchasePrefix: 'PO-', nextPurchaseNumber: 35, purchaseTerms: '' },
};
