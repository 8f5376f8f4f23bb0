import { pages } from '../../../page-kit';
import { documentKinds } from '../documents';
import {
  invoiceLocationChanged,
  saveNewLocation,
  searchBilling,
  selectBilling,
  updateLocationsDropdown,
} from './billing';
import { convertToInvoice } from './convert';
import { invoiceOnChangeDate, processDateFromBillingTerms, processNewOnDueDate } from './due-date';
import { editing } from './editing';
import { followPriceLists } from './follow-price-lists';
import { init } from './init';
import { backButton } from './leave';
import {
  addInvoiceLine,
  changeItem,
  getMinorUnit,
  updateInvoice,
  updateLineAccount,
} from './lines';
import { open, openFromLead, openInvoiceModal } from './open';
import { saveButton } from './save';
import { addSignature, signature } from './signatures';

const { invoice, pay, quote } = documentKinds;

/** Where people write quotes, invoices and expenses: on a page of its own, or over another screen. */
export const invoiceEditPage = Object.assign(editing, {
  /** The names of each kind's status. */
  invoiceStatus: { invoice: invoice.status, pay: pay.status, quote: quote.status },
  /** Older callers tell them; the editor reads the client's own. */
  billingTerms: '',

  open,
  openInvoiceModal,
  openFromLead,
  init,
  backButton,
  saveButton,
  convertToInvoice,

  searchBilling,
  selectBilling,
  updateLocationsDropdown,
  invoiceLocationChanged,
  saveNewLocation,
  processDateFromBillingTerms,
  processNewOnDueDate,
  invoiceOnChangeDate,

  onclick: { addInvoiceLine, addSignature },
  changeItem,
  updateLineAccount,
  updateInvoice,
  getMinorUnit,
  signature,
});

pages.onInit('invoiceedit', ({ signal }) => {
  init();
  followPriceLists(signal);
});
