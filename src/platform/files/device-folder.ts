import type { FolderHandle } from './handles';
import { workersWrite, writtenByWorker } from './written-by-worker';

/** The page's own folder, if the browser gives it one. Private windows may have none. */
export const pageFolder = (): Promise<FileSystemDirectoryHandle | undefined> =>
  Promise.resolve()
    .then(() => navigator.storage.getDirectory())
    .catch(() => undefined);

/**
 * Gives the way to the folder where the device keeps files and database for good. Without a folder, or
 * where a database can't be kept in it, there is none: then all is lost when the page is closed, files
 * too, which would mean nothing without their records.
 */
export async function deviceFolder(): Promise<(() => Promise<FolderHandle>) | undefined> {
  if (!(await pageFolder()) || !(await keepsDatabase())) return undefined;
  // Without this the browser may clear unsent work when the device runs short of space.
  void navigator.storage.persist();
  const mayWrite = 'createWritable' in FileSystemFileHandle.prototype;
  return async () => {
    const folder = await navigator.storage.getDirectory();
    return mayWrite ? folder : writtenByWorker(folder);
  };
}

/** The engine writes in place, from a worker. */
const keepsDatabase = async (): Promise<boolean> =>
  localStorage.getItem('database') !== null || workersWrite();
