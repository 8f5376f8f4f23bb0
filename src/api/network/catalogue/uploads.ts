import { type Id, isSetId } from '../../../core/values';
import { type Asks, family, type Row } from './command';

/** Where and how a file is sent. */
export interface UploadSlot {
  id: Id;
  upload_url?: string;
  url?: string;
  verb?: string;
  uploadPayload?: Row;
}

/** The server's own copy of a form that is being filled in. */
interface ResumeCopy {
  id: Id;
  hasLock?: boolean;
  editingToken?: string;
}

const request = family('request');

/** A question without an id makes a new copy on the server. */
const forForms = request.sent({
  once: ({ data }) => !isSetId((data as { syncSFID?: Id }).syncSFID),
});

export const uploadCommands = {
  requestFormUpload: forForms.command('uploadV2', (data: Row): Asks<ResumeCopy> => ({ data })),
  requestFormUploadMD5: forForms.promise(
    'uploadV2-md5',
    (data: Row, md5: string): Asks<UploadSlot> => ({ data, md5 }),
  ),
  requestFormFileUpload: request.repeatable.quietly.command('uploadformfileV2', (id: Id) => ({
    id,
  })),
  handshakeFormUpload: request.repeatable.quietly.command('handshake', (formID: Id) => ({
    formID,
  })),
  /** After the handshake: the whole of a form has arrived. */
  finishFormUpload: request.repeatable.quietly.promise('finish-md5', (id: Id) => ({ id })),
  /** For one file of a form that the server holds. */
  requestFormSubmissionUploadURL: family('form/resume').repeatable.quietly.promise(
    'requestUploadResourceSubmittedForm',
    (id: Id, file: string): Asks<UploadSlot> => ({ id, file }),
  ),
  /** `about` holds the worker's `note`. */
  requestLogUpload: request.repeatable.promise(
    'logSubmission',
    (about: Row, file?: string): Asks<UploadSlot> => ({ id: about, file }),
  ),
  requestUpload: family('upload').repeatable.command('request', (): Asks<UploadSlot> => ({})),
};
