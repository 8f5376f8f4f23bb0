/** The accounts documents of the company, which stay on its server, and what screens ask before they open one. */
import type { AccountsDocument, DocumentWord } from '../../api/network/catalogue/accounts';
import { date, dateFormat, dateFormatTokens, timeFormatTokens, zoneDate } from '../../core/dates';
import { readAmount } from '../../core/numbers';
import { type Id, isOn, isSetId } from '../../core/values';
import { quillavenState } from '../../namespace';
import { dialogs } from '../../platform/dialogs';
import { appFlags } from '../../records/permissions';
import { userFlagBits as may } from '../../records/shared-records';
import { toNearest } from './totals';

export type { DocumentWord };

interface Captions {
  date: string;
  due: string;
  number: string;
}

interface DocumentKind {
  /** The `type` of its records. */
  code: number;
  right: number;
  title: string;
  /** The names of `status`, in the order in which they are offered. */
  status: Record<number, string>;
  editor: Captions;
  view: Captions;
  offLine: { create: string; view: string };
}

export const documentKinds: Record<DocumentWord, DocumentKind> = {
  invoice: {
    code: 0,
    right: may.PHONE_ACCOUNTS_INVOICES,
    title: 'Invoice',
    status: { 0: 'Draft', 1: 'Open', 3: 'Cancelled' },
    editor: { date: 'Invoiced On', due: 'Due Date', number: 'Invoice Number' },
    view: { date: 'Invoiced On', due: 'Due Date', number: 'Invoice Number' },
    offLine: {
      create: 'Unable to create Invoices in offline mode.',
      view: 'Unable to view Invoices in offline mode.',
    },
  },
  quote: {
    code: 2,
    right: may.PHONE_ACCOUNTS_QUOTES,
    title: 'Quote',
    status: { 1: 'Open', 2: 'Accepted', 3: 'Lost' },
    editor: { date: 'Quote Date', due: 'Expiry Date', number: 'Quote Number' },
    view: { date: 'Quote Date', due: 'Expiry', number: 'Quote Number' },
    offLine: {
      create: 'Unable to create Quotes in offline mode.',
      view: 'Unables to view quotes in offline mode.',
    },
  },
  pay: {
    code: 1,
    right: may.PHONE_ACCOUNTS_EXPENSES,
    title: 'Expense',
    status: { 1: 'Open', 2: 'Overdue', 3: 'Cancelled' },
    editor: { date: 'Purchased On', due: 'Due Date', number: 'Purchase Number' },
    view: { date: 'Invoice Date', due: 'Due Date', number: 'Invoice Number' },
    offLine: {
      create: 'Unable to create Expenses in offline mode.',
      view: 'Unable to view Expenses in offline mode.',
    },
  },
};

/** By `taxtype`: the lines' amounts are without tax, hold it, or have it added. */
export const taxModes: Record<number, string> = {
  0: 'No Tax',
  1: 'Tax Inclusive',
  2: 'Tax Exclusive',
};

const otherWords: Record<string, DocumentWord> = {
  expense: 'pay',
  purchase: 'pay',
  payment: 'pay',
};

/** The kind of a document by any of its words, or by the code of its record. */
export function documentWord(wordOrCode: unknown): DocumentWord | undefined {
  const named = String(wordOrCode ?? '');
  if (Object.hasOwn(otherWords, named)) return otherWords[named];
  const words = Object.keys(documentKinds) as DocumentWord[];
  return words.find((word) => word === named || String(documentKinds[word].code) === named);
}

/**
 * What a stored document is, whatever word it was opened by: not every screen knows, and a quote may
 * have become an invoice since. The code 0 also stands where nobody has told the kind.
 */
export function kindOf<Word extends string>(
  { type, historicquoteno }: Partial<AccountsDocument>,
  word: Word,
): Word | DocumentWord {
  const told = historicquoteno ? 'invoice' : isSetId(type) && documentWord(type);
  return told && told !== documentWord(word) ? told : word;
}

/**
 * Whether the worker may open documents of this kind now; tells them when not. A word that names no
 * document, such as that of a template, passes.
 */
export function mayOpenDocument(word: unknown, to: 'create' | 'view'): boolean {
  const known = documentWord(word);
  if (!known) return true;
  if (isOn(quillavenState.offlineMode)) {
    void dialogs.alert(documentKinds[known].offLine[to], 'Offline Mode');
    return false;
  }
  return hasRight(known, to);
}

/** Whether the worker may see documents of this kind at all; tells them when not. */
export function hasRight(word: DocumentWord, to: 'access' | 'create' | 'view'): boolean {
  const { right, title } = documentKinds[word];
  if (appFlags(right)) return true;
  void dialogs.alert(`You do not have the required permission to ${to} ${title}s.`, 'Error');
  return false;
}

export const isQuote = ({ type }: { type: Id }): boolean => documentWord(type) === 'quote';

/** An amount as people read it. None counts as 0; what can't be read stays as the office wrote it. */
export function money(amount: unknown): string {
  const value = readAmount(amount);
  return value === undefined && amount ? String(amount) : toNearest(value ?? 0, 2).toFixed(2);
}

/** What is left to pay, of a cancelled document too; nothing when nobody can tell. */
export function owed({ total, amountpaid }: Partial<AccountsDocument>): string {
  const sum = readAmount(total);
  return sum === undefined ? '' : money(sum - (readAmount(amountpaid) ?? 0));
}

/** A document's date as people read it; nothing for none. */
export const day = (moment: Id | undefined): string =>
  isSetId(moment) ? date(dateFormat(), moment) : '';

/** When a document was last e-mailed; nothing for never. */
export const emailed = (moment: Id | undefined): string =>
  isSetId(moment) ? zoneDate(`${dateFormatTokens()} ${timeFormatTokens()}`, moment) : '';
