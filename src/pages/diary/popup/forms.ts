/** The forms of the job in the popup. */

import { log_error } from '../../../api/base/log-error';
import { getList } from '../../../api/db/form/catalogue';
import { type SavedForm, saved } from '../../../api/db/form/saved';
import { tellFailure } from '../../../api/network/catalogue/notices';
import { type Id, isSetId, sameId } from '../../../core/values';
import { find, loadedPage, on } from '../../../page-kit';
import { formloader } from '../../form-loader';
import { showSubmittedOnTap } from '../../job/diary-popup';
import type { BegunForm } from '../../job/forms/entries';
import { isCompleted, type JobDetails } from './details';
import tJobFormsAttached from './tJobFormsAttached.hbs';

/**
 * Goes to both the template and `attachForms`, and the selector in `openFormsOnTap` begins with
 * the same word.
 */
const PREFIX = 'calendar';
const SUBMITTED = 3;

type FormMap = Record<string, Id>;

const count = (list: unknown): number => Object.keys(list ?? {}).length;

/** Lists them once the device has been asked for its copies. */
export async function showForms(popup: HTMLElement, job: JobDetails): Promise<void> {
  // The lists must be records by now: of a text, `count` would give the number of characters.
  const { submittedForms, forms, safetyForms, webForms } = job as Record<string, FormMap>;
  if (!submittedForms || !forms || !safetyForms) return;
  if (count(submittedForms) + count(forms) + count(safetyForms) === 0) return;
  const area = find(popup, '.calendar-job-form-attached');
  area.innerHTML = tJobFormsAttached({ prefix: PREFIX });
  area.hidden = false;
  const id = job.id as Id;
  // Of a completed job counts what was handed in.
  const begun = isCompleted(job) ? {} : saved.jobLoad.promise(id);
  const [own, catalogue] = await Promise.all([begun, getList.promise()]);
  // The popup may have been closed while the device was asked.
  if (!popup.isConnected) return;
  // The device's copy goes before what the server tells. With forms 7 and 9 submitted and a copy
  // of 7 on the device, 7 comes from the device and 9 from the server, with status 3. For a
  // completed job all come from the server.
  const copies = Object.values(submittedForms as unknown as BegunForm[]).map(
    (form) => firstOf(own, form.formID) ?? { ...form, status: SUBMITTED },
  );
  const lists = { id, forms, safetyForms, webForms };
  loadedPage('jobeditPage')?.attachForms(PREFIX, lists, copies, catalogue);
}

const firstOf = (forms: Record<string, SavedForm>, formID: Id): SavedForm | undefined =>
  Object.values(forms).find((form) => sameId(form.formID, formID));

/** Lets a tap open a form over the diary. */
export function openFormsOnTap(popup: HTMLElement, jobID: Id, isCompleted: boolean): void {
  if (isCompleted) {
    showSubmittedOnTap(popup, isCompleted);
    return;
  }
  on(popup, 'click', '.calendarjobedit-select-form', (_event, row) => {
    openForm(row.getAttribute('saveid') ?? 0, row.getAttribute('formid') ?? 0, jobID).catch(
      log_error,
    );
  });
}

/**
 * A row without a save ID starts a new form. Otherwise the device's copy is opened if there is one
 * with this form ID, and failing that the submitted form is opened by its save ID. The copy is
 * looked up at the tap, so it is as of that moment and not of when the list was drawn.
 */
async function openForm(saveID: Id, formID: Id, jobID: Id): Promise<void> {
  const inPopup = { inPopup: true };
  const copy = firstOf(await saved.jobLoad.promise(jobID), formID);
  if (!isSetId(saveID)) {
    await formloader
      .show(0, formID, jobID, 0, inPopup)
      .catch((failure) => tellFailure(failure, 'Job'));
  } else if (copy) {
    await formloader
      .show(copy.id, copy.formID, jobID, copy.syncSFID, inPopup)
      .catch((failure) => tellFailure(failure, 'Job'));
  } else {
    await formloader
      .openSubmittedForm(saveID, inPopup)
      .catch((failure) => tellFailure(failure, 'Error'));
  }
}
