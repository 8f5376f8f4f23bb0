/*
 * Draws a menu of tiles that lead to four lists, and opens a list when its tile is tapped. One
 * table feeds both halves: `open` filters it by the session's rights for the markup, while `init`
 * binds a click handler for each entry.
 */
import { on, type Page, pages } from '../../../page-kit';
import { appFlags } from '../../../records/permissions';
import { userFlagBits as may } from '../../../records/shared-records';
import tIconList from '../../tIconList.hbs';
import { type Tile, tileGrid } from '../../tile-grid';
import tAccountsMenuPage from './tAccountsMenuPage.hbs';

interface ListTile extends Tile {
  right: number;
  open(): unknown;
}

/**
 * The class made from the title ties the markup to its handler: 'Payments' gives
 * `accountsdashboard-payments`. Two tiles therefore need titles that differ in more than case.
 */
const tile = (title: string, icon: string, right: number, open: () => unknown): ListTile => ({
  title,
  right,
  open,
  link: '#',
  icon: `dash-icon icon-${icon}`,
  class: `accountsdashboard-${title.toLowerCase()}`,
});

/**
 * The list pages are looked up on `window` at the tap, so a tap does nothing while its page is
 * missing there.
 */
const tiles = [
  tile('Quotes', 'pencil', may.PHONE_ACCOUNTS_QUOTES, () => window.quotelistPage?.open()),
  tile('Invoices', 'document', may.PHONE_ACCOUNTS_INVOICES, () => window.invoicelistPage?.open()),
  tile('Expenses', 'receipt', may.PHONE_ACCOUNTS_EXPENSES, () => window.expenselistPage?.open()),
  tile('Payments', 'card', may.PHONE_ACCOUNTS_PAYMENTS, () =>
    window.invoicePaymentListPage?.open(0, 'accounts'),
  ),
];

/** Leads to the lists of documents that the worker may see. */
export const accountsdashboardPage = {
  open(): void {
    const allowed = tiles.filter(({ right }) => appFlags(right));
    pages.open('accountsdashboard', tAccountsMenuPage({ tiles: tIconList(tileGrid(allowed)) }));
  },

  init({ element }: Page): void {
    on(element, 'click', '.accountsdashboard-back', () => void window.dashboardPage?.open());
    for (const { class: name, open } of tiles) {
      on(element, 'click', `.${name}`, (event) => {
        event.preventDefault();
        void open();
      });
    }
  },
};

pages.onInit('accountsdashboard', accountsdashboardPage.init);
