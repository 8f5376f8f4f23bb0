import type { FilePath } from './path';

export interface Entry {
  name: string;
  kind: 'file' | 'folder';
}

export type FileContent = Blob | string | Uint8Array<ArrayBuffer>;

/** Takes a file's content in pieces; the file changes only when `close` is done. */
export interface FileWriter {
  write(piece: FileContent): Promise<void>;
  close(): Promise<void>;
  /** Gives up: the file stays as it was. */
  abort(): Promise<void>;
}

/**
 * One root of the device's file system. Operations on the same file run in the order asked for.
 * Missing folders on the way to a written file are made. A missing file or folder rejects with a
 * `FileMissingError`, a write without room for it with a `DeviceFullError`; removing what isn't
 * there is no error.
 */
export interface FileSystem {
  /**
   * The file as a `File`: its bytes are read only when asked for, and no more once another content
   * has taken their place.
   */
  read(path: FilePath): Promise<File>;
  /** The file in memory, as it stands now, whatever is written later. */
  snapshot(path: FilePath): Promise<File>;
  write(path: FilePath, content: FileContent): Promise<void>;
  writer(path: FilePath): Promise<FileWriter>;
  kind(path: FilePath): Promise<'file' | 'folder' | undefined>;
  /** Every entry of a folder; without a path, of the root itself. */
  list(path?: FilePath): Promise<Entry[]>;
  makeFolder(path: FilePath): Promise<void>;
  /** Copies one file; a file of the new name is replaced. */
  copy(from: FilePath, to: FilePath): Promise<void>;
  /** Moves one file; a file of the new name is replaced. */
  move(from: FilePath, to: FilePath): Promise<void>;
  removeFile(path: FilePath): Promise<void>;
  /** A folder with everything in it. */
  removeFolder(path: FilePath): Promise<void>;
  /** Frees the room of writes that ended with an earlier run of the app. */
  removeUnfinished(): Promise<void>;
}

export interface FileRoots {
  persistent: FileSystem;
  temporary: FileSystem;
  cache: FileSystem;
}

export class FileMissingError extends Error {
  override name = 'FileMissingError';
  constructor(readonly path = '') {
    super(`No such file or folder: "${path}"`);
  }
}
