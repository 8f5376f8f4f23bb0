import startSqlite, {
  type Database as Connection,
  type PreparedStatement,
  type SAHPoolUtil,
  type Sqlite3Static,
} from '@sqlite.org/sqlite-wasm';
import { isQuotaExceeded } from '../device-full';
import type { Answer } from '../worker-line';
import { openWhenFull } from './open-when-full';
import { tableStatements } from './readable-rows';
import { SecondCopy } from './second-copy';
import type { SpareTables } from './spare-rows';
import {
  DatabaseError,
  databaseErrorCodes,
  notLoaded,
  type Parameter,
  type Row,
  type Value,
} from './types';

/** After a reload the page before may hold the files a little longer, in milliseconds. */
const WAIT_FOR_OTHER_PAGE = 2000;
const TRY_AGAIN_AFTER = 50;
const STATEMENTS_KEPT_READY = 100;

/** Rows travel as lists with the column names once: much less to copy than a record for each. */
export interface Rows {
  columns: string[];
  rows: (Value | bigint)[][];
}

export type Commands = typeof commands;
type Request = [id: number, command: keyof Commands, ...parameters: unknown[]];
export interface Failure {
  message: string;
  code: number;
}

let sqlite: Sqlite3Static;
/** The files of the database; without any it is in memory. */
let files: SAHPoolUtil | undefined;
/** None while the database is too damaged to be opened. */
let opened: Connection | undefined;
let isInOrder = true;
let copy: SecondCopy;
const statements = new Map<string, PreparedStatement>();
/** Why the engine couldn't use a file, since the last request. */
let fileFailure: unknown;

const commands = {
  /**
   * Opens the database that a folder of the page's file system holds; without one, in memory. The
   * rows of the spare tables are kept a second time in another folder.
   */
  async open(folder?: string, spareFolder = '', spareTables: SpareTables = {}): Promise<void> {
    sqlite = await starting.catch(() => {
      throw notLoaded();
    });
    if (folder) {
      await claim(folder);
      openWhenFull();
      files = await openFiles(folder);
      // Files are made only where there are none, and a first start may have ended after one. The database
      // and its log need two.
      await files.reserveMinimumCapacity(2);
    }
    copy = await SecondCopy.open(spareTables, inTransaction, folder && spareFolder);
    try {
      opened = connect();
      copy.follow(opened);
      isInOrder = copy.isDatabaseInOrder();
    } catch (error) {
      // What comes next hears that the database is damaged, and may begin it anew.
      const { code } = failureOf(error);
      if (code === databaseErrorCodes.noRoom || code === databaseErrorCodes.cutOff) throw error;
    }
  },

  /** Ends this worker, and with it its hold on the files. */
  close(): void {
    globalThis.close();
    opened?.close();
  },

  begin(): void {
    if (!isInOrder) throw damaged();
    connection().exec('BEGIN');
  },

  commit(): void {
    copy.beforeCommit();
    connection().exec('COMMIT');
    copy.afterCommit();
  },

  rollback(): void {
    if (opened && inTransaction()) opened.exec('ROLLBACK');
    copy.forgetChanges();
  },

  /**
   * Begins with an empty file. The rows of these spare tables, as far as they can be had, come with
   * `spareRows`; those of the others are gone. Gives the statements that made the tables before.
   */
  async beginAnew(kept: readonly string[]): Promise<string[]> {
    const made = opened ? tableStatements(opened) : [];
    await copy.collect(kept);
    disconnect();
    opened = connect();
    isInOrder = true;
    copy.follow(opened);
    return made;
  },

  /** What the second copies know that the database doesn't, by table. */
  spareRows: (): Promise<Record<string, Row[]>> => copy.newerRows(),

  run(sql: string, parameters: readonly Parameter[]): Rows {
    return withStatement(sql, (statement) => {
      if (parameters.length) bind(statement, parameters);
      const rows: Rows['rows'] = [];
      while (statement.step()) rows.push(statement.get([]) as Rows['rows'][number]);
      return { columns: rows.length ? statement.getColumnNames() : [], rows };
    });
  },

  insert(sql: string, parameters: readonly Parameter[]): number {
    commands.run(sql, parameters);
    return Number(sqlite.capi.sqlite3_last_insert_rowid(connection()));
  },

  runEach(sql: string, parameterLists: readonly (readonly Parameter[])[]): void {
    withStatement(sql, (statement) => {
      for (const parameters of parameterLists) bind(statement, parameters).stepReset();
    });
  },
};

function connection(): Connection {
  if (!opened) throw damaged();
  return opened;
}

const damaged = (): DatabaseError =>
  new DatabaseError('The database is damaged.', databaseErrorCodes.damaged);

const inTransaction = (): boolean => !sqlite.capi.sqlite3_get_autocommit(connection());

function withStatement<R>(sql: string, use: (statement: PreparedStatement) => R): R {
  // Some failures end the transaction, a full disk for one. What follows must not run outside it.
  if (!inTransaction()) throw new DatabaseError('The transaction was rolled back.');
  const statement = prepared(sql);
  copy.note(sql);
  try {
    return use(statement);
  } finally {
    statement.reset(true);
  }
}

/** A value that the engine doesn't know, such as a record, is no fault of the statement. */
function bind(statement: PreparedStatement, parameters: readonly Parameter[]): PreparedStatement {
  try {
    return statement.bind(parameters);
  } catch (error) {
    throw new DatabaseError(failureOf(error).message, databaseErrorCodes.constraint);
  }
}

/** Statements come in few texts, many times each. */
function prepared(sql: string): PreparedStatement {
  const ready = statements.get(sql);
  if (ready) return ready;
  if (statements.size === STATEMENTS_KEPT_READY) {
    for (const old of statements.values()) old.finalize();
    statements.clear();
  }
  const statement = connection().prepare(sql);
  statements.set(sql, statement);
  return statement;
}

function connect(): Connection {
  if (!files) return new sqlite.oo1.DB(':memory:');
  const database = new files.OpfsSAHPoolDb('/data');
  try {
    prepare(database);
    return database;
  } catch (error) {
    database.close();
    throw error;
  }
}

function prepare(database: Connection): void {
  // Nobody else can open it, so the engine needn't look for others at every transaction. The log
  // below needs this too.
  database.exec('PRAGMA locking_mode = EXCLUSIVE');
  // Every page is written to the file by a call of its own. Half a megabyte takes 32 of them, not 128.
  database.exec('PRAGMA page_size = 16384');
  // A commit appends to a log and waits for the disk once; with a rollback journal it waits four times.
  database.exec('PRAGMA journal_mode = WAL');
  // Without the wait, a loss of power could undo what the worker was told is saved.
  database.exec('PRAGMA synchronous = FULL');
  // The next start reads what is in the log, so it is kept short: 250 pages, 4 MB.
  database.exec('PRAGMA wal_autocheckpoint = 250');
  database.exec('PRAGMA journal_size_limit = 4096000');
}

/** Lets go of the database, however damaged it is, and of its files. */
function disconnect(): void {
  try {
    for (const statement of statements.values()) statement.finalize();
    opened?.close();
  } catch {
    // Nothing of it is needed any more.
  }
  statements.clear();
  opened = undefined;
  for (const name of files?.getFileNames() ?? []) files?.unlink(name);
}

/** Waits for the lock that one page at a time can have. It lasts as long as this worker. */
async function claim(folder: string): Promise<void> {
  const deadline = performance.now() + WAIT_FOR_OTHER_PAGE;
  while (!(await claimIfFree(folder))) {
    if (performance.now() > deadline) throw inUse();
    await pause();
  }
}

/** Gives false only when another page has the lock, however long the answer takes on a busy phone. */
const claimIfFree = (folder: string): Promise<boolean> =>
  new Promise((resolve, reject) => {
    const keep = (lock: Lock | null): Promise<never> | undefined => {
      resolve(lock !== null);
      return lock ? new Promise(() => {}) : undefined;
    };
    navigator.locks.request(folder, { ifAvailable: true }, keep).catch(reject);
  });

const pause = (): Promise<void> => new Promise((resolve) => setTimeout(resolve, TRY_AGAIN_AFTER));

async function openFiles(folder: string): Promise<SAHPoolUtil> {
  const deadline = performance.now() + WAIT_FOR_OTHER_PAGE;
  for (;;) {
    try {
      return await sqlite.installOpfsSAHPoolVfs({
        directory: folder,
        // Otherwise a file that can't be opened now would cost the whole database.
        preserveOnInitFailure: true,
        forceReinitIfPreviouslyFailed: true,
      } as Parameters<Sqlite3Static['installOpfsSAHPoolVfs']>[0]);
    } catch (error) {
      if (!isHeldByOther(error)) throw error;
      if (performance.now() > deadline) throw inUse();
      await pause();
    }
  }
}

/** iPhones have the second name for it. */
const isHeldByOther = (error: unknown): boolean =>
  error instanceof DOMException &&
  ['NoModificationAllowedError', 'InvalidStateError'].includes(error.name);

const inUse = (): DatabaseError =>
  new DatabaseError(
    'The app is open in another tab or window. Close it there, then open it here again.',
    databaseErrorCodes.inUse,
  );

function failureOf(error: unknown): Failure {
  if (error instanceof DatabaseError) return { message: error.message, code: error.code };
  if (!(sqlite && error instanceof sqlite.SQLite3Error)) {
    const { noRoom } = databaseErrorCodes;
    return { message: String(error), code: isQuotaExceeded(error) ? noRoom : otherCode() };
  }
  // The engine's own words, without the name and number of the result that stand before them.
  const message = error.message.replace(/^.*?sqlite3 result code \d+: /, '');
  return { message, code: codeOf(error.resultCode) };
}

function codeOf(resultCode: number): number {
  const { SQLITE_ERROR, SQLITE_IOERR, SQLITE_FULL, SQLITE_CONSTRAINT, SQLITE_MISMATCH } =
    sqlite.capi;
  const { SQLITE_CORRUPT, SQLITE_NOTADB, SQLITE_READONLY } = sqlite.capi;
  // Extended codes keep the plain one in their lowest byte.
  switch (resultCode & 0xff) {
    case SQLITE_ERROR:
      return databaseErrorCodes.statement;
    case SQLITE_FULL:
      return databaseErrorCodes.noRoom;
    case SQLITE_IOERR:
      return isLackOfRoom(fileFailure) ? databaseErrorCodes.noRoom : otherCode();
    case SQLITE_CONSTRAINT:
    case SQLITE_MISMATCH:
      return databaseErrorCodes.constraint;
    case SQLITE_CORRUPT:
    case SQLITE_NOTADB:
    // Its first page says so; the app opens it for writing.
    case SQLITE_READONLY:
      return databaseErrorCodes.damaged;
    default:
      return databaseErrorCodes.other;
  }
}

/**
 * Phones close the files of a page in the background. They do so between two requests, so whatever finds
 * them closed, a commit too, has written nothing.
 */
function otherCode(): number {
  try {
    files?.exportFile('/data-wal');
  } catch (error) {
    if (error instanceof DOMException) return databaseErrorCodes.cutOff;
  }
  return databaseErrorCodes.other;
}

/** The browser refuses the write, or takes only a part of it. */
const isLackOfRoom = (failure: unknown): boolean =>
  isQuotaExceeded(failure) || String(failure).includes('Unknown write() failure');

Object.assign(globalThis, {
  sqlite3ApiConfig: {
    // The engine would otherwise prepare ways to store files that this page has no use for.
    disable: { vfs: { opfs: true, 'opfs-vfs': true, 'opfs-wl': true, kvvfs: true } },
    // Of a file that can't be written its own failures only say "disk I/O error"; the reason comes here.
    error: (...told: unknown[]): void => {
      fileFailure = told.at(-1);
    },
  },
});

// Not asked for yet: the page may begin this worker early.
const starting = startSqlite();
starting.catch(() => {}); // `open` tells.

addEventListener('message', async ({ data }: MessageEvent<Request>) => {
  const [id, name, ...parameters] = data;
  const command = commands[name] as (...parameters: unknown[]) => unknown;
  fileFailure = undefined;
  try {
    // Only `open` has to be waited for, and nothing else is asked meanwhile.
    const result = command(...parameters);
    postMessage([id, result instanceof Promise ? await result : result] satisfies Answer<Failure>);
  } catch (error) {
    postMessage([id, undefined, failureOf(error)] satisfies Answer<Failure>);
  }
});
