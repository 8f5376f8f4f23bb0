/*
 * Sends a submitted form to the server again: first the files of its store folder that are picked
 * for "again", one after another, then the answers. Each file except the answers is deleted as
 * soon as its upload has resolved, so another attempt has fewer left to send. One abort controller
 * per attempt links the Cancel button and stopSending to the upload that is running. Autosaves are
 * removed under the folder's lock, once the answers have gone through.
 */
import { log_form_error } from '../../api/base/log-error';
import { deleteFiles, getListOfFiles } from '../../api/file-tree/data-files';
import { paths } from '../../api/file-tree/paths';
import { ANSWERS, lockStoreFolder, selectFiles } from '../../api/file-tree/store-folder';
import { showToast } from '../../api/form/toast';
import { formCommands } from '../../api/network/catalogue/forms';
import { sendFiles as uploadFiles } from '../../api/upload/upload';
import { uploadQueue } from '../../api/upload/upload-queue';
import type { Id } from '../../core/values';
import { find, preloader } from '../../page-kit';
import { dialogs } from '../../platform/dialogs';
import type { FilePath } from '../../platform/files/path';
import { answersToKeep } from '../answers/recorded';
import { openForm } from '../open-form';
import { removeAutosaves } from './answers-file';

/** So long may a file be on its way without a word. */
const PATIENCE = 60_000;

/**
 * Replaced at the start of each attempt, because an aborted controller stays aborted.
 */
let sending = new AbortController();

/** Sends what the server lacks of a form that it holds, then its answers. Rejects when the worker knows. */
export async function performSubmittedRoutine(toast = false): Promise<void> {
  // Taken before the first await: openForm is shared and may hold another form by the time the
  // files are up.
  const { storeID, formSaveID, signal: opening } = openForm;
  sending = new AbortController();
  const { signal } = sending;
  try {
    const files = await getListOfFiles(paths.dir.formID(storeID));
    await sendFiles(formSaveID, selectFiles('again', files), signal);
    // Another form's answers would go in their place.
    opening.throwIfAborted();
    await sendAnswers(formSaveID);
  } catch (failure) {
    log_form_error(failure);
    // A cancel is the worker's own doing and gets no alert, but the caller still sees the
    // rejection.
    if (!signal.aborted) {
      void dialogs.alert(
        'Failed to send to server, please try again; a local copy has been stored on your device.',
        'Warning',
      );
    }
    throw failure;
  }
  if (toast) showToast('Saved');
  await lockStoreFolder(storeID, () => removeAutosaves(storeID));
  openForm.dump.initiate();
}

/** The worker doesn't want to go on with it. */
export const stopSending = (): void => sending.abort();

function sendAnswers(savedFormID: Id): Promise<unknown> {
  // An emptied title field counts as the title, since only a missing field falls through to the
  // stored one.
  const title = document.querySelector<HTMLInputElement>('#form_title')?.value;
  return formCommands.saveSubmittedForm.promise(
    savedFormID,
    answersToKeep(),
    title ?? openForm.formExtraData?.title ?? '',
  );
}

interface StoredFile {
  name: string;
  fullPath: FilePath;
}

async function sendFiles(
  savedFormID: Id,
  files: readonly StoredFile[],
  signal: AbortSignal,
): Promise<void> {
  const below = document.createElement('div');
  below.innerHTML = `<div class="preloader-progress" id="uploader-modal-progress"></div>
    <button class="link">Cancel</button>`;
  const progress = find(below, '#uploader-modal-progress');
  find(below, 'button').addEventListener('click', stopSending);

  // Does nothing until a preloader is shown, so the finally block also works for an empty list.
  let endPreloader = (): void => {};
  try {
    for (const [sent, { name, fullPath }] of files.entries()) {
      // Catches a cancel that came between two files, whose abort event a listener added later
      // wouldn't hear.
      signal.throwIfAborted();
      endPreloader();
      // Counts the files already sent: with three files it reads 0 / 3, 1 / 3, then 2 / 3.
      endPreloader = preloader.show(`Uploading ${sent} / ${files.length}`, below);
      await sendFile(savedFormID, fullPath, signal, (text) => {
        progress.innerHTML = text;
      });
      // The answers stay until the server has all that they speak of.
      if (name !== ANSWERS) await deleteFiles([fullPath]);
    }
  } finally {
    endPreloader();
  }
}

async function sendFile(
  savedFormID: Id,
  file: FilePath,
  signal: AbortSignal,
  tell: (text: string) => void,
): Promise<void> {
  let quiet: ReturnType<typeof setTimeout> | undefined;
  let wait = (): void => {};
  // Never resolves; it rejects after 60 seconds without progress or on a cancel, whichever comes
  // first.
  const givenUp = new Promise<never>((_, reject) => {
    wait = () => {
      clearTimeout(quiet);
      quiet = setTimeout(() => reject(new Error(`No word of ${file}.`)), PATIENCE);
    };
    signal.addEventListener('abort', () => {
      uploadQueue.removeMatchMeta({ formID: savedFormID });
      reject(signal.reason);
    });
  });
  wait();
  const sent = uploadFiles(savedFormID, [file], ({ text }) => {
    wait();
    tell(text);
  });
  // The race also handles a late rejection of givenUp, when a cancel comes after this file has
  // been sent.
  await Promise.race([sent, givenUp]).finally(() => clearTimeout(quiet));
}
