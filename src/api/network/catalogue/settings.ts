/*
 * Builds the commands that read and save the company's settings. `read` and `save` make them from
 * the name of a post, on one shared set-up that lets a request be repeated and tells failures
 * through `errorAlert`. Each command can be called with callbacks or through its `promise`.
 */
import type { Id } from '../../../core/values';
import { type Asks, commandOf, family, type OnReply } from './command';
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

const ofCompany = family('settings').sent({ once: false, notice: errorAlert });

function read<Settings>(post: string) {
  const ask = ofCompany.command(post, (): Asks<Settings> => ({}));
  const reader = (success?: OnReply<Settings>, showPreloader?: boolean): void => {
    // The undefined holds the place of the failure callback. Callers can't pass one here, so
    // failures are left to the notice of `ofCompany`.
    ask(success, undefined, showPreloader);
  };
  return commandOf(reader, ask.promise);
}

function save<Settings extends object>(post: string) {
  // Saves can be partial: JSON leaves out fields that are undefined, so those don't reach the
  // server, whereas an empty text does.
  const send = ofCompany.command(post, (data: Partial<Settings>) => ({
    data: JSON.stringify(data),
  }));
  // Takes the preloader flag third, right after `success`, while `send` expects it behind the
  // failure callback.
  const writer = (data: Partial<Settings>, success?: OnReply, showPreloader?: boolean): void => {
    send(data, success, undefined, showPreloader);
  };
  return commandOf(writer, send.promise);
}

/** How the company writes its invoices, quotes and purchases. */
export const settingsCommands = {
  getAuthentication: read<{ auth: string }>('getAuth'),
  getInvoice: read<InvoiceSettings>('getInvoice'),
  saveInvoice: save<InvoiceSettings>('saveInvoice'),
  getQuote: read<QuoteSettings>('getQuote'),
  saveQuote: save<QuoteSettings>('saveQuote'),
  getExpense: read<ExpenseSettings>('getExpense'),
  saveExpense: save<ExpenseSettings>('saveExpense'),
};
