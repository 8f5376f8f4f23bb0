import { wait } from '../../core/wait';
import { isDamage, openDatabase } from '../../platform/database/open-database';
import {
  type Database,
  DatabaseError,
  databaseErrorCodes,
  type Parameter,
  type Row,
  type Transaction,
} from '../../platform/database/types';
import { DeviceFullError } from '../../platform/device-full';
import { dialogs, type OpenDialog, openDialog } from '../../platform/dialogs';
import { tellFullDevice } from '../base/full-device';
import { log_error } from '../base/log-error';
import { transactionError } from './error-report';
import { bringBack, forgetHandedIn } from './layout/bring-back';
import { spareTables } from './layout/own-tables';
import { createSchema, fetchAgain } from './layout/schema';

declare global {
  interface WindowEventMap {
    /** The database began anew: what the company has sent before is to be fetched again. */
    'database.begunAnew': Event;
    /** That was for damage, and nobody had asked for it. */
    'database.mended': Event;
  }
}

const MENDED =
  'Data on this device was damaged and has been repaired. Your saved forms are still here; the rest comes from your company again when you are online.';

/** A weak signal comes and goes without a word from the phone. */
const TRY_AGAIN_AFTER = 3000;

let database: Database | undefined;
let ready: Promise<Database> | undefined;
let mending: Promise<void> | undefined;
/** A full device has no room for the columns that this build adds. What it has can be read all the same. */
let lacksColumns = false;

/** A new one each time the database begins anew: what the server sent for the one before isn't all that is missing since. */
export let contents = {};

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

/**
 * Runs a transaction after all that were asked for before it. One that comes upon damage mends the
 * database and runs again.
 */
export async function transaction<R>(body: (tx: Transaction) => Promise<R>): Promise<R> {
  const opened = await init();
  try {
    return await mended(opened, () => opened.transaction(body));
  } catch (error) {
    throw lacksColumns && isOfStatement(error) ? new DeviceFullError() : error;
  }
}

const isOfStatement = (error: unknown): boolean =>
  error instanceof DatabaseError && error.code === databaseErrorCodes.statement;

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

/**
 * Begins with an empty file and the rows of these spare tables. Whoever asks for the database next
 * finds the other tables empty.
 */
export async function beginAnew(
  kept: readonly string[],
  afterwards?: () => Promise<void>,
): Promise<void> {
  contents = {};
  const opened = await init();
  await opened.beginAnew(kept, async (tx) => {
    await fill(opened, tx);
    await afterwards?.();
  });
  window.dispatchEvent(new Event('database.begunAnew'));
}

async function start(): Promise<Database> {
  database ??= await openWhenLoaded();
  const opened = database;
  let isLost = false;
  const prepare = async (tx: Transaction): Promise<void> => {
    const { isNew, isBack } = await fill(opened, tx);
    if (isBack) await forgetHandedIn(tx).catch(log_error);
    isLost = isNew && isBack;
  };
  try {
    await mended(opened, () => opened.transaction(prepare));
    lacksColumns = false;
  } catch (error) {
    lacksColumns = error instanceof DeviceFullError && !(await opened.transaction(isEmpty));
    if (!lacksColumns) {
      transactionError(error);
      throw error;
    }
    void tellFullDevice(opened);
    // There may be room when the next request comes.
    ready = undefined;
  }
  if (isLost) tellMended();
  return opened;
}

/** The line of a new phone may die before the database's engine has come. */
async function openWhenLoaded(): Promise<Database> {
  let notice: OpenDialog | undefined;
  try {
    for (;;) {
      try {
        return await openDatabase('quillaven.db', spareTables);
      } catch (error) {
        if (!(error instanceof DatabaseError && error.code === databaseErrorCodes.notLoaded))
          throw error;
        notice ??= openDialog(error.message, 'Quillaven', ['OK']);
        await wait(TRY_AGAIN_AFTER);
      }
    }
  } finally {
    notice?.close();
  }
}

/** Sees to the tables. Tells whether there were none, and whether rows of before have come back. */
async function fill(
  opened: Database,
  tx: Transaction,
): Promise<{ isNew: boolean; isBack: boolean }> {
  const isNew = await isEmpty(tx);
  const gaining = await createSchema(tx);
  const isBack = await bringBack(tx, await opened.spareRows(), isNew);
  for (const table of gaining) await fetchAgain(tx, table);
  return { isNew, isBack };
}

const isEmpty = async (tx: Transaction): Promise<boolean> =>
  (await tx.run('SELECT 1 FROM "sqlite_master" LIMIT 1')).length === 0;

async function mended<R>(opened: Database, work: () => Promise<R>): Promise<R> {
  try {
    return await work();
  } catch (error) {
    if (!isDamage(error)) throw error;
    mending ??= mend(opened, error).finally(() => {
      mending = undefined;
    });
    await mending;
    return work();
  }
}

/** Keeps what can still be read or has a second copy. */
async function mend(opened: Database, damage: unknown): Promise<void> {
  log_error(damage);
  contents = {};
  await opened.beginAnew(Object.keys(spareTables), async (tx, made) => {
    await fill(opened, tx);
    await forgetHandedIn(tx).catch(log_error);
    // The company's own tables stay, without rows: screens are at work with them.
    for (const statement of made) await tx.run(statement).catch(() => {});
  });
  window.dispatchEvent(new Event('database.begunAnew'));
  window.dispatchEvent(new Event('database.mended'));
  tellMended();
}

const tellMended = (): void => void dialogs.alert(MENDED, 'Quillaven');
