/*
 * Writes the names of a store folder's media into a list file in that same folder, then has the
 * list pushed.
 */
import { deleteFile, getListOfFiles, writeFile } from '../../api/file-tree/data-files';
import { paths } from '../../api/file-tree/paths';
import {
  lockStoreFolder,
  MEDIA_LIST,
  markerOf,
  selectFiles,
} from '../../api/file-tree/store-folder';
import { formsync } from '../../api/formsync';
import type { Id } from '../../core/values';
import { openForm } from '../open-form';

const QUIET_TIME = 1000;

let pending: ReturnType<typeof setTimeout> | undefined;

/** Lists the folder's media anew and sends the list, debounced. */
export function writeMeta(): void {
  // Both are taken at the call: a second later another form may be open, and the list still goes
  // into the folder it was asked for.
  const { storeID, signal } = openForm;
  clearTimeout(pending);
  pending = setTimeout(async () => {
    try {
      await lockStoreFolder(storeID, () => writeList(storeID));
      if (!signal.aborted) await formsync.pushMetaData();
    } catch (error) {
      console.error(error); // the next medium brings the next list
    }
  }, QUIET_TIME);
}

async function writeList(storeID: Id): Promise<void> {
  const folder = paths.load.formID(storeID);
  const media = selectFiles('listed', await getListOfFiles(folder));
  // The marker stands for the list before, so it goes first and the new list doesn't lie beside
  // it.
  await deleteFile(folder, markerOf(MEDIA_LIST));
  await writeFile(folder, MEDIA_LIST, JSON.stringify(media.map(({ name }) => name)));
}
