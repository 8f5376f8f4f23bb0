import { ResumeChain } from '../../core/life-cycle-chains';
import { isOn, isSetId } from '../../core/values';
import { quillavenState } from '../../namespace';
import { currentSession } from '../../records/session';
import { log_error } from '../base/log-error';
import { saved } from '../db/form/saved';
import { events } from '../events';
import { dataFiles, folderPath, getListOfFiles } from '../file-tree/data-files';
import { paths } from '../file-tree/paths';
import { selectFiles } from '../file-tree/store-folder';
import { form } from '../form';
import { inFormPage } from '../form/in-form-page';
import { formCommands } from '../network/catalogue/forms';
import { hasStepsLeft } from '../network/steps-left';
import { archiveUploadID } from '../upload/send-form';
import { submitSavedForm } from '../upload/submit-saved-form';
import { sendDeletions } from '../upload/throw-away';
import { uploadQueue } from '../upload/upload-queue';
import { currentOpening, serverIDOf } from './opening';
import { addUpload, purge, pushData } from './push';
import { endRests, resting, sendUnlessResting } from './rests';
import { requestServerID } from './server-id';

const PERIOD = 8500;

let timer: ReturnType<typeof setTimeout> | undefined;
let isRunning = false;
let isResting = false;

/** Begins to look, every few seconds, for what the server lacks of the open form or of those handed in. */
export function startFormSync(): void {
  events.register.OnFormSaved(() => void pushData().catch(() => {}));
  events.register.StartSync(() => void run());
  events.register.OnFormSubmitStart(() => {
    rest();
    // A form that the server holds is sending its files by now.
    if (!form.submittedMode) purge();
  });
  events.register.OnFormSubmitFinish(wait);
  // A cancelled form has stopped its own files; those of another may still be on their way.
  events.register.OnFormSubmitCancel(wait);
  window.addEventListener('online', endRests);
  ResumeChain.form_sync = (state) => {
    endRests();
    if (state === 'pause') rest();
    else wait();
  };
  wait();
}

function wait(): void {
  isResting = false;
  clearTimeout(timer);
  timer = setTimeout(run, PERIOD);
}

function rest(): void {
  isResting = true;
  clearTimeout(timer);
}

/** Looks at once, and again some time after it is done. */
async function run(): Promise<void> {
  isResting = false;
  clearTimeout(timer);
  if (isRunning) return;
  isRunning = true;
  await pass().catch(log_error);
  isRunning = false;
  if (!isResting) wait();
}

async function pass(): Promise<void> {
  if (isOn(quillavenState.offlineMode)) return;
  // Forms that wait to be handed in go out only for the worker who filled them in.
  if (!isSetId(currentSession().userID) || hasStepsLeft()) return;
  sendDeletions().catch(log_error);
  if (inFormPage()) await sendOpenForm();
  else void submitNext();
}

async function sendOpenForm(): Promise<void> {
  if (!form.inForm || form.readOnly) return;
  const opening = currentOpening();
  if (!(await serverIDOf(opening))) await requestServerID(opening).catch(() => {});
  const serverID = await serverIDOf(opening);
  if (!serverID || opening.signal.aborted) return;
  if (form.editingToken) formCommands.pingEditingTokenSubmittedForm(serverID, form.editingToken);
  const folder = paths.dir.formID(opening.storeID);
  // A form that the server holds gets one with the first change.
  if (!(await dataFiles.kind(folderPath(folder)))) return;
  const files = await getListOfFiles(folder);
  if (opening.signal.aborted) return;
  for (const file of selectFiles('background', files)) {
    void sendUnlessResting(file.fullPath, () => addUpload(file));
  }
}

/** The last one that was tried. One that the server refuses again and again holds up no other. */
let lastTried = 0;

async function submitNext(): Promise<void> {
  if (form.isOpening) return;
  const session = currentSession();
  const { id } = await saved.list.toSubmit(lastTried, resting());
  if (session.signal.aborted || !isSetId(id) || uploadQueue.isIDInQueue(archiveUploadID(id)))
    return;
  lastTried = id;
  // A form that can't be sent now stays in the queue for a later round.
  await sendUnlessResting(id, () => submitSavedForm(id));
}
