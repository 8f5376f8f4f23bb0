import { files } from '../../platform/files';
import { filePath } from '../../platform/files/path';
import { dataFiles } from '../file-tree/data-files';

/** Makes the folders that every device has, and drops what earlier runs of the app left lying about. */
export async function prepareDevice(): Promise<void> {
  await Promise.all([
    dataFiles.makeFolder(filePath('jobs', 'create')),
    dataFiles.makeFolder(filePath('forms', 'data')),
    dataFiles.makeFolder(filePath('user')),
    ...Object.values(files).map((root) => root.removeUnfinished()),
    clearCache(),
  ]);
}

/** Files that were only looked at. */
async function clearCache(): Promise<void> {
  const looked = await files.cache.list();
  await Promise.all(looked.map(({ name }) => files.cache.removeFile(filePath(name))));
}
