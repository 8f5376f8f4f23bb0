/**
 * Lets the engine open its files on a full device, which refuses to make a file or a folder, also one that
 * is there. At every start the engine asks for its folder, and for a file to see how old the browser
 * is; older ones can't run the app anyway.
 */
export function openWhenFull(): void {
  const folders = FileSystemDirectoryHandle.prototype;
  const { getDirectoryHandle } = folders;
  folders.getDirectoryHandle = async function (name, options) {
    try {
      return await getDirectoryHandle.call(this, name);
    } catch {
      return getDirectoryHandle.call(this, name, options);
    }
  };

  const { storage } = navigator;
  const getRoot = storage.getDirectory.bind(storage);
  const trial = { createSyncAccessHandle: async () => ({ close() {} }) };
  const withTrial = { getFileHandle: async () => trial, removeEntry: async () => {} };
  storage.getDirectory = async () => Object.assign(await getRoot(), withTrial);
}
