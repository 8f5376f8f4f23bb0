import type { FileContent } from './types';

/**
 * The little that the app needs of a browser's folder and file handles, so that a folder in memory
 * can stand in for one on the disk.
 */
export interface FolderHandle {
  getDirectoryHandle(name: string, options?: { create?: boolean }): Promise<FolderHandle>;
  getFileHandle(name: string, options?: { create?: boolean }): Promise<FileHandle>;
  removeEntry(name: string, options?: { recursive?: boolean }): Promise<void>;
  entries(): AsyncIterable<[string, { kind: 'file' | 'directory' }]>;
}

export interface FileHandle {
  getFile(): Promise<File>;
  createWritable(): Promise<OpenFile>;
}

/** Collects the new content beside the file; `close` puts it in the file's place. */
export interface OpenFile {
  write(piece: FileContent): Promise<void>;
  close(): Promise<void>;
  abort(): Promise<void>;
}

/** The folder of that name, made when it is missing. A full device refuses to make one that it has. */
export async function folderIn(holder: FolderHandle, name: string): Promise<FolderHandle> {
  try {
    return await holder.getDirectoryHandle(name);
  } catch {
    return holder.getDirectoryHandle(name, { create: true });
  }
}
