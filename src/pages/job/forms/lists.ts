/*
 * Draws a job's web, safety and other forms, for the job screen or, under a prefix, for elements
 * elsewhere. The lists are drawn at once from what the device knows; the office is then asked
 * about the web forms, and that list is drawn a second time with its reply. For the open job, the
 * flags in visit are set on the way, the sections are shown to match, and taps are passed on to
 * the modules that open or email forms.
 */
import type { ListedForm } from '../../../api/db/form/catalogue';
import { COMPLETED } from '../../../api/db/job/job-row';
import { jobCommands } from '../../../api/network/catalogue/jobs';
import type { Id } from '../../../core/values';
import { on, type Page } from '../../../page-kit';
import { dialogs } from '../../../platform/dialogs';
import { startWork } from '../clock/buttons';
import { loadAdditionalDetails } from '../details/additional-users';
import { type FormMaps, visit } from '../visit';
import { emailWebFormModal } from './email-web-forms';
import {
  type BegunForm,
  type FormEntry,
  type JobForms,
  listForms,
  updateWebForms,
} from './entries';
import { showFormSections } from './sections';
import { selectForm } from './select-form';
import tJobEditFormList from './tJobEditFormList.hbs';

/** Lists the forms of the open job. When some have been begun, the work goes on at once. */
export function showForms({ element }: Page, isNew: boolean): void {
  const { job, jobID, savedList, forms } = visit;
  if (!job) return;
  // Both flags have to be set before showFormSections(), which reads them to decide what is
  // hidden.
  visit.hasWebForms = Object.keys(job.webForms).length > 0;
  visit.hasSafetyFirst = Object.keys(job.safetyForms).length > 0;
  const lists = listForms(job, Object.values(savedList), forms);
  showLists(jobID, lists);
  showFormSections();
  on(element, 'click', '.jobedit-select-form', (_event, row) => void selectForm(row));
  on(element, 'click', '.jobedit-email-webforms', emailWebFormModal);

  // The mark on the page's element keeps the message from coming back when the forms are drawn
  // again on the same page.
  if (Number(job.status) === COMPLETED && !element.dataset.isCompleted) {
    element.dataset.isCompleted = 'true';
    void dialogs.alert('completed.');
  }
  // Web forms are left out because their entries keep a saveID of 0, so they could not tell
  // whether work was begun.
  const listed = [...Object.values(lists.safety), ...Object.values(lists.others)];
  if (isNew && listed.some(({ saveID }) => saveID !== 0)) startWork();
}

/**
 * Lists the forms of any job in elements whose ids begin with the prefix, as the job screen does. A
 * tap on one of them is the caller's.
 */
export function attachForms(
  prefix: string,
  job: { id: Id } & FormMaps,
  saved: readonly BegunForm[] | Readonly<Record<string, BegunForm>>,
  forms: Readonly<Record<string, ListedForm>>,
): void {
  showLists(job.id, listForms(job, Object.values(saved), forms, prefix), prefix);
  const sections = {
    webFormForms: job.webForms,
    safetyFirstForms: job.safetyForms,
    jobedit_formlistparent: job.forms,
  };
  // Goes by what the job names, not by what was drawn: a section stays visible even if the worker
  // may fill in none of its forms.
  for (const [id, list] of Object.entries(sections)) {
    const section = document.getElementById(prefix + id);
    if (section) section.hidden = Object.keys(list ?? {}).length === 0;
  }
}

function showLists(jobID: Id, { web, safety, others }: JobForms, prefix = ''): void {
  void loadAdditionalDetails(jobID);
  draw(`${prefix}jobedit_safetyformlist`, safety);
  draw(`${prefix}jobedit_formlist`, others);
  const webList = draw(`${prefix}jobedit_webformlist`, web);
  jobCommands.checkJobWebFormsPromise(jobID).then(
    ({ payload }) => {
      // Changes the same entries that were drawn before, so forms the office doesn't mention keep
      // their rows. If the request fails, the first drawing stands.
      updateWebForms(web, Object.values(payload ?? {}), prefix);
      // Another job's page has a list of its own.
      if (webList?.isConnected) webList.innerHTML = tJobEditFormList(web);
    },
    () => {},
  );
}

function draw(id: string, entries: Record<string, FormEntry>): HTMLElement | null {
  const list = document.getElementById(id);
  if (list) list.innerHTML = tJobEditFormList(entries);
  return list;
}
