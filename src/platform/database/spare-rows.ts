import type { Row } from './types';

/**
 * Tables whose rows are kept a second time, in files beside the database, each with the condition
 * for these rows. A damaged database can be made anew from them.
 */
export type SpareTables = Readonly<Record<string, string>>;

/** A file of the page's own that a worker writes without waiting. */
interface OpenFile {
  write(content: Uint8Array): number;
  close(): void;
}
interface FileHandle extends FileSystemFileHandle {
  createSyncAccessHandle(): Promise<OpenFile>;
}

const FILE = /^(.+)\.(\d+)\.json$/;

/** The second copies. Each is a file named after its table and the change of the database that it has seen. */
export class SpareRows {
  /** The changes that the copies of a table have seen, latest first. */
  private readonly copies = new Map<string, number[]>();

  private constructor(private readonly folder: FileSystemDirectoryHandle) {}

  static async openIn(path: string): Promise<SpareRows> {
    let folder = await navigator.storage.getDirectory();
    for (const name of path.split('/')) {
      folder = await folder.getDirectoryHandle(name, { create: true });
    }
    const spare = new SpareRows(folder);
    for await (const file of folder.keys()) {
      const [, table, change] = FILE.exec(file) ?? [];
      if (table) spare.add(table, Number(change));
    }
    return spare;
  }

  /** The change that the latest copy has seen. */
  latestOf(table: string): number | undefined {
    return this.copies.get(table)?.[0];
  }

  latestChange(): number {
    return Math.max(0, ...[...this.copies.values()].flat());
  }

  /** The rows of the latest copy that can be read, if it has seen more than that change. */
  async readAfter(change: number, table: string): Promise<Row[] | undefined> {
    for (const seen of this.copies.get(table) ?? []) {
      if (seen <= change) break;
      try {
        const handle = await this.folder.getFileHandle(fileOf(table, seen));
        return JSON.parse(await (await handle.getFile()).text());
      } catch {
        // The app may have ended while it was written. The one before is still there.
      }
    }
    return undefined;
  }

  /**
   * Takes the rows as JSON text. The copy before stays: nobody waits until this one is on the disk, so
   * a loss of power may cost it.
   */
  async write(table: string, change: number, rows: string): Promise<void> {
    const content = new TextEncoder().encode(rows);
    const name = fileOf(table, change);
    try {
      const handle = await this.folder.getFileHandle(name, { create: true });
      const file = await (handle as FileHandle).createSyncAccessHandle();
      const written = file.write(content);
      file.close();
      if (written < content.length) throw new Error(`No room for the rows of ${table}.`);
    } catch (error) {
      await this.folder.removeEntry(name).catch(() => {});
      throw error;
    }
    const [before, ...older] = (this.copies.get(table) ?? []).filter((seen) => seen !== change);
    this.copies.set(table, before === undefined ? [change] : [change, before]);
    await this.remove(table, older);
  }

  async forget(table: string): Promise<void> {
    const all = this.copies.get(table) ?? [];
    this.copies.delete(table);
    await this.remove(table, all);
  }

  private add(table: string, change: number): void {
    const all = [...(this.copies.get(table) ?? []), change];
    this.copies.set(
      table,
      all.sort((one, other) => other - one),
    );
  }

  private async remove(table: string, changes: readonly number[]): Promise<void> {
    for (const change of changes) {
      await this.folder.removeEntry(fileOf(table, change)).catch(() => {});
    }
  }
}

const fileOf = (table: string, change: number): string => `${table}.${change}.json`;
