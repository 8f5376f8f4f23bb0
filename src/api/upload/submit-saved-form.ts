import { singleFlight } from '../../core/single-flight';
import { type Id, sameId } from '../../core/values';
import { type SavedForm, SUBMITTED, saved } from '../db/form/saved';
import { events } from '../events';
import { deleteStoreFolder, storeIDOf } from '../file-tree/store-folder';
import { form } from '../form';
import { showToast } from '../form/toast';
import type { UploadProgress } from './progress';
import { archiveUploadID, endSending, sendForm } from './send-form';
import { uploadQueue } from './upload-queue';

declare global {
  interface WindowEventMap {
    /** The server has the saved form with this id. */
    'form.submitted': CustomEvent<Id>;
  }
}

/**
 * Hands a saved form in, whoever asks: its page, or the loop that comes by for those in the queue.
 * Once the server has confirmed it, it leaves the device. Rejects with what `sendForm` fails with.
 */
export const submitSavedForm = singleFlight<SavedForm>(async (id) => {
  const sent = await sendForm(id);
  events.OnFormSubmitFinish();
  showToast(`Successfully submitted #${sent.syncSFID}.`);
  window.dispatchEvent(new CustomEvent('form.submitted', { detail: id }));
  if (await hasChanged(sent)) await saved.update.promise(id, { toSubmit: 0 });
  else await forget(sent);
  return sent;
});

/** A device may be too full to take the row away. Without its folder the form can't go out twice. */
async function forget(sent: SavedForm): Promise<void> {
  const isNoted = await saved.delete.promise(sent.id).then(
    () => true,
    () => false,
  );
  await deleteStoreFolder(storeIDOf(sent));
  if (!isNoted) await saved.delete.promise(sent.id);
}

export const isOnItsWay = (id: Id): boolean =>
  submitSavedForm.running(id) !== undefined || uploadQueue.isIDInQueue(archiveUploadID(id));

/**
 * For a worker who wants to go on with a form. Settles when nothing of it is on its way any more; it
 * may have arrived.
 */
export async function takeBack(id: Id): Promise<void> {
  await saved.update.promise(id, { toSubmit: 0 });
  await endSending(id);
  await submitSavedForm.running(id)?.catch(() => {});
}

/**
 * Hands in a form of a job. It stays on the device as submitted until its job is closed. Rejects also
 * when somebody has taken the form up again meanwhile: then it is still to be handed in.
 */
export async function submitJobForm(
  id: Id,
  onProgress: (progress: UploadProgress) => void,
): Promise<SavedForm> {
  const sent = await sendForm(id, onProgress);
  if (await hasChanged(sent)) throw new Error('The form has changed since.');
  // The worker hears of a failure. The company has the form either way.
  await saved.update.promise(id, { status: SUBMITTED }).catch(() => {});
  return sent;
}

/** Somebody has taken the form up again while it was on its way: what they do isn't handed in yet. */
async function hasChanged({ id, contentHash }: SavedForm): Promise<boolean> {
  if (form.inForm && !form.submittedMode && sameId(form.formSaveID, id)) return true;
  const now = await saved.get.promise(id).catch(() => undefined);
  return now !== undefined && now.contentHash !== contentHash;
}
