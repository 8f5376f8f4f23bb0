import type { FilePath } from '../../platform/files/path';
import type { FileSystem } from '../../platform/files/types';
import { callBack, promiseOrCallbacks } from '../base/callbacks';
import { fileNameOf } from '../db/resources/document';
import {
  createDirectory,
  dataFiles,
  deleteFile,
  deleteFiles,
  exists,
  getListOfFiles,
  inFolder,
  recreateDirectory,
  writeFile,
} from '../file-tree/data-files';
import { getJSON, writeJSON } from '../file-tree/json-file';
import { paths } from '../file-tree/paths';
import { loadForm, loadFormDefault, loadFormEvent } from './form-files';
import { copyFileToForm, moveFileToForm } from './form-media';
import { copyFileInputTmp } from './picked-file';
import { prepareDevice } from './prepare-device';
import { openPDFFileWeb, promiseDownloadPDF } from './report';

/**
 * The device's file tree, as `quillaven.api.file`. A folder is written as "forms/data/"; a file is
 * named by its folder and its name, or by a path.
 */
export const file = {
  init: promiseOrCallbacks(prepareDevice),
  /** The tree itself, to list it or to clear it out. */
  requestFileSystem: promiseOrCallbacks(async (): Promise<FileSystem> => dataFiles),

  createDirectory: promiseOrCallbacks(createDirectory),
  recreateDirectory: promiseOrCallbacks(recreateDirectory),
  getListOfFiles,

  exists: (folder: string, name: string, yes?: Found, no?: () => void): Promise<File | undefined> =>
    whenThere(exists(folder, name), yes, no),
  /** A document of the worker's company, named as its row has it. */
  resourceExists: (file: string, yes?: Found, no?: () => void): Promise<File | undefined> =>
    whenThere(exists(paths.dir.resource(), fileNameOf({ file })), yes, no),

  openFileRead: promiseOrCallbacks((path: FilePath): Promise<File> => dataFiles.read(path)),
  getJSON: promiseOrCallbacks(getJSON),
  load: {
    form: promiseOrCallbacks(loadForm),
    formEvent: promiseOrCallbacks(loadFormEvent),
    formDefault: promiseOrCallbacks(loadFormDefault),
    saved: promiseOrCallbacks(
      (folder: string, name: string): Promise<unknown> => getJSON(inFolder(folder, name)),
    ),
  },

  writeFile,
  writeJSON,
  copyFileToForm,
  moveFileToForm,
  copyFileInputTmp,
  deleteFile: promiseOrCallbacks(deleteFile),
  deleteFiles,

  promiseDownloadPDF,
  openPDFFileWeb,
};

type Found = (file: File) => void;

/** The file, or nothing; callers with callbacks get one call or the other. */
function whenThere(
  looked: Promise<File | undefined>,
  yes?: Found,
  no?: () => void,
): Promise<File | undefined> {
  if (yes) void callBack(looked, (file) => (file ? yes(file) : no?.()));
  return looked;
}
