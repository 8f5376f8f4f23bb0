import type { SavedForm } from '../db/form/saved';
import { getListOfFiles } from '../file-tree/data-files';
import { paths } from '../file-tree/paths';
import { selectFiles, storeFileKind, storeIDOf } from '../file-tree/store-folder';

/** Whether the server lacks anything of a saved form. Its row and its folder tell, also after a restart. */
export async function hasUnsent(row: SavedForm): Promise<boolean> {
  if (row.toSubmit || row.offlineSave) return true;
  const files = await getListOfFiles(paths.dir.formID(storeIDOf(row)));
  const names = files.map(({ name }) => name);
  return (
    selectFiles('background', names).length > 0 ||
    names.some((name) => storeFileKind(name) === 'autosave')
  );
}
