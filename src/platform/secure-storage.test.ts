/*
 * Stores secrets through `secureStorage` and checks them against the raw IndexedDB records, then
 * makes the database fail in several ways. The failures are staged on `indexedDB.open` and on the
 * store's `put`, so the real code for opening, reopening and reporting runs each time. Every test
 * begins with `freshDevice`.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { freshDevice } from '../testing/device';
import { secureStorage } from './secure-storage';
import { storageRoot } from './storage-root';

beforeEach(freshDevice);

async function storedRecords(): Promise<unknown[]> {
  const database = await new Promise<IDBDatabase>((resolve) => {
    const request = indexedDB.open(`${storageRoot()}-protected`);
    request.onsuccess = () => resolve(request.result);
  });
  return new Promise((resolve) => {
    const request = database.transaction('values').objectStore('values').getAll();
    request.onsuccess = () => resolve(request.result);
  });
}

test('keeps values by name, unreadable on the disk', async () => {
  // Both calls start before a vault is open, so they have to share one opening and one key.
  await Promise.all([secureStorage.set('password', 'Grün&7'), secureStorage.set('token', '')]);
  expect(await secureStorage.get('password')).toBe('Grün&7');
  expect(await secureStorage.get('token')).toBe('');

  const bytes = (await storedRecords()).map((record) =>
    new TextDecoder().decode((record as { content: ArrayBuffer }).content),
  );
  expect(bytes).toHaveLength(2);
  expect(bytes.join()).not.toContain('&7');

  await secureStorage.remove('password');
  expect(await secureStorage.get('password')).toBeUndefined();
  expect(await secureStorage.keys()).toEqual(['token']);
});

test('a store that could not be opened, or that the browser has closed, is opened again', async () => {
  const open = vi.spyOn(indexedDB, 'open');
  open.mockImplementationOnce(() => {
    throw new DOMException('Busy');
  });
  await expect(secureStorage.get('password')).rejects.toThrow('Busy');
  // The failed opening has been dropped from the map of vaults; otherwise this call would get the
  // same rejection again.
  await secureStorage.set('password', 'Grün&7');

  const closeDatabase = (): void => {
    const database = open.mock.results.at(-1)?.value.result as IDBDatabase;
    database.close();
    // A database that the page closes itself fires no `close` event, so the test sends the one
    // that makes the storage forget its vault.
    database.dispatchEvent(new Event('close'));
  };
  closeDatabase();
  expect(await secureStorage.get('password')).toBe('Grün&7');

  // iPhones then refuse the page another one, until it is loaded anew.
  closeDatabase();
  // Only the page's own factory is replaced. The new frame has another one, which reaches the same
  // database and key.
  open.mockImplementation(() => {
    throw new DOMException('Connection lost', 'UnknownError');
  });
  expect(await secureStorage.get('password')).toBe('Grün&7');
  open.mockRestore();
});

test.each([0, 1])('a device without room says so, with %d secrets kept', async (kept) => {
  if (kept) await secureStorage.set('token', 'secret');
  // With nothing kept, the first `put` is that of the key while the database is created; with one
  // secret kept, it is that of the password.
  vi.spyOn(IDBObjectStore.prototype, 'put').mockImplementationOnce(function (this: IDBObjectStore) {
    const error = new DOMException('No room', 'QuotaExceededError');
    // A transaction aborted by script has no error of its own, so one is laid over the read-only
    // property.
    Object.defineProperty(this.transaction, 'error', { value: error });
    this.transaction.abort();
    return {} as IDBRequest<IDBValidKey>;
  });
  await expect(secureStorage.set('password', 'Grün&7')).rejects.toThrow('no room left');
});
