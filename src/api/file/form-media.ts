import type { Id } from '../../core/values';
import { extensionOf } from '../../platform/files/content-type';
import type { FilePath } from '../../platform/files/path';
import { dataFiles, inFolder } from '../file-tree/data-files';
import { lockStoreFolder } from '../file-tree/store-folder';

/** Cameras and pickers name their pictures as they like; the type tells better what they are. */
const pictureExtensions: Record<string, string> = {
  'image/jpeg': 'jpg',
  'image/jpg': 'jpg',
  'image/png': 'png',
  'image/heic': 'heic',
  'image/heif': 'heif',
  'image/gif': 'gif',
};

/** Copies a file into the store folder of a form, under a new name and the extension of its kind. */
export async function copyFileToForm(
  source: File | FilePath,
  newName: string,
  storeID: Id,
  defaultExtension = '',
): Promise<File> {
  const file = typeof source === 'string' ? await dataFiles.read(source) : source;
  const extension = pictureExtensions[file.type] ?? (extensionOf(file.name) || defaultExtension);
  const path = inFolder(String(storeID), extension ? `${newName}.${extension}` : newName);
  await lockStoreFolder(storeID, () => dataFiles.write(path, file));
  return dataFiles.read(path);
}

/** Moves a file of the tree there. One without an extension takes its own name for it. */
export async function moveFileToForm(
  source: FilePath,
  newName: string,
  storeID: Id,
): Promise<File> {
  const extension = source.split(/[/.]/).at(-1)?.toLowerCase();
  const path = inFolder(String(storeID), `${newName}.${extension}`);
  await lockStoreFolder(storeID, () => dataFiles.move(source, path));
  return dataFiles.read(path);
}
