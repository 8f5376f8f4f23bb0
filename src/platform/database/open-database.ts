import { deviceFolder } from '../files/device-folder';
import { storageRoot } from '../storage-root';
import { type Engine, startEngine } from './engine';
import type { SpareTables } from './spare-rows';
import {
  type Database,
  DatabaseError,
  databaseErrorCodes,
  type Parameter,
  type Row,
  type Transaction,
} from './types';
import type { Rows } from './worker';

/** The rows of the spare tables are kept a second time, so that they outlive damage to the database. */
export async function openDatabase(name: string, spare: SpareTables = {}): Promise<Database> {
  const kept = (await deviceFolder()) !== undefined;
  const root = storageRoot();
  const open = async (): Promise<Engine> => {
    const started = startEngine(kept);
    try {
      const folder = (of: string): string => `${root}/${of}/${name}`;
      await started.ask('open', kept ? folder('database') : undefined, folder('spare'), spare);
      return started;
    } catch (error) {
      started.stop();
      throw error;
    }
  };
  let engine = await open();

  if (kept) localStorage.setItem('database', 'kept');

  let last: Promise<unknown> = Promise.resolve();
  const queue = <R>(work: () => Promise<R>): Promise<R> => {
    const result = last.then(work).catch((error) => againIfCutOff(error, work));
    last = result.catch(() => {});
    return result;
  };
  /** Nothing of the work has been committed then. */
  const againIfCutOff = async <R>(error: unknown, work: () => Promise<R>): Promise<R> => {
    if (!isEngineCutOff(error)) throw error;
    engine.stop(error);
    engine = await open();
    return work();
  };
  return {
    kept,
    transaction: (body) => queue(() => runTransaction(engine, body)),
    beginAnew: (keptTables, fill) =>
      queue(async () => {
        const made = await engine.ask('beginAnew', keptTables);
        await runTransaction(engine, (tx) => fill(tx, made));
      }),
    spareRows: () => engine.ask('spareRows'),
    async close() {
      await last;
      await engine.ask('close');
      engine.stop();
    },
  };
}

async function runTransaction<R>(
  engine: Engine,
  body: (tx: Transaction) => Promise<R>,
): Promise<R> {
  let ended = false;
  // A body may leave work behind that gets to its next statement only later.
  const refuseWhenEnded = (): void => {
    if (ended) throw new DatabaseError('This transaction has ended.');
  };

  let loss: unknown;
  const noteLoss = (error: unknown): never => {
    if (isDamage(error) || isEngineCutOff(error)) loss = error;
    throw error;
  };

  await engine.ask('begin');
  try {
    const result = await body({
      async run<R>(sql: string, parameters: readonly Parameter[] = []) {
        refuseWhenEnded();
        return toRecords(await engine.ask('run', sql, parameters).catch(noteLoss)) as R[];
      },
      async insert(sql, parameters = []) {
        refuseWhenEnded();
        return engine.ask('insert', sql, parameters).catch(noteLoss);
      },
      async runEach(sql, parameterLists) {
        refuseWhenEnded();
        await engine.ask('runEach', sql, parameterLists).catch(noteLoss);
      },
    });
    ended = true;
    // Bodies may do without what they can't read. Whoever can mend the database hears of it all the same.
    if (loss) throw loss;
    await engine.ask('commit');
    return result;
  } catch (error) {
    ended = true;
    await engine.ask('rollback').catch(() => {});
    throw error;
  }
}

export const isDamage = (error: unknown): boolean =>
  error instanceof DatabaseError && error.code === databaseErrorCodes.damaged;

const isEngineCutOff = (error: unknown): error is DatabaseError =>
  error instanceof DatabaseError && error.code === databaseErrorCodes.cutOff;

function toRecords({ columns, rows }: Rows): Row[] {
  // Set on a copy of this, a column called "__proto__" is one like any other.
  const empty: Row = Object.fromEntries(columns.map((column) => [column, null]));
  return rows.map((values) => {
    const record = { ...empty };
    columns.forEach((column, index) => {
      const value = values[index] ?? null;
      // Whole numbers too long for a number come apart from the others; nobody expects them so.
      record[column] = typeof value === 'bigint' ? Number(value) : value;
    });
    return record;
  });
}
