/*
 * Opens, draws and refreshes the card of one client. `show` loads the record, puts it with the
 * chosen tabs on the shared `card` object and then opens the page from its template. `init` works
 * on the drawn page: it fills in the title, has the tabs drawn, keeps the loader they give back in
 * `loadTab`, and listens for taps and for changed tables. Since `init` and the tabs read `card`,
 * it has to be filled before the page opens.
 */
import { crm } from '../../../api/crm';
import { clientName } from '../../../api/db/crm/client';
import { withReport } from '../../../api/db/error-report';
import { type Id, isSetId, sameId } from '../../../core/values';
import { find, on, pages } from '../../../page-kit';
import { mayViewContacts } from '../../../shell/contacts/may-view-contacts';
import { followChanges } from '../../../shell/follow-changes';
import { drawTabs } from '../../record-tabs';
import { selectAccountsTab } from './accounts';
import { billingTaps } from './billing';
import { card, cardPage } from './card';
import { letterIcon, ToTags } from './entries';
import { jobLists } from './jobs';
import { locationTabs } from './location-tabs';
import { selectNotesTab, updateNotesTab } from './notes';
import { newNote, openOptions } from './options';
import { tabs } from './tabs';
import './client-view.css';
import tClientViewPage from './tClientViewPage.hbs';

/** All that there is of a client: people, places, notes, documents and jobs. */
export const clientviewPage = Object.assign(card, {
  /** Without an id it is the client shown last. */
  async open(id: Id = card.id): Promise<void> {
    if (!mayViewContacts()) return;
    await show(id, { currentTab: 'details', notesTab: 'note', accountsTab: 'quote' });
  },

  /** People come back from what they opened here. */
  returnFromOtherView: (): Promise<void> => show(card.id, { inReturnFromOtherView: true }),

  init,
  letterIcon,
  ToTags,
  locationTabs,

  events: {
    // Read afresh at each access. `Object.assign` copies `events` by reference, so this getter
    // survives; directly on the outer object it would be read once and stored as a plain value.
    get firstTimeJob(): boolean {
      return jobLists.wereShown;
    },
    selectMainTab,
    updateNotesTab,
    selectNotesTab,
    selectAccountsTab,
    ...billingTaps,
  },

  generateJobList: { active: jobLists.active, complete: jobLists.complete },
});

async function show(id: Id, chosen: Partial<typeof card> = {}): Promise<void> {
  // Taken before the wait, so that a load which has been overtaken can be told by its signal and
  // leaves `card` alone.
  const signal = pages.beginNavigation();
  const viewData = await withReport(crm.loadClient(id));
  if (signal.aborted) return;
  // The id and its record change together, so the tabs never pair one client's id with another's
  // data.
  Object.assign(card, { id, viewData, ...chosen });
  pages.open('clientview', tClientViewPage(tabs));
}

/** Loads what the tab of that name lists, on the card that is on screen. */
let loadTab: (name: string) => Promise<void>;

function init(): void {
  const page = cardPage();
  if (!page) return;
  const { element, signal } = page;
  showName(element);
  // Has to come before any tab is selected or refreshed, as both go through `loadTab`.
  loadTab = drawTabs(element, tabs, page);
  on(element, 'click', '.clientview-back', () => void window.clientlistPage?.open());
  on(element, 'click', '.client-view-options', openOptions);
  on(element, 'click', '.notelist-newNote', () => void newNote());
  on(element, 'click', '#clientViewTabButtons .tab-link', (_event, link) => {
    void selectMainTab(link);
  });
  followChanges(['tables'], signal, async () => {
    const viewData = await crm.loadClient(card.id);
    // A reply that comes after the card has gone, or that has no set client id, leaves the present
    // record in place.
    if (signal.aborted || !isSetId(viewData.details.id)) return;
    card.viewData = viewData;
    // The fresh record needs its names filled in again before the billing tab loads, because
    // `letterIcon` reads `firstName` from it.
    showName(element);
    await loadTab('billing');
  });
  // Back from a document, its list is ready before people turn to it.
  if (card.inReturnFromOtherView && card.currentTab === 'accounts') void loadTab('accounts');
}

function showName(element: HTMLElement): void {
  const { details, contacts } = card.viewData;
  // Without a matching primary contact both names become empty strings, not undefined.
  const { name = '', firstName = '' } =
    contacts.find(({ id }) => sameId(id, details.primaryContact)) ?? {};
  Object.assign(details, { name, firstName });
  find(element, '#clientview_title').textContent = clientName(details);
}

async function selectMainTab({ dataset }: HTMLElement): Promise<void> {
  // Kept on `card`, so that the choice outlasts this tap; a link without a tab name counts as
  // `billing`.
  card.currentTab = dataset.crmtab ?? 'billing';
  await loadTab(card.currentTab);
}

pages.onInit('clientview', init);
