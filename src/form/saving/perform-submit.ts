import { events } from '../../api/events';
import { deleteStoreFolder } from '../../api/file-tree/store-folder';
import { showToast } from '../../api/form/toast';
import { formCommands } from '../../api/network/catalogue/forms';
import { errorAlert, tellFailure } from '../../api/network/catalogue/notices';
import { submitSavedForm } from '../../api/upload/submit-saved-form';
import { ABORTED, uploadQueue } from '../../api/upload/upload-queue';
import { Latest } from '../../core/latest';
import { singleFlight } from '../../core/single-flight';
import { type Id, isOn, isSetId } from '../../core/values';
import { quillaven } from '../../namespace';
import { closePopup, pageObject, preloader } from '../../page-kit';
import { currentSession } from '../../records/session';
import { openForm } from '../open-form';
import { makeRoom } from './make-room';
import { closeQuestions, queue } from './questions';
import { saveAnswers } from './save';
import { stopSending } from './send-again';
import { getSubmittedFormID } from './submission-id';

/** Two taps within this time are one. */
const DOUBLE_TAP = 150;

/** A further tap on "Submit", or one on "Abort", ends it until the form has been left. */
const submitting = new Latest();

/** The worker has said yes. Settles when the work has begun. */
export async function performSubmit(): Promise<void> {
  openForm.stopSaveFormTimer();
  events.OnFormSubmitStart();
  if (openForm.submittedMode) {
    const serverID = await getSubmittedFormID();
    void submitAgain(isSetId(serverID) ? serverID : openForm.formSaveID);
    return;
  }
  forgetTap();
  openForm.performSubmitTimer = setTimeout(submitAndLeave, DOUBLE_TAP);
}

function forgetTap(): void {
  clearTimeout(openForm.performSubmitTimer ?? undefined);
  submitting.end();
}

export function submitCancel(): void {
  forgetTap();
  stopSending();
  closeQuestions();
  goOn();
}

/** The form stays open, and is kept as before. */
function goOn(): void {
  events.OnFormSubmitCancel();
  openForm.dump.initiate();
  openForm.startSaveFormTimer();
}

/** The form goes up while the worker goes on to something else. */
async function submitAndLeave(): Promise<void> {
  const { formID, formSaveID, kioskMode } = openForm;
  const signal = submitting.begin();
  try {
    // A position or an upload may have come in since the question was asked.
    await saveAnswers();
  } catch {
    goOn();
    return;
  }
  if (signal.aborted) return;
  void handIn(formSaveID);
  closeQuestions();
  if (!isOn(kioskMode)) {
    leave();
    return;
  }
  makeRoom();
  quillaven.api.formloader?.show(0, formID).catch((failure: unknown) => {
    preloader.hide();
    tellFailure(failure);
  });
}

/** What fails now stays in the queue, and is tried again by itself. */
async function handIn(savedFormID: Id): Promise<void> {
  const { signal } = currentSession();
  await queue(savedFormID);
  uploadQueue.removeMatchMeta({ formID: savedFormID });
  try {
    await submitSavedForm(savedFormID);
  } catch (failure) {
    events.OnFormSubmitCancel();
    if (signal.aborted || failure === ABORTED) return;
    tellFailure(failure || 'Unknown error. Please try again.');
  }
}

/**
 * The worker waits while a form that the server holds goes there. Until all is done it stays open, and
 * so does the question: it can be answered again.
 */
const submitAgain = singleFlight<void>(async (serverID) => {
  const { storeID, signal } = openForm;
  const wanted = submitting.begin(signal);
  uploadQueue.removeMatchMeta({ formID: serverID });
  try {
    await openForm.performSubmittedRoutine(true);
    await process(serverID);
  } catch {
    goOn();
    return;
  }
  events.OnFormSubmitFinish();
  // Whoever has gone on with the form, or to another one, stays there.
  if (wanted.aborted) return;
  showToast('Successfully submitted.');
  closeQuestions();
  leave();
  await deleteStoreFolder(storeID);
});

const process = (serverID: Id): Promise<unknown> =>
  formCommands.processSubmittedForm.promise(serverID).catch((failure) => {
    errorAlert(failure);
    throw failure;
  });

/** Goes back to where the form was opened from, as far as that makes sense now that it is gone. */
function leave(): void {
  const { submittedMode, submittedModeCompliance } = openForm;
  if (document.getElementById('popupForm')) closePopup('popupForm');
  else if (submittedMode && submittedModeCompliance) {
    void pageObject('compliancelistPage').then((page) => page.returnHere());
  } else window.dashboardPage?.open();
  openForm.clear();
}
