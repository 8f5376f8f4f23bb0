import type { Id } from '../../core/values';
import { digest } from '../../platform/digest';
import { createDirectory, deleteFile, exists, inFolder } from '../file-tree/data-files';
import { paths } from '../file-tree/paths';
import { download } from '../network/download';

/** A picture that a form's fields use, named by the MD5 digest of its content. */
export interface Icon {
  file: string;
}

/** Sees to it that an icon is on the device, whole and unchanged. Tells whether it is; never fails. */
export async function downloadIcon(formID: Id, icon: Icon): Promise<boolean> {
  try {
    const name = icon.file;
    // The server's list of icons has the ids of the session in it.
    if (!name) return false;
    const folder = paths.dir.formData();
    const path = inFolder(folder, name);
    const bring = (): Promise<File> => download(paths.url.formIcon(formID, name), path);

    await createDirectory(folder);
    const file = (await exists(folder, name)) ?? (await bring());
    if (name.split('.')[0] !== (await digest('md5', file))) {
      await deleteFile(folder, name);
      await bring().catch(() => {});
    }
    return true;
  } catch {
    return false;
  }
}
