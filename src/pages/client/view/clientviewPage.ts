import { crm } from '../../../api/crm';
import { clientName } from '../../../api/db/crm/client';
import { withReport } from '../../../api/db/error-report';
import { type Id, sameId } from '../../../core/values';
import { myNS } from '../../../namespace';
import { activePage, find, on, type Page, pageObject, pages, showTab } from '../../../page-kit';
import { otherApps } from '../../../platform/other-apps';
import { appFlags } from '../../../records/permissions';
import { mayViewContacts } from '../../../shell/contacts/may-view-contacts';
import { followChanges } from '../../../shell/follow-changes';
import { emailContact } from '../../../shell/messages/email-contact';
import { writeSMS } from '../../../shell/messages/write-sms';
import { drawAccounts, showAccounts } from './accounts';
import { card, editContact, editLocation } from './card';
import { billingEntries, letterIcon, people, places, ToTags } from './entries';
import { drawJobs, isShown, showActive, showComplete } from './jobs';
import { locationTabs } from './location-tabs';
import { newNote, openOptions } from './options';
import './client-view.css';
import './tClientViewEntries.hbs';
import '../../leads/leads.css';
import '../../leads/list/tLeadArea.hbs';
import tClientViewNotes from '../../notes/tClientViewNotes.hbs';
import tClientPipeline from './tClientPipeline.hbs';
import tClientViewContactDetails from './tClientViewContactDetails.hbs';
import tClientViewDetails from './tClientViewDetails.hbs';
import tClientViewLocationDetails from './tClientViewLocationDetails.hbs';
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
    firstTimeJob: false,
    selectMainTab,
    updateNotesTab,
    selectNotesTab,
    selectAccountsTab,

    call({ dataset }: HTMLElement): void {
      otherApps.open(`tel:${withoutBlanks(dataset.phonenumber)}`);
    },
    sms({ dataset }: HTMLElement): void {
      const { primaryContact: contactID = 0 } = card.viewData.details;
      writeSMS({ to: withoutBlanks(dataset.phonenumber), contactID });
    },
    email({ dataset }: HTMLElement): void {
      emailContact(dataset.contactid ?? 0, dataset.email);
    },
    editContact: (link: HTMLElement) => editContact(idAround(link, 'contactId')),
    newContact: () => editContact(0),
    editLocation: (link: HTMLElement) => editLocation(idAround(link, 'locationId')),
    newLocation: () => editLocation(0),
  },

  generateJobList: {
    active: () => withCard((page) => showActive(page, card.id)),
    complete: () => withCard((page) => showComplete(page, card.id)),
  },
});

async function show(id: Id, tabs: Partial<typeof card> = {}): Promise<void> {
  const from = activePage();
  const viewData = await withReport(crm.loadClient(id));
  if (from?.signal.aborted) return;
  Object.assign(card, { id, viewData, ...tabs });
  pages.open('clientview', tClientViewPage());
}

function withCard<Result>(act: (page: Page) => Result): Result | undefined {
  const page = activePage();
  return page?.name === 'clientview' ? act(page) : undefined;
}

const withoutBlanks = (text = ''): string => text.replace(/\s/g, '');

const idAround = (link: HTMLElement, name: 'contactId' | 'locationId'): Id =>
  link.closest<HTMLElement>(name === 'contactId' ? '[data-contact-id]' : '[data-location-id]')
    ?.dataset[name] ?? 0;

function init(): void {
  withCard((page) => {
    clientviewPage.events.firstTimeJob = false;
    draw(page);
    bind(page);
    // Back from a document, its list is ready before people turn to it.
    if (card.inReturnFromOtherView && card.currentTab === 'accounts') void showAccounts();
  });
}

function draw(page: Page): void {
  const { element } = page;
  const { details, contacts, locations } = card.viewData;
  const { name = '', firstName = '' } =
    contacts.find(({ id }) => sameId(id, details.primaryContact)) ?? {};
  Object.assign(details, { name, firstName });
  find(element, '#clientview_title').textContent = clientName(details);
  find(element, '#clientviewPage_content').innerHTML = tClientViewDetails([
    { title: 'Details', entries: billingEntries(card.viewData) },
  ]);
  find(element, '#clientviewPage_people').innerHTML = tClientViewContactDetails(people(contacts));
  find(element, '#clientviewPage_location').innerHTML = tClientViewLocationDetails(
    places(locations),
  );
  find(element, '#clientviewPage_notes').innerHTML = tClientViewNotes();
  drawJobs(page);
  find(element, '#clientviewPage_pipeline').innerHTML = tClientPipeline();
  find(element, '[data-crmtab="pipeline"]').hidden = !appFlags(myNS.flags.PHONE_LEADS);
  drawAccounts(page);
}

function bind({ element, signal }: Page): void {
  const { events, generateJobList } = clientviewPage;
  const taps: Record<string, (link: HTMLElement) => unknown> = {
    '.clientview-back': () => window.clientlistPage?.open(),
    '.client-view-options': openOptions,
    '#clientViewTabButtons .tab-link': events.selectMainTab,
    '.clientview-newcontact': events.newContact,
    '.clientview-newlocation': events.newLocation,
    '.contact-edit': events.editContact,
    '.location-edit': events.editLocation,
    '.notelist-newNote': newNote,
    '.action-call': events.call,
    '.action-sms': events.sms,
    '.action-email': events.email,
    '#tClientNotesTabs .tab-link': events.selectNotesTab,
    '#tClientAccountsTabs .tab-link': events.selectAccountsTab,
    '#clientTabJobActive': generateJobList.active,
    '#clientTabJobComplete': generateJobList.complete,
    '.joblist-client-newjob': newJob,
  };
  for (const [selector, act] of Object.entries(taps)) {
    on(element, 'click', selector, (event, link) => {
      // A tap on "Edit" doesn't open the row that it belongs to.
      if (link.closest('.clientview-head')) event.stopPropagation();
      void act(link);
    });
  }
  locationTabs.init(find(element, '#clientviewPage_location'));
  followChanges(['jobs'], signal, async () => {
    const page = activePage();
    if (page && events.firstTimeJob && isShown(page, 'active')) await generateJobList.active();
  });
}

async function newJob(): Promise<void> {
  const { primaryContact = 0 } = card.viewData.details;
  (await pageObject('jobnewPage')).newFromCRM(card.id, primaryContact, 'clientview');
}

async function selectMainTab({ dataset }: HTMLElement): Promise<void> {
  card.currentTab = dataset.crmtab ?? 'billing';
  if (card.currentTab === 'notes') await updateNotesTab();
  if (card.currentTab === 'jobs' && !clientviewPage.events.firstTimeJob) {
    clientviewPage.events.firstTimeJob = true;
    await clientviewPage.generateJobList.active();
  }
  if (card.currentTab === 'pipeline') await showLeads();
  if (card.currentTab === 'accounts') await showAccounts();
}

async function selectAccountsTab({ dataset }: HTMLElement): Promise<void> {
  card.accountsTab = dataset.crmtab as typeof card.accountsTab;
  await showAccounts();
}

async function showLeads(): Promise<void> {
  const page = activePage();
  const list = await pageObject('leadlistPage');
  if (page?.signal.aborted) return;
  list.clientID = card.id;
  await list.init();
}

async function selectNotesTab({ dataset }: HTMLElement): Promise<void> {
  card.notesTab = dataset.crmtab ?? 'note';
  await updateNotesTab();
}

async function updateNotesTab(): Promise<void> {
  const page = activePage();
  const [notes, documents] = await Promise.all([
    pageObject('notelistPage'),
    pageObject('resourcelistPage'),
  ]);
  if (page?.name !== 'clientview' || page.signal.aborted) return;
  if (card.notesTab === 'resource') {
    showTab(find(page.element, '#clientviewPage_noteDOCS'));
    const list = find(page.element, '#documentlistOpen_newContent');
    await documents.openInCRMContainer(list, null, { crmID: card.id });
  } else {
    notes.open({ clientID: card.id });
  }
}

pages.onInit('clientview', init);
