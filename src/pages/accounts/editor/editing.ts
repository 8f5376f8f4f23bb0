import type { InvoiceItem, LedgerAccount, TaxRate } from '../../../api/db/crm/invoice';
import type { AccountsDocument, DocumentWord } from '../../../api/network/catalogue/accounts';
import type { Id } from '../../../core/values';
import type { Popup } from '../../../page-kit';
import type { BackPage } from '../way-back';

/** A stored document, or what is known of a new one. */
export type DocumentValues = Partial<AccountsDocument>;

/** A template is written for the documents of later jobs and never becomes one itself. */
export const TEMPLATE = 'invoice-template';
export type EditedWord = DocumentWord | typeof TEMPLATE;

/** What the company buys or sells, and how it is booked and taxed. */
export interface PriceLists {
  itemList: Record<string, InvoiceItem>;
  taxRates: Record<string, TaxRate>;
  accountList: Record<string, LedgerAccount>;
  /** Markup of the options that each line has. */
  optTaxRates: string;
  optAccounts: string;
}

export const noLists: PriceLists = {
  itemList: {},
  taxRates: {},
  accountList: {},
  optTaxRates: '',
  optAccounts: '',
};

/** The document that people write. Each opening writes it anew; `invoiceEditPage` is the same object. */
export const editing = {
  type: 'invoice' as EditedWord,
  /** Where the editor was opened: people go back there. */
  backpage: '' as BackPage,
  /** 0 for a new document. */
  id: 0 as Id,
  data: false as DocumentValues | false,
  /** The editor lies over another screen. */
  inModal: false,
  ...noLists,
  /** The tax mode that the sums go by. */
  taxType: 1,
  /** The number of the next line. Those of deleted lines aren't given again. */
  invoiceLineCount: 0,
  /** Adds up once people have stopped typing. */
  updateInvoiceTO: undefined as ReturnType<typeof setTimeout> | undefined,
  /** The list from which people pick an item, while it is open. */
  autoComplete: undefined as Popup | undefined,
};

/** Whether the editor lies over a stored job, on its screen or in the diary. Both have a name of their own. */
export const isOverJob = (backpage: BackPage): boolean =>
  ['job-view-modal', 'job-view-modal-cal'].includes(backpage);

export const POPUP = 'job-invoice-modal';

/** The popup lies over the page and comes after it in the document. */
export const editForm = (): HTMLFormElement =>
  [...document.querySelectorAll<HTMLFormElement>('#invoice-editPage')].at(-1) as HTMLFormElement;
