/** What the view shows of a document, as text and markup. */
import type { AccountsDocument } from '../../../api/network/catalogue/accounts';
import { cleanMarkup } from '../../../core/clean-markup';
import { type Id, isOn, isSetId, recordIn } from '../../../core/values';
import { myNS } from '../../../namespace';
import { appFlags } from '../../../records/permissions';
import { encoded } from '../../../shell/template-helpers';
import { type HistoryEntry, historyRows } from '../../notes/history';
import { day, documentKinds, documentWord, emailed, money, owed, taxModes } from '../documents';
import type { viewing } from './viewing';

/**
 * Each fact built here carries either `text` or `markup`, not both.
 */
interface Fact {
  label: string;
  text?: unknown;
  /** In place of a text. */
  markup?: string;
}

/**
 * The view's data can be reset to an empty object, so any field may be missing.
 */
type Document = Partial<AccountsDocument>;
/**
 * For each kind, ids are the keys and the numbers that people see are the values. The facts list
 * the keys of `job`, while the link texts use the values.
 */
type Links = Partial<Record<'job' | 'quote' | 'invoice', Record<string, Id>>>;

export function contentFor({ data, type, id, mode }: typeof viewing): object {
  // A type that yields no word counts as an invoice for the title and for what can be paid.
  // `factsOf` still gets the raw type, because it needs that to choose the status names.
  const word = documentWord(type) ?? 'invoice';
  const isQuote = word === 'quote';
  const links: Links = recordIn(data.attachedto);
  // A 'pay' document can be paid whatever its `paid` field says, an invoice only until it is
  // marked as paid, and a quote not at all. A quote needs an id before it can become an invoice.
  return {
    title: documentKinds[word].title,
    facts: factsOf(data, type, links),
    currency: data.currency,
    sums: {
      subtotal: money(data.subtotal),
      tax: money(data.tax),
      total: money(data.total),
      owed: owed(data),
    },
    payments: paymentsOf(data),
    maySeePayments: appFlags(myNS.flags.PHONE_ACCOUNTS_PAYMENTS),
    isPaid: !isQuote,
    canPay: word === 'pay' || (word === 'invoice' && !isOn(data.paid)),
    history: historyRows((data.history ?? []) as HistoryEntry[], data.billingname),
    links: linkTexts(links),
    canBecomeInvoice: isQuote && isSetId(id),
    canBecomeJob: mode === 'window',
  };
}

/**
 * The kinds come out in the order job, quote, invoice, and one without links adds nothing: a job
 * stored as id 7 with number 12 gives "Job 12".
 */
const linkTexts = ({ job, quote, invoice }: Links): string[] =>
  Object.entries({ Job: job, Quote: quote, Invoice: invoice }).flatMap(([kind, numbers]) =>
    Object.values(numbers ?? {}).map((number) => `${kind} ${number}`),
  );

function factsOf(data: Document, type: string, { job }: Links): Fact[] {
  // Captions fall back to those of an invoice, but status names don't: a type that isn't itself a
  // key of `documentKinds` leaves the status text undefined.
  const { view: captions, status } = documentKinds[documentWord(type) ?? 'invoice'];
  const isQuote = documentWord(type) === 'quote';
  const jobIDs = Object.keys(job ?? {});
  const { lastemailed, historicquoteno } = data;
  // A status is named by the document's own word alone.
  const names = Object.hasOwn(documentKinds, type) ? status : {};
  // The order here is the order of the result. An entry whose condition fails becomes `false` and
  // is filtered out below; the unconditional ones stay even when their text is missing. Notes are
  // plain text, so they are encoded first and given line breaks after: the other way round, the
  // breaks themselves would be encoded and show up as text.
  const facts: (Fact | false)[] = [
    { label: 'Billing Name:', text: data.billingname },
    { label: captions.date, text: day(data.invoicedate) },
    { label: captions.due, text: day(data.expectedpaydate) },
    { label: captions.number, text: data.invoicenumber },
    isSetId(lastemailed) && { label: 'Last Emailed:', text: emailed(lastemailed) },
    { label: 'Reference Number:', text: data.reference },
    Boolean(historicquoteno) && { label: 'Quote Number:', text: historicquoteno },
    jobIDs.length > 0 && { label: 'Job IDs:', text: jobIDs.join('\n') },
    isQuote && { label: 'Title:', text: data.title },
    { label: 'Location:', text: data.addressto },
    isQuote && { label: 'Summary:', markup: formatted(data.summary) },
    isQuote && { label: 'Terms:', markup: formatted(data.terms) },
    { label: 'Notes:', markup: withBreaks(encoded(data.pdfnotes)) },
    { label: 'Status:', text: names[data.status as number] },
    { label: 'Currency:', text: data.currency },
    { label: 'Tax Type:', text: taxModes[data.taxtype as number] },
  ];
  return facts.filter((fact) => fact !== false);
}

/** Each return and each line feed begins a line, but for those inside a tag. */
const withBreaks = (markup: string): string =>
  markup.replace(/<\/?[a-z][^>]*>|[\r\n]/gi, (part) => (part.length > 1 ? part : '<br>'));

/** A text of digits alone may come as a number. */
const formatted = (markup: unknown): string => cleanMarkup(withBreaks(String(markup ?? '')));

/**
 * `Object.values` takes an array as well as a record keyed by id, and missing payments give an
 * empty list. Each row shows the currency of the document.
 */
const paymentsOf = ({ payments, currency }: Document): object[] =>
  Object.values(payments ?? {}).map((payment) => ({
    currency,
    amount: money(payment.payamount),
    date: day(payment.date),
  }));
