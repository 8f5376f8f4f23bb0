/*
 * Turns the documents that the server lists into the markup of their rows, one function for each
 * kind. Each works out the status tags and a list of labelled lines, then gives both to its
 * template along with the raw fields. Invoices and expenses share the judgement by payment, on a
 * clock handed in by the caller, while quotes are judged by expiry, type and what is attached to
 * them.
 */
import type { ListedDocument } from '../../../api/network/catalogue/accounts';
import { date, type Instant } from '../../../core/dates';
import { readAmount } from '../../../core/numbers';
import { unixTime } from '../../../core/unix-time';
import { type Id, isSetId, recordIn, sameId } from '../../../core/values';
import '../../../shell/template-helpers';
import { day, emailed } from '../documents';
import tExpenseList from './tExpenseList.hbs';
import tInvoiceList from './tInvoiceList.hbs';
import tQuoteList from './tQuoteList.hbs';

/** A fact of a row. It is left out when it has no text. */
export interface Line {
  label: string;
  text: unknown;
  /** In smaller type behind it. */
  more?: unknown;
  /** A class to find the text by. */
  mark?: string;
}

export interface Tag {
  /**
   * A CSS class; `showStatus` writes it into the class of the row's status element.
   */
  colour: string;
  text: string;
}

/**
 * These objects are compared by identity, in `invoiceRow` and when a quote's buttons are switched,
 * and `openQuote` compares the text of `expired` with what the row shows. A copy with the same
 * content doesn't count as the same tag.
 */
export const tags = {
  open: { colour: 'tag-grey', text: 'Open' },
  won: { colour: 'tag-green', text: 'Won' },
  accepted: { colour: 'tag-green', text: 'Accepted' },
  lost: { colour: 'tag-red', text: 'Lost' },
  expired: { colour: 'tag-red', text: 'Expired' },
  unpaid: { colour: 'tag-orange', text: 'Unpaid' },
  overdue: { colour: 'tag-red', text: 'Overdue' },
  paid: { colour: 'tag-green', text: 'Paid' },
  cancelled: { colour: 'tag-red', text: 'Cancelled' },
  invoice: { colour: 'tag-orange', text: 'Invoice' },
  job: { colour: 'tag-darkblue', text: 'Job' },
};

const DRAFT = 0;
const ACCEPTED = 2;
/** An invoice is cancelled then, and a quote lost. */
const CLOSED = 3;

/**
 * Values of `type`, not of `status`: the 2 here and the 2 of `ACCEPTED` are unrelated.
 */
const QUOTE = 2;
const INVOICE = 0;

const contactLines = (row: ListedDocument): Line[] => [
  { label: 'Contact:', text: row.primaryContactName },
  { label: 'Phone:', text: row.primaryContactPhone },
  { label: 'Email:', text: row.primaryContactEmail },
];
/** An amount of 0 is left out, whether the server writes 0, "0" or "0.00". */
const unlessNothing = (amount: Id): Id | false => readAmount(amount) !== 0 && amount;
const total = (row: ListedDocument): Line => ({
  label: 'Total:',
  text: unlessNothing(row.total),
  more: row.currency,
});
/**
 * `addPayment` finds the amount by this mark. With nothing paid yet the line is left out, so that
 * action then updates only the row's data.
 */
const paid = (row: ListedDocument): Line => ({
  label: 'Amount Paid:',
  text: unlessNothing(row.amountpaid),
  more: row.currency,
  mark: 'document-paid',
});
const lead = ({ leadid }: ListedDocument): Line => ({
  label: 'Lead ID:',
  text: isSetId(leadid) && leadid,
});

/** By the server's clock. What can't be read is never paid. */
function paymentTag({ amountpaid, total, expectedpaydate }: ListedDocument, now: Instant): Tag {
  const sum = readAmount(total);
  // An amount paid that can't be read counts as 0. With a total of 100, a payment of 100 or more
  // gives Paid, and 40 goes on to the date.
  if (sum !== undefined && (readAmount(amountpaid) ?? 0) >= sum) return tags.paid;
  // The moment of the due date itself is already overdue, and so is a date that is no number,
  // since a comparison with NaN is false.
  return Number(now) < Number(expectedpaydate) ? tags.unpaid : tags.overdue;
}

function invoiceTag(row: ListedDocument, now: Instant): Tag {
  if (sameId(row.status, CLOSED)) return tags.cancelled;
  // Without this, 0 paid of 0 would pass `>=` in `paymentTag` and show as Paid. Such an invoice
  // stays Unpaid whatever its date; expenses go straight to `paymentTag` and don't get this
  // exception.
  const isFree = readAmount(row.total) === 0 && !readAmount(row.amountpaid);
  const tag = isFree ? tags.unpaid : paymentTag(row, now);
  // A draft keeps the colour of its payment tag under another text. The spread makes a new object,
  // so `isPaid` in `invoiceRow` is false for every draft.
  return sameId(row.status, DRAFT) ? { ...tag, text: 'Draft' } : tag;
}

export function invoiceRow(row: ListedDocument, now: Instant): string {
  const { invoicenumber, reference, lastemailed } = row;
  const tag = invoiceTag(row, now);
  return tInvoiceList({
    ...row,
    word: 'invoice',
    callType: 'invoice',
    tags: [tag],
    isPaid: tag === tags.paid,
    lines: [
      { label: 'Invoice:', text: invoicenumber, more: reference },
      { label: 'Due:', text: day(row.invoicedate) },
      { label: 'Last Emailed:', text: emailed(lastemailed) },
      { label: 'Address:', text: row.addressto },
      total(row),
      paid(row),
      ...contactLines(row),
      lead(row),
    ],
  });
}

export function expenseRow(row: ListedDocument, now: Instant): string {
  return tExpenseList({
    ...row,
    word: 'pay',
    callType: 'expense',
    tags: [paymentTag(row, now)],
    lines: [
      { label: 'Invoice:', text: row.invoicenumber, more: row.reference },
      { label: 'Due:', text: day(row.invoicedate) },
      total(row),
      paid(row),
      ...contactLines(row),
    ],
  });
}

/** The quotes expire by the phone's own clock. */
export function quoteRow(row: ListedDocument, isPicked: boolean): string {
  const { invoicenumber, reference, historicquoteno, historicreference, lastemailed } = row;
  const { invoice, job }: { invoice?: object; job?: object } = recordIn(row.attachedto);
  // A missing date gives NaN and the quote doesn't expire, the reverse of `paymentTag`; null reads
  // as 0 and has long expired.
  const isExpired = Number(row.expectedpaydate) < unixTime();
  // Either sign is enough: a former quote number, or a type that is now `INVOICE`. The row then
  // leads with the invoice's number and puts the former quote number on a line of its own.
  const isConverted = Boolean(historicquoteno) || sameId(row.type, INVOICE);
  const number = { label: 'Invoice:', text: invoicenumber, more: reference };
  // An unset time gives false, which leaves the line out instead of showing a date made from 0.
  const emailedOn = isSetId(lastemailed) && date('dS M Y h:ia', lastemailed);
  return tQuoteList({
    ...row,
    word: 'quote',
    callType: 'invoice',
    isConverted,
    isPicked,
    isLost: isExpired || sameId(row.status, CLOSED),
    jobText: job === undefined ? 'Convert to Job' : 'Open Job',
    tags: [
      isConverted || job !== undefined ? tags.won : quoteTag(row, isExpired),
      ...(historicquoteno ? [tags.invoice] : []),
      ...(invoice === undefined ? [] : [tags.invoice]),
      ...(job === undefined ? [] : [tags.job]),
    ],
    lines: [
      ...(isConverted
        ? [
            number,
            { label: 'Quote:', text: invoicenumber && historicquoteno, more: historicreference },
          ]
        : [{ ...number, label: 'Quote:' }]),
      { label: 'Due:', text: day(row.invoicedate) },
      { label: isConverted ? 'Last Emailed' : 'Last Emailed:', text: emailedOn },
      total(row),
      ...contactLines(row),
      lead(row),
    ],
  });
}

/**
 * Asked only for quotes that are neither converted nor attached to a job. The order matters:
 * expiry comes before status, so an accepted quote past its date shows Expired, not Accepted.
 */
function quoteTag({ type, status }: ListedDocument, isExpired: boolean): Tag {
  if (!sameId(type, QUOTE)) return tags.open;
  if (isExpired) return tags.expired;
  if (sameId(status, CLOSED)) return tags.lost;
  return sameId(status, ACCEPTED) ? tags.accepted : tags.open;
}
