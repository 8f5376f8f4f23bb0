import { atHour, companyTime, type Entry, find, fromJSON, save } from '../entries.ts';
import { documentKind, documentNumber } from '../sample/accounts.ts';
import type { Command, Fields, SampleCompany } from '../types.ts';

type Texts = Record<string, string>;

const INCLUSIVE = 1;
const EXCLUSIVE = 2;

export const kinds: Texts = {
  invoice: documentKind.invoice,
  quote: documentKind.quote,
  pay: documentKind.expense,
};

const cents = (amount: number): number => Math.round((amount + Number.EPSILON) * 100) / 100;

/** A line of the editor as the document keeps it, with what it comes to and the tax on that. */
function lineOf(line: Texts, id: number, taxMode: number, { data }: SampleCompany): Entry {
  const rate = Number(data.taxRates.find(({ type }) => type === line.tax)?.taxRate) / 100 || 0;
  const amount = cents(
    Number(line.quantity) * Number(line.unitAmount) * (1 - Number(line.discount) / 100),
  );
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

/** Takes what the app's editor has written. New lines get their ids here. */
export const edit: Command = ({ id, data: posted }, company) => {
  const { data } = company;
  const form = fromJSON(posted) as Texts & { line?: Record<string, Texts>; signatures?: Fields };
  const before = find(data.documents, id);
  const type = before?.type ?? kinds[form.invoiceType ?? ''] ?? documentKind.invoice;
  const taxMode = Number(form.taxType);
  let lastID = Math.max(0, ...data.documents.flatMap(lineIDs));
  const lines = Object.values(form.line ?? {}).map((line) => {
    const lineID = Number(line.id) || ++lastID;
    return lineOf(line, lineID, taxMode, company);
  });
  const sum = (member: string): number =>
    cents(lines.reduce((total, line) => total + Number(line[member]), 0));
  const tax = sum('taxamount');
  const subtotal = cents(sum('amount') - (taxMode === INCLUSIVE ? tax : 0));
  const client = find(data.clients, form.clientid);
  const document = save(data.documents, id, {
    ...{ amountpaid: 0, paid: '0', historicquoteno: '', lastemailed: 0, history: [] },
    ...{ attachedto: {}, addresses: {}, cantEdit: '0', cantEditMessage: '' },
    ...before,
    type,
    leadid: form.leadID,
    clientid: form.clientid,
    billingname: client?.companyName,
    companyname: client?.companyName,
    contactid: client?.primaryContact,
    primaryContact: client?.primaryContact,
    primaryContactName: client?.primaryContactName,
    primaryContactPhone: client?.primaryContactPhone,
    primaryContactEmail: client?.primaryContactEmail,
    primaryemail: client?.primaryContactEmail,
    invoicedate: companyTime(form.date ?? '') ?? 0,
    expectedpaydate: companyTime(form.dueDate ?? '') ?? 0,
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
  document.invoicenumber ||= documentNumber(type, document.id);
  linkToLead(document, company);
  return {
    invoiceID: document.id,
    invoiceNumber: document.invoicenumber,
    amount: document.total,
    paid: document.amountpaid,
  };
};

/** A lead lists the ids of its quotes and invoices by themselves. */
function linkToLead({ id, type, leadid }: Entry, { data }: SampleCompany): void {
  const lead = find(data.leads, leadid);
  if (!lead) return;
  const list = type === documentKind.quote ? 'quo' : 'inv';
  const related = lead.relatedto as Record<string, Fields>;
  lead.relatedto = { ...related, [list]: { ...related[list], [id]: id } };
}

const lineIDs = ({ lineitems }: Entry): number[] =>
  Object.values(Object(lineitems)).map((line) => Number((line as Entry).id));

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
            ...{ id: 0, itemid: 0, code: '', description: lead.title, quantity: 1 },
            ...{ unitamount: lead.expectedValue, accountcode: '200', taxtype: 'OUTPUT' },
          },
        }
      : {},
  };
}
