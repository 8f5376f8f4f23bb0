/*
 * Shows the clients in a virtual list that draws rows as they are needed. Opening reads them from
 * the device first and leaves them in itemList, from which the page's init builds the list. When
 * the tables change, they are read again, a new list takes the place of the old one, and it is
 * scrolled back to the row that was at the top.
 */
import { crm } from '../../../api/crm';
import type { ListedClient } from '../../../api/db/crm/client-lists';
import { withReport } from '../../../api/db/error-report';
import { isOn } from '../../../core/values';
import { myNS } from '../../../namespace';
import {
  activePage,
  find,
  GLOBAL_TOAST,
  on,
  type Page,
  pages,
  VirtualList,
} from '../../../page-kit';
import { hasClients } from '../../../shell/contacts/has-clients';
import { mayViewContacts } from '../../../shell/contacts/may-view-contacts';
import { followChanges } from '../../../shell/follow-changes';
import { tellIfNotHere } from '../../../shell/not-here-yet';
import { bindRowActions, newLead, newNote } from './row-actions';
import { clientRow, prepareRow } from './rows';
import { clientsWith } from './search';
import tClientListPage from './tClientListPage.hbs';

/** About how high a row is with what most clients have. */
const ROW_HEIGHT = 140;

/** The company's clients or, if the company wants that, all their contacts. */
export const clientlistPage = {
  itemList: [] as ListedClient[],
  newLead,
  newNote,

  // The signal is looked at after each wait, so that a navigation given up in the meantime opens
  // nothing. itemList has to be filled before the page opens, since init draws from it.
  async open(): Promise<void> {
    if (!mayViewContacts()) return;
    const signal = pages.beginNavigation();
    if (!(await hasClients()) || signal.aborted) return;
    const clients = await readClients();
    if (signal.aborted) return;
    clientlistPage.itemList = clients;
    pages.open('clientlist', tClientListPage());
  },

  init(): void {
    const page = activePage();
    if (page?.name !== 'clientlist') return;
    on(page.element, 'click', '.clientlist-back', clientlistPage.exit);
    on(page.element, 'click', '.clientlist-newclient', clientlistPage.newClient);
    // Bound to the list element, which stays when showClients fills it anew. Binding there instead
    // would make a tap act once more after each change of the tables.
    bindRowActions(listIn(page));
    showClients(page);
    GLOBAL_TOAST.show('Swipe for more actions.', page);
  },

  exit(): void {
    const page = activePage();
    if (page?.name === 'clientlist') listIn(page).replaceChildren();
    window.dashboardPage?.open();
  },

  newClient(): void {
    window.clientnewPage?.open(0);
  },

  loadClient(row: HTMLElement): void {
    window.clientviewPage?.open(row.getAttribute('key') ?? 0);
  },
};

const readClients = (): Promise<ListedClient[]> =>
  withReport(crm.loadClientList(isOn(myNS.settings.showNonPrimaryContacts)));

const listIn = ({ element }: Page): HTMLElement => find(element, '#clientlistPage_listGroup');

/**
 * The list built last. showChanges asks it where people are before it builds the next.
 */
let shownList: VirtualList<ListedClient> | undefined;

/**
 * Needs freshly read clients, since prepareRow changes them in place: it turns their stored
 * details into a list and puts the dialling code into their number. That comes before the list is
 * made because the search goes by the same number.
 */
function showClients(page: Page): void {
  const items = clientlistPage.itemList;
  items.forEach(prepareRow);
  shownList = new VirtualList(listIn(page), {
    items,
    rowHeight: ROW_HEIGHT,
    renderRow: (client, index, previous) => clientRow(index, client, previous),
    search: { form: find(page.element, '.searchbar'), matches: clientsWith },
  });
}

/** People stay at the client that they see. */
async function showChanges(page: Page): Promise<void> {
  const clients = await readClients();
  if (page.signal.aborted) return;
  // Taken after the reading and just before the old list is replaced, so that scrolling done
  // during the wait counts.
  const { itemAtTop: seen, scrolledPast } = shownList ?? {};
  clientlistPage.itemList = clients;
  showClients(page);
  if (!seen) return;
  await shownList?.shown;
  const { id, primaryContact } = seen;
  // The client's ID isn't enough: with all contacts listed, a client has a row for each, such as
  // 2/12 and 2/13.
  shownList?.scrollTo(
    clients.findIndex((client) => client.id === id && client.primaryContact === primaryContact),
    scrolledPast,
  );
}

pages.onInit('clientlist', (page) => {
  clientlistPage.init();
  tellIfNotHere(find(page.element, '.searchbar-not-found'), 'tables', page.signal);
  followChanges(['tables'], page.signal, () => showChanges(page));
});
// Listens on the document from the time this module loads, so a row with this class opens its
// client on other pages too.
on(document, 'click', '.clientlist-load-client', (_event, row) => clientlistPage.loadClient(row));
