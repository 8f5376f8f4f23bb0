import type { FolderHandle } from './handles';

/**
 * The page's own folder on the device. Private windows and pages without a secure address may have
 * none: there all is lost when the page is closed.
 */
export async function deviceFolder(): Promise<FolderHandle | undefined> {
  try {
    const folder = await navigator.storage.getDirectory();
    // Without this the browser may clear unsent work when the device runs short of space.
    void navigator.storage.persist();
    return folder;
  } catch {
    return undefined;
  }
}
