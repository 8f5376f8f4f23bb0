import { log_error } from '../../api/base/log-error';
import { getList } from '../../api/db/form/catalogue';
import { type SavedForm, saved } from '../../api/db/form/saved';
import { withoutDuplicates } from '../../api/formsync/server-copies';
import { formCommands, type UnsubmittedForm } from '../../api/network/catalogue/forms';
import { tellFailure } from '../../api/network/catalogue/notices';
import { isOnItsWay, takeBack } from '../../api/upload/submit-saved-form';
import { throwAway, withoutThrownAway } from '../../api/upload/throw-away';
import { type Id, isSetId, sameId } from '../../core/values';
import {
  activePage,
  find,
  loadAhead,
  loadedPage,
  on,
  onLongPress,
  type Page,
  pageObject,
  pages,
  searchBar,
  waitFor,
} from '../../page-kit';
import { dialogs } from '../../platform/dialogs';
import { currentSession, type Session } from '../../records/session';
import { followChanges } from '../../shell/follow-changes';
import { tellIfNotHere } from '../../shell/not-here-yet';
import { waitAgain, waitForForm } from '../form/patience';
import { prepareForm } from '../form/prepare-form';
import { formloader } from '../form-loader';
import { type Catalogue, linesOf, mergeSaved, type SavedEntry } from './saved-list';
import { askAndClone, type Clone } from './submitted/clone';
import { submittedReports } from './submitted/reports';
import {
  bindSubmittedForms,
  showSubmittedForms,
  submittedForms,
} from './submitted/submitted-forms';
import tFormSaveList from './tFormSaveList.hbs';
import tFormsPage from './tFormsPage.hbs';
import tSimpleList from './tSimpleList.hbs';

/** The list from which forms are begun and taken up again. */
export const formsNLPage = Object.assign(submittedForms, submittedReports, {
  list: { row: {} as Catalogue },
  /** What the tab of saved forms shows, by key. */
  saveList: {} as Record<string, SavedEntry | Clone>,

  async open(): Promise<void> {
    const signal = pages.beginNavigation();
    const row = await getList.promise();
    if (signal.aborted) return;
    formsNLPage.list = { row };
    pages.open('formnl', tFormsPage());
  },

  init(): void {
    const opened = activePage();
    if (!opened) return;
    const { element: page, signal } = opened;
    searchBar(find(page, '#form_formPage_newContent'));
    showNewForms(page);
    followChanges(['forms'], signal, () => showChanges(page));
    tellIfNotHere(find(page, '.searchbar-not-found'), 'forms', signal);
    isBeginning = false;
    on(page, 'click', '.newForm-click', (_event, row) => formsNLPage.newFormClick(row));
    on(page, 'click', '.loadForm-click', (_event, row) => void formsNLPage.loadFormClick(row));
    onLongPress(page, '.loadForm-click', (row) => void formsNLPage.deleteSave(row));
    on(page, 'click', '.saved-delete', (_event, { parentElement: row }) =>
      formsNLPage.deleteSave(find(row as HTMLElement, '.loadForm-click')),
    );
    on(page, 'click', '.forms-back', () => void window.dashboardPage?.open());
    bindSubmittedForms(opened);
    bindSubmittedActions(page);
    bindTabs(opened);
    // Whoever looks at the list is about to open a form.
    void loadAhead('formPage');
  },

  newFormClick(row: HTMLElement): void {
    formsNLPage.newForm(row.getAttribute('form-id') ?? 0);
  },

  /** Nobody shall begin two forms at once: the rows rest until the form is there or can't be had. */
  newForm(formID: Id): void {
    if (isBeginning) return;
    isBeginning = true;
    formloader
      .show(0, formID)
      .catch(tellFailure)
      .finally(() => {
        isBeginning = false;
      });
  },

  /** Shows the forms of this device at once, and those of the server as soon as it answers. */
  async renderSaveList(): Promise<void> {
    const content = document.getElementById('formPage_loadContent');
    if (!content) return;
    const show = (list: Record<string, SavedEntry>, more = ''): void => {
      formsNLPage.saveList = list;
      const rows = Object.values(list).map((entry) => ({
        ...entry,
        waits: isSetId(entry.toSubmit),
        lines: linesOf(entry),
      }));
      content.innerHTML = tFormSaveList(rows) + more;
    };
    const loading = '<div class="list-end" id="form-page-loader">Loading...</div>';
    content.insertAdjacentHTML('beforeend', loading);
    const all = formsNLPage.getSaveList();
    show(await merge([]), loading);
    show(await all);
  },

  /** The saved forms of the device and, on line, of the server, each once. */
  async getSaveList(): Promise<Record<string, SavedEntry>> {
    const session = currentSession();
    const before = await ownForms(session);
    const { data = [] } = await formCommands.getUnsubmittedForms(false);
    const all = await withoutDuplicates(session, await ownForms(session), data).catch(() => data);
    const ids = new Set((await ownForms(session)).map(({ id }) => id));
    // The server may have answered before it had the forms that have been handed in meanwhile.
    const handedIn = before.filter(({ id }) => !ids.has(id)).map(({ syncSFID }) => syncSFID);
    const kept = await withoutThrownAway(session, all);
    return merge(kept.filter(({ id }) => !handedIn.some((gone) => sameId(gone, id))));
  },

  async loadFormClick({ dataset }: HTMLElement): Promise<void> {
    const id = Number(dataset.loadId) || 0;
    if (isOnItsWay(id) && !((await wantsItBack()) && (await endSubmission(id)))) return;
    formloader.show(id, 0, 0, dataset.syncSfid || 0).catch(tellFailure);
  },

  async deleteSave(row: HTMLElement): Promise<void> {
    if (!(await isVerySure())) return;
    const { loadId = 0, syncSfid = 0, timestamp = '' } = row.dataset;
    if (isOnItsWay(loadId) && !(await endSubmission(loadId))) return;
    // It may have got its id at the office since the list was drawn.
    const { syncSFID } = await saved.get.promise(loadId).catch(() => ({ syncSFID: 0 }));
    await throwAway(loadId, timestamp, syncSFID || syncSfid);
    row.closest('li')?.remove();
  },

  cloneSubmittedForm({ dataset }: HTMLElement): void {
    const page = activePage();
    askAndClone(dataset.id ?? '', (clone) => {
      formsNLPage.saveList[`_${clone.id}`] = clone;
      // It stands among the saved forms for whoever has gone on to another page.
      if (page?.signal.aborted) return;
      void formsNLPage.loadForm(clone.formID, clone.timestamp, 0, clone.id);
    });
  },

  /** Opens the copy of a submitted form, which has just got its row. */
  async loadForm(
    formID: Id,
    timestamp: Id,
    jobID: Id,
    savedFormID: Id,
    editingToken = '',
  ): Promise<void> {
    const known = formsNLPage.list.row[`_${formID}`];
    if (!known) {
      void dialogs.alert(
        `Can not find Form ID ${formID} please check with your administrator if this form has been archived.`,
      );
      return;
    }
    const { version, kiosk } = known;
    const endPreloader = waitForForm('Loading');
    const templateData = await prepareForm(formID).catch(() => ({}));
    endPreloader();
    waitAgain();
    const entry = { ...formsNLPage.saveList[`_${savedFormID}`], version, kiosk, templateData };
    const page = await pageObject('formPage');
    await page.open(formID, timestamp, jobID, savedFormID, 0, entry, {}, editingToken);
  },
});

/** What a swipe offers for a form that has been handed in. */
function bindSubmittedActions(page: HTMLElement): void {
  const { emailSubmittedForm, pdfSubmittedForm, printSubmittedForm, cloneSubmittedForm } =
    formsNLPage;
  on(page, 'click', '.submitted-email', (_event, action) => void emailSubmittedForm(action));
  on(page, 'click', '.submitted-pdf', (_event, action) => void pdfSubmittedForm(action));
  on(page, 'click', '.submitted-print', (_event, action) => void printSubmittedForm(action));
  on(page, 'click', '.submitted-clone', (_event, action) => cloneSubmittedForm(action));
}

let isBeginning = false;

/**
 * False when people don't want to wait until nothing of the form is on its way any more, or when it has
 * arrived by then.
 */
async function endSubmission(id: Id): Promise<boolean> {
  const hasEnded = await waitFor(takeBack(id).catch(log_error), 'Cancelling').then(
    () => true,
    () => false,
  );
  if (!hasEnded) return false;
  const isSaved = await saved.get.promise(id).catch(() => false);
  if (!isSaved) void dialogs.alert('The form had already been submitted.');
  return Boolean(isSaved);
}

const ownForms = async (session: Session): Promise<SavedForm[]> =>
  Object.values(await saved.list.for(session).catch(() => ({})));

const merge = async (onServer: readonly UnsubmittedForm[]): Promise<Record<string, SavedEntry>> =>
  mergeSaved(await ownForms(currentSession()), onServer, formsNLPage.list.row);

/** As far as the search finds them. */
function showNewForms(page: HTMLElement): void {
  find(page, '#formPage_newContent').innerHTML = tSimpleList(formsNLPage);
  const search = find(page, '#form_formPage_newContent input');
  search.dispatchEvent(new Event('input', { bubbles: true }));
}

/**
 * The forms that have come, gone or changed. As long as the page is open, new ones come last: no row moves
 * while somebody is about to tap it.
 */
async function showChanges(page: HTMLElement): Promise<void> {
  const forms = await getList.promise();
  const before = Object.entries(formsNLPage.list.row).filter(([key]) => key in forms);
  formsNLPage.list = { row: { ...Object.fromEntries(before), ...forms } };
  showNewForms(page);
}

const tabs = {
  new: '#nlNew',
  saved: '#nlSaved',
  submitted: '#nlSubmittedForm',
};

function bindTabs(page: Page): void {
  const { element } = page;
  const show = (tab: keyof typeof tabs): void => {
    find(element, '#formNewListContent').className = `page-content form-tab-${tab}`;
    find(element, '.formNew_subnav').hidden = tab === 'saved';
    find(element, '#form_formPage_newContent').hidden = tab !== 'new';
    for (const part of element.querySelectorAll<HTMLElement>('.formNew_submittedSearch')) {
      part.hidden = tab !== 'submitted';
    }
    if (tab === 'saved') formsNLPage.renderSaveList().catch(log_error);
    if (tab === 'submitted') showSubmittedForms(page).catch(log_error);
  };
  for (const tab of ['new', 'saved', 'submitted'] as const) {
    on(element, 'click', tabs[tab], () => show(tab));
  }
  show('new');
  // Whoever comes from a submitted form goes on among them.
  if (loadedPage('formPage')?.submittedMode) find(element, tabs.submitted).click();
}

const wantsItBack = async (): Promise<boolean> =>
  (await dialogs.confirm(
    'Upload in progress, do you wish to cancel?',
    'Cancel Upload',
    'Yes,No',
  )) === 1;

const isVerySure = async (): Promise<boolean> =>
  (await dialogs.confirm(
    'Are you sure you wish to delete this entry? Once deleted all information will be lost.',
  )) === 1 && (await dialogs.confirm('Are you very sure?')) === 1;

pages.onInit('formnl', formsNLPage.init);
