import { failureText } from '../../api/network/catalogue/notices';
import { type UploadSlot, uploadCommands } from '../../api/network/catalogue/uploads';
import { NO_CONNECTION } from '../../api/network/errors';
import { postPromise, type ServerCommand, signCmd } from '../../api/network/gateway';
import { transfers } from '../../api/upload/abort';
import { uploadFile } from '../../api/upload/upload-file';
import { type Id, isOn } from '../../core/values';
import { quillavenState } from '../../namespace';
import { find, on, openPopup, type Popup } from '../../page-kit';
import { extensionOf } from '../../platform/files/content-type';
import { HeldFile } from '../../platform/files/held-file';
import { pdfThumbnail } from './pdf-thumbnail';
import { offerPictures } from './picture-menu';
import tUploadAttachment from './tUploadAttachment.hbs';
import tUploadAttachmentUploadOnly from './tUploadAttachmentUploadOnly.hbs';

/** Asks where a file may go. With "v2" it does so itself, and its answer tells of the new attachment. */
type UploadCommand = ServerCommand & { __uploadAPI?: 'v2'; ext?: string; extra?: object };

/** The server's record of a file that it has taken. */
interface StoredAttachment {
  resourceID: Id;
  extension: string;
  name: string;
  description: string;
  /** Its name in the company's folder. */
  file: string;
}

type Slot = Partial<UploadSlot & StoredAttachment>;

interface Place {
  slot: Slot;
  name: string;
  desc: string;
}

type OnSuccess = (stored: StoredAttachment) => void;

/** A file, and the popup from which it goes to the server. */
interface Upload {
  command: UploadCommand;
  file: HeldFile;
  onSuccess?: OnSuccess;
  /** Hears each time that the server has no place for the file. */
  onFail?: (failure: unknown) => void;
  popup: Popup;
  /** Where the last try was to go, while the file hasn't arrived there. */
  place?: Place;
  /** There while something is on its way. */
  sending?: AbortController;
}

/**
 * Sends a single file, of whatever kind, from a popup that tells how it goes. When something goes
 * wrong, people may try again there or leave it.
 */
class Uploader {
  #upload?: Upload;

  get modal(): Popup | null {
    return this.#upload?.popup ?? null;
  }

  /** Asks for a name and a description first. */
  open(command: UploadCommand, file: File, onSuccess?: OnSuccess, onFail?: Upload['onFail']): this {
    return this.#show(tUploadAttachment(), { command, file, onSuccess, onFail });
  }

  /** The same for a picture that has just been taken. */
  openURI(...given: Parameters<Uploader['open']>): this {
    return this.open(...given);
  }

  /** Asks nothing: `values` has what its fields would hold, by their ids. */
  openUploadOnlyModal(
    command: UploadCommand,
    file: File | HeldFile,
    onSuccess?: OnSuccess,
    values: Record<string, string> = {},
  ): this {
    this.#show(tUploadAttachmentUploadOnly(values), { command, file, onSuccess }).upload();
    return this;
  }

  /** Offers the camera and the library, and goes on with the picture. */
  openMenuPictureOptions(_beside: unknown, command: UploadCommand, onSuccess?: OnSuccess): void {
    offerPictures((picture) => {
      command.ext = extensionOf(picture.name);
      this.openURI(command, picture, onSuccess);
    });
  }

  /** Sends what the popup is open for. */
  upload(): void {
    if (this.#upload && !this.#upload.sending) void send(this.#upload);
  }

  abort(): void {
    this.#upload?.sending?.abort(new Error('Upload aborted.'));
  }

  close(): void {
    this.modal?.close();
  }

  #show(
    markup: string,
    { file, ...asked }: Omit<Upload, 'popup' | 'file'> & { file: File | HeldFile },
  ): this {
    this.close();
    const popup = openPopup(markup);
    const held = file instanceof HeldFile ? file : new HeldFile(file);
    const upload = { ...asked, file: held, popup };
    this.#upload = upload;
    on(popup.element, 'click', '.attachment-submit-upload', () => this.upload());
    void popup.closed.then(() => {
      upload.sending?.abort();
      if (this.#upload === upload) this.#upload = undefined;
    });
    return this;
  }
}

export const AttachmentUploader = new Uploader();

/** Gives the server's record of the file. Rejects when people leave it, with the last refusal if there was one. */
export function uploadAttachment(file: File, command: UploadCommand): Promise<StoredAttachment> {
  return new Promise((resolve, reject) => {
    let refusal: unknown;
    const { modal } = AttachmentUploader.open(command, file, resolve, (failure) => {
      refusal = failure;
    });
    modal?.closed.then(() => reject(refusal));
  });
}

async function send(upload: Upload): Promise<void> {
  const { element, close } = upload.popup;
  const button = element.querySelector('.attachment-submit-upload');
  upload.sending = new AbortController();
  button?.toggleAttribute('disabled', true);
  try {
    const stored = await transfer(upload, upload.sending.signal);
    close();
    upload.onSuccess?.(stored);
  } catch (reason) {
    find(element, '#attachment_submit_text').textContent = failureText(reason);
  }
  upload.sending = undefined;
  button?.toggleAttribute('disabled', false);
}

async function transfer(upload: Upload, signal: AbortSignal): Promise<StoredAttachment> {
  const { command, onFail } = upload;
  const { element } = upload.popup;
  const refuse = (failure: unknown): never => {
    onFail?.(failure);
    throw failure;
  };
  if (isOn(quillavenState.offlineMode)) refuse(new Error(NO_CONNECTION));
  const status = find(element, '#attachment_submit_text');
  status.textContent = 'Requesting Upload Slot...';
  const name = find<HTMLInputElement>(element, '#attachment_name').value;
  const desc = find<HTMLTextAreaElement>(element, '#attachment_description').value;
  const file = await upload.file.get();
  const details = signCmd({ ...command, name, desc, ext: command.ext || extensionOf(file.name) });
  if (extensionOf(file.name) === 'pdf') {
    details.extra = { ...command.extra, thumb: await pdfThumbnail(file) };
  }
  signal.throwIfAborted();
  const { place } = upload;
  const slot =
    place?.name === name && place.desc === desc
      ? place.slot
      : await requestSlot(details).catch(refuse);
  signal.throwIfAborted();
  upload.place = { slot, name, desc };
  transfers.aborted = false;
  const reply = await uploadFile(slot.upload_url ?? slot.url ?? '', details, file, {
    verb: slot.verb ?? 'POST',
    signal,
    onUpdate: ({ text }) => {
      status.innerHTML = text;
    },
  }).catch((failure) => {
    if (!isLineLost(failure)) upload.place = undefined;
    throw failure;
  });
  // Storage says nothing; then the slot told of the attachment in advance.
  return (Object.keys(reply).length > 0 ? reply : slot) as StoredAttachment;
}

/** Then the place still waits for the file. With a new one, the record would have an attachment without a file too. */
const isLineLost = (failure: unknown): boolean =>
  (failure as { errObject?: { status?: number } }).errObject?.status === 0;

/** Sent again, a "v2" command would leave an attachment without a file. */
const requestSlot = (command: UploadCommand): Promise<Slot> =>
  command.__uploadAPI === 'v2'
    ? postPromise(command, true, '', 'never')
    : uploadCommands.requestUpload.promise();
