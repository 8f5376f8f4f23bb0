import type { Id } from '../../../core/values';
import { type Asks, family, type OnFailure, type OnReply } from './command';
import { errorAlert } from './notices';

interface InvoiceSettings {
  defaultSalesDueDate: string;
  emailFooter: string;
  firstTime: unknown;
  inUse: unknown;
  invoiceDrafts: Id;
  invoiceEmail: string;
  invoiceJobCompleted: Id;
  invoiceJobs: Id;
  invoiceList: unknown;
  invoicePaymentAdvice: Id;
  invoicePrefix: string;
  invoiceStatus: string;
  nextInvoiceNumber: Id;
  quoteNum: Id;
  quoteUnit: string;
}

interface QuoteSettings {
  quoteEmail: string;
  quotePrefix: string;
  quoteReminder: string;
  quoteSummary: string;
  quoteTC: string;
  quoteTitle: string;
  defaultQuoteExpiry: string;
  nextQuoteNumber: Id;
  quoteNum: Id;
  quoteUnit: string;
}

interface ExpenseSettings {
  purchasePrefix: string;
  nextPurchaseNumber: Id;
  purchaseTerms: string;
}

const ofCompany = family('settings').sent({ notice: errorAlert });

function read<Settings>(
  post: string,
): (success?: OnReply<Settings>, showPreloader?: boolean, error?: OnFailure) => void {
  const ask = ofCompany.callback(post, (): Asks<Settings> => ({}));
  return (success, showPreloader, error) => ask(success, error, showPreloader);
}

function save<Settings extends object>(
  post: string,
): (data: Partial<Settings>, success?: OnReply, showPreloader?: boolean) => void {
  const send = ofCompany.callback(post, (data: object) => ({ data: JSON.stringify(data) }));
  return (data, success, showPreloader) => send(data, success, undefined, showPreloader);
}

/** How the company writes its invoices, quotes and purchases. */
export const settings = {
  getAuthentication: read<{ auth: string }>('getAuth'),
  getInvoice: read<InvoiceSettings>('getInvoice'),
  saveInvoice: save<InvoiceSettings>('saveInvoice'),
  getQuote: read<QuoteSettings>('getQuote'),
  saveQuote: save<QuoteSettings>('saveQuote'),
  getExpense: read<ExpenseSettings>('getExpense'),
  saveExpense: save<ExpenseSettings>('saveExpense'),
};
