export type Value = string | number | null | Uint8Array;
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
  transaction<R>(body: (tx: Transaction) => Promise<R>): Promise<R>;
}

/** What the engine says of a statement that failed. */
export class DatabaseError extends Error {
  override name = 'DatabaseError';
  constructor(
    message: string,
    readonly code: number,
  ) {
    super(message);
  }
}
