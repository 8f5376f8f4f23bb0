import {
  atHour,
  companyTime,
  type Entry,
  find,
  fromJSON,
  membersOf,
  now,
  sameId,
  save,
} from '../entries.ts';
import { cents } from '../money.ts';
import { documentKind } from '../sample/accounts.ts';
import type { SampleData } from '../sample/index.ts';
import type { Command, Fields, SampleCompany } from '../types.ts';

type Texts = Record<string, string>;

const INCLUSIVE = 1;
const EXCLUSIVE = 2;

const kinds: Texts = {
  invoice: documentKind.invoice,
  quote: documentKind.quote,
  pay: documentKind.expense,
};

/** A line of the editor as the document keeps it, with what it comes to and the tax on that. */
function lineOf(line: Texts, id: number, taxMode: number, { data }: SampleCompany): Entry {
  const rate = Number(data.taxRates.find(({ type }) => type === line.tax)?.taxRate) / 100 || 0;
  const net =
    Number(line.quantity) * Number(line.unitAmount) * (1 - (Number(line.discount) || 0) / 100);
  // Half a cent makes a reduction larger too, but not the tax on it: so it is in the editor.
  const amount = Math.sign(net) * cents(Math.abs(net));
  const taxed: Record<number, number> = {
    [INCLUSIVE]: amount - amount / (1 + rate),
    [EXCLUSIVE]: amount * rate,
  };
  return {
    id,
    itemid: line.item,
    code: line.itemFull,
    description: line.description,
    quantity: line.quantity,
    unitamount: line.unitAmount,
    discount: line.discount,
    accountcode: line.account,
    taxtype: line.tax,
    taxamount: cents(taxed[taxMode] ?? 0),
    amount,
  };
}

/** Keeps what the app's editor has written. New lines get their ids here. */
export function saveDocument(id: unknown, form: Fields, company: SampleCompany): Entry {
  const { data } = company;
  const before = find(data.documents, id);
  const type = before?.type ?? kinds[String(form.invoiceType)] ?? documentKind.invoice;
  const taxMode = Number(form.taxType);
  let lastID = Math.max(0, ...data.documents.flatMap(lineIDs));
  const lines = Object.values((form.line ?? {}) as Record<string, Texts>).map((line) => {
    const lineID = Number(line.id) || ++lastID;
    return lineOf(line, lineID, taxMode, company);
  });
  const sum = (member: string): number =>
    cents(lines.reduce((total, line) => total + Number(line[member]), 0));
  const tax = sum('taxamount');
  const subtotal = cents(sum('amount') - (taxMode === INCLUSIVE ? tax : 0));
  const document = save(data.documents, id, {
    amountpaid: 0,
    paid: '0',
    historicquoteno: '',
    lastemailed: 0,
    history: [],
    attachedto: {},
    addresses: {},
    cantEdit: '0',
    cantEditMessage: '',
    ...before,
    type,
    leadid: form.leadID,
    clientid: form.clientid,
    billingname: membersOf(data.clients, form.clientid).companyName,
    invoicedate: companyTime(String(form.date)) ?? 0,
    expectedpaydate: companyTime(String(form.dueDate)) ?? 0,
    invoicenumber: form.invoiceNumber,
    reference: form.referenceNumber,
    addressto: form.addressTo,
    title: form.quoteTitle,
    summary: form.quoteSummary ?? before?.summary ?? '',
    terms: form.quoteTerms ?? before?.terms ?? '',
    pdfnotes: form.pdfNotes,
    status: form.status,
    currency: form.currency,
    taxtype: form.taxType,
    signatures: form.signatures ?? {},
    lineitems: Object.fromEntries(lines.map((line) => [line.id, line])),
    subtotal,
    tax,
    total: cents(subtotal + tax),
  });
  document.invoicenumber ||= nextNumber(type, data);
  linkToLead(document, company);
  countPayments(document, Number(document.amountpaid), data);
  return document;
}

export const edit: Command = ({ id, data: posted }, company) => {
  const document = saveDocument(id, fromJSON(posted), company);
  return {
    invoiceID: document.id,
    invoiceNumber: document.invoicenumber,
    amount: document.total,
    paid: document.amountpaid,
  };
};

/** Where the settings have the beginning of a document's number, and the number itself. */
const numbering: Record<string, [group: string, prefix: string, next: string]> = {
  [documentKind.invoice]: ['Invoice', 'invoicePrefix', 'nextInvoiceNumber'],
  [documentKind.quote]: ['Quote', 'quotePrefix', 'nextQuoteNumber'],
  [documentKind.expense]: ['Expense', 'purchasePrefix', 'nextPurchaseNumber'],
};

export function nextNumber(type: unknown, { accountsSettings }: SampleData): string {
  const [group, prefix, next] = numbering[String(type)] ?? ['', '', ''];
  const settings = accountsSettings[group] ?? {};
  const number = Number(settings[next]) || 1;
  settings[next] = number + 1;
  return `${settings[prefix]}${String(number).padStart(5, '0')}`;
}

/** Keeps how much has been paid, and tells the jobs for which the document was written. */
export function countPayments(document: Entry, payments: number, { jobs }: SampleData): void {
  const amountpaid = cents(payments);
  const isPaid = amountpaid > 0 && amountpaid >= Number(document.total);
  Object.assign(document, { amountpaid, paid: isPaid ? '1' : '0' });
  for (const job of jobs) {
    if (!sameId(job.invoiceID, document.id)) continue;
    Object.assign(job, ofDocument(document), { dateModified: now() });
  }
}

/** What a job tells of its quote or invoice. */
export const ofDocument = (document: Entry | undefined): Fields => ({
  invoiceID: document?.id ?? 0,
  invoiceNumber: document?.invoicenumber ?? '',
  invoiceAmount: document?.total ?? 0,
  invoiceAmountPaid: document?.amountpaid ?? 0,
});

/** A lead lists the ids of its quotes and invoices by themselves, and names the last one. */
function linkToLead(document: Entry, { data }: SampleCompany): void {
  const { id, type, leadid, invoicenumber: invoiceNumber } = document;
  const lead = find(data.leads, leadid);
  if (!lead) return;
  const list = type === documentKind.quote ? 'quo' : 'inv';
  const related = lead.relatedto as Record<string, Fields>;
  const relatedto = { ...related, [list]: { ...related[list], [id]: id } };
  Object.assign(lead, { relatedto, invoiceID: id, invoiceNumber });
}

const lineIDs = ({ lineitems }: Entry): number[] =>
  Object.values(Object(lineitems)).map((line) => Number((line as Entry).id));

/** The id of the document that a lead has led to. Who wants an invoice may get the quote to convert. */
export function madeFromLead(leadID: unknown, word: unknown, { data }: SampleCompany): unknown {
  const { quo, inv } = Object(find(data.leads, leadID)?.relatedto);
  return Object.keys({ ...(word === 'quote' ? quo : (inv ?? quo)) })[0];
}

/** With what the quote or invoice of a lead begins. */
export function documentOfLead(leadID: unknown, word: unknown, { data }: SampleCompany): object {
  const lead = find(data.leads, leadID);
  const client = find(data.clients, lead?.clientID);
  return {
    id: 0,
    type: kinds[String(word)],
    leadid: lead?.id ?? 0,
    clientid: client?.id ?? 0,
    billingname: client?.companyName ?? '',
    addressto: client?.primaryAddress ?? '',
    expectedpaydate: atHour(9, word === 'quote' ? 30 : 14),
    title: lead?.title ?? '',
    taxtype: EXCLUSIVE,
    currency: 'AUD',
    lineitems: lead
      ? {
          0: {
            id: 0,
            itemid: 0,
            code: '',
            description: lead.title,
            quantity: 1,
            unitamount: lead.expectedValue,
            accountcode: '200',
            taxtype: 'OUTPUT',
          },
        }
      : {},
  };
}
