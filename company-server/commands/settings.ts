import { fromJSON } from '../entries.ts';
import type { Command, Family } from '../types.ts';

type Group = 'Auth' | 'Invoice' | 'Quote' | 'Expense';

const read =
  (group: Group): Command =>
  (_, { data }) =>
    data.accountsSettings[group];

/** `terms` is the setting that tells the chosen number and unit of time as one. */
const save =
  (group: Group, terms?: string): Command =>
  ({ data: posted }, { data }) => {
    const settings = Object.assign(data.accountsSettings[group] ?? {}, fromJSON(posted));
    if (terms) settings[terms] = `+${settings.quoteNum} ${settings.quoteUnit}`;
  };

export const settings: Family = {
  getAuth: read('Auth'),
  getInvoice: read('Invoice'),
  saveInvoice: save('Invoice', 'defaultSalesDueDate'),
  getQuote: read('Quote'),
  saveQuote: save('Quote', 'defaultQuoteExpiry'),
  getExpense: read('Expense'),
  saveExpense: save('Expense'),
};

/** The accounting software of the sample company is connected as soon as its page opens. */
export const integrate: Family = {
  profile: ({ api }) => ({ salt: 'sample', url: '', entries: { 1: { title: `${api} profile` } } }),
  getURL: ({ api }, { address }) => ({ url: `${address}file/shook/?api=${api}` }),
};
