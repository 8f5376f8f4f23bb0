import type { DocumentWord } from '../documents';

/** What people see of each list of documents, wherever it stands. */
export interface ListKind {
  /** What the ids of its elements begin with. */
  name: 'quote' | 'invoice' | 'expense';
  word: DocumentWord;
  title: string;
  /** The class of the button for a new document. */
  newClass: string;
  /** What the rows are narrowed to, by what the server is told. */
  tabs: readonly { value: string; text: string }[];
}

const all = { value: 'all', text: 'All' };
const byPayment = [
  all,
  { value: '1', text: 'Unpaid' },
  { value: '3', text: 'Overdue' },
  { value: '2', text: 'Paid' },
];

export const listKinds = {
  quote: {
    name: 'quote',
    word: 'quote',
    title: 'Quotes',
    newClass: 'quotelist-newQuote',
    tabs: [
      all,
      { value: '1', text: 'Open' },
      { value: '2', text: 'Accepted' },
      { value: '3', text: 'Lost' },
    ],
  },
  invoice: {
    name: 'invoice',
    word: 'invoice',
    title: 'Invoices',
    newClass: 'invoicelist-newInvoice',
    tabs: byPayment,
  },
  expense: {
    name: 'expense',
    word: 'pay',
    title: 'Expenses',
    newClass: 'expenselist-newExpense',
    tabs: byPayment,
  },
} satisfies Record<string, ListKind>;
