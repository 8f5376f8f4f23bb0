import { deviceFolder } from '../files/device-folder';
import { storageRoot } from '../storage-root';

/** A device that has never run the app, and a window that keeps nothing, have none. */
export async function hasDatabase(): Promise<boolean> {
  try {
    const folder = await (await deviceFolder())?.getDirectoryHandle(storageRoot());
    return (await folder?.getDirectoryHandle('database')) !== undefined;
  } catch (error) {
    return (error as DOMException).name !== 'NotFoundError';
  }
}
