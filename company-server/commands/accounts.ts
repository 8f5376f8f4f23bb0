import { type Entry, find, fromJSON, now, sameId, save, search } from '../entries.ts';
import { documentKind, documentNumber } from '../sample/accounts.ts';
import type { Command, Family, Fields, SampleCompany } from '../types.ts';

const OPEN = 1;
const CANCELLED = 3;

const kinds: Record<string, string> = {
  invoice: documentKind.invoice,
  quote: documentKind.quote,
  pay: documentKind.expense,
};

const gone = { error: 'This document no longer exists.' };

/** Answers about a document that is there, or refuses. */
const withDocument =
  (idField: string, answer: (document: Entry, fields: Fields, company: SampleCompany) => unknown) =>
  (fields: Fields, company: SampleCompany): unknown => {
    const document = find(company.data.documents, fields[idField]);
    return document ? answer(document, fields, company) : gone;
  };

interface Line {
  id?: string;
  item?: string;
  description?: string;
  quantity?: string;
  unitAmount?: string;
  discount?: string;
  account?: string;
  tax?: string;
}

/** The editor's lines, as the document keeps them. */
const linesOf = (lines: Record<string, Line> = {}): Entry[] =>
  Object.values(lines).map((line, index) => ({
    id: Number(line.id) || index + 1,
    itemid: line.item ?? 0,
    code: '',
    description: line.description ?? '',
    quantity: Number(line.quantity ?? 1),
    unitamount: Number(line.unitAmount ?? 0),
    discount: Number(line.discount ?? 0),
    accountcode: line.account ?? '',
    taxtype: line.tax ?? '',
    taxamount: 0,
  }));

const edit: Command = ({ id, data: posted }, { data }) => {
  const { line, ...form } = fromJSON(posted);
  const lines = linesOf(line as Record<string, Line>);
  const subtotal = lines.reduce(
    (sum, { quantity, unitamount, discount }) =>
      sum + Number(quantity) * Number(unitamount) * (1 - Number(discount) / 100),
    0,
  );
  const type = find(data.documents, id)?.type ?? kinds[String(form.type)] ?? documentKind.invoice;
  const document = save(data.documents, id, {
    amountpaid: 0,
    paid: '0',
    currency: 'AUD',
    ...find(data.documents, id),
    ...form,
    type,
    status: OPEN,
    lineitems: Object.fromEntries(lines.map((entry) => [entry.id, entry])),
    subtotal,
    tax: subtotal / 10,
    total: subtotal * 1.1,
  });
  document.invoicenumber ||= documentNumber(type, document.id);
  return {
    invoiceID: document.id,
    invoiceNumber: document.invoicenumber,
    amount: document.total,
    paid: document.amountpaid,
  };
};

const quoteToInvoice = withDocument('invoiceID', (quote, { extra }, { data }) => {
  const { id, ...content } = quote;
  const invoice = save(data.documents, 0, {
    ...content,
    type: documentKind.invoice,
    historicquoteno: quote.invoicenumber,
  });
  invoice.invoicenumber = documentNumber(documentKind.invoice, invoice.id);
  const job = find(data.jobs, (extra as Fields | undefined)?.jobID);
  if (job) Object.assign(job, { invoiceID: invoice.id, invoiceNumber: invoice.invoicenumber });
  const { invoicenumber, reference } = invoice;
  return { id: invoice.id, invoiceNumber: invoicenumber, reference, extra: { jobData: job } };
});

/** Records a payment and tells what has been paid on the document by now. */
function pay(document: Entry, amount: number, reference: unknown, { data }: SampleCompany): object {
  const date = now();
  save(data.payments, 0, { invoiceID: document.id, payamount: amount, amount, date, reference });
  const totalPayAmount = Number(document.amountpaid) + amount;
  document.amountpaid = totalPayAmount;
  document.paid = totalPayAmount >= Number(document.total) ? '1' : '0';
  return { totalPayAmount, amountPaid: amount, date };
}

const undoPayment: Command = ({ id }, { data }) => {
  const payment = find(data.payments, id);
  if (!payment) return { error: 'This payment has already been reversed.' };
  data.payments = data.payments.filter((other) => other !== payment);
  const document = find(data.documents, payment.invoiceID);
  if (!document) return;
  document.amountpaid = Number(document.amountpaid) - Number(payment.payamount);
  document.paid = '0';
};

const emailText = withDocument('id', ({ invoicenumber, total, clientid }, _, { data }) => ({
  title: `${invoicenumber} from ${data.company.name}`,
  content: `<p>Please find ${invoicenumber} over $${total} attached.</p>`,
  bcc: data.users[0]?.email,
  client: { primarycontactemail: find(data.clients, clientid)?.primaryContactEmail },
}));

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

const link = (path: string, member: string, idField: string): Command =>
  withDocument(idField, ({ id }, _, { address, data }) => ({
    [member]: `${address}crm/accounts/${path}/${data.company.id}/${id}/`,
  }));

const payNowLink = link('invoice/pay', 'paynow_link', 'invoiceId');

const listOf =
  (type: string): Command =>
  ({ page, clientID, searchType, searchValue }, { data }) => {
    const isAsked: Record<string, (document: Entry) => boolean> = {
      1: ({ paid }) => paid !== '1',
      2: ({ paid }) => paid === '1',
      3: ({ paid, expectedpaydate }) => paid !== '1' && Number(expectedpaydate) < now(),
    };
    const documents = data.documents.filter(
      (document) =>
        document.type === type &&
        (!Number(clientID) || sameId(document.clientid, clientID)) &&
        (isAsked[String(searchType)]?.(document) ?? true),
    );
    return { data: search(documents, searchValue, page), serverTime: now() };
  };

const cardPayment: Command = ({ data }) => {
  const details = JSON.parse(decodeURIComponent(atob(String(data))));
  if (!details.stripeToken) return { error: { message: 'The card was declined.' } };
  return { transactionID: `ch_${now()}`, amountPaid: details.amount };
};

export const accountsFamilies: Record<string, Family> = {
  'crm/invoice': {
    load: ({ id, invoiceType }, { data }) =>
      find(data.documents, id) ??
      (Number(id) ? gone : { id: 0, type: kinds[String(invoiceType)], lineitems: {} }),
    edit,
    quoteToInvoice,
    changeDueDate: withDocument('invoiceID', (document, { date }) => {
      document.expectedpaydate = Math.floor(Date.parse(String(date)) / 1000);
    }),
    open: withDocument('invoiceID', (document) => {
      document.status = OPEN;
    }),
    cancel: withDocument('invoiceID', (document) => {
      document.status = CANCELLED;
    }),
    job: linkedJob,
    loadAttachments: () => ({ res: [] }),
    emailText,
    email: withDocument('id', (document) => {
      document.lastemailed = now();
    }),
    addPayment2V3: withDocument('id', (document, { payload }, company) => {
      const { paymentAmount, paymentReference } = payload as Fields;
      return pay(document, Number(paymentAmount), paymentReference, company);
    }),
    addPayment: withDocument('id', (document, { payAmount, reference }, company) =>
      pay(document, Number(payAmount), reference, company),
    ),
    undoPayment,
    link: link('invoice/pay', 'link', 'id'),
    getPayNowLink: payNowLink,
    getQuoteAcceptLink: link('quote/accept', 'quoteaccept_link', 'quoteId'),
  },
  invoice: {
    list: listOf(documentKind.invoice),
    listPayments: ({ page, invoiceID, searchValue }, { data }) => ({
      data: search(
        data.payments.filter(
          (payment) => !Number(invoiceID) || sameId(payment.invoiceID, invoiceID),
        ),
        searchValue,
        page,
      ),
    }),
    getPayNowLink: payNowLink,
    fetchDetails: withDocument('id', (invoice) => ({ invoice, attachments: [] })),
  },
  quote: { list: listOf(documentKind.quote) },
  pay: {
    list: listOf(documentKind.expense),
    requestKey: () => ({ key: 'pk_test_copperline' }),
    payV2: cardPayment,
  },
  check: { stripe: () => ({}) },
};
