import type { FileHandle, FolderHandle } from './handles';
import type { FilePath } from './path';
import { type Entry, type FileContent, FileMissingError, type FileSystem } from './types';

const create = { create: true };

/** One root of the app's files, kept in the folder that `openRoot` gives. */
export function fileSystem(openRoot: () => Promise<FolderHandle>): FileSystem {
  async function folder(names: string[], options?: { create: boolean }): Promise<FolderHandle> {
    let reached = await openRoot();
    for (const name of names) reached = await reached.getDirectoryHandle(name, options);
    return reached;
  }

  async function parent(path: FilePath, options?: { create: boolean }): Promise<FolderHandle> {
    return folder(path.split('/').slice(0, -1), options);
  }

  async function file(path: FilePath, options?: { create: boolean }): Promise<FileHandle> {
    return (await parent(path, options)).getFileHandle(lastName(path), options);
  }

  async function kind(path: FilePath): Promise<Entry['kind'] | undefined> {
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

  async function writer(path: FilePath): ReturnType<FileSystem['writer']> {
    const isNew = (await kind(path)) === undefined;
    const open = await (await file(path, create)).createWritable();
    return {
      write: (piece) => open.write(piece),
      close: () => open.close(),
      async abort() {
        await open.abort();
        if (isNew && (await read(path)).size === 0) await remove(path, 'file');
      },
    };
  }

  async function write(path: FilePath, content: FileContent): Promise<void> {
    const open = await writer(path);
    try {
      await open.write(content);
      await open.close();
    } catch (error) {
      await open.abort();
      throw error;
    }
  }

  async function remove(path: FilePath, expected: Entry['kind']): Promise<void> {
    if ((await kind(path)) !== expected) return;
    await (await parent(path)).removeEntry(lastName(path), { recursive: expected === 'folder' });
  }

  async function list(path?: FilePath): Promise<Entry[]> {
    const listed = await found(folder(path?.split('/') ?? []));
    if (!listed) throw new FileMissingError(path);
    const entries: Entry[] = [];
    for await (const [name, entry] of listed.entries()) {
      entries.push({ name, kind: entry.kind === 'file' ? 'file' : 'folder' });
    }
    return entries;
  }

  return {
    read,
    write,
    writer,
    kind,
    list,
    async makeFolder(path) {
      await folder(path.split('/'), create);
    },
    async copy(from, to) {
      if (from !== to) await write(to, await read(from));
    },
    async move(from, to) {
      if (from === to) return;
      await write(to, await read(from));
      await remove(from, 'file');
    },
    removeFile: (path) => remove(path, 'file'),
    removeFolder: (path) => remove(path, 'folder'),
  };
}

const lastName = (path: FilePath): string => path.slice(path.lastIndexOf('/') + 1);

/** The handle, or undefined when there is none of its kind by that name. */
async function found<T>(handle: Promise<T> | undefined): Promise<T | undefined> {
  try {
    return await handle;
  } catch (error) {
    const name = error instanceof DOMException ? error.name : '';
    if (name === 'NotFoundError' || name === 'TypeMismatchError') return undefined;
    throw error;
  }
}
