/*
 * Draws lists of documents and carries out what people do with their rows. The library and the
 * picker take their documents from the phone, the list of a record takes them from the server, and
 * all pass through the same drawing code, which enters each row in the shared table `resources`.
 * Taps, swipes and long presses find their document there by the id on the element. While the
 * picker is open its callback is set, and a tapped file goes to it instead of being opened.
 */
import { fileNameOf } from '../../api/db/resources/document';
import { type DocumentFilter, list as localDocuments } from '../../api/db/resources/list';
import { companyCommands } from '../../api/network/catalogue/company';
import type { DocumentOwner } from '../../api/network/catalogue/crm';
import { tellFailure } from '../../api/network/catalogue/notices';
import { latestOfEach } from '../../core/latest';
import { attrEncode } from '../../core/text';
import { isOn } from '../../core/values';
import { myNS, quillavenState } from '../../namespace';
import {
  find,
  GLOBAL_TOAST,
  on,
  onLongPress,
  openPopup,
  type Popup,
  pageOf,
  pages,
  toShow,
} from '../../page-kit';
import { dialogs } from '../../platform/dialogs';
import { contentTypeOf, extensionOf } from '../../platform/files/content-type';
import { appFlags } from '../../records/permissions';
import tPopupResources from '../../shell/attachments/tPopupResources.hbs';
import '../../shell/template-helpers';
import { followChanges } from '../../shell/follow-changes';
import { writeEmail } from '../../shell/messages/write-email';
import { tellIfNotHere } from '../../shell/not-here-yet';
import { offerAnotherTry, SPINNER } from '../../shell/server-list';
import { type DocumentRow, type GroupedDocuments, grouped, inOrder, isForPeople } from './grouping';
import './documents.css';
import { deleteDownload, downloadIfNeeded } from './download';
import { keepSections } from './keep-sections';
import { openDocument } from './open-document';
import { printDocument } from './print-document';
import { documentsOf } from './record-documents';
import { searchDocuments } from './search';
import tResourceList from './tResourceList.hbs';
import tResourceListSmall from './tResourceListSmall.hbs';
import tResourcesPage from './tResourcesPage.hbs';

/** The company's documents: the library, the documents of a record, and a picker. */
export const resourcelistPage = {
  /** Every listed document by its id. A tap on a row finds its document here. */
  resources: {} as Record<string, DocumentRow>,
  /** Gets the document that people pick. Outside the picker there is none. */
  successCB: null as ((file: File) => void) | null,
  modalView: null as Popup | null,

  getContentType: contentTypeOf,

  async open(
    _callback?: unknown,
    fileTypes: readonly string[] | null = null,
    options: DocumentFilter = {},
  ): Promise<void> {
    if (!appFlags(myNS.flags.PHONE_RESOURCES)) {
      const text = 'You do not have the required permission to access Resources.';
      void dialogs.alert(text, 'Error');
      return;
    }
    // Run again at each change, with the file types and filter that the page was opened with.
    const library = async (): Promise<DocumentRow[]> =>
      (await onDevice(fileTypes, options)).filter(isForPeople);
    // Begun before the documents are fetched: if people go elsewhere meanwhile, the library must
    // not open over the page they chose.
    const navigation = pages.beginNavigation();
    const documents = await library();
    if (navigation.aborted) return;
    const { element, signal } = pages.open('resourcelist', tResourcesPage());
    const list = find(element, '#resourceListPage_content');
    on(element, 'click', '.resources-back', () => void window.dashboardPage?.open());
    showGroups(list, documents, inOrder);
    const none = list.querySelector<HTMLElement>('.no-resources-container');
    if (none) tellIfNotHere(none, 'resources', signal);
    followChanges(['resources'], signal, async () => {
      const changed = await library();
      // Draws without `showGroups`, so that the hint about swiping isn't repeated at each change.
      keepSections(list, () => drawGroups(list, changed, inOrder));
    });
  },

  /** Lets people pick a document, for example a picture to draw on. */
  async popup(
    callback: (file: File) => void,
    fileTypes: readonly string[] | null = null,
    options: DocumentFilter = {},
  ): Promise<void> {
    const documents = await toShow(onDevice(fileTypes, options));
    const popup = openPopup(tPopupResources());
    Object.assign(resourcelistPage, { successCB: callback, modalView: popup });
    void popup.closed.then(() => {
      // Another picker may have been opened by the time this one has closed. Its callback and
      // popup must stay.
      if (resourcelistPage.modalView !== popup) return;
      Object.assign(resourcelistPage, { successCB: null, modalView: null });
    });
    showGroups(find(popup.element, '#resourceListPage_content'), documents);
  },

  exitPopup(): void {
    resourcelistPage.modalView?.close();
  },

  /** Lists what the server has of a client, a place or a job, by category. */
  async openInCRMContainer(
    container: string | HTMLElement,
    fileTypes: readonly string[] | null,
    options: DocumentOwner & DocumentFilter,
  ): Promise<void> {
    const element = typeof container === 'string' ? topmost(container) : container;
    if (!element) return;
    // Once this signal is aborted, the outcome of this call is no longer drawn, so a slow reply
    // can't replace a newer list. A failure is still told.
    const signal = listingIn(element).begin();
    const { crmID = 0, locationID = 0, jobID = 0 } = options;
    // A missing id or 0 names no owner. With `{ crmID: 702 }` the server is asked; with no id
    // above 0 the list comes from the phone and so works offline too.
    const hasOwner = [crmID, locationID, jobID].some((id) => Number(id) > 0);
    if (hasOwner && isOn(quillavenState.offlineMode)) {
      element.innerHTML = `<div class="no-resources-container">${OFF_LINE}</div>`;
      return;
    }
    // The list itself shows that it waits; nothing keeps people from going back.
    if (!element.hasChildNodes()) {
      // Only for an element that is still empty. A list that stands there remains until the new
      // one can replace it.
      element.innerHTML = `<div class="no-resources-container">${SPINNER}</div>`;
    }
    try {
      const documents = await (hasOwner ? documentsOf(options) : onDevice(fileTypes, options));
      if (!signal.aborted) showGroups(element, documents);
    } catch (failure) {
      tellFailure(failure);
      // What was listed before stays.
      if (signal.aborted || element.querySelector('li')) return;
      element.innerHTML = '<div class="no-resources-container"></div>';
      // Hands on the element itself, not the selector, so that another try draws in the same place
      // even if a popup with such an element now lies over it.
      const again = (): unknown => resourcelistPage.openInCRMContainer(element, fileTypes, options);
      offerAnotherTry(find(element, '.no-resources-container'), again, failure);
    }
  },

  /** Lists documents as they come, without categories. */
  showIn(container: HTMLElement, documents: Record<string, DocumentRow>): void {
    // The template gets the record as it came, but its rows are the same objects that `show`
    // completes before it draws.
    show(container, Object.values(documents), () => tResourceListSmall(documents));
  },

  async chooseItem(row: HTMLElement): Promise<void> {
    const document = documentOf(row);
    const place = placeOf(row);
    // There is no file if people declined, if the download failed or if this is a second tap while
    // the first is still at work.
    const file = document && (await downloadIfNeeded(document, place));
    // People may have gone elsewhere while it came.
    if (!file || !place.isConnected) return;
    // Read before the popup closes, since closing it clears the callback on the shared object.
    const { successCB } = resourcelistPage;
    if (successCB) {
      resourcelistPage.exitPopup();
      successCB(file);
    } else {
      await openDocument(file, document.name);
    }
  },

  async printModal(action: HTMLElement): Promise<void> {
    const document = documentOf(action);
    const file = document && (await downloadIfNeeded(document, placeOf(action)));
    if (file) await printDocument(file, fileNameOf(document));
  },

  emailModal(action: HTMLElement, to = ''): void {
    // The element's own data gives the name if the document isn't in the table.
    const name = documentOf(action)?.name ?? action.dataset.resName ?? '';
    const id = action.dataset.resourceid ?? 0;
    writeEmail({
      to,
      subject: attrEncode(`Resource - ${name}`),
      // The server sends the document by its id, so it need not be on the phone.
      send: ({ to, subject, content }) =>
        companyCommands.emailResource.promise(id, to, subject, content, false),
    });
  },

  async tapHold(row: HTMLElement): Promise<void> {
    const document = documentOf(row);
    // Long presses and the delete button both end here, so both ask first. A row without a known
    // document asks nothing and deletes nothing.
    const isSure =
      document &&
      (await dialogs.confirm(
        'Are you sure you wish to delete this resource? You can just download it again.',
      )) === 1;
    if (isSure) await deleteDownload(document);
  },
};

const OFF_LINE =
  "You are working in offline mode. These documents are listed on your company's server and can't be shown now.";

const listingIn = latestOfEach<HTMLElement>();

/** A popup may hold the same element as the page beneath it. */
const topmost = (selector: string): HTMLElement | undefined =>
  [...document.querySelectorAll<HTMLElement>(selector)].at(-1);

/** The list on it may have been drawn anew by the time that a document comes. */
const placeOf = (element: HTMLElement): Element => element.closest('.page, .popup') ?? element;

/** Rows and what a swipe offers name their document each in their own way. */
const documentOf = (element: HTMLElement): DocumentRow | undefined =>
  resourcelistPage.resources[
    `_${element.dataset.resourceid ?? element.getAttribute('resourceID')}`
  ];

/** The lists that have a search bar on their page. */
const SEARCHED = [
  'resourceListPage_content',
  'documentlistOpen_newContent',
  'documentlistOpen_pageContent',
];

type Order = (list: GroupedDocuments) => GroupedDocuments;

function showGroups(
  container: HTMLElement,
  documents: readonly DocumentRow[],
  order?: Order,
): void {
  drawGroups(container, documents, order);
  const tell = (): void => GLOBAL_TOAST.show('Swipe right for options.', pageOf(container));
  // Rows in closed sections aren't visible, and a hint about swiping them would come too early. It
  // then waits for one tap in the list. A list without such rows gives no hint.
  const rows = [...container.querySelectorAll('.swipeout:first-child')];
  if (rows.some((row) => row.checkVisibility())) tell();
  // The first tap opens a section.
  else if (rows.length > 0) container.addEventListener('click', tell, { once: true });
}

/**
 * Without an order, categories stand as they first occur in the documents, because keys such as
 * `_12` keep the order in which they were added. Sub-categories have bare numbers as keys, which
 * JavaScript puts in ascending order.
 */
const drawGroups = (
  container: HTMLElement,
  documents: readonly DocumentRow[],
  order: Order = (list) => list,
): void => show(container, documents, () => tResourceList(order(grouped(documents))));

function show(container: HTMLElement, documents: readonly DocumentRow[], draw: () => string): void {
  for (const document of documents) {
    document.canPrint = extensionOf(document.file) === 'pdf';
    // The text '0' would count as true in a template, the number 0 doesn't.
    document.downloaded = Number(document.downloaded);
    // If two lists hold the same document, the row drawn last takes the entry, and taps in either
    // list work on that one.
    resourcelistPage.resources[`_${document.id}`] = document;
  }
  if (documents.length === 0) {
    container.innerHTML = '<div class="no-resources-container">No resources available.</div>';
    return;
  }
  // Drawn only now, after the loop has completed the rows that the template reads.
  container.innerHTML = draw();
  on(container, 'click', '.resource-email', (_event, action) =>
    resourcelistPage.emailModal(action),
  );
  on(container, 'click', '.resource-print', (_event, action) =>
    resourcelistPage.printModal(action),
  );
  on(container, 'click', '.resource-delete', (_event, action) => resourcelistPage.tapHold(action));
  // Can be passed on without its object because it refers to `resourcelistPage` by name and not to
  // `this`.
  onLongPress(container, '.resource-select', resourcelistPage.tapHold);
  const form = container
    .closest('.page, .popup')
    ?.querySelector<HTMLElement>('#formResourceSearchBar');
  // Comes after the drawing, since a query that already stands in the search bar is applied to the
  // new rows at once.
  if (form && SEARCHED.includes(container.id)) searchDocuments(form, container);
}

const onDevice = async (
  fileTypes: readonly string[] | null,
  filter: DocumentFilter,
): Promise<DocumentRow[]> =>
  Object.values((await localDocuments.promise(fileTypes, filter)).documents);

// One listener on the whole page serves the rows of every list, the picker's too, however often
// they are drawn anew.
on(document, 'click', '.resource-select', (_event, row) => void resourcelistPage.chooseItem(row));
