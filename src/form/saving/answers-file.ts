/**
 * Answers in a store folder. Autosaves are read before the saved answers, and each write changes what
 * is read first in a single step, its last: when the power goes, the answers are those before or those
 * after. All of this is done while the folder is locked.
 */
import { dataFiles, exists, inFolder, writeFile } from '../../api/file-tree/data-files';
import { paths } from '../../api/file-tree/paths';
import { ANSWERS, AUTOSAVES, backupName } from '../../api/file-tree/store-folder';
import type { Id } from '../../core/values';

/** Puts new answers in the place of all that the folder has. */
export async function writeAnswers(storeID: Id, text: string): Promise<void> {
  const folder = paths.load.formID(storeID);
  await writeFile(folder, ANSWERS, text);
  if (!(await exists(folder, ANSWERS))) {
    // Storage that loses what it has just taken may keep it under another name.
    await writeFile(folder, `error.${backupName()}`, text);
    throw new Error(`The answers in ${folder} are gone.`);
  }
  await removeAutosaves(storeID);
}

/** Keeps answers beside the saved ones, in place of those that were kept before. */
export async function writeAutosave(
  storeID: Id,
  name: (typeof AUTOSAVES)[number],
  text: string,
): Promise<void> {
  await writeFile(paths.load.formID(storeID), name, text);
  await removeAutosaves(storeID, name);
}

/** Answers that were never saved, as they were kept. */
export async function readAutosave(storeID: Id): Promise<string | undefined> {
  for (const name of AUTOSAVES) {
    const file = await exists(paths.load.formID(storeID), name);
    if (file) return file.text();
  }
  return undefined;
}

/** Removes the autosaves, the one that is read first last: until then readers find the same answers. */
export async function removeAutosaves(storeID: Id, except?: string): Promise<void> {
  const folder = paths.load.formID(storeID);
  for (const name of [...AUTOSAVES].reverse()) {
    if (name !== except) await dataFiles.removeFile(inFolder(folder, name));
  }
}

/** Keeps what a file holds, for the case that nothing else can be read. */
export async function keepCopy(storeID: Id, name: string): Promise<void> {
  const folder = paths.load.formID(storeID);
  try {
    if (!(await exists(folder, name))) return;
    await dataFiles.copy(inFolder(folder, name), inFolder(folder, backupName()));
  } catch (error) {
    console.error(error);
  }
}
