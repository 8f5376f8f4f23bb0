/*
 * Answers the app's accounts commands from tables that map a command's name to a function of the
 * posted fields and the company. Commands about one document mostly go through withDocument, which
 * finds it first or refuses. Documents, payments, jobs and leads are separate lists that refer to
 * one another by id, and commands change them directly, so a new document id or paid amount has to
 * be carried over to the entries that repeat it. Saving from the editor, numbering and counting
 * what is paid are left to accounts-edit.ts.
 */
import {
  atHour,
  byId,
  companyTime,
  dayInWords,
  type Entry,
  find,
  membersOf,
  now,
  sameId,
  save,
  search,
} from '../entries.ts';
import { written } from '../money.ts';
import { documentKind } from '../sample/accounts.ts';
import type { SampleData } from '../sample/index.ts';
import type { Command, Family, Fields, SampleCompany } from '../types.ts';
import { withAddress } from '../with-address.ts';
import {
  countPayments,
  documentOfLead,
  edit,
  madeFromLead,
  nextNumber,
  ofDocument,
} from './accounts-edit.ts';
import { tell } from './history.ts';

const OPEN = 1;
const CANCELLED = 3;

const gone = { error: 'This document no longer exists.' };

/** Answers about a document that is there, or refuses. */
const withDocument =
  (idField: string, answer: (document: Entry, fields: Fields, company: SampleCompany) => unknown) =>
  (fields: Fields, company: SampleCompany): unknown => {
    // Commands send the id under different names, such as id, invoiceID or quoteId, hence the
    // parameter. The refusal is an ordinary answer; nothing is thrown.
    const document = find(company.data.documents, fields[idField]);
    return document ? answer(document, fields, company) : gone;
  };

/** With its client's name and how to reach them today. */
const withClient = (document: Entry, { clients }: SampleData): Entry => {
  const client = membersOf(clients, document.clientid);
  return {
    ...document,
    companyname: client.companyName,
    contactid: client.primaryContact,
    primaryemail: client.primaryContactEmail,
    primaryContact: client.primaryContact,
    primaryContactName: client.primaryContactName,
    primaryContactPhone: client.primaryContactPhone,
    primaryContactEmail: client.primaryContactEmail,
  };
};

/** With its payments, and the job that it was written for. */
const shown = (document: Entry, { data }: SampleCompany): Entry => {
  // The link is kept on the job, so it is looked up for each answer. A job found here replaces one
  // that the document's own attachedto names.
  const job = data.jobs.find(({ invoiceID }) => sameId(invoiceID, document.id));
  return {
    ...withClient(document, data),
    payments: byId(data.payments.filter(({ invoiceID }) => sameId(invoiceID, document.id))),
    attachedto: {
      ...Object(document.attachedto),
      ...(job && { job: { [job.id]: job.jobNumber } }),
    },
  };
};

const attachmentsOf = ({ id }: Entry, company: SampleCompany): Entry[] =>
  company.data.attachments
    .filter(({ invoiceID }) => sameId(invoiceID, id))
    .map((entry) => ({ ...entry, serving: withAddress(entry, company).url }));

/** Says where the file goes. */
const addAttachment = withDocument('invoiceID', ({ id }, { ext, name, desc }, company) => {
  // Saved before the file has a name, because the name contains the new entry's id: id 12 with ext
  // pdf gives accounts-12.pdf.
  const entry = save(company.data.attachments, 0, { invoiceID: id, name, description: desc });
  const file = `accounts-${entry.id}.${ext}`;
  entry.file = file;
  return { resourceID: entry.id, upload_url: company.uploadAddress(file), verb: 'PUT' };
});

/**
 * The invoice is a new entry with an id and number of its own, and the quote is taken out of the
 * list. Its number lives on as historicquoteno, by which the list of quotes still finds it.
 */
const quoteToInvoice = withDocument('invoiceID', (quote, { extra }, { data }) => {
  // The old id is kept apart from the content: the invoice must not take it over, and the job and
  // leads that point to the quote are found by it below.
  const { id, ...content } = quote;
  const invoice = save(data.documents, 0, {
    ...content,
    type: documentKind.invoice,
    historicquoteno: quote.invoicenumber,
    invoicedate: now(),
    expectedpaydate: atHour(9, 14),
  });
  data.documents = data.documents.filter((other) => other !== quote);
  invoice.invoicenumber = nextNumber(documentKind.invoice, data);
  // A job named in the request wins over the one that pointed to the quote. Either is updated, but
  // jobData answers with the named one alone.
  const asked = find(data.jobs, (extra as Fields | undefined)?.jobID);
  const job = asked ?? data.jobs.find(({ invoiceID }) => sameId(invoiceID, id));
  if (job) Object.assign(job, ofDocument(invoice), { dateModified: now() });
  for (const lead of data.leads) nameInvoice(lead, id, invoice);
  const { invoicenumber, reference } = invoice;
  return { id: invoice.id, invoiceNumber: invoicenumber, reference, extra: { jobData: asked } };
});

/** The quote that a lead led to is gone once it is an invoice. */
function nameInvoice(lead: Entry, quoteID: number, invoice: Entry): void {
  const related = lead.relatedto as Record<string, Fields>;
  if (!related.quo?.[quoteID]) return;
  // Takes the quote out of a copy and adds the invoice. With quote 7 turned into invoice 9, quo
  // {7: 7} becomes {} and inv gains {9: 9}.
  const { [quoteID]: _converted, ...quo } = related.quo;
  const relatedto = { ...related, quo, inv: { ...related.inv, [invoice.id]: invoice.id } };
  Object.assign(lead, { relatedto, invoiceID: invoice.id, invoiceNumber: invoice.invoicenumber });
}

/** Records a payment and tells what has been paid on the document by now. */
function pay(
  document: Entry,
  amount: number,
  { day, reference, paysource }: Fields,
  { data }: SampleCompany,
): object {
  // A day that cannot be read as a date counts as now.
  const date = companyTime(String(day)) ?? now();
  const payment = { payamount: amount, amount, date, reference, paysource };
  save(data.payments, 0, { invoiceID: document.id, ...payment });
  // This updates amountpaid, so it has to run before the answer reads it. After 614.50, a payment
  // of 106.32 answers with totalPayAmount 720.82 and amountPaid 106.32.
  countPayments(document, Number(document.amountpaid) + amount, data);
  return { totalPayAmount: document.amountpaid, amountPaid: amount, date };
}

const undoPayment: Command = ({ id }, { data }) => {
  const payment = find(data.payments, id);
  if (!payment) return { error: 'This payment has already been reversed.' };
  // With the payment gone from the list, a second request to reverse it ends in the error above
  // and is not subtracted twice.
  data.payments = data.payments.filter((other) => other !== payment);
  const document = find(data.documents, payment.invoiceID);
  if (document) {
    countPayments(document, Number(document.amountpaid) - Number(payment.payamount), data);
  }
};

const emailText = withDocument(
  'id',
  ({ invoicenumber, currency, total, clientid }, _, { data }) => ({
    title: `${invoicenumber} from ${data.company.name}`,
    content: `<p>Please find ${invoicenumber} over ${currency} ${written(total)} attached.</p>`,
    bcc: data.users[0]?.email,
    client: { primarycontactemail: find(data.clients, clientid)?.primaryContactEmail },
  }),
);

/**
 * When no job points to the document, hasJob and id are 0 and the job's members are undefined; the
 * client is told either way.
 */
const linkedJob = withDocument('invoiceID', ({ id, clientid }, _, { data }) => {
  const job = data.jobs.find(({ invoiceID }) => sameId(invoiceID, id));
  return {
    hasJob: job ? 1 : 0,
    id: job?.id ?? 0,
    job: { status: job?.status, assignedTo: job?.assignedTo },
    clientData: {
      id: clientid,
      primarycontact: find(data.clients, clientid)?.primaryContact,
    },
  };
});

/**
 * The caller chooses the name of the answer's one member, as commands expect different ones. The
 * path is joined directly to the address, which therefore has to end in a slash.
 */
const link = (path: string, member: string, idField: string): Command =>
  withDocument(idField, ({ id }, _, { address, data }) => ({
    [member]: `${address}crm/accounts/${path}/${data.company.id}/${id}/`,
  }));

const payNowLink = link('invoice/pay', 'paynow_link', 'invoiceId');

type Test = (document: Entry) => boolean;

/**
 * The editor stores 0 for a due date that it cannot read, and such a document counts as late.
 */
const isLate: Test = ({ expectedpaydate }) => Number(expectedpaydate) < now();

/**
 * A part payment leaves paid at '0', so the document is still owed until countPayments finds the
 * total reached.
 */
const isOwed: Test = ({ paid, status }) => paid !== '1' && status !== CANCELLED;

/**
 * The keys are the searchType of the request. The tabs overlap: an unpaid invoice past its due
 * date is in both 1 and 3.
 */
const byPayment: Record<string, Test> = {
  1: isOwed,
  2: ({ paid }) => paid === '1',
  3: (document) => isOwed(document) && isLate(document),
};

/** What has become an invoice stays among the quotes that were won. */
const byStatus: Record<string, Test> = {
  // The due date works as the quote's expiry: at status 1 it moves from this tab to the third once
  // that date has passed.
  1: (quote) => Number(quote.status) < 2 && !isLate(quote) && !quote.historicquoteno,
  2: ({ status, historicquoteno }) => Number(status) === 2 || Boolean(historicquoteno),
  3: (quote) => (Number(quote.status) === 3 || isLate(quote)) && !quote.historicquoteno,
};

const listOf =
  (isListed: Test, tabs: Record<string, Test>): Command =>
  ({ page, clientID, searchType, searchValue }, { data }) => {
    // A clientID that is missing or 0 means all clients, and a searchType without a tab lets
    // everything through. Client names are joined before the search, since they are not in the
    // stored document.
    const documents = data.documents
      .filter(
        (document) =>
          isListed(document) &&
          (!Number(clientID) || sameId(document.clientid, clientID)) &&
          (tabs[String(searchType)]?.(document) ?? true),
      )
      .map((document) => withClient(document, data));
    return { data: search(documents, searchValue, page), serverTime: now() };
  };

const ofKind =
  (kind: string): Test =>
  ({ type }) =>
    type === kind;

const listPayments: Command = ({ page, invoiceID, searchValue }, { data }) => {
  // Without an invoiceID, or with 0, the payments of all documents are listed.
  const payments = data.payments
    .filter((payment) => !Number(invoiceID) || sameId(payment.invoiceID, invoiceID))
    .map((payment) => {
      const { invoicenumber, reference, clientid, type, currency, total, amountpaid } = membersOf(
        data.documents,
        payment.invoiceID,
      );
      // What is owed is the document's balance today, not the one after this payment: 720.82 less
      // 614.50 gives '106.32' on each of its rows. The date in words must follow the spread, or
      // the stored time would replace it.
      return {
        ...payment,
        invoicenumber,
        invReference: reference,
        type,
        currency,
        companyName: membersOf(data.clients, clientid).companyName,
        total,
        amountOwed: (Number(total) - Number(amountpaid)).toFixed(2),
        date: dayInWords(payment.date),
      };
    });
  return { data: search(payments, searchValue, page) };
};

/**
 * Only answers and stores nothing: a document's paid amount changes through the addPayment
 * commands and undoPayment.
 */
const cardPayment: Command = ({ data }) => {
  // The details are JSON, then percent-encoded, then base64, and are undone in the reverse order.
  const details = JSON.parse(decodeURIComponent(atob(String(data))));
  if (!details.stripeToken) return { error: { message: 'The card was declined.' } };
  return { transactionID: `ch_${now()}`, amountPaid: details.amount };
};

export const accountsFamilies: Record<string, Family> = {
  'crm/invoice': {
    load: ({ id, leadID, invoiceType }, company) => {
      // An id other than 0 comes first, then the document the lead has led to. If neither is
      // found, a given id is refused, while a lead gets a draft that is not saved yet.
      const wanted = Number(id) || madeFromLead(leadID, invoiceType, company);
      const document = find(company.data.documents, wanted);
      if (document) return shown(document, company);
      return Number(id) ? gone : documentOfLead(leadID, invoiceType, company);
    },
    edit,
    quoteToInvoice,
    changeDueDate: withDocument('invoiceID', (document, { date }) => {
      document.expectedpaydate = companyTime(String(date)) ?? 0;
    }),
    open: withDocument('invoiceID', (document) => {
      // This also takes back a cancellation.
      document.status = OPEN;
    }),
    cancel: withDocument('invoiceID', (document) => {
      document.status = CANCELLED;
    }),
    job: linkedJob,
    loadAttachments: withDocument('invoiceID', (document, _, company) => ({
      res: attachmentsOf(document, company),
    })),
    uploadAttachmentV2: addAttachment,
    emailText,
    email: withDocument('id', (document, fields, company) => {
      const { to, subject: title } = fields;
      document.lastemailed = now();
      tell(document, fields, company, 'Sent Email to %s (%s %s)', 11, { to, title });
    }),
    addPayment2V3: withDocument('id', (document, { payload }, company) => {
      // The same payment as in addPayment, but nested in a payload and under other names; both end
      // in pay.
      const { paymentAmount, paymentDate, paymentReference, paymentPaySource } = payload as Fields;
      const how = { day: paymentDate, reference: paymentReference, paysource: paymentPaySource };
      return pay(document, Number(paymentAmount), how, company);
    }),
    addPayment: withDocument('id', (document, { payAmount, datePaid, reference }, company) =>
      pay(document, Number(payAmount), { day: datePaid, reference }, company),
    ),
    undoPayment,
    link: link('invoice/pay', 'link', 'id'),
    getPayNowLink: payNowLink,
    getQuoteAcceptLink: link('quote/accept', 'quoteaccept_link', 'quoteId'),
  },
  invoice: {
    list: listOf(ofKind(documentKind.invoice), byPayment),
    listPayments,
    getPayNowLink: payNowLink,
    fetchDetails: withDocument('id', (invoice, _, company) => ({
      invoice: shown(invoice, company),
      attachments: attachmentsOf(invoice, company),
    })),
  },
  quote: {
    list: listOf(
      (document) => document.type === documentKind.quote || Boolean(document.historicquoteno),
      byStatus,
    ),
  },
  pay: {
    list: listOf(ofKind(documentKind.expense), byPayment),
    requestKey: () => ({ key: 'pk_test_copperline' }),
    payV2: cardPayment,
  },
  check: { stripe: () => ({}) },
};
