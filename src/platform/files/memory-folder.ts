/*
 * Imitates the browser's handles with two maps per folder, one for folders and one for files, and
 * fails with the same error names, by which the store tells a missing entry from one of the other
 * kind. A name is never in both maps.
 */
import type { FileHandle, FolderHandle } from './handles';

/** A folder that lasts as long as the page, for browsers that give a page no files of its own. */
export function memoryFolder(): FolderHandle {
  const folders = new Map<string, FolderHandle>();
  const files = new Map<string, FileHandle>();

  return {
    async getDirectoryHandle(name, options) {
      if (files.has(name)) throw new DOMException(name, 'TypeMismatchError');
      return find(folders, name, options?.create && memoryFolder);
    },
    async getFileHandle(name, options) {
      if (folders.has(name)) throw new DOMException(name, 'TypeMismatchError');
      return find(files, name, options?.create && (() => memoryFile(name)));
    },
    async removeEntry(name) {
      // A folder goes with all that is in it, whether or not `recursive` is asked for.
      if (!folders.delete(name) && !files.delete(name)) throw missing(name);
    },
    async *entries() {
      for (const name of folders.keys()) yield [name, { kind: 'directory' }];
      for (const name of files.keys()) yield [name, { kind: 'file' }];
    },
  };
}

const missing = (name: string): DOMException => new DOMException(name, 'NotFoundError');

function find<T>(entries: Map<string, T>, name: string, make?: (() => T) | false): T {
  const entry = entries.get(name) ?? (make ? make() : undefined);
  if (!entry) throw missing(name);
  // Keeps a newly made entry; for one that was there it changes nothing.
  entries.set(name, entry);
  return entry;
}

function memoryFile(name: string): FileHandle {
  let content = new File([], name);
  return {
    getFile: async () => content,
    async createWritable() {
      const pieces: BlobPart[] = [];
      return {
        write: async (piece) => void pieces.push(piece),
        close: async () => {
          // Closing puts a new file in place, so files handed out earlier keep their old content.
          content = new File(pieces, name);
        },
        abort: async () => {},
      };
    },
  };
}
