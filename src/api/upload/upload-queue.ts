import { ResumeChain } from '../../core/life-cycle-chains';
import { type Id, isOn, sameId } from '../../core/values';
import { quillavenState } from '../../namespace';
import type { FilePath } from '../../platform/files/path';
import { Poller } from '../background/poller';
import { callBack } from '../base/callbacks';
import { log_error } from '../base/log-error';
import { dataFiles } from '../file-tree/data-files';
import { NO_CONNECTION } from '../network/errors';
import type { UploadProgress } from './progress';
import { type UploadFields, type UploadReply, uploadFile } from './upload-file';

/** An address, or an upload slot of the server's with a method of its own. */
export type Destination = string | { url: string; verb?: string };

/** What is shown of an upload, and by what its callers find it again. */
export interface UploadMeta {
  title?: string;
  /** The saved form whose row in the forms list shows the progress. */
  savedForm?: Id;
  /** The saved form that the file belongs to. */
  formID?: Id;
}

/** One file that is to go up. */
interface UploadRequest {
  id: string;
  target: Upload['target'];
  file: FilePath;
  fields?: UploadFields;
  onUpdate?: Upload['onUpdate'];
  /** Doesn't wait for its turn. */
  highPriority?: boolean;
  meta?: UploadMeta;
}

/** One file on its way. */
export interface Upload {
  readonly id: string;
  readonly target: Destination | (() => Destination | Promise<Destination>);
  readonly file: FilePath;
  readonly fields: UploadFields;
  readonly onSuccess: (reply: UploadReply) => void;
  readonly onFail: (failure: unknown) => void;
  readonly onUpdate: (progress: UploadProgress) => void;
  readonly meta: UploadMeta;
  /** Its reason is what the upload fails with. */
  readonly ending: AbortController;
  /** The latest progress, as markup. */
  progressText: string;
  sentBytes: number;
  totalBytes: number;
}

declare global {
  interface WindowEventMap {
    /** Uploads have been added, have begun or have ended. */
    'uploads.changed': Event;
    'uploads.progressed': CustomEvent<Upload>;
  }
}

const tellChange = (): unknown => window.dispatchEvent(new Event('uploads.changed'));

/** So long an upload waits for the address that it may go to. The gateway gives up asking sooner. */
const SLOT_WITHIN = 6 * 60_000;

/** What an upload fails with when it is removed. */
export const ABORTED = 'Upload aborted';

const noConnection = { error: NO_CONNECTION };

/**
 * Files on their way to the server, two at a time, urgent ones at once. An id is taken from the
 * moment it is added until its upload has ended, and an upload that has begun ends exactly once.
 */
export class UploadQueue {
  readonly waiting = new Set<Upload>();
  readonly active = new Set<Upload>();
  /** What has arrived since the queue was last idle: it counts in the share that has been sent. */
  private readonly arrived = new Set<Upload>();
  private readonly poller = new Poller(2, (size) => this.takeBatch(size));

  /** Settles with the upload. Rejects when it is removed, and when one of that id is on its way already. */
  send(request: UploadRequest): Promise<UploadReply> {
    return new Promise((resolve, reject) => {
      const ending = this.enqueue(request, resolve, reject);
      if (ending) ending.addEventListener('abort', () => reject(ending.reason));
      else reject(new Error(`${request.id} is on its way already.`));
    });
  }

  /** For callers from outside. Nobody is called while an upload of that id is on its way already. */
  add(
    id: string,
    target: Upload['target'],
    file: FilePath,
    fields: UploadFields,
    onSuccess: Upload['onSuccess'] = () => {},
    onFail: Upload['onFail'] = () => {},
    onUpdate?: Upload['onUpdate'],
    highPriority?: boolean,
    meta?: UploadMeta,
  ): void {
    this.enqueue({ id, target, file, fields, onUpdate, highPriority, meta }, onSuccess, onFail);
  }

  /** Gives the signal that ends with the upload's removal, or nothing when its id is taken. */
  private enqueue(
    { id, target, file, fields = {}, onUpdate = () => {}, highPriority, meta = {} }: UploadRequest,
    onSuccess: Upload['onSuccess'],
    onFail: Upload['onFail'],
  ): AbortSignal | undefined {
    if (this.isIDInQueue(id)) return undefined;
    const upload: Upload = {
      id,
      target,
      file,
      fields,
      onSuccess,
      onFail,
      onUpdate,
      meta,
      ending: new AbortController(),
      progressText: '',
      sentBytes: 0,
      totalBytes: 0,
    };
    this.waiting.add(upload);
    void this.measure(upload);
    if (highPriority) void this.begin(upload);
    tellChange();
    return upload.ending.signal;
  }

  isIDInQueue(id: string): boolean {
    return [...this.waiting, ...this.active].some((upload) => upload.id === id);
  }

  /** One that still waits goes without a word; one that has begun fails with "Upload aborted". */
  remove(id: string): void {
    for (const upload of this.waiting) {
      if (upload.id !== id) continue;
      this.waiting.delete(upload);
      upload.ending.abort(ABORTED);
    }
    this.abort(id);
    tellChange();
  }

  /** Removes each upload whose meta has all these values, be they text or number. */
  removeMatchMeta(wanted: UploadMeta): void {
    const values = Object.entries(wanted) as [keyof UploadMeta, unknown][];
    for (const { id, meta } of [...this.waiting, ...this.active]) {
      if (values.every(([name, value]) => sameId(meta[name], value))) this.remove(id);
    }
  }

  /** Leaves alone what still waits. */
  abort(id: string): void {
    for (const upload of this.active) {
      if (upload.id !== id) continue;
      // The id is free at once, though the transfer takes a moment to end.
      this.active.delete(upload);
      upload.ending.abort(ABORTED);
    }
  }

  setConcurrent(count: number): void {
    this.poller.concurrent = count;
  }

  /** Begins to serve the queue. */
  start(): void {
    ResumeChain.background_uploader = (state) => this.poller[state]();
    void this.poller.serve();
  }

  /** Files are going up, or have done since the queue was last idle. */
  get isBusy(): boolean {
    return this.active.size + this.arrived.size > 0;
  }

  /** How much of all that was added has been sent, from 0 to 1. */
  get share(): number {
    const uploads = [...this.waiting, ...this.active, ...this.arrived];
    const total = uploads.reduce((sum, { totalBytes }) => sum + totalBytes, 0);
    const sent = uploads.reduce((sum, { sentBytes }) => sum + sentBytes, 0);
    return total > 0 ? Math.min(sent / total, 1) : 0;
  }

  private async measure(upload: Upload): Promise<void> {
    const file = await dataFiles.read(upload.file).catch(() => undefined);
    upload.totalBytes = file?.size ?? 0;
    tellChange();
  }

  private takeBatch(size: number): (() => Promise<unknown>)[] {
    if (this.waiting.size + this.active.size === 0 && this.arrived.size > 0) {
      this.arrived.clear();
      tellChange();
    }
    return [...this.waiting].slice(0, size).map((upload) => () => this.begin(upload));
  }

  private begin(upload: Upload): Promise<unknown> {
    const sending = this.transmit(upload);
    void callBack(sending, upload.onSuccess, upload.onFail);
    return sending;
  }

  private async transmit(upload: Upload): Promise<UploadReply> {
    this.waiting.delete(upload);
    this.active.add(upload);
    tellChange();
    try {
      const reply = await unlessEnded(upload.ending.signal, this.transfer(upload));
      upload.sentBytes = upload.totalBytes;
      this.arrived.add(upload);
      return reply;
    } catch (failure) {
      if (failure !== noConnection) log_error(failure);
      throw failure;
    } finally {
      this.active.delete(upload);
      tellChange();
    }
  }

  private async transfer(upload: Upload): Promise<UploadReply> {
    const { signal } = upload.ending;
    const destination = await destinationOf(upload);
    signal.throwIfAborted();
    const { url, verb } =
      typeof destination === 'string' ? { url: destination, verb: undefined } : destination;
    // An empty address would lead to the app's own page, which may well say yes.
    if (!url) throw { error: 'Failed to upload, please try again.' };
    const onUpdate = (progress: UploadProgress): void => this.progressed(upload, progress);
    return uploadFile(url, upload.fields, upload.file, { verb, signal, onUpdate });
  }

  private progressed(upload: Upload, progress: UploadProgress): void {
    upload.progressText = progress.text;
    upload.sentBytes = progress.sentBytes ?? upload.sentBytes;
    window.dispatchEvent(new CustomEvent('uploads.progressed', { detail: upload }));
    upload.onUpdate(progress);
  }
}

async function destinationOf({ target, ending }: Upload): Promise<Destination> {
  if (isOn(quillavenState.offlineMode)) throw noConnection;
  if (typeof target !== 'function') return target;
  const late = setTimeout(() => ending.abort(noConnection), SLOT_WITHIN);
  try {
    return await target();
  } finally {
    clearTimeout(late);
  }
}

/** The outcome of the work, or the signal's reason as soon as it ends. */
function unlessEnded<Result>(signal: AbortSignal, work: Promise<Result>): Promise<Result> {
  const ended = new Promise<never>((_, reject) => {
    signal.addEventListener('abort', () => reject(signal.reason));
  });
  return Promise.race([work, ended]);
}

/** Every file that leaves the device in the background. */
export const uploadQueue = new UploadQueue();
