/**
 * Everything the app keeps on the device lies under one root: files, database, protected storage.
 * A test names a root of its own before it touches any of them, so test files can run side by side.
 */
let root = 'quillaven';

export const storageRoot = (): string => root;

export function setStorageRoot(name: string): void {
  root = name;
}
