import { log_error } from '../../api/base/log-error';
import { throwAway } from '../../api/upload/throw-away';
import { type Id, isOn, isSetId } from '../../core/values';
import { allMediaKept } from '../../form/media';
import { openForm } from '../../form/open-form';
import { dropChanges } from '../../form/saving/keep-answers';
import { myNS } from '../../namespace';
import { closePopup, type Popup, pageObject } from '../../page-kit';
import { dialogs } from '../../platform/dialogs';
import { spawnSecurityPad } from '../../shell/popups/security-pad';
import { howOpened } from './how-opened';

/** Saves the open form and leaves it. */
export function saveExit(): void {
  if (openForm.readOnly) {
    leave();
    return;
  }
  // Whoever fills a locked form in shall not wait for the server.
  if (isLocked()) askForCode(() => void save(false));
  else void save(true);
}

async function save(waitsForServer: boolean): Promise<void> {
  const { signal } = openForm;
  await allMediaKept();
  // An impatient second tap has led out of the form by then.
  const leaveOnce = (): void => {
    if (!signal.aborted) leave();
  };
  if (!signal.aborted) openForm.save(leaveOnce, true, true, waitsForServer);
}

/** Leaves the open form as it was saved last, once people are sure. */
export async function exit(): Promise<void> {
  if (openForm.readOnly) leave();
  else if (isLocked()) askForCode(leaveUnsaved);
  else if (await wantsToLeave()) leaveUnsaved();
}

const isLocked = (): boolean => isOn(openForm.kioskMode) && !openForm.submittedMode;

const CODE_LENGTH = 4;

function askForCode(leave: () => void): void {
  const check = (keypad: Popup, digits: string): void => {
    if (digits === String(myNS.settings.securityKey)) {
      keypad.close();
      forgetKeypad();
      leave();
    } else if (digits.length === CODE_LENGTH) {
      void dialogs.alert('Incorrect code.', 'Error');
      if (window.currentKeyPadInstance) window.currentKeyPadInstance.value = '';
    }
  };
  const keypad = spawnSecurityPad(check, () => {});
  Object.assign(openForm, { securityKeypadModal: keypad, securityKeypadModalBack: true });
  void keypad.closed.then(forgetKeypad);
}

function forgetKeypad(): void {
  openForm.securityKeypadModal = null;
  openForm.securityKeypadModalBack = false;
}

const wantsToLeave = async (): Promise<boolean> =>
  (await dialogs.confirm(
    'Are you sure you wish to exit? Any unsaved data will be lost.',
    'Exit',
    'Yes,No',
  )) === 1 &&
  (await dialogs.confirm(
    'Are you sure? Press yes to exit without saving.',
    'Exit confirmation',
    'Yes,No',
  )) === 1;

function leaveUnsaved(): void {
  const { firstRun, formSaveID, storeID, syncSFID } = openForm;
  if (!firstRun) dropChanges().catch(log_error);
  leave();
  // A form that was begun by mistake leaves nothing behind, here or on the server.
  if (firstRun) throwAway(formSaveID, storeID, syncSFID).catch(log_error);
}

/** Ends the work on the form and goes back to where it was opened. */
function leave(): void {
  const { jobID, submittedMode, readOnly } = openForm;
  openForm.dump.clear();
  if (isSetId(jobID) && !readOnly) recordTime(jobID);
  if (howOpened.inPopup) closePopup('popupForm');
  else if (isSetId(jobID) && !submittedMode) backToJob(jobID);
  else if (howOpened.submittedModeCompliance) backToRegister();
  else openList();
  openForm.clear();
}

const openList = (): void => void window.formsNLPage?.open();

function backToJob(jobID: Id): void {
  pageObject('joblistPage')
    .then((page) => page.openJob(jobID))
    .catch(openList);
}

function backToRegister(): void {
  pageObject('compliancelistPage')
    .then((page) => page.returnHere())
    .catch(openList);
}

/** The time spent on the form counts for its job. */
function recordTime(jobID: Id): void {
  const { startTime } = howOpened;
  pageObject('jobeditPage')
    .then((page) => {
      page.jobID = jobID;
      page.time.addSessionEx('form', startTime, null, null, '');
    })
    .catch(() => {});
}
