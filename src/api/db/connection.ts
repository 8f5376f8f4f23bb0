import { openDatabase } from '../../platform/database/open-database';
import type { Database, Parameter, Row, Transaction } from '../../platform/database/types';
import { transactionError } from './error-report';
import { layouts } from './layout/layouts';
import { createSchema } from './layout/schema';
import { bringToLayout } from './layout/table-layout';

let database: Database | undefined;
let ready: Promise<Database> | undefined;

/**
 * Opens the database and sees to its tables, once in the life of the page. When that fails, every
 * request that waited for it fails with the same error and the next one tries again.
 */
export function init(): Promise<Database> {
  ready ??= start().catch((error) => {
    ready = undefined;
    throw error;
  });
  return ready;
}

/** Runs a transaction after all that were asked for before it. */
export async function transaction<R>(body: (tx: Transaction) => Promise<R>): Promise<R> {
  return (await init()).transaction(body);
}

/** One statement in a transaction of its own. */
export function promiseExecuteQuery<R = Row>(
  sql: string,
  parameters?: readonly Parameter[],
): Promise<R[]> {
  return transaction((tx) => tx.run<R>(sql, parameters));
}

/** Lets go of the database as the end of the page does; the next request opens it again. */
export async function close(): Promise<void> {
  // It may be about to open.
  await ready?.catch(() => {});
  await database?.close();
  database = undefined;
  ready = undefined;
}

async function start(): Promise<Database> {
  database ??= await openDatabase('quillaven.db');
  await database.transaction(createSchema).catch((error) => {
    transactionError(error);
    throw error;
  });
  // Not awaited: it comes before whatever is asked for next, and its failure undoes no other table.
  database
    .transaction((tx) => bringToLayout(tx, 'pipeline', layouts.pipeline))
    .catch(transactionError);
  return database;
}
