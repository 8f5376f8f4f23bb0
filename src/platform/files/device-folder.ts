import type { FolderHandle } from './handles';
import { writtenByWorker } from './written-by-worker';

/**
 * The page's own folder on the device. Private windows and pages without a secure address may have
 * none: there all is lost when the page is closed.
 */
export async function deviceFolder(): Promise<FolderHandle | undefined> {
  try {
    const folder = await navigator.storage.getDirectory();
    // Without this the browser may clear unsent work when the device runs short of space.
    void navigator.storage.persist();
    const mayWrite = 'createWritable' in FileSystemFileHandle.prototype;
    return mayWrite ? folder : writtenByWorker(folder);
  } catch {
    return undefined;
  }
}
