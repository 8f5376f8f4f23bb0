/** Writes files for a page that may not do so itself (`written-by-worker.ts`). */
import type { Answer } from '../worker-line';
import type { FileContent } from './types';

/**
 * The random name `beside` ties the commands of one write together; the final name comes only with
 * "close".
 */
export type Request =
  | [command: 'open', beside: string, path: readonly string[]]
  | [command: 'write', beside: string, piece: FileContent]
  | [command: 'close', beside: string, name: string]
  | [command: 'abort', beside: string];
export interface Failure {
  name: string;
  message: string;
}

/** What only workers may do with a file. */
interface WritableFile extends FileSystemFileHandle {
  createSyncAccessHandle(): Promise<Content>;
  move(folder: FileSystemDirectoryHandle, name: string): Promise<void>;
}

interface Content {
  write(bytes: ArrayBuffer, options: { at: number }): number;
  flush(): void;
  close(): void;
}

/**
 * `size` counts the bytes written so far, which is also where the next ones go. `content` is unset
 * until the access handle has been had.
 */
interface OpenFile {
  folder: FileSystemDirectoryHandle;
  file: WritableFile;
  content?: Content;
  size: number;
}

/** A film is read piece by piece. */
const MOST_AT_ONCE = 4_000_000;

const openFiles = new Map<string, OpenFile>();

async function open(beside: string, path: readonly string[]): Promise<void> {
  let folder = await navigator.storage.getDirectory();
  for (const name of path) folder = await folder.getDirectoryHandle(name);
  const file = (await folder.getFileHandle(beside, { create: true })) as WritableFile;
  const opened: OpenFile = { folder, file, size: 0 };
  // Noted before the access handle is asked for: if that fails, the "abort" that the page then
  // sends still finds the new file and removes it.
  openFiles.set(beside, opened);
  opened.content = await file.createSyncAccessHandle();
}

async function write(opened: OpenFile, piece: FileContent): Promise<void> {
  const whole = new Blob([piece]);
  for (let start = 0; start < whole.size; start += MOST_AT_ONCE) {
    // Only this slice is in memory: a piece of 10,000,000 bytes goes out as 4,000,000, 4,000,000
    // and 2,000,000.
    const bytes = await whole.slice(start, start + MOST_AT_ONCE).arrayBuffer();
    const written = opened.content?.write(bytes, { at: opened.size }) ?? 0;
    opened.size += written;
    // A short write throws no error by itself, so it becomes one here.
    if (written < bytes.byteLength) throw new DOMException('No room', 'QuotaExceededError');
  }
}

async function perform(request: Request): Promise<void> {
  const [command, beside, more] = request;
  if (command === 'open') return open(beside, more);
  const opened = openFiles.get(beside);
  // An "open" that failed on a folder left nothing behind, so its "abort" succeeds quietly.
  if (!opened) return;
  if (command === 'write') return write(opened, more);
  if (command === 'close') opened.content?.flush();
  // An open access handle locks the file, so it has to go before the file can be moved or removed.
  opened.content?.close();
  if (command === 'close') await opened.file.move(opened.folder, more);
  else await opened.folder.removeEntry(beside);
  openFiles.delete(beside);
}

addEventListener(
  'message',
  async ({ data: [id, ...request] }: MessageEvent<[number, ...Request]>) => {
    try {
      await perform(request);
      postMessage([id, undefined] satisfies Answer<Failure>);
    } catch (error) {
      const { name, message } = error as Error;
      // The page makes a `DOMException` of the same name from these two texts.
      postMessage([id, undefined, { name, message }] satisfies Answer<Failure>);
    }
  },
);
