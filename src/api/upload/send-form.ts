import { singleFlight } from '../../core/single-flight';
import { type Id, isSetId } from '../../core/values';
import { DeviceFullError } from '../../platform/device-full';
import { digest } from '../../platform/digest';
import { type FilePath, filePath } from '../../platform/files/path';
import { zipFiles } from '../../platform/zip';
import { currentSession, type Session } from '../../records/session';
import { type SavedForm, saved } from '../db/form/saved';
import { dataFiles, deleteFiles, exists, getListOfFiles, inFolder } from '../file-tree/data-files';
import { readJson } from '../file-tree/json-text';
import { paths } from '../file-tree/paths';
import {
  ANSWERS,
  AUTOSAVES,
  backupName,
  lockStoreFolder,
  selectFiles,
  storeIDOf,
} from '../file-tree/store-folder';
import { showToast } from '../form/toast';
import { restAfter } from '../formsync/rests';
import { askForID } from '../formsync/server-copies';
import { alone } from '../formsync/server-id';
import { type UploadSlot, uploadCommands } from '../network/catalogue/uploads';
import { errors } from '../network/errors';
import type { UploadProgress } from './progress';
import type { UploadReply } from './upload-file';
import { ABORTED, uploadQueue } from './upload-queue';

/** Under which a form's archive is on its way. */
export const archiveUploadID = (savedFormID: Id): string => `sfid-zip-${savedFormID}`;

/**
 * Sends a saved form to the server: its store folder as one archive, then the word that all of it has
 * arrived. Gives the form's row as it was sent. Rejects with a text or a failure of the server's; the
 * form stays as it is, and can be sent again.
 */
export const sendForm = singleFlight<SavedForm, UploadProgress>((id, tell) => {
  const session = currentSession();
  return alone(id, () => send(session, id, tell));
});

async function send(
  session: Session,
  id: Id,
  tell: (progress: UploadProgress) => void,
): Promise<SavedForm> {
  const known = await orElse(saved.get.promise(id), 'Could not get form data. Please try again.');
  const storeID = storeIDOf(known);
  const archive = filePath(`${storeID}.zip`);
  try {
    await lockStoreFolder(storeID, () => pack(storeID, archive, tell));
    // A save that the packing has waited for has changed it.
    const row = await saved.get.promise(id);
    const md5 = await orElse(
      dataFiles.read(archive).then((file) => digest('md5', file)),
      'Could not obtain MD5 of zip-file.',
    );
    const asked = askForID(session, row, (known) =>
      uploadCommands.requestFormUploadMD5.for(session, { ...known }, md5, false),
    );
    const slot = await asked.then(usable).catch((failure) => {
      // The text no longer tells whether the server has answered.
      restAfter(id, failure);
      throw NO_SLOT;
    });
    row.syncSFID = Number(slot.id);
    await saved.update.promise(id, { syncSFID: row.syncSFID }).catch(() => {});
    if (notWanted.has(String(id))) throw ABORTED;
    showToast(`Started submitting #${slot.id}.`);
    // The archive holds what the server lacks.
    uploadQueue.removeMatchMeta({ formID: id });
    await transfer(id, archive, slot, tell);
    await uploadCommands.handshakeFormUpload.for(session, slot.id);
    await uploadCommands.finishFormUpload.for(session, slot.id);
    return row;
  } finally {
    notWanted.delete(String(id));
    await deleteFiles([archive]);
  }
}

const NO_SLOT = 'Did not receive an upload url from the server. Try again.';

/** Without an id nobody could say later which form it was. */
const usable = (slot: UploadSlot): UploadSlot | Promise<never> =>
  isSetId(slot.id) && slot.upload_url ? slot : Promise.reject({ type: errors.POST });

/** Forms whose sending is to end before they go up. */
const notWanted = new Set<string>();

/** Ends the sending of a form. Settles when nothing of it is on its way any more; it may have arrived. */
export async function endSending(id: Id): Promise<void> {
  const sending = sendForm.running(id);
  if (sending) notWanted.add(String(id));
  uploadQueue.remove(archiveUploadID(id));
  await sending?.catch(() => {});
}

/** Drops what the server has already, and packs the rest. */
async function pack(
  storeID: string,
  archive: FilePath,
  tell: (progress: UploadProgress) => void,
): Promise<void> {
  const folder = storeID && paths.dir.formID(storeID);
  if (folder) await takeAutosave(folder);
  if (!(folder && (await exists(folder, ANSWERS)))) return Promise.reject('Could not get path.');
  const files = await getListOfFiles(folder);
  const packed = selectFiles('packed', files);
  const others = files.filter((file) => !packed.includes(file));
  await deleteFiles(others.map(({ fullPath }) => fullPath));

  tell({ text: 'Zipping Data', phase: 'request' });
  const entries = packed.map(({ name, fullPath: path }) => ({ name, path }));
  await orElse(
    zipFiles(dataFiles, entries, archive),
    'Could not create zip file. Please try again.',
  );
}

/** A form that wasn't left in order, as when the power went, has answers that nobody has saved. */
async function takeAutosave(folder: string): Promise<void> {
  for (const name of AUTOSAVES) {
    if (!(await isReadable(await exists(folder, name)))) continue;
    const answers = inFolder(folder, ANSWERS);
    if (await dataFiles.kind(answers))
      await dataFiles.copy(answers, inFolder(folder, backupName()));
    await dataFiles.copy(inFolder(folder, name), answers);
    return;
  }
}

const isReadable = async (file?: File): Promise<boolean> => {
  try {
    return file !== undefined && Boolean(readJson(await file.text()));
  } catch {
    return false;
  }
};

function transfer(
  id: Id,
  archive: FilePath,
  { id: submissionID, upload_url: url = '', verb, uploadPayload }: UploadSlot,
  tell: (progress: UploadProgress) => void,
): Promise<UploadReply> {
  const meta = { savedForm: id, title: `Form Submission ${submissionID}` };
  return uploadQueue.send({
    id: archiveUploadID(id),
    target: { url, verb },
    file: archive,
    fields: { ...uploadPayload },
    onUpdate: tell,
    highPriority: true,
    meta,
  });
}

/** A full device is told of in its own words. */
const orElse = <Result>(work: Promise<Result>, failure: string): Promise<Result> =>
  work.catch((error) => Promise.reject(error instanceof DeviceFullError ? error.message : failure));
