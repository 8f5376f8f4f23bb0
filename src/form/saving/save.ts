import { log_form_error } from '../../api/base/log-error';
import { saved } from '../../api/db/form/saved';
import { events } from '../../api/events';
import { writeJson } from '../../api/file-tree/json-text';
import { ANSWERS, lockStoreFolder } from '../../api/file-tree/store-folder';
import { inFormPage } from '../../api/form/in-form-page';
import { getSaveDate } from '../../core/login-clock';
import type { Id } from '../../core/values';
import { DeviceFullError } from '../../platform/device-full';
import { dialogs } from '../../platform/dialogs';
import { digest } from '../../platform/digest';
import { noteWriter } from '../../platform/files/last-writer';
import { flushPending } from '../effects';
import type { SavingMembers } from '../members';
import { openForm } from '../open-form';
import type { AnswerData } from '../types';
import { keepCopy, writeAnswers } from './answers-file';
import { getSerializedFormData, textToKeep } from './answers-text';
import { dump } from './autosave';
import { noteSaved } from './keep-answers';
import { startSaveFormTimer } from './save-timer';
import { tellWorker } from './tell-worker';
import { waitForServer } from './wait-for-server';

const NOT_OPEN = "Form isn't open.";

/** Saves the open form, and tells whoever has to know. */
export const save: SavingMembers['save'] = (done, toast = true, push = true, leaving = false) => {
  if (openForm.readOnly) {
    done?.();
    return;
  }
  saveAnswers({ toast }).then(
    async () => {
      if (push && leaving && !(await waitForServer())) return;
      if (push && !leaving) events.OnFormSaved();
      done?.();
    },
    // What couldn't be saved now may be saved later.
    startSaveFormTimer,
  );
};

/** Settles when the answers, as they are now, are in the folder. Rejects when the worker has been told. */
export async function saveAnswers({ toast = false } = {}): Promise<void> {
  const { storeID, signal } = openForm;
  flushPending();
  dump.clear();
  // What is answered from now on is for the next save.
  const text = inFormPage() ? textToKeep() : undefined;
  const row = rowOfOpening();
  let contentHash: string;
  try {
    contentHash = await lockStoreFolder(storeID, async () => {
      await keepCopy(storeID, ANSWERS);
      if (text === undefined) throw NOT_OPEN;
      await writeAnswers(storeID, text);
      if (!signal.aborted) noteSaved(text);
      return digest('sha256', text);
    });
  } catch (error) {
    log_form_error(error);
    if (error !== NOT_OPEN) void tellUnsaved(error);
    throw error;
  } finally {
    if (!signal.aborted) dump.initiate();
  }
  // Nothing else waits for the database, which may have much to do.
  await noteSave(row, contentHash).catch(log_form_error);
  if (toast) tellWorker('Saved');
}

/** A form that the server holds has no row on the device. */
const rowOfOpening = (): Id | undefined =>
  openForm.submittedMode ? undefined : openForm.formSaveID;

/** Notes what has been saved, by its digest, and that the server hasn't got it yet. */
async function noteSave(row: Id | undefined, contentHash: string): Promise<void> {
  if (row === undefined) return;
  await saved.update.promise(row, { contentHash, offlineSave: 1, saveDate: getSaveDate() });
}

export const updateContentHash = async (): Promise<void> =>
  noteSave(rowOfOpening(), await digest('sha256', getSerializedFormData()));

let isTelling = false;

/** A form that nobody looks at is saved again and again: one notice stands for all. */
async function tellUnsaved(error: unknown): Promise<void> {
  if (isTelling) return;
  isTelling = true;
  const message =
    error instanceof DeviceFullError
      ? error.message
      : 'Error occured during save. Please try again.';
  await dialogs.alert(message, 'Error');
  isTelling = false;
}

/** Writes answers into any store folder, in the place of all that it has. */
export async function writeDataJSON(
  storeID: Id,
  answers: AnswerData,
  force = false,
): Promise<true> {
  if (!force && !inFormPage()) return Promise.reject(NOT_OPEN);
  try {
    if (!answers) return await Promise.reject(false);
    const text = writeJson(answers);
    noteWriter(String(storeID));
    await lockStoreFolder(storeID, () => writeAnswers(storeID, text));
    return true;
  } catch (error) {
    void tellUnsaved(error);
    throw error;
  }
}
