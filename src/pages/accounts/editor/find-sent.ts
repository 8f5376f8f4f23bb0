/** What the server has of a document whose answer was lost. */
import {
  type AccountsDocument,
  accounts,
  accountsLists,
  type ListedDocument,
} from '../../../api/network/catalogue/accounts';
import { dateFormatTokens, zoneDate } from '../../../core/dates';
import { type Id, isSetId } from '../../../core/values';
import type { Found } from '../../../shell/send-once';
import { type DocumentWord, documentKinds, money } from '../documents';
import { keepIDs, type WrittenDocument } from './written-document';

const lists = {
  invoice: accountsLists.fetchInvoices,
  quote: accountsLists.fetchQuotes,
  pay: accountsLists.fetchExpenses,
};

const PAGE = 20;
/** Of a client with more documents than these hold, nobody wants to wait for all. */
const PAGES = 10;

/** How to find it, so that a further try changes it: also the lines that were new get no second copy. */
export const findSent =
  (form: HTMLFormElement, written: WrittenDocument, word: DocumentWord) =>
  async (): Promise<Found | undefined> => {
    const keep = (stored: AccountsDocument): void =>
      keepIDs(form, {
        invoiceID: stored.id,
        invoiceNumber: stored.invoicenumber,
        lineIDS: newLines(written, stored),
      });
    if (isSetId(written.id)) {
      keep(await accounts.invoice.load.promise(written.id, 0, word));
      return undefined;
    }
    const made = await findMade(written, word);
    if (!made) return undefined;
    const { invoicenumber, currency, total } = made;
    const kind = documentKinds[word].title.toLowerCase();
    return {
      name: `the ${kind} ${invoicenumber} over ${currency} ${money(total)}`,
      take: () => keep(made),
    };
  };

/** The newest one for that client and day with the same lines. */
async function findMade(
  written: WrittenDocument,
  word: DocumentWord,
): Promise<AccountsDocument | undefined> {
  const { date, invoiceNumber } = written;
  const isAlike = ({ invoicedate, invoicenumber }: ListedDocument): boolean =>
    invoiceNumber
      ? invoicenumber === invoiceNumber
      : zoneDate(dateFormatTokens(), invoicedate) === date;
  const listed = await documentsOf(written.clientid, word);
  const newestFirst = listed.filter(isAlike).sort((a, b) => Number(b.id) - Number(a.id));
  for (const { id } of newestFirst) {
    const stored = await accounts.invoice.load.promise(id, 0, word);
    if (textOf(stored.lineitems) === textOf(written.line)) return stored;
  }
  return undefined;
}

async function documentsOf(clientID: Id, word: DocumentWord): Promise<ListedDocument[]> {
  const found: ListedDocument[] = [];
  for (let page = 0; page < PAGES && found.length === page * PAGE; page += 1) {
    const { data } = await lists[word].promise(page, clientID, '', 'all');
    found.push(...Object.values(data));
  }
  return found;
}

type Lines = Record<string, { id?: Id; description?: string }>;

const textOf = (lines: unknown): string =>
  Object.values((lines ?? {}) as Lines)
    .map(({ description }) => String(description ?? '').trim())
    .join('\n');

/** The ids of the lines that were sent without one, by their numbers in the form. */
function newLines(written: WrittenDocument, stored: AccountsDocument): Record<string, Id> {
  const sent = Object.entries((written.line ?? {}) as Lines);
  const known = new Set(sent.map(([, { id }]) => String(id)));
  const added = Object.values(stored.lineitems ?? {}).filter(({ id }) => !known.has(String(id)));
  const unnumbered = sent.filter(([, { id }]) => !isSetId(id));
  return Object.fromEntries(unnumbered.map(([number], place) => [number, added[place]?.id ?? 0]));
}
