import { crm } from '../../../api/crm';
import { settings } from '../../../api/db/crm/settings';
import { instantOf, wallClock } from '../../../core/company-clock';
import { date, dateFormat } from '../../../core/dates';
import { customDatePlugin } from '../../../core/device-kind';
import { readTime } from '../../../core/read-time';
import { find } from '../../../page-kit';
import { editForm, editing } from './editing';

const ON_COMPLETION = 'On Completion';

/** What stands behind a day in terms such as "20 of next month": whether its month is the invoice's or the next. */
const monthWords: Record<string, 0 | 1> = {
  'of next month': 1,
  ofnextmonth: 1,
  OfNextMonth: 1,
  'of current month': 0,
  ofcurrentmonth: 0,
  OfCurrentMonth: 0,
};

/**
 * When an invoice of that date is due, in the words of the client's terms: "20 of next month",
 * "14 Days". Terms that say nothing make it due on its date.
 */
export function processDateFromBillingTerms(begin: string, terms: string): string | undefined {
  if (!terms || terms === ON_COMPLETION) return begin || undefined;
  const day = readTime(begin);
  if (day === false) return undefined;
  const [first = '', ...rest] = terms.split(' ');
  const words = rest.join(' ');
  if (Object.hasOwn(monthWords, words)) {
    const named = Number(first.replace(/\D/g, ''));
    return monthWords[words] ? dayOfNextMonth(day, named) : dayOfThisMonth(day, named);
  }
  // A number alone counts days.
  const wait = words === '' && /^\+?\d+$/.test(first) ? `${first} days` : terms;
  const due = terms === 'now' ? day : readTime(`+${wait}`, day);
  return date(dateFormat(), due || day);
}

/** Where no day is named, as in "End of next month", the last one is meant. */
function dayOfNextMonth(instant: number, named: number): string {
  const last = endOfMonth(instant, 1);
  const day = last.setUTCDate(Math.min(named || 31, last.getUTCDate()));
  return date(customDatePlugin ? dateFormat() : 'Y-m-d', instantOf(day / 1000));
}

function dayOfThisMonth(instant: number, named: number): string {
  const day = String(named || endOfMonth(instant, 0).getUTCDate()).padStart(2, '0');
  return customDatePlugin ? `${day}-${date('M-Y', instant)}` : `${date('Y-m', instant)}-${day}`;
}

/** The last day of a month on the company's clock, carried as if it were UTC. */
function endOfMonth(instant: number, monthsLater: number): Date {
  const day = new Date(wallClock(instant) * 1000);
  return new Date(Date.UTC(day.getUTCFullYear(), day.getUTCMonth() + monthsLater + 1, 0));
}

const dueField = (): HTMLInputElement => find(editForm(), '#invoice-dueDateField');

export function processNewOnDueDate(date: string, terms: string): void {
  const field = dueField();
  field.value = processDateFromBillingTerms(date, terms) ?? field.value;
  field.dispatchEvent(new Event('change', { bubbles: true }));
}

/** The terms of the client, else of the company. Empty ones of a client are terms too. */
async function termsOf(clientID: string): Promise<string> {
  const client = await crm.loadClientSimplePromise(clientID).catch(() => undefined);
  return client?.billingTerms ?? (await settings.load()).defaultSalesDueDate;
}

/** An invoice is due as its client has agreed. Quotes and expenses keep the date that they have. */
export async function invoiceOnChangeDate(): Promise<void> {
  if (editing.type !== 'invoice') return;
  const form = editForm();
  const date = find<HTMLInputElement>(form, '#invoice-invoicePicker');
  const client = find<HTMLInputElement>(form, '#invoiceBillingID');
  const [asked, clientID] = [date.value, client.value];
  const terms = await termsOf(clientID);
  const isSame = date.value === asked && client.value === clientID;
  if (isSame && form.isConnected) processNewOnDueDate(asked, terms);
}
