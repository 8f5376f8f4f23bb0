import type { Database as Connection } from '@sqlite.org/sqlite-wasm';
import { isInOrder, readableRows, rowsAsText } from './readable-rows';
import { SpareRows, type SpareTables } from './spare-rows';
import type { Row } from './types';

/** Whoever waits for a change to be written comes first. */
const COPY_AFTER = 150;
/** Tables change again and again. Copying one takes a tenth of the time, and holds up no other. */
const REST = 10;
const LONGEST_REST = 3000;
/** Stands among the copies for the change up to which there is one of every table. */
const ALL = 'all tables';

const CHANGE =
  /^\s*(?:INSERT|REPLACE|UPDATE|DELETE|ALTER TABLE|DROP TABLE)(?: INTO| FROM| IF EXISTS)* "?(\w+)/i;

/**
 * Keeps the second copies of the spare tables up to date. Their changes are numbered, and the
 * database keeps the number of its last one. So a start can tell whether the database has gone back
 * behind the copies, as after damage to its log, or is new.
 */
export class SecondCopy {
  private connection?: Connection;
  /** The last change that the database has. */
  private change = 0;
  /** The last one that anything has. */
  private latest = 0;
  /** Changed in the transaction that runs. */
  private readonly changed = new Set<string>();
  /** Changed since they were copied, each with its last change. */
  private readonly stale = new Map<string, number>();
  /** Rows on their way from one database to the next. */
  private readonly held = new Map<string, Row[]>();
  /** About to be copied, or copied a moment ago. */
  private readonly resting = new Set<string>();
  /** By table. Tells whether to go on by itself. */
  private readonly copying = new Map<string, Promise<boolean>>();

  private constructor(
    private readonly tables: SpareTables,
    private readonly isInTransaction: () => boolean,
    private readonly files?: SpareRows,
  ) {}

  /** Without a folder, or without room for one, the copies are only in memory. */
  static async open(
    tables: SpareTables,
    isInTransaction: () => boolean,
    folder?: string,
  ): Promise<SecondCopy> {
    const isKept = folder && Object.keys(tables).length > 0;
    const files = isKept ? await SpareRows.openIn(folder).catch(() => undefined) : undefined;
    return new SecondCopy(tables, isInTransaction, files);
  }

  follow(connection: Connection): void {
    this.connection = connection;
    this.change = Number(connection.selectValue('PRAGMA user_version'));
    this.latest = Math.max(this.latest, this.change, this.files?.latestChange() ?? 0);
    // The app may have ended between a change and its copy.
    if (this.files?.latestOf(ALL) === this.change) return;
    for (const table of Object.keys(this.tables)) this.stale.set(table, this.change);
  }

  isDatabaseInOrder({ connection } = this): boolean {
    return !connection || Object.keys(this.tables).every((table) => isInOrder(connection, table));
  }

  note(sql: string): void {
    const [, table = ''] = CHANGE.exec(sql) ?? [];
    if (Object.hasOwn(this.tables, table)) this.changed.add(table);
  }

  beforeCommit(): void {
    if (!this.hasChanges()) return;
    this.latest += 1;
    this.connection?.exec(`PRAGMA user_version = ${this.latest}`);
  }

  afterCommit(): void {
    if (this.hasChanges()) this.change = this.latest;
    for (const table of this.changed) this.stale.set(table, this.change);
    this.forgetChanges();
    this.held.clear();
    this.copySoon();
  }

  /** A database without a number gets one with its first transaction. */
  private hasChanges(): boolean {
    return this.changed.size > 0 || (this.change === 0 && Object.keys(this.tables).length > 0);
  }

  forgetChanges(): void {
    this.changed.clear();
  }

  /** Saves what can be had of these tables before the database begins anew, and forgets the others. */
  async collect(kept: readonly string[]): Promise<void> {
    const { connection } = this;
    this.connection = undefined;
    await Promise.all(this.copying.values());
    for (const [table, condition] of Object.entries(this.tables)) {
      if (!kept.includes(table)) await this.files?.forget(table);
      // Else the database has gone back behind the copy, which then has it all.
      else if (connection && !(await this.files?.readAfter(this.change, table)))
        await this.save(connection, table, condition);
    }
    this.change = 0;
  }

  private async save(connection: Connection, table: string, condition: string): Promise<void> {
    const { rows, areAll } = readableRows(connection, table, condition);
    const read = rows.filter(isFilled);
    const copied = areAll ? [] : ((await this.files?.readAfter(0, table)) ?? []);
    // What can be read may be spoiled all the same, but an older copy only fills in the rest.
    const [first, rest] = this.stale.has(table) ? [read, copied] : [copied, read];
    const known = new Set(first.map(identity));
    const all = [...first, ...rest.filter((row) => !known.has(identity(row)))];
    if (all.length === 0 && !areAll) return;
    this.held.set(table, all);
    this.latest += 1;
    // Without room outside it is kept in memory, until the new database has it.
    await this.files?.write(table, this.latest, JSON.stringify(all, plainNumber)).catch(() => {});
  }

  async newerRows(): Promise<Record<string, Row[]>> {
    const newer: Record<string, Row[]> = {};
    for (const table of Object.keys(this.tables)) {
      const rows = this.held.get(table) ?? (await this.files?.readAfter(this.change, table));
      if (rows) newer[table] = rows;
    }
    return newer;
  }

  private copySoon(): void {
    if (!this.files) return;
    for (const table of this.stale.keys()) {
      if (this.resting.has(table)) continue;
      this.resting.add(table);
      setTimeout(() => this.copyAndRest(table), COPY_AFTER);
    }
  }

  private async copyAndRest(table: string): Promise<void> {
    const begun = performance.now();
    const copying = this.copy(table);
    this.copying.set(table, copying);
    const goesOn = await copying;
    const rest = Math.min(REST * (performance.now() - begun), LONGEST_REST);
    setTimeout(() => {
      this.resting.delete(table);
      if (goesOn) this.copySoon();
    }, rest);
  }

  /** A full device or a damaged table is tried again with the next change. */
  private async copy(table: string): Promise<boolean> {
    // Half of a transaction isn't to be copied.
    if (!this.connection || this.isInTransaction()) return true;
    const { change } = this;
    try {
      const rows = rowsAsText(this.connection, table, this.tables[table] ?? '');
      await this.files?.write(table, change, rows);
      if (Number(this.stale.get(table)) <= change) this.stale.delete(table);
      if (this.stale.size === 0) await this.files?.write(ALL, this.change, '');
      return true;
    } catch {
      return false;
    }
  }
}

const isFilled = (row: Row): boolean =>
  Object.values(row).filter((value) => value !== null).length > 1;

const plainNumber = (_name: string, value: unknown): unknown =>
  typeof value === 'bigint' ? Number(value) : value;

const identity = ({ id, key, ...row }: Row): unknown => id ?? key ?? JSON.stringify(row);
