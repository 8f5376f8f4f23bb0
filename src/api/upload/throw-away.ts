import { type Id, isSetId } from '../../core/values';
import { log_error } from '../base/log-error';
import { saved } from '../db/form/saved';
import { deleteStoreFolder } from '../file-tree/store-folder';
import { runningRequest } from '../formsync/server-id';
import { forms } from '../network/catalogue/forms';
import { uploadQueue } from './upload-queue';

/** The server's ids of forms that people have thrown away: its list may still name them. */
const thrownAway = new Set<string>();

export const isThrownAway = (serverID: Id): boolean => thrownAway.has(String(serverID));

/** Takes a form away from the device, and its copy from the server, which may only now be giving it an id. */
export async function throwAway(savedFormID: Id, storeID: Id, serverID: Id): Promise<void> {
  deleteCopy(serverID);
  runningRequest(savedFormID)?.then(deleteCopy, () => {});
  uploadQueue.removeMatchMeta({ formID: savedFormID });
  await saved.delete.promise(savedFormID).catch(log_error);
  await deleteStoreFolder(storeID).catch(log_error);
}

function deleteCopy(serverID: Id): void {
  if (!isSetId(serverID)) return;
  thrownAway.add(String(serverID));
  forms.deleteResumeForm(serverID);
}
