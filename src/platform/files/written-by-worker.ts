import { WorkerLine } from '../worker-line';
import type { FolderHandle, OpenFile } from './handles';
import type { Failure, Request } from './writer.worker';

/**
 * A folder in a browser that lets only workers write: iPhones before iOS 26. New content collects
 * beside its file, as everywhere, and takes its place in one step. `path` leads here from the page's
 * own folder: not every browser can send a handle to a worker.
 */
export function writtenByWorker(
  folder: FileSystemDirectoryHandle,
  path: readonly string[] = [],
): FolderHandle {
  return {
    getDirectoryHandle: async (name, options) =>
      writtenByWorker(await folder.getDirectoryHandle(name, options), [...path, name]),
    async getFileHandle(name, options) {
      const file = await folder.getFileHandle(name, options);
      return { getFile: () => file.getFile(), createWritable: () => openBeside(path, name) };
    },
    async removeEntry(name, options) {
      if (underWay.has(name)) throw new DOMException(name, 'NoModificationAllowedError');
      await folder.removeEntry(name, options);
    },
    entries: () => folder.entries(),
  };
}

/** Whether the browser lets them: some have folders, and nothing in them that could be written in place. */
export async function workersWrite(): Promise<boolean> {
  try {
    const trial = await openBeside([], '');
    await trial.abort();
    return true;
  } catch (error) {
    return !['TypeError', 'NotSupportedError'].includes((error as Error).name);
  }
}

/** The files in which content collects. */
const underWay = new Set<string>();

async function openBeside(path: readonly string[], name: string): Promise<OpenFile> {
  const beside = `${crypto.randomUUID()}.crswap`;
  underWay.add(beside);
  const end = (request: Request): Promise<void> =>
    ask(request).finally(() => underWay.delete(beside));
  const abort = (): Promise<void> => end(['abort', beside]);
  try {
    await ask(['open', beside, path]);
  } catch (error) {
    await abort().catch(() => {});
    throw error;
  }
  return {
    write: (piece) => ask(['write', beside, piece]),
    close: () => end(['close', beside, name]),
    abort,
  };
}

let writer: WorkerLine<Failure> | undefined;

async function ask(request: Request): Promise<void> {
  writer ??= startWriter();
  await writer.ask(...request);
}

function startWriter(): WorkerLine<Failure> {
  const worker = new Worker(new URL('./writer.worker.ts', import.meta.url), { type: 'module' });
  const line = new WorkerLine<Failure>(
    worker,
    ({ name, message }) => new DOMException(message, name),
  );
  // Its script didn't load. The next one who writes tries again.
  worker.onerror = () => {
    writer = undefined;
    line.end(new Error('Files can not be written.'));
  };
  return line;
}
