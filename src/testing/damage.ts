import { storageRoot } from '../platform/storage-root';

const MAGIC = 'SQLite format 3';
/** The engine keeps a page of its own in front of each file. */
const START = 4096;

interface DatabaseFiles {
  /** The database itself. */
  data: FileSystemFileHandle[];
  /** What was committed since it was last tidied. */
  log: FileSystemFileHandle[];
}

const folderOf = async (...names: string[]): Promise<FileSystemDirectoryHandle> => {
  let folder = await (await navigator.storage.getDirectory()).getDirectoryHandle(storageRoot());
  for (const name of names) folder = await folder.getDirectoryHandle(name);
  return folder;
};

/** The files in which the device's database lies. Nobody may have it open. */
async function databaseFiles(): Promise<DatabaseFiles> {
  const found: DatabaseFiles = { data: [], log: [] };
  const folder = await folderOf('database', 'quillaven.db', '.opaque');
  for await (const handle of folder.values()) {
    const file = handle as FileSystemFileHandle;
    const content = await file.getFile();
    if (content.size <= START) continue;
    const isData = (await content.slice(START, START + MAGIC.length).text()) === MAGIC;
    found[isData ? 'data' : 'log'].push(file);
  }
  return found;
}

async function overwrite(file: FileSystemFileHandle, from: number, to: number): Promise<void> {
  const writer = await file.createWritable({ keepExistingData: true });
  await writer.write({ type: 'write', position: from, data: new Uint8Array(to - from).fill(0xa7) });
  await writer.close();
}

async function cut(file: FileSystemFileHandle, size: number): Promise<void> {
  const writer = await file.createWritable({ keepExistingData: true });
  await writer.truncate(size);
  await writer.close();
}

const sizeOf = async (file: FileSystemFileHandle): Promise<number> => (await file.getFile()).size;

/** Ways in which a phone spoils a database. */
export const damage = {
  /** The first one, unless another is named. */
  async page(number = 1) {
    const from = START + (number - 1) * 16384;
    for (const file of (await databaseFiles()).data) await overwrite(file, from, from + 16384);
  },
  async otherPages() {
    for (const file of (await databaseFiles()).data) {
      await overwrite(file, START + 16384, await sizeOf(file));
    }
  },
  async half() {
    for (const file of (await databaseFiles()).data) await cut(file, (await sizeOf(file)) / 2);
  },
  async stump() {
    for (const file of (await databaseFiles()).data) await cut(file, START / 2);
  },
  async engineHeader() {
    for (const file of (await databaseFiles()).data) await overwrite(file, 0, START);
  },
  async emptied() {
    for (const file of (await databaseFiles()).data) await cut(file, 0);
  },
  async log() {
    for (const file of (await databaseFiles()).log)
      await overwrite(file, START, await sizeOf(file));
  },
  async bothFiles() {
    await damage.log();
    await damage.page();
  },
  async folder() {
    await (await folderOf()).removeEntry('database', { recursive: true });
  },
};

/** Takes the second copies away, as on a device that the app has just been updated on. */
export async function forgetCopies(): Promise<void> {
  await (await folderOf()).removeEntry('spare', { recursive: true });
}

/** The latest second copy of a table, as text. Rejects while there is none. */
export async function copyOf(table: string): Promise<string> {
  let [latest, text] = [0, ''];
  for await (const [name, handle] of await folderOf('spare', 'quillaven.db')) {
    const [copied, change] = name.split('.');
    if (copied !== table || Number(change) < latest) continue;
    latest = Number(change);
    text = await (await (handle as FileSystemFileHandle).getFile()).text();
  }
  if (!text) throw new Error(`No copy of ${table} yet.`);
  return text;
}
