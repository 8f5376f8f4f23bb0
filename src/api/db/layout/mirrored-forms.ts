/*
 * Finds saved forms again from the JSON files in the mirror folder, for a new database that got no
 * user_form rows from the second copy. A row counts only if its store folder is still there and
 * holds answers or an autosave.
 */
import type { Row } from '../../../platform/database/types';
import { filePath } from '../../../platform/files/path';
import { dataFiles, getListOfFiles, inFolder } from '../../file-tree/data-files';
import { getJSON } from '../../file-tree/json-file';
import { storeFileKind, storeIDOf } from '../../file-tree/store-folder';

/** Each worker's written record of saved forms. */
export const MIRRORS = 'saved';

/** The forms that workers' mirror files name and whose answers are still on the device. */
export async function mirroredForms(): Promise<Row[]> {
  const folders = new Set((await dataFiles.list()).map(({ name }) => name));
  if (!folders.has(MIRRORS)) return [];
  const forms: Row[] = [];
  for (const { name } of await dataFiles.list(filePath(MIRRORS))) {
    // A mirror that can't be read counts as empty, so the other workers' forms are still found.
    const mirror = await getJSON(inFolder(MIRRORS, name)).catch(() => ({}));
    for (const row of Object.values(mirror as Record<string, Row>)) {
      const storeID = storeIDOf({ timestamp: row.timestamp ?? '' });
      // The folder is looked up first, so that no missing folder is listed.
      if (folders.has(storeID) && (await hasAnswers(storeID))) forms.push(row);
    }
  }
  return forms;
}

async function hasAnswers(storeID: string): Promise<boolean> {
  const kinds = (await getListOfFiles(storeID)).map(({ name }) => storeFileKind(name));
  return kinds.includes('answers') || kinds.includes('autosave');
}
