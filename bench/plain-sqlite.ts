import type { PlainTimes, PlainWork } from './plain-sqlite.worker';

/** How long the same rows take when they go straight to the database engine and come back. */
function timePlainSqlite(work: PlainWork): Promise<PlainTimes> {
  const worker = new Worker(new URL('./plain-sqlite.worker.ts', import.meta.url), {
    type: 'module',
  });
  return new Promise<PlainTimes>((resolve, reject) => {
    worker.onmessage = ({ data }) => resolve(data);
    worker.onerror = ({ message }) => reject(new Error(message));
    worker.postMessage(work);
  }).finally(() => worker.terminate());
}

export const storePlainly = async (work: PlainWork): Promise<number> =>
  (await timePlainSqlite(work)).storing;

export async function storeAndReadPlainly(work: PlainWork): Promise<number> {
  const { storing, reading } = await timePlainSqlite(work);
  return storing + reading;
}
