import { callBack } from '../../api/base/callbacks';
import { getList } from '../../api/db/form/catalogue';
import { saved } from '../../api/db/form/saved';
import { events } from '../../api/events';
import { loadFormDefault } from '../../api/file/form-files';
import { tellFailure } from '../../api/network/catalogue/notices';
import { date } from '../../core/dates';
import { type Id, isOn, isSetId } from '../../core/values';
import { myNS, quillavenState } from '../../namespace';
import { closePopup, pageObject, preloader } from '../../page-kit';
import { noteWriter } from '../../platform/files/last-writer';
import { companyFlags } from '../../records/permissions';
import { isComplete } from '../behaviour/required';
import { flushPending } from '../effects';
import { allMediaKept } from '../media';
import { openForm } from '../open-form';
import type { AnswerData } from '../types';
import { makeRoom } from './make-room';
import { askOffline, askToSubmit, queue } from './questions';
import { saveAnswers } from './save';
import { isSketching } from './tell-worker';

/**
 * Hands the open form in, as far as that can be done without a question. True when something follows:
 * the question, or the way back to the form's job; false when answers are missing or the app is off
 * line; nothing when the form couldn't be saved, lies below a sketch, or has made room for the next.
 */
export function submit(): Promise<boolean | undefined> {
  submitting ??= check().finally(() => {
    submitting = undefined;
  });
  return submitting;
}

/** Impatient taps are one. */
let submitting: Promise<boolean | undefined> | undefined;

async function check(): Promise<boolean | undefined> {
  if (openForm.readOnly) return undefined;
  const { signal } = openForm;
  await allMediaKept();
  if (signal.aborted) return undefined;
  flushPending();
  if (!isComplete()) return false;

  const { submittedMode, kioskMode, jobID } = openForm;
  const isOffline = isOn(quillavenState.offlineMode);
  // The server has to hear of changes to a form that it holds; the job is done with it.
  if (isSetId(jobID) && !submittedMode) return completeInJob();
  if (isOffline && !isOn(kioskMode)) {
    askOffline();
    return false;
  }
  // Whatever people could open meanwhile would lie over the question.
  const endPreloader = preloader.show();
  try {
    await saveAnswers({ toast: true });
  } catch {
    return undefined;
  } finally {
    endPreloader();
  }
  if (signal.aborted || isSketching()) return undefined;
  if (isOffline) return queueAndBeginAnew();
  if (!isOn(kioskMode)) askToSubmit(lacksPosition());
  return true;
}

const lacksPosition = (): boolean =>
  !companyFlags(myNS.companyFlags.FLAG_GEOLOCATION_DISABLED) && !openForm.formExtraData?.longitude;

async function completeInJob(): Promise<true | undefined> {
  const { jobID, formID } = openForm;
  try {
    await markComplete();
  } catch {
    return undefined;
  }
  void returnToJob(jobID, formID);
  return true;
}

/** Saves a form of a job, which goes in with the job. */
export function complete(done?: () => void): void {
  void callBack(markComplete(), done, () => {});
}

/** Rejects when the worker has been told that it can't be. What people could open meanwhile would be lost. */
async function markComplete(): Promise<void> {
  const { submittedMode, formSaveID, storeID } = openForm;
  const endPreloader = preloader.show();
  noteWriter(String(storeID));
  try {
    await saveAnswers({ toast: true });
    events.OnFormSaved();
    if (!submittedMode) await saved.update.promise(formSaveID, { status: 1 });
  } finally {
    endPreloader();
  }
}

async function returnToJob(jobID: Id, formID: Id): Promise<void> {
  const { signal } = openForm;
  if (document.getElementById('popupForm')) {
    closePopup('popupForm');
    showCompleted(formID);
  } else {
    const jobs = await pageObject('joblistPage').catch(() => undefined);
    const opened = jobs ? jobs.openJob(jobID) : Promise.reject();
    await opened.catch((failure: unknown) => {
      tellFailure(failure);
      window.dashboardPage?.open();
    });
  }
  if (!signal.aborted) openForm.clear();
}

/** In the list of the job's forms that the popup has covered. */
function showCompleted(formID: Id): void {
  const label = document.querySelector(
    `.item-link[formid="${CSS.escape(String(formID))}"] .job-status`,
  );
  if (!label) return;
  label.classList.remove('status-notstarted', 'status-progress');
  label.classList.add('status-complete');
  label.textContent = 'Completed';
}

/** A form on a shared device waits for a signal, and the next person finds an empty one. */
async function queueAndBeginAnew(): Promise<undefined> {
  const { formID, formSaveID } = openForm;
  events.OnFormSaved();
  await queue(formSaveID);
  const forms = await getList.promise();
  const { title = '', version = 0, kiosk = 1 } = forms[`_${formID}`] ?? {};
  const defaults = await loadFormDefault(formID).catch(() => undefined);
  const details = {
    title,
    kiosk,
    description: '',
    version: '',
    location: '',
    latitude: '',
    longitude: '',
    dateCreated: date('dS M Y'),
    timeCreated: date('h:i a'),
    startTime: 0,
    templateData: (Array.isArray(defaults) ? {} : (defaults ?? {})) as AnswerData,
  };
  const formPage = await pageObject('formPage');
  makeRoom();
  formPage.open(formID, 0, 0, 0, version, details, {});
}
