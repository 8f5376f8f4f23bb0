/** The worker in which the database engine runs. The page's head may begin it before it is needed. */
let begun: Worker | undefined;
let isTaken = false;

const newWorker = (): Worker =>
  new Worker(new URL('./worker.ts', import.meta.url), { type: 'module' });

export function beginWorker(): void {
  if (isTaken) return;
  begun = newWorker();
  // Whoever needs one then tries again, and hears of it.
  begun.onerror = () => {
    begun = undefined;
  };
}

export function takeWorker(): Worker {
  const worker = begun ?? newWorker();
  isTaken = true;
  begun = undefined;
  return worker;
}
