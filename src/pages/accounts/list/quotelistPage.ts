/*
 * Sets up the shared document list for quotes, as a page, for one client, or as a popup for
 * picking. The exported page and the list's `state` are one object, and each way of opening
 * rewrites it before anything shows. Its `backpage` is read again at every drawing and tap,
 * because the same list serves both browsing and picking.
 */
import { accountsLists } from '../../../api/network/catalogue/accounts';
import type { Id } from '../../../core/values';
import { convertQuote, wantsInvoice } from '../convert-quote';
import { hasRight } from '../documents';
import type { BackPage } from '../way-back';
import { documentList, type ListState } from './document-list';
import { dataOf, rowOf } from './document-row';
import { listKinds } from './kinds';
import { isPicking, isRefused, openPicker, pick } from './picker';
import { changeExpiryDate, job, lostQuote, openQuote } from './quote-actions';
import { commonActions } from './row-actions';
import { quoteRow } from './rows';
import tQuoteListPopup from './tQuoteListPopup.hbs';

/**
 * The value of the "Open" tab in `listKinds.quote`, so quotes start narrowed where the other lists
 * start with all.
 */
const OPEN = '1';

const state: ListState = { clientID: 0, searchType: OPEN, backpage: 'quotelist' };

const list = documentList(state, listKinds.quote, {
  fetch: accountsLists.fetchQuotes,
  // Asks `isPicking` for each row, as `backpage` changes after the list is made; a value taken
  // once here would stay at 'quotelist'.
  renderRow: (row) => quoteRow(row, isPicking(state)),
  actions: {
    ...commonActions,
    'document-open': loadQuote,
    'quote-convert': convertToInvoice,
    'quote-job': job,
    'quote-lost': lostQuote,
    'quote-open': openQuote,
  },
});

/** The company's quotes: on a page, on a client's card, or in a popup in which people pick one. */
export const quotelistPage = Object.assign(state, {
  open(clientID: Id = 0): void {
    if (!hasRight('quote', 'access')) return;
    Object.assign(state, { clientID, searchType: OPEN, backpage: 'quotelist' });
    list.showPage();
  },

  /** Lets people pick one; `backpage` names who asked for it. */
  openModal(backpage: BackPage, search?: string | false | null, clientID: Id = 0): void {
    if (isRefused()) return;
    Object.assign(state, { clientID, searchType: OPEN, backpage });
    openPicker(tQuoteListPopup({ ...listKinds.quote, search: search || '' }));
  },

  init: list.init,
  getQuoteList: list.load,
  renderList: list.renderList,
  changeTab: list.changeTab,
  searchText: list.searchText,
  loadQuote,
  job,
  openQuote,
  lostQuote,
  convertToInvoice,
  changeExpiryDate,
});

function loadQuote(link: HTMLElement): void {
  const { id } = dataOf(link);
  const { backpage } = state;
  // Only a row that has the `.quote-convert` element is opened as a quote; without it the id is
  // opened as an invoice.
  const isQuote = rowOf(link).querySelector('.quote-convert');
  if (isPicking(state)) void pick(link);
  else if (isQuote) void window.quoteviewPage?.open(id, backpage);
  else void window.invoiceviewPage?.open(id, 'invoice', backpage);
}

/** Shows what has become of it. Who picks a quote for a job stays with that job. */
async function convertToInvoice(link: HTMLElement): Promise<void> {
  if (!(await wantsInvoice())) return;
  const { id, number } = dataOf(link);
  const invoice = await convertQuote(id, number);
  // The row may have left the page while people answered or the server worked; then neither the
  // list nor the view is touched.
  if (!link.isConnected) return;
  list.load(0, true);
  // When no invoice came back, the quote itself is shown below.
  if (isPicking(state)) return;
  if (invoice) void window.invoiceviewPage?.open(invoice.id, 'invoice', 'quotelist');
  else void window.quoteviewPage?.open(id, 'quotelist');
}
