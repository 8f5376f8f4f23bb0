/*
 * Builds the sample company's invoices, expenses and quotes, with the payments and settings that
 * belong to them. `document` expands a short row into a full entry: it looks up the client, works
 * out tax and total and lets the last argument overrule the result. All of this runs once on
 * loading, after `clients` has been filled by its import. Payments name their document by id, and
 * the next numbers in the settings (35) follow the highest id used here (34), so a new document
 * touches those places too.
 */
import { atHour, type Entry } from '../entries.ts';
import { clients } from './clients.ts';

/** Kinds of accounts documents by the server's code. */
export const documentKind = { invoice: '0', expense: '1', quote: '2' } as const;
/**
 * Keyed by the codes themselves, so the prefix can be looked up straight from an entry's `type`.
 */
const prefixes = {
  [documentKind.invoice]: 'INV',
  [documentKind.expense]: 'PO',
  [documentKind.quote]: 'QU',
};

/**
 * Id 21 as an invoice gives INV-00021. Ids of more than five digits are kept whole.
 */
const documentNumber = (type: unknown, id: number): string =>
  `${prefixes[String(type) as keyof typeof prefixes]}-${String(id).padStart(5, '0')}`;

/**
 * Added on top of the subtotal: 250 becomes 25 of tax and a total of 275.
 */
const GST = 0.1;

/**
 * Holds one line item, from which all sums follow: 30 pipes at 14 make 420, tax 42 and total 462,
 * so a `paid` of 462 sets the paid flag to '1', while 500 against 1595 leaves it '0'. `changes` is
 * spread last and replaces even derived fields, without anything being worked out again.
 */
const document = (
  id: number,
  type: string,
  clientID: number,
  [description, quantity, unitamount]: [string, number, number],
  paid = 0,
  changes: Partial<Entry> = {},
): Entry => {
  // An unknown client doesn't stop the entry; its billing name and address are then undefined.
  const client = clients.find((row) => row.id === clientID);
  const subtotal = quantity * unitamount;
  const tax = subtotal * GST;
  // Quotes share the account and tax type of invoices; just expenses differ.
  const [accountcode, taxtype] =
    type === documentKind.expense ? ['310', 'INPUT'] : ['200', 'OUTPUT'];
  return {
    id,
    type,
    invoicenumber: documentNumber(type, id),
    reference: '',
    historicquoteno: '',
    clientid: clientID,
    billingname: client?.companyName,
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
        accountcode,
        taxtype,
        taxamount: tax,
        amount: subtotal,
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
    ...changes,
  };
};

const { invoice, expense, quote } = documentKind;
/**
 * Both dates move back by the same 30, so the 14 between issue and due date stays as in
 * `document`, but the due date now lies in the past.
 */
const late = { invoicedate: atHour(9, -40), expectedpaydate: atHour(9, -26) };

const made = (date: number): Entry => ({
  id: 0,
  idtype: 0,
  history: 'Created by the office',
  extra: '[]',
  name: 'Mia Lindqvist',
  date,
});
/**
 * `extra` is JSON as text, not an object, as the '[]' in `made` is too.
 */
const emailed = (title: string, date: number): Entry => ({
  id: 0,
  idtype: 11,
  history: 'Sent Email to %s (%s %s)',
  name: 'Mia Lindqvist',
  date,
  extra: JSON.stringify({ to: 'facilities@rosewood.example', title }),
});

/** A hand that goes up and down. */
const signed = Array.from({ length: 40 }, (_, step) => {
  // A sine wave around height 65 whose swing of 30 fades with every point, while x grows by 6:
  // point 0 is at 60, 65 and point 1 at 66, 51.
  const at = (point: number): [number, number] => [
    60 + point * 6,
    Math.round(65 - 30 * Math.sin(point / 2) * Math.exp(-point / 40)),
  ];
  // Each piece ends where the next begins, so the 40 pieces join into one stroke from x 60 to x
  // 300.
  const [[mx, my], [lx, ly]] = [at(step), at(step + 1)];
  return { mx, my, lx, ly };
});

/**
 * Histories list the newest event first. A `paid` sum above 0 on an invoice needs its match in
 * `payments`.
 */
export const documents: Entry[] = [
  document(21, invoice, 702, ['Emergency call-out', 1, 250], 0, late),
  document(22, invoice, 703, ['Rewire switchboard', 1, 1450], 500, {
    lastemailed: atHour(14, -9),
    history: [emailed('INV-00022', atHour(14, -9)), made(atHour(9, -10))],
  }),
  document(23, invoice, 705, ['Downlights', 6, 45], 0, { status: 0 }),
  document(24, invoice, 701, ['Service agreement', 1, 600], 0, { status: 3 }),
  document(25, quote, 704, ['Bathroom renovation', 1, 8200], 0, { status: 2 }),
  document(26, quote, 703, ['Solar hot water', 1, 3900], 0, { status: 3 }),
  document(27, quote, 701, ['Gas fitting', 1, 740], 0, late),
  document(28, expense, 702, ['Copper pipe', 30, 14], 462),
  document(31, invoice, 701, ['Replace hot water valve', 1, 320]),
  document(32, invoice, 704, ['New bathroom tap, fitted', 1, 180], 198),
  document(33, quote, 702, ['Yearly pump service', 2, 1200], 0, {
    title: 'Two pumps, looked after',
    summary: '<p>We <b>strip, clean and test</b> both pumps each spring.</p>',
    terms: '<p>Prices hold for 30 days.</p>',
    pdfnotes: 'Access through the north gate.\nKeys at reception.',
    signatures: { 1: { data: JSON.stringify(signed), name: 'Owen Whitlock', date: '2026-12-18' } },
    history: [emailed('QU-00033', atHour(11, -8)), made(atHour(9, -10))],
  }),
  document(34, expense, 705, ['Circulating pump', 1, 410]),
];

/**
 * Amounts repeat the `paid` of their documents: 198 is all of invoice 32 (180 and 18 tax), 500 a
 * part of invoice 22. Change both together.
 */
export const payments: Entry[] = [
  {
    id: 61,
    invoiceID: 32,
    payamount: 198,
    amount: 198,
    date: atHour(16, -2),
    reference: 'EFT 5531',
    paysource: 'EFT',
  },
  {
    id: 62,
    invoiceID: 22,
    payamount: 500,
    amount: 500,
    date: atHour(11, -6),
    reference: 'Deposit',
    paysource: 'CARD',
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
    quoteNum: 14,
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
