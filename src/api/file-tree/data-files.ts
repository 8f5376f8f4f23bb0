import { runPool } from '../../core/pool';
import { fileTree } from '../../platform/files';
import { type FilePath, filePath } from '../../platform/files/path';
import { FileMissingError } from '../../platform/files/types';

/**
 * The app's own file tree: form definitions, documents, and a store folder for each opened form.
 * Every path in the app is a path below it.
 */
export const dataFiles = fileTree('persistent', 'ovdData');

/** Keeps the device's media gallery from showing the pictures of a folder. */
const MARKER = '.nomedia';

/** A folder is written as "user/7/" or "user/7"; "" is the tree itself and can't be named here. */
export function folderPath(folder: string): FilePath {
  const [first = '', ...rest] = steps(folder);
  return filePath(first, ...rest);
}

/** The file of that name in the folder. The name is one step, whoever gave it. */
export function inFolder(folder: string, name: string): FilePath {
  const [first = '', ...rest] = [...steps(folder), name];
  return filePath(first, ...rest);
}

const steps = (folder: string): string[] => folder.split('/').filter((step) => step !== '');

/** Makes what is missing of the folder's path. */
export async function createDirectory(folder: string): Promise<void> {
  const names = steps(folder);
  for (const depth of names.keys()) {
    const marker = inFolder(names.slice(0, depth + 1).join('/'), MARKER);
    if (!(await dataFiles.kind(marker))) await dataFiles.write(marker, '');
  }
}

/** Empties the folder, whether or not it was there. */
export async function recreateDirectory(folder: string): Promise<void> {
  await dataFiles.removeFolder(folderPath(folder));
  await dataFiles.makeFolder(folderPath(folder));
}

export async function writeFile(
  folder: string,
  name: string,
  content: Blob | string,
): Promise<void> {
  await createDirectory(folder);
  await dataFiles.write(inFolder(folder, name), content);
}

/** The file when it is there and holds anything. Never fails: a file that can't be had isn't there. */
export async function exists(folder: string, name: string): Promise<File | undefined> {
  try {
    const file = await dataFiles.read(inFolder(folder, name));
    return file.size > 0 ? file : undefined;
  } catch (error) {
    if (!(error instanceof FileMissingError)) console.error(error);
    return undefined;
  }
}

/** More than answers ever take. Such files are never written twice, and memory is for other things. */
const LARGE = 8 * 1024 * 1024;

/** The file as it stands now, for whoever takes a while over it: a form goes on being saved meanwhile. */
export async function steadyFile(path: FilePath): Promise<File> {
  const file = await dataFiles.read(path);
  return file.size > LARGE ? file : dataFiles.snapshot(path);
}

export async function getListOfFiles(
  folder: string,
): Promise<{ name: string; fullPath: FilePath }[]> {
  const entries = await dataFiles.list(folderPath(folder));
  return entries
    .filter((entry) => entry.kind === 'file')
    .map(({ name }) => ({ name, fullPath: inFolder(folder, name) }));
}

/** Done in every case: a file that isn't there needs no deleting. */
export async function deleteFile(folder: string, name: string): Promise<void> {
  try {
    await dataFiles.removeFile(inFolder(folder, name));
  } catch (error) {
    console.error(error);
  }
}

export const deleteFiles = (paths: readonly FilePath[]): Promise<void> =>
  runPool(
    paths.map((path) => () => dataFiles.removeFile(path).catch(console.error)),
    10,
  );
