import type { PlainWork } from './plain-sqlite.worker';

/** How long the same rows take when they go straight to the database engine and come back. */
export function timePlainSqlite(work: PlainWork): Promise<number> {
  const worker = new Worker(new URL('./plain-sqlite.worker.ts', import.meta.url), {
    type: 'module',
  });
  return new Promise<number>((resolve, reject) => {
    worker.onmessage = ({ data }) => resolve(data);
    worker.onerror = ({ message }) => reject(new Error(message));
    worker.postMessage(work);
  }).finally(() => worker.terminate());
}
