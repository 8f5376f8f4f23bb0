import { myNS, quillavenState } from '../namespace';
import { setStorageRoot, storageRoot } from '../platform/storage-root';
import { defaultRecords } from '../records/shared-records';

/**
 * A device that has never run the app: storage of its own and every record with its defaults.
 * Call it before anything opens the database, once for each test file.
 */
export function freshDevice(): void {
  setStorageRoot(`test-${crypto.randomUUID()}`);
  Object.assign(myNS, defaultRecords());
  Object.assign(myNS.config, { server: '', nossl_server: '' });
  quillavenState.offlineMode = false;
}

/**
 * Keeps a copy of all files of the device, and gives what puts them back. Nobody may have the database
 * open meanwhile.
 */
export async function keepFiles(): Promise<() => Promise<void>> {
  const storage = await navigator.storage.getDirectory();
  const root = storageRoot();
  const kept = `${root}-kept`;
  const copy = async (from: string, to: string): Promise<void> =>
    copyFolder(
      await storage.getDirectoryHandle(from),
      await storage.getDirectoryHandle(to, { create: true }),
    );
  await copy(root, kept);
  return async () => {
    await storage.removeEntry(root, { recursive: true });
    await copy(kept, root);
  };
}

async function copyFolder(
  from: FileSystemDirectoryHandle,
  to: FileSystemDirectoryHandle,
): Promise<void> {
  for await (const [name, entry] of from) {
    if (entry.kind === 'directory') {
      const folder = await to.getDirectoryHandle(name, { create: true });
      await copyFolder(entry as FileSystemDirectoryHandle, folder);
    } else {
      const writer = await (await to.getFileHandle(name, { create: true })).createWritable();
      await writer.write(await (entry as FileSystemFileHandle).getFile());
      await writer.close();
    }
  }
}
