import { storageRoot } from '../storage-root';
import { deviceFolder } from './device-folder';
import { fileSystem } from './file-system';
import { type FolderHandle, folderIn } from './handles';
import { memoryFolder } from './memory-folder';
import type { FileRoots, FileSystem } from './types';

const device = deviceFolder();
const memory = memoryFolder();

/** A tree of its own inside one of the device's roots; its folder is made on first use. */
export function fileTree(root: keyof FileRoots, ...folders: string[]): FileSystem {
  let opened: { below: string; folder: FolderHandle } | undefined;
  return fileSystem(async (anew) => {
    const below = storageRoot();
    if (opened?.below === below && !anew) return opened.folder;
    let folder = await ((await device)?.() ?? memory);
    for (const level of [below, 'files', root, ...folders]) {
      folder = await folderIn(folder, level);
    }
    opened = { below, folder };
    return folder;
  });
}

/** The device's files: kept for good, until the next start, and as long as they are looked at. */
export const files: FileRoots = {
  persistent: fileTree('persistent'),
  temporary: fileTree('temporary'),
  cache: fileTree('cache'),
};
