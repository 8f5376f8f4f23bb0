/** The one way to a form, wherever somebody taps on it. As `quillaven.api.formloader`. */

import { log_error } from '../../api/base/log-error';
import { saved } from '../../api/db/form/saved';
import { exists } from '../../api/file-tree/data-files';
import { paths } from '../../api/file-tree/paths';
import { AUTOSAVES, deleteStoreFolder } from '../../api/file-tree/store-folder';
import { formsync } from '../../api/formsync';
import { job } from '../../api/job';
import { formCommands } from '../../api/network/catalogue/forms';
import { loadSubmittedForm, lockRefusal } from '../../api/network/catalogue/submitted-form';
import { getSaveDate } from '../../core/login-clock';
import { steadyTime } from '../../core/steady-clock';
import { unixTime } from '../../core/unix-time';
import { type Id, isOn, isSetId } from '../../core/values';
import { wait } from '../../core/wait';
import '../../form';
import { openForm } from '../../form/open-form';
import { saveAnswers } from '../../form/saving/save';
import type { AnswerData } from '../../form/types';
import { activePage, preloader } from '../../page-kit';
import { dialogs } from '../../platform/dialogs';
import { currentSession, type Session } from '../../records/session';
import { beginOpening, type Details } from './begin-opening';
import { handedInElsewhere, hasTyped } from './handed-in';
import { howOpened, type OpeningFlags } from './how-opened';
import { hasStopped, isOffLine, unlessStopped, waitAgain, waitForForm } from './patience';
import { prepareForm } from './prepare-form';
import {
  answersFromServer,
  NO_SERVER,
  recoverAnswers,
  UNREADABLE,
  unsentAnswers,
} from './recovery';
import { showFormPage } from './show-page';
import { type Opening, type OpeningOptions, type Wanted, whatToOpen } from './what-to-open';

const NO_ANSWERS = 'Unable to load job-form data.';

/** Shows the form that these ids name; 0 stands for what the caller doesn't know. */
async function show(
  savedFormID: Id,
  formID: Id = 0,
  jobID: Id = 0,
  syncSFID: Id = 0,
  options: OpeningOptions = {},
): Promise<void> {
  let handedIn: Id = 0;
  await once('Loading', async (endPreloader, isElsewhere) => {
    const opening = await prepare({ savedFormID, formID, jobID, syncSFID }, options);
    if (isElsewhere()) return;
    if (opening.isHandedInElsewhere) {
      handedIn = opening.syncSFID;
      if (opening.firstRun) await discard(opening);
      return;
    }
    await begin(opening);
    endPreloader();
    if (Number(opening.offlineSave) === 1) await pushUnsent();
  });
  if (isSetId(handedIn)) await openSubmittedForm(handedIn, { inPopup: options.inPopup });
}

/** Shows a form that the server holds: for changes after it has been handed in, or to be read. */
function openSubmittedForm(submittedFormID: Id, options: OpeningFlags = {}): Promise<void> {
  if (!isSetId(submittedFormID)) return Promise.reject('Not a valid submitted form id.');
  return once('Loading...', async (endPreloader, isElsewhere) => {
    const { inPopup = false, inCompliance = false, readOnly = false } = options;
    const isEdited = !readOnly;
    const asked = loadSubmittedForm(submittedFormID, { getLock: isEdited, showPreloader: false });
    const reply = await unlessStopped(asked);
    if (!reply) return Promise.reject(NO_SERVER);
    if (isElsewhere()) return;
    const { data, editingToken, options: status } = reply;
    const storeID = `submitted-${data.id}`;
    beginOpening(data.formID, {
      submittedMode: true,
      submittedModeCompliance: inCompliance,
      readOnly,
      editingToken,
      storeID,
      jobID: data.jobID,
      formSaveID: data.id,
      syncSFID: data.id,
      details: data,
      ...(status && { options: status as typeof openForm.options }),
    });
    const submittedModeData = { ...reply, ...options, recorded: reply.storeData as AnswerData };
    Object.assign(howOpened, {
      startTime: steadyTime(),
      inPopup,
      submittedModeData,
      submittedMode: true,
      submittedModeCompliance: inCompliance,
    });
    endPreloader();
    const backup = isEdited && (await unsentAnswers(storeID, submittedModeData.recorded));
    if (backup && (await wantsBackup())) submittedModeData.storeData = backup;
    showFormPage();
  });
}

/**
 * The title that a job gives to a form that is begun for it. It comes with the answers of the job, without
 * which the form can't begin: who stops waiting for them hears so.
 */
async function extractTitle(savedFormID: Id, formID: Id, jobID: Id): Promise<string | false> {
  if (isSetId(savedFormID) || !isSetId(jobID)) return false;
  const endPreloader = waitForForm('Loading');
  try {
    const loading = job.loadJobData.promise(jobID, formID).catch(log_error);
    const answers = await unlessStopped(loading);
    if (hasStopped()) return await Promise.reject(NO_ANSWERS);
    return (answers as { title?: string } | undefined)?.title || false;
  } finally {
    endPreloader();
    waitAgain();
  }
}

export const formloader = { show, openSubmittedForm, extractTitle };

let running: Promise<void> | undefined;

/**
 * While one form opens, taps on others do nothing. Their callers hear when it is there, and of no failure.
 * `isElsewhere` tells whether people have gone on to another page, which they may do once a command has
 * failed: the form shall not open over what they do there.
 */
function once(
  title: string,
  open: (endPreloader: () => void, isElsewhere: () => boolean) => Promise<void>,
): Promise<void> {
  if (running) return running.catch(() => {});
  openForm.isOpening = true;
  const endPreloader = waitForForm(title);
  const before = activePage()?.name;
  running = open(endPreloader, () => activePage()?.name !== before).finally(() => {
    endPreloader();
    waitAgain();
    openForm.isOpening = false;
    running = undefined;
  });
  return running;
}

/** Brings onto the device whatever the form needs, and sees to it that nobody else works on it. */
async function prepare(wanted: Wanted, options: OpeningOptions): Promise<Opening> {
  if (!Object.values(wanted).some(isSetId)) return Promise.reject('No options provided.');
  const session = currentSession();
  const opening = await whatToOpen(session, wanted, options);
  opening.templateData = await orElse(prepareForm(opening.formID), 'Unable to load form template.');
  if (isSetId(opening.syncSFID) && !isOffLine()) await takeEditLock(session, wanted, opening);
  if (!isSetId(opening.loadID) && isSetId(opening.jobID)) {
    const answers = answersOfJob(opening.jobID, opening.formID);
    opening.storeData = (await orElse(answers, NO_ANSWERS)) as AnswerData;
  }
  session.signal.throwIfAborted();
  return opening;
}

/** With what the form begins. Who has stopped waiting gets it only if the device has it. */
async function answersOfJob(jobID: Id, formID: Id): Promise<unknown> {
  const { promise: load, begin: stored } = job.loadJobData;
  const answers = hasStopped() ? undefined : await unlessStopped(load(jobID, formID));
  return answers ?? stored(jobID, formID);
}

const orElse = <Result>(work: Promise<Result>, failure: string): Promise<Result> =>
  work.catch((error) => {
    log_error(error);
    return Promise.reject(failure);
  });

/** Before people are offered to stop waiting: they would go on without the lock. */
const LISTS_TIMEOUT = 6000;

/**
 * With the lock comes word of what the server has; newer answers take the place of the device's. What was
 * typed there and never saved goes only when people say so.
 */
async function takeEditLock(session: Session, wanted: Wanted, opening: Opening): Promise<void> {
  const { syncSFID, loadID, timestamp } = opening;
  const asked = formCommands.getFormHashWithLockPromise(syncSFID, false);
  // Within its job a form is taken up again, until the job is completed.
  const isHandedIn = async (): Promise<boolean> =>
    !isSetId(wanted.jobID) &&
    Promise.race([handedInElsewhere(session, opening), wait(LISTS_TIMEOUT).then(() => false)]);
  const [lock, isHandedInElsewhere] = await Promise.all([
    unlessStopped(asked).catch(() => undefined),
    isHandedIn(),
  ]);
  if (hasStopped()) return;
  const refusal = lock ? lockRefusal(lock) : NO_SERVER;
  if (!lock || refusal) return Promise.reject(refusal);
  const { editingToken = '', contentHash = '', lastSave = 0 } = lock;
  Object.assign(opening, { editingToken, isHandedInElsewhere });
  if (isHandedInElsewhere) return;

  const isUnsent = Number(opening.offlineSave) !== 0;
  if (opening.storeData || isUnsent || contentHash === opening.contentHash) return;
  if (Number(lastSave) <= (await lastChange(opening))) return;
  const isTyped = await hasTyped(timestamp);
  if (isTyped && !(await givesUpTyped())) return;
  opening.storeData = await answersFromServer(timestamp, syncSFID);
  saved.update.promise(loadID, { contentHash, saveDate: lastSave }).catch(() => {});
  // What was typed had kept the form from counting as such.
  if (isTyped) opening.isHandedInElsewhere = await isHandedIn();
}

/** When the answers on the device were written last, saved or not, on the server's clock. */
async function lastChange({ timestamp, saveDate }: Opening): Promise<number> {
  const folder = paths.dir.formID(timestamp);
  const copies = await Promise.all(AUTOSAVES.map((name) => exists(folder, name)));
  const ahead = getSaveDate() - unixTime();
  const written = copies.map((copy) => (copy ? copy.lastModified / 1000 + ahead : 0));
  return Math.max(Number(saveDate), ...written);
}

/** Makes the form the open one, with its answers, and shows it. */
async function begin(opening: Opening): Promise<void> {
  const isNew = !isSetId(opening.loadID);
  if (isNew) await addRow(opening);
  try {
    beginOpening(opening.formID, {
      editingToken: opening.editingToken,
      firstRun: opening.firstRun,
      jobID: opening.jobID,
      kioskMode: opening.kiosk,
      formSaveID: opening.loadID,
      storeID: opening.timestamp,
      hasStoredAnswers: !isNew,
      isHandedIn: isOn(opening.toSubmit) || Number(opening.status) > 0,
      details: detailsOf(opening),
    });
    if (!isNew) await saved.update.promise(opening.loadID, { startTime: unixTime() });
    const answers = await firstAnswers(opening, isNew);
    await openForm.loadPromise(answers).catch(() => Promise.reject(UNREADABLE));
  } catch (failure) {
    openForm.clear();
    if (isNew) await discard(opening);
    throw failure;
  }
  Object.assign(howOpened, {
    startTime: steadyTime(),
    inPopup: opening.inPopup ?? false,
    submittedMode: false,
    submittedModeCompliance: false,
    submittedModeData: null,
  });
  showFormPage();
}

async function addRow(opening: Opening): Promise<void> {
  const { formID, version = 1, jobID, title, description } = opening;
  const added = await orElse(
    saved.begin({ formID, version, jobID, title, description }),
    'Failed starting new form.',
  );
  Object.assign(opening, { loadID: added.insertID, timestamp: Number(added.timestamp) });
}

/** A form that never came to be shown leaves nothing in the list of saved ones. */
async function discard({ loadID, timestamp }: Opening): Promise<void> {
  await saved.delete.promise(loadID).catch(log_error);
  await deleteStoreFolder(timestamp).catch(log_error);
}

async function firstAnswers(opening: Opening, isNew: boolean): Promise<AnswerData> {
  const { storeData, templateData = {}, timestamp, syncSFID } = opening;
  if (storeData || isNew) return structuredClone(storeData ?? templateData);
  const found = recoverAnswers(timestamp, syncSFID);
  const wasNeverSaved = !opening.contentHash && !isSetId(syncSFID);
  return orElse(
    wasNeverSaved ? found.catch(() => beginAgain(opening)) : found,
    'Unable to load store data',
  );
}

/** The app ended before anybody could fill the form in. Its job may know some of the answers. */
async function beginAgain({ jobID, formID, templateData = {} }: Opening): Promise<AnswerData> {
  Object.assign(openForm, { firstRun: true, hasStoredAnswers: false });
  return isSetId(jobID)
    ? ((await job.loadJobData.promise(jobID, formID)) as AnswerData)
    : structuredClone(templateData);
}

const detailsOf = (opening: Opening): Details => ({
  version: opening.version,
  title: opening.title,
  description: opening.description,
  location: opening.location,
  latitude: opening.latitude,
  longitude: opening.longitude,
  dateCreated: opening.dateCreated,
  timeCreated: opening.timeCreated,
  templateData: opening.templateData,
});

/** How long people wait for the server before they go on without it. */
const PATIENCE = 3500;

/**
 * What was saved off line goes to the server first, as it has been found again. After a while people
 * go on without it.
 */
async function pushUnsent(): Promise<void> {
  if (isOffLine()) return;
  const endPreloader = preloader.show('Pushing form data.');
  const push = saveAnswers().then(() => formsync.pushData());
  await Promise.race([push.catch(() => {}), wait(PATIENCE)]);
  endPreloader();
}

/** 1 for what this device has, 2 for what the office has; else people have closed the question. */
const askForBackup = (question: string): Promise<number> =>
  dialogs.confirm(question, 'Load phone backup?', 'Yes,Re-Download from Portal');

const givesUpTyped = async (): Promise<boolean> =>
  (await askForBackup(
    'This form has been changed elsewhere. This device has answers that were never saved. Use them instead?',
  )) === 2;

const wantsBackup = async (): Promise<boolean> =>
  (await askForBackup(
    'There is already an unsaved version of  this Submitted Form on your Device. Use that version?',
  )) === 1;
