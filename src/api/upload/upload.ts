/*
 * Puts the upload calls onto the `transfers` object itself, so `upload` and `transfers` are one
 * and the same. The two methods written out here start a promise, hand it with the caller's
 * callbacks to `callBack` and return nothing. Several files of a form go through `sendFiles`,
 * which builds the fields and the item for one file after another.
 */
import type { Id } from '../../core/values';
import type { FilePath } from '../../platform/files/path';
import { callBack } from '../base/callbacks';
import type { SavedForm } from '../db/form/saved';
import { addUpload, getPostArguements } from '../formsync/push';
import { uploadCommands } from '../network/catalogue/uploads';
import { transfers } from './abort';
import type { UploadProgress } from './progress';
import { sendForm } from './send-form';
import { submitSavedForm } from './submit-saved-form';
import { uploadFile } from './upload-file';

type OnProgress = (progress: UploadProgress) => void;

/** Files that leave the device, as `quillaven.api.upload`. Send them through `quillaven.uploader`. */
export const upload = Object.assign(transfers, {
  uploadFile,
  submitSavedForm,

  /** Sends a saved form, and leaves it on the device. */
  form(
    savedFormID: Id,
    onSuccess?: (row: SavedForm) => void,
    onFail?: (failure: unknown) => void,
    onProgress?: OnProgress,
  ): void {
    void callBack(sendForm(savedFormID, onProgress), onSuccess, onFail);
  },

  performMultiUpload(
    savedFormID: Id,
    files: readonly FilePath[],
    onSuccess?: () => void,
    onFail?: (failure?: unknown) => void,
    onProgress?: OnProgress,
  ): void {
    void callBack(sendFiles(savedFormID, files, onProgress), onSuccess, onFail);
  },

  requestFormSubmissionUploadURL: uploadCommands.requestFormSubmissionUploadURL,
  requestLogUpload: uploadCommands.requestLogUpload,
  sendSuccessSignalAsync: uploadCommands.finishFormUpload,
  handshakeFormAsync: uploadCommands.handshakeFormUpload.promise,
});

/** Sends files of a form that the server holds, one by one. The first failure ends it. */
export async function sendFiles(
  savedFormID: Id,
  files: readonly FilePath[],
  onProgress?: OnProgress,
): Promise<void> {
  for (const fullPath of files) {
    // "/a/b/c.jpg" gives "c.jpg". Without a slash `lastIndexOf` gives -1, so the slice starts at 0
    // and keeps the whole path.
    const name = fullPath.slice(fullPath.lastIndexOf('/') + 1);
    const fields = await getPostArguements({ name }, { id: savedFormID });
    const item = { name, fullPath, id: `sfid-${savedFormID}` };
    // The next file waits for this one. A rejection leaves the loop: later files aren't tried,
    // earlier ones stay sent.
    await addUpload(item, fields, true, onProgress);
  }
}
