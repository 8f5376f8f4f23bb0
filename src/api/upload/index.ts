import { uploadFile } from './upload-file';

/** Files that leave the device, as `quillaven.api.upload`. Send them through `quillaven.uploader`. */
export const upload = { uploadFile };
