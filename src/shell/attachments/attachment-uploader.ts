import { failureText } from '../../api/network/catalogue/notices';
import type { UploadSlot } from '../../api/network/catalogue/uploads';
import { uploads } from '../../api/network/catalogue/uploads';
import { NO_CONNECTION } from '../../api/network/errors';
import { type Failure, postPromise, type ServerCommand, signCmd } from '../../api/network/gateway';
import { type UploadFailure, uploadFile } from '../../api/upload/upload-file';
import { type Id, isOn } from '../../core/values';
import { quillavenState } from '../../namespace';
import { find, on, openPopup } from '../../page-kit';
import { extensionOf } from '../../platform/files/content-type';
import { pdfThumbnail } from './pdf-thumbnail';
import tUploadAttachment from './tUploadAttachment.hbs';

/** Asks where a file may go. With "v2" it does so itself, and its answer tells of the new attachment. */
export type UploadCommand = ServerCommand & { __uploadAPI?: 'v2'; ext?: string; extra?: object };

/** The server's record of a file that it has taken. */
export interface StoredAttachment {
  resourceID: Id;
  extension: string;
  name: string;
  description: string;
  /** Its name in the company's folder. */
  file: string;
}

type Slot = Partial<UploadSlot & StoredAttachment>;

/**
 * Asks for a name and a description and sends a file. Gives the server's record of it before the
 * popup closes. What goes wrong is told in the popup, and people may try again; when they leave it
 * instead, the promise rejects with the last failure, if there was one.
 */
export function uploadAttachment(file: File, command: UploadCommand): Promise<StoredAttachment> {
  const popup = openPopup(tUploadAttachment());
  const leaving = new AbortController();
  let failure: unknown;
  return new Promise((resolve, reject) => {
    popup.closed.then(() => {
      leaving.abort();
      reject(failure);
    });
    on(popup.element, 'click', '.attachment-submit-upload', async (_event, button) => {
      button.toggleAttribute('disabled', true);
      try {
        resolve(await send(file, command, popup.element, leaving.signal));
        popup.close();
      } catch (reason) {
        failure = reason;
        find(popup.element, '#attachment_submit_text').textContent = reasonIn(reason);
      }
      button.toggleAttribute('disabled', false);
    });
  });
}

async function send(
  file: File,
  command: UploadCommand,
  popup: HTMLElement,
  signal: AbortSignal,
): Promise<StoredAttachment> {
  if (isOn(quillavenState.offlineMode)) throw new Error(NO_CONNECTION);
  const status = find(popup, '#attachment_submit_text');
  status.textContent = 'Requesting Upload Slot...';
  const details = signCmd({
    ...command,
    name: find<HTMLInputElement>(popup, '#attachment_name').value,
    desc: find<HTMLTextAreaElement>(popup, '#attachment_description').value,
    ext: command.ext || extensionOf(file.name),
  });
  if (extensionOf(file.name) === 'pdf') {
    details.extra = { ...command.extra, thumb: await pdfThumbnail(file) };
  }
  const slot = await requestSlot(details);
  signal.throwIfAborted();
  const reply = await uploadFile(slot.upload_url ?? slot.url ?? '', details, file, {
    verb: slot.verb ?? 'POST',
    signal,
    onUpdate: ({ text }) => {
      status.innerHTML = text;
    },
  });
  // Storage says nothing; then the slot told of the attachment in advance.
  return (Object.keys(reply).length > 0 ? reply : slot) as StoredAttachment;
}

/** Sent again, a "v2" command would leave an attachment without a file. */
const requestSlot = (command: UploadCommand): Promise<Slot> =>
  command.__uploadAPI === 'v2'
    ? postPromise(command, true, '', 'never')
    : uploads.requestUpload.promise();

function reasonIn(reason: unknown): string {
  const { error } = Object(reason) as Partial<UploadFailure>;
  return failureText(error ? { msg: error } : (reason as Failure | Error | undefined));
}
