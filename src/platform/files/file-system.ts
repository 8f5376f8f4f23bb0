/*
 * Turns folder and file handles into a store addressed by paths. The inner functions do the work
 * and call each other directly; the object returned at the end wraps them in `take`, which puts
 * work on overlapping paths in order, tries once more after the storage was cut off, and passes
 * what still fails to `tellFull`. An inner function must not call a returned method for the same
 * path: it would wait for the lock that its own caller holds. New content goes through a writer
 * and takes the file's place only on closing.
 */
import { isCutOff } from '../cut-off';
import { tellFull } from '../device-full';
import { type FileHandle, type FolderHandle, folderIn } from './handles';
import { refuseLost } from './held-file';
import { KeyedLock } from './keyed-lock';
import { forgetWriter, refuseWhenOvertaken } from './last-writer';
import type { FilePath } from './path';
import {
  type Entry,
  type FileContent,
  FileMissingError,
  type FileSystem,
  type FileWriter,
} from './types';

/**
 * One root of the app's files, kept in the folder that `openRoot` gives: another one, once the page has
 * been cut off from the one before.
 */
export function fileSystem(openRoot: (anew?: boolean) => Promise<FolderHandle>): FileSystem {
  // No names give the root itself. Without `create` a missing level rejects, which callers turn
  // into an answer with `found`.
  async function folder(names: string[], create = false): Promise<FolderHandle> {
    let reached = await openRoot();
    for (const name of names) {
      reached = await (create ? folderIn(reached, name) : reached.getDirectoryHandle(name));
    }
    return reached;
  }

  async function parent(path: FilePath, create = false): Promise<FolderHandle> {
    return folder(path.split('/').slice(0, -1), create);
  }

  async function file(path: FilePath, create = false): Promise<FileHandle> {
    return (await parent(path, create)).getFileHandle(lastName(path), { create });
  }

  async function kind(path: FilePath): Promise<Entry['kind'] | undefined> {
    // Without a parent folder both lookups below get undefined, and so does the caller.
    const holder = await found(parent(path));
    if (await found(holder?.getFileHandle(lastName(path)))) return 'file';
    if (await found(holder?.getDirectoryHandle(lastName(path)))) return 'folder';
    return undefined;
  }

  async function read(path: FilePath): Promise<File> {
    const handle = await found(file(path));
    if (!handle) throw new FileMissingError(path);
    return handle.getFile();
  }

  async function writer(path: FilePath): Promise<FileWriter> {
    // Has to be asked before `file` makes an empty file of that name, or nothing would count as
    // new.
    const isNew = (await kind(path)) === undefined;
    const giveUp = async (): Promise<void> => {
      if (isNew) await removeEmpty(path);
    };
    // Comes before the file is made, so a refusal leaves nothing behind.
    refuseWhenOvertaken(folderOf(path));
    const handle = await file(path, true);
    // The file may exist by now, still empty, so a failure here has to clear it away.
    const open = await handle.createWritable().catch(async (error) => {
      await giveUp();
      throw error;
    });
    return {
      // Pieces are written outside the lock, so a full device has to be told of here; opening,
      // closing and aborting get this from `take`.
      write: (piece) => open.write(piece).catch(tellFull),
      async close() {
        // Asked again because people may have left the page since the writer was opened. Nothing
        // is awaited between this and the closing.
        refuseWhenOvertaken(folderOf(path));
        await open.close();
      },
      async abort() {
        await open.abort();
        await giveUp();
      },
    };
  }

  /** Unless another writer is at work on the file. */
  async function removeEmpty(path: FilePath): Promise<void> {
    try {
      // A file that has content by now was filled by someone else and stays. Errors are dropped,
      // so that the caller still learns of the first one.
      if ((await read(path)).size === 0) await remove(path, 'file');
    } catch {}
  }

  async function write(path: FilePath, content: FileContent): Promise<void> {
    const open = await writer(path);
    try {
      await open.write(content);
      // Follows the writing, so that all of the content was still there when it was read, and
      // precedes the closing, so that a lost one replaces nothing.
      if (content instanceof Blob) await refuseLost(content);
      await open.close();
    } catch (error) {
      await open.abort();
      throw error;
    }
  }

  async function remove(path: FilePath, expected: Entry['kind']): Promise<void> {
    // Something missing or of the other kind is left alone without an error.
    if ((await kind(path)) !== expected) return;
    const holder = await parent(path);
    // A folder has a note of its own; a file falls under the one of the folder that holds it.
    refuseWhenOvertaken(expected === 'folder' ? path : folderOf(path));
    await holder.removeEntry(lastName(path), { recursive: expected === 'folder' });
    if (expected === 'folder') forgetWriter(path);
  }

  async function list(path?: FilePath): Promise<Entry[]> {
    // No path means the root.
    const listed = await found(folder(path?.split('/') ?? []));
    if (!listed) throw new FileMissingError(path);
    return (await entriesOf(listed)).filter(({ name }) => !isUnfinished(name));
  }

  // Each store has its own lock, so two stores over the same folder don't wait for each other.
  const lock = new KeyedLock();
  // The second attempt runs inside the same turn of the lock, so no other work on these paths
  // comes between.
  const take = <Result>(paths: string[], work: () => Promise<Result>): Promise<Result> =>
    lock.run(paths, () => work().catch((error) => againIfCutOff(error, work))).catch(tellFull);

  async function againIfCutOff<Result>(
    error: unknown,
    work: () => Promise<Result>,
  ): Promise<Result> {
    if (!isCutOff(error)) throw error;
    await openRoot(true);
    // The work starts again from its beginning, and a second failure goes to the caller.
    return work();
  }

  return {
    read: (path) => take([path], () => read(path)),
    // Read into memory before the lock is released, so that a later write can't touch it.
    snapshot: (path) => take([path], async () => inMemory(await read(path))),
    write: (path, content) => take([path], () => write(path, content)),
    async writer(path) {
      // The lock is held for opening and again for closing, not between them: others can read the
      // old content while a writer is open.
      const open = await take([path], () => writer(path));
      return {
        write: open.write,
        close: () => take([path], open.close),
        abort: () => take([path], open.abort),
      };
    },
    kind: (path) => take([path], () => kind(path)),
    // The path "" overlaps with every other, so listing the root waits for all work asked for
    // before.
    list: (path) => take([path ?? ''], () => list(path)),
    makeFolder: (path) => take([path], async () => void (await folder(path.split('/'), true))),
    copy: (from, to) =>
      take([from, to], async () => {
        if (from !== to) await write(to, await read(from));
      }),
    move: (from, to) =>
      take([from, to], async () => {
        if (from === to) return;
        // Written before the old one is removed, so a failure on the way leaves the source in
        // place.
        await write(to, await read(from));
        await remove(from, 'file');
      }),
    removeFile: (path) => take([path], () => remove(path, 'file')),
    removeFolder: (path) => take([path], () => remove(path, 'folder')),
    removeUnfinished: async () => removeUnfinished(await openRoot()),
  };
}

/**
 * "r7/b" gives "b"; without a "/" the index is -1 and the whole path is the name.
 */
const lastName = (path: FilePath): string => path.slice(path.lastIndexOf('/') + 1);

/**
 * "19/data.json" gives "19", and "data.json" gives "": without the lower bound of 0, slicing to -1
 * would give "data.jso".
 */
const folderOf = (path: FilePath): string => path.slice(0, Math.max(path.lastIndexOf('/'), 0));

const inMemory = async (file: File): Promise<File> =>
  new File([await file.arrayBuffer()], file.name, { type: file.type });

/** The handle, or undefined when there is none of its kind by that name. */
async function found<T>(handle: Promise<T> | undefined): Promise<T | undefined> {
  try {
    return await handle;
  } catch (error) {
    const name = error instanceof DOMException ? error.name : '';
    // Other errors have to pass, or a storage that was cut off would look like a missing file and
    // never be opened anew.
    if (name === 'NotFoundError' || name === 'TypeMismatchError') return undefined;
    throw error;
  }
}

async function entriesOf(folder: FolderHandle): Promise<Entry[]> {
  const entries: Entry[] = [];
  for await (const [name, { kind }] of folder.entries()) {
    entries.push({ name, kind: kind === 'file' ? 'file' : 'folder' });
  }
  return entries;
}

/** What is being written in a file is collected beside it; an app that is killed leaves it there. */
const isUnfinished = (name: string): boolean => name.endsWith('.crswap');

async function removeUnfinished(folder: FolderHandle): Promise<void> {
  // Uses the raw entries, as `list` leaves out the very files that are sought, and collects them
  // before the first is removed.
  for (const { name, kind } of await entriesOf(folder)) {
    if (kind === 'folder') await removeUnfinished(await folder.getDirectoryHandle(name));
    // One that is still being written is locked.
    else if (isUnfinished(name)) await folder.removeEntry(name).catch(() => {});
  }
}
