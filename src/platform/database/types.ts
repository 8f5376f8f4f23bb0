export type Value = string | number | null;
/** Booleans are bound as 1 and 0, a missing value as NULL. */
export type Parameter = Value | boolean | undefined;
export type Row = Record<string, Value>;

/** Statements that succeed or fail together. */
export interface Transaction {
  /** Runs one statement and gives its rows. */
  run<R = Row>(sql: string, parameters?: readonly Parameter[]): Promise<R[]>;
  /** Runs one writing statement and tells the id of the inserted row. */
  insert(sql: string, parameters?: readonly Parameter[]): Promise<number>;
  /** Runs one statement once for each list of parameters, in a single trip to the engine. */
  runEach(sql: string, parameterLists: readonly (readonly Parameter[])[]): Promise<void>;
}

/**
 * Transactions run one after another in the order they were asked for. One commits when its body
 * ends and rolls back when the body throws. A body must not wait for another transaction of the
 * same database: that one starts only after this one has ended.
 */
export interface Database {
  /** False where the browser has no file system for the page: the data ends with the page. */
  readonly kept: boolean;
  transaction<R>(body: (tx: Transaction) => Promise<R>): Promise<R>;
  /**
   * Begins with an empty file, which the transaction fills. `spareRows` gives it the rows of these
   * spare tables as far as they can be had, however damaged the database was; `made` has the statements
   * that made the tables before.
   */
  beginAnew(
    kept: readonly string[],
    fill: (tx: Transaction, made: readonly string[]) => Promise<void>,
  ): Promise<void>;
  /** What the second copies of the spare tables know that the database doesn't: all they hold, by table. */
  spareRows(): Promise<Record<string, Row[]>>;
  /** Waits for the transactions asked for so far, then lets go of the file. */
  close(): Promise<void>;
}

/** Why a request failed, where a caller may want to know. */
export const databaseErrorCodes = {
  other: 1,
  /** The device is full: a `DeviceFullError`. */
  noRoom: 4,
  /** The statement can't run here: a table or column is missing, or the text is no SQL. */
  statement: 5,
  /** The key exists already, a column that needs a value got none, or one that it can't take. */
  constraint: 6,
  /** Another tab or window has the database open; only one can. */
  inUse: 7,
  /** The file can't be read any more, or not all of it. */
  damaged: 8,
  /** The phone has closed the files of a page in the background. A new engine opens them again. */
  cutOff: 9,
  /** The engine hasn't come yet. The text is for the person at the device. */
  notLoaded: 10,
} as const;

export class DatabaseError extends Error {
  override name = 'DatabaseError';
  constructor(
    message: string,
    readonly code: number = databaseErrorCodes.other,
  ) {
    super(message);
  }
}

export const notLoaded = (): DatabaseError =>
  new DatabaseError(
    "A part of the app couldn't be loaded. It tries again by itself as soon as there is a connection.",
    databaseErrorCodes.notLoaded,
  );
