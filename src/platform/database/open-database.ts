import { deviceFolder } from '../files/device-folder';
import { storageRoot } from '../storage-root';
import { type Engine, startEngine } from './engine';
import { type Database, DatabaseError, type Parameter, type Row, type Transaction } from './types';
import type { Rows } from './worker';

export async function openDatabase(name: string): Promise<Database> {
  const kept = (await deviceFolder()) !== undefined;
  const engine = startEngine();
  try {
    await engine.ask('open', kept ? `${storageRoot()}/database/${name}` : undefined);
  } catch (error) {
    engine.stop();
    throw error;
  }

  if (kept) localStorage.setItem('database', 'kept');

  let last: Promise<unknown> = Promise.resolve();
  return {
    kept,
    transaction(body) {
      const result = last.then(() => runTransaction(engine, body));
      last = result.catch(() => {});
      return result;
    },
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

  await engine.ask('begin');
  try {
    const result = await body({
      async run<R>(sql: string, parameters: readonly Parameter[] = []) {
        refuseWhenEnded();
        return toRecords(await engine.ask('run', sql, parameters)) as R[];
      },
      async insert(sql, parameters = []) {
        refuseWhenEnded();
        return engine.ask('insert', sql, parameters);
      },
      async runEach(sql, parameterLists) {
        refuseWhenEnded();
        await engine.ask('runEach', sql, parameterLists);
      },
    });
    ended = true;
    await engine.ask('commit');
    return result;
  } catch (error) {
    ended = true;
    await engine.ask('rollback').catch(() => {});
    throw error;
  }
}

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
