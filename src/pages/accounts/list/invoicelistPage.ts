/*
 * Sets up the shared document list for invoices and serves it in two ways, as a page and as a
 * popup for picking. Both go through one `state` object, which is also the exported page, so
 * opening either one replaces the client, tab and `backpage` of the other. `backpage` then decides
 * what a tap on a row means.
 */
import { accountsLists } from '../../../api/network/catalogue/accounts';
import type { Id } from '../../../core/values';
import type { BackPage } from '../way-back';
import { documentList, type ListState } from './document-list';
import { dataOf } from './document-row';
import { listKinds } from './kinds';
import { _smsModal, smsModal } from './messages';
import { isPicking, isRefused, openPicker, pick } from './picker';
import { addPayment, commonActions, emailModal, invoiceCancel } from './row-actions';
import { invoiceRow } from './rows';
import tInvoiceListPopup from './tInvoiceListPopup.hbs';

const state: ListState = { clientID: 0, searchType: 'all', backpage: 'invoicelist' };

const list = documentList(state, listKinds.invoice, {
  fetch: accountsLists.fetchInvoices,
  renderRow: invoiceRow,
  actions: { ...commonActions, 'document-open': loadInvoice },
});

/** The company's invoices: on a page, on a client's card, or in a popup in which people pick one. */
export const invoicelistPage = Object.assign(state, {
  open(): void {
    if (isRefused()) return;
    Object.assign(state, { clientID: 0, searchType: 'all', backpage: 'invoicelist' });
    list.showPage();
  },

  /** Lets people pick one; `backpage` names who asked for it. */
  openModal(backpage: BackPage, search?: string | false | null, clientID: Id = 0): void {
    // `isRefused` has to come before the state changes, so that a refused popup leaves a list that
    // is already open as it was.
    if (isRefused()) return;
    Object.assign(state, { clientID, searchType: 'all', backpage });
    openPicker(tInvoiceListPopup({ ...listKinds.invoice, search: search || '' }));
  },

  init: list.init,
  getInvoiceList: list.load,
  renderList: list.renderList,
  changeTab: list.changeTab,
  searchText: list.searchText,
  loadInvoice,
  addPayment,
  emailModal,
  smsModal,
  _smsModal,
  invoiceCancel,
});

/**
 * With `backpage` at 'job-modal' the tap goes to the job editor and closes the popup; with another
 * value it opens the invoice, which gets `backpage` too.
 */
function loadInvoice(link: HTMLElement): void {
  if (isPicking(state)) void pick(link);
  else void window.invoiceviewPage?.open(dataOf(link).id, 'invoice', state.backpage);
}
