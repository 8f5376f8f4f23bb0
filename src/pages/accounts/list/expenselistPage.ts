/*
 * Sets up the shared document list for expenses: where rows come from, how they are drawn and what
 * a tap does. `expenselistPage` is the `state` object itself, since `Object.assign` returns its
 * target, so what `open` sets lands on the very object that the list was given. A tapped row later
 * hands `backpage` on to the document view.
 */
import { accountsLists } from '../../../api/network/catalogue/accounts';
import { type Id, isOn } from '../../../core/values';
import { quillavenState } from '../../../namespace';
import { dialogs } from '../../../platform/dialogs';
import { documentKinds, hasRight } from '../documents';
import { documentList, type ListState } from './document-list';
import { dataOf } from './document-row';
import { listKinds } from './kinds';
import { commonActions } from './row-actions';
import { expenseRow } from './rows';

const state: ListState = { clientID: 0, searchType: 'all', backpage: 'expenselist' };

const list = documentList(state, listKinds.expense, {
  fetch: accountsLists.fetchExpenses,
  renderRow: expenseRow,
  actions: { ...commonActions, 'document-open': loadExpense },
});

/** What the company has bought: on a page, or on a client's card. */
export const expenselistPage = Object.assign(state, {
  open(clientID: Id = 0): void {
    if (isOn(quillavenState.offlineMode)) {
      void dialogs.alert(documentKinds.pay.offLine.view, 'Offline Mode');
      return;
    }
    if (!hasRight('pay', 'access')) return;
    // All three are set before the page shows; otherwise the client of an earlier visit would
    // still stand.
    Object.assign(state, { clientID, searchType: 'all', backpage: 'expenselist' });
    list.showPage();
  },

  init: list.init,
  getExpenseList: list.load,
  renderList: list.renderList,
  changeTab: list.changeTab,
  searchText: list.searchText,
  loadExpense,
});

function loadExpense(link: HTMLElement): void {
  void window.invoiceviewPage?.open(dataOf(link).id, 'pay', state.backpage);
}
