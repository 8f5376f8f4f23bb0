import type { FilePath } from './files/path';
import { isStrayAnswer } from './files/stray-answer';
import type { FileSystem } from './files/types';

export interface TransferProgress {
  /** Whether `total` is known. */
  lengthComputable: boolean;
  loaded: number;
  total: number;
}

export interface TransferOptions {
  signal?: AbortSignal;
  onProgress?: (progress: TransferProgress) => void;
}

interface UploadOptions extends TransferOptions {
  verb?: string;
  headers?: Record<string, string>;
}

/** A line that broke, or an answer that refuses; then it holds the server's status and text. */
class TransferError extends Error {
  override name = 'TransferError';
  constructor(
    message: string,
    readonly status = 0,
    readonly body = '',
  ) {
    super(message);
  }
}

/** A transfer that doesn't move for so long has ended without saying so. */
const QUIET_LIMIT = 60_000;

/**
 * Saves what an address sends. The file changes only when all of it has arrived, and not for a web page
 * that comes in its place.
 */
export async function download(
  address: string,
  store: FileSystem,
  path: FilePath,
  { signal, onProgress }: TransferOptions = {},
): Promise<File> {
  const watch = new QuietWatch(signal);
  try {
    const response = await fetch(address, { signal: watch.signal, cache: 'no-store' });
    if (!response.ok) throw refusal(response.status, await response.text());
    const total = Number(response.headers.get('content-length') ?? 0);
    await save(store, path, response, (loaded) => {
      watch.moved();
      // A packed answer is longer than its announced length.
      onProgress?.({ lengthComputable: loaded <= total, loaded, total });
    });
    return await store.read(path);
  } catch (error) {
    // Callers get the signal's reason, where some browsers throw an error of their own.
    watch.signal.throwIfAborted();
    throw error;
  } finally {
    watch.end();
  }
}

async function save(
  store: FileSystem,
  path: FilePath,
  { body, headers }: Response,
  onLoaded: (loaded: number) => void,
): Promise<void> {
  const writer = await store.writer(path);
  try {
    let loaded = 0;
    const reader = body?.getReader();
    for (let read = await reader?.read(); read?.value; read = await reader?.read()) {
      if (loaded === 0 && isStrayAnswer(path, headers.get('content-type'), read.value)) {
        throw new TransferError('Something else came instead of the file.');
      }
      await writer.write(read.value);
      loaded += read.value.length;
      onLoaded(loaded);
    }
    if (loaded === 0) throw new TransferError('File size is 0');
    await writer.close();
  } catch (error) {
    await writer.abort();
    throw error;
  }
}

/** Sends a file as it is, or a form with files in it; the browser reads them while it sends. */
export async function upload(
  address: string,
  content: Blob | FormData,
  { signal, onProgress, verb = 'PUT', headers = {} }: UploadOptions = {},
): Promise<{ status: number; body: string }> {
  const watch = new QuietWatch(signal);
  const request = new XMLHttpRequest();
  try {
    return await new Promise((resolve, reject) => {
      watch.signal.onabort = () => {
        request.abort();
        reject(watch.signal.reason);
      };
      request.upload.addEventListener('progress', (progress) => {
        watch.moved();
        onProgress?.(progress);
      });
      request.addEventListener('error', () => reject(new TransferError('The connection broke.')));
      request.addEventListener('load', () => {
        const { status, responseText: body } = request;
        if (status < 400) resolve({ status, body });
        else reject(refusal(status, body));
      });
      watch.signal.throwIfAborted();
      request.open(verb, address);
      for (const [name, value] of Object.entries(headers)) request.setRequestHeader(name, value);
      request.send(content);
    });
  } finally {
    // A signal that is listened to stays for good, and the sent file with it.
    watch.signal.onabort = null;
    watch.end();
  }
}

const refusal = (status: number, body: string): TransferError =>
  new TransferError(`The server answered with status ${status}.`, status, body);

/** Ends a transfer when its caller gives up or when nothing has moved for too long. */
class QuietWatch {
  readonly signal: AbortSignal;
  private readonly quiet = new AbortController();
  private timer?: ReturnType<typeof setTimeout>;

  constructor(caller?: AbortSignal) {
    this.signal = AbortSignal.any([this.quiet.signal, ...(caller ? [caller] : [])]);
    this.moved();
  }

  moved(): void {
    this.end();
    this.timer = setTimeout(
      () => this.quiet.abort(new TransferError('The connection went quiet.')),
      QUIET_LIMIT,
    );
  }

  end(): void {
    clearTimeout(this.timer);
  }
}
