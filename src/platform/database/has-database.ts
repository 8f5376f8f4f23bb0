import { pageFolder } from '../files/device-folder';
import { storageRoot } from '../storage-root';

/**
 * A device that has never run the app, and a window that keeps nothing, have none. One that has lost
 * its database still has the second copies of its rows.
 */
export async function hasDatabase(): Promise<boolean> {
  try {
    const folder = await (await pageFolder())?.getDirectoryHandle(storageRoot());
    if (!folder) return false;
    await folder.getDirectoryHandle('database').catch(() => folder.getDirectoryHandle('spare'));
    return true;
  } catch (error) {
    return (error as DOMException).name !== 'NotFoundError';
  }
}
