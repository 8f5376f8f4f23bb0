import type { Id } from '../core/values';
import { myNS } from '../namespace';
import { saved } from './db/form/saved';
import { MIRRORS } from './db/layout/mirrored-forms';
import { inFolder } from './file-tree/data-files';
import { getJSON, writeJSON } from './file-tree/json-file';

/** One JSON file in a folder of the app's file tree. */
export class FileStorage {
  constructor(
    readonly path: string,
    readonly file: string,
  ) {}

  getAsync(): Promise<unknown> {
    return getJSON(inFolder(this.path, this.file));
  }

  writeAsync(value: object): Promise<void> {
    return writeJSON(this.path, this.file, value);
  }

  static savedFormPath = (): string => MIRRORS;
  static savedFormFile = (userID: Id): string => `${userID}.json`;

  /** The written record of all forms that the worker has begun on this device. */
  static newFileStorageForm(): FileStorage {
    return new FileStorage(
      FileStorage.savedFormPath(),
      FileStorage.savedFormFile(myNS.session.userID),
    );
  }

  /** Adds the forms begun since the last time. What the file holds already stays as it is. */
  static async updateFormSavedList(): Promise<void> {
    const mirror = FileStorage.newFileStorageForm();
    const [listed, kept] = await Promise.all([
      saved.list.promise(),
      mirror.getAsync().catch(() => ({})),
    ]);
    await mirror.writeAsync({ ...listed, ...(kept as object) });
  }
}
