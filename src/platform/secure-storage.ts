import { isCutOff } from './cut-off';
import { tellFull } from './device-full';
import { storageRoot } from './storage-root';

/** Protected storage for passwords and tokens. A name that isn't there gives undefined. */
interface SecureStorage {
  get(name: string): Promise<string | undefined>;
  set(name: string, value: string): Promise<void>;
  remove(name: string): Promise<void>;
  keys(): Promise<string[]>;
}

interface Sealed {
  iv: Uint8Array<ArrayBuffer>;
  content: ArrayBuffer;
}

interface Vault {
  database: IDBDatabase;
  /** Never leaves the browser: it can be used, but not read out. */
  key: CryptoKey;
}

const vaults = new Map<string, Promise<Vault>>();

function openedVault(): Promise<Vault> {
  const name = `${storageRoot()}-protected`;
  const opened = vaults.get(name);
  if (opened) return opened;
  const vault = openVault(name, indexedDB)
    .catch((error) => {
      if (!isCutOff(error)) throw error;
      return openVault(name, databasesOfNewFrame());
    })
    .catch(tellFull);
  vaults.set(name, vault);
  const openAgain = (): unknown => vaults.delete(name);
  // Phones close a page's databases while it is in the background.
  vault.then(({ database }) => database.addEventListener('close', openAgain), openAgain);
  return vault;
}

let frame: HTMLIFrameElement | undefined;

/** iPhones give none any more to a page that has lost its own, but do so to a frame that is new. */
function databasesOfNewFrame(): IDBFactory {
  frame?.remove();
  frame = document.createElement('iframe');
  frame.hidden = true;
  document.body.append(frame);
  return (frame.contentWindow as Window).indexedDB;
}

async function openVault(name: string, databases: IDBFactory): Promise<Vault> {
  const freshKey = await crypto.subtle.generateKey({ name: 'AES-GCM', length: 256 }, false, [
    'encrypt',
    'decrypt',
  ]);
  const request = databases.open(name);
  const database = await new Promise<IDBDatabase>((resolve, reject) => {
    // Runs once for a new database, however many pages open it together: one key for all of them.
    request.onupgradeneeded = () => {
      request.result.createObjectStore('values');
      request.result.createObjectStore('keys').put(freshKey, 'values');
      const { transaction } = request;
      // The request itself only says that it has been aborted, not that the device is full.
      transaction?.addEventListener('abort', () => reject(transaction.error));
    };
    request.onsuccess = () => resolve(request.result);
    request.onerror = () => reject(request.error);
  });
  const key = await ask<CryptoKey>(database, 'keys', 'readonly', (keys) => keys.get('values'));
  return { database, key };
}

function ask<T>(
  database: IDBDatabase,
  store: 'keys' | 'values',
  mode: IDBTransactionMode,
  question: (store: IDBObjectStore) => IDBRequest,
): Promise<T> {
  return new Promise((resolve, reject) => {
    const transaction = database.transaction(store, mode);
    const request = question(transaction.objectStore(store));
    transaction.oncomplete = () => resolve(request.result);
    transaction.onabort = () => reject(transaction.error);
  });
}

async function values<T>(
  mode: IDBTransactionMode,
  question: (store: IDBObjectStore) => IDBRequest,
): Promise<T> {
  const { database } = await openedVault();
  return ask<T>(database, 'values', mode, question).catch(tellFull);
}

const kept: SecureStorage = {
  async get(name) {
    const sealed = await values<Sealed | undefined>('readonly', (store) => store.get(name));
    if (!sealed) return undefined;
    const { key } = await openedVault();
    const content = await crypto.subtle.decrypt(
      { name: 'AES-GCM', iv: sealed.iv },
      key,
      sealed.content,
    );
    return new TextDecoder().decode(content);
  },
  async set(name, value) {
    const { key } = await openedVault();
    const iv = crypto.getRandomValues(new Uint8Array(12));
    const content = await crypto.subtle.encrypt(
      { name: 'AES-GCM', iv },
      key,
      new TextEncoder().encode(value),
    );
    await values('readwrite', (store) => store.put({ iv, content } satisfies Sealed, name));
  },
  remove: (name) => values('readwrite', (store) => store.delete(name)),
  keys: () => values('readonly', (store) => store.getAllKeys()),
};

/** A page on an insecure address has no cipher: it keeps its secrets until it is closed. */
function memoryStorage(): SecureStorage {
  const secrets = new Map<string, string>();
  return {
    get: async (name) => secrets.get(name),
    set: async (name, value) => void secrets.set(name, value),
    remove: async (name) => void secrets.delete(name),
    keys: async () => [...secrets.keys()],
  };
}

export const secureStorage: SecureStorage = isSecureContext ? kept : memoryStorage();
