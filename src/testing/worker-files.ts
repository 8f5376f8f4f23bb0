import { vi } from 'vitest';

/** Runs in a worker ahead of its own script, and then whatever it is told. */
const prelude = `
  const { prototype } = FileSystemFileHandle;
  const { createSyncAccessHandle } = prototype;
  const files = [];
  prototype.createSyncAccessHandle = async function () {
    files.push(await createSyncAccessHandle.call(this));
    return files.at(-1);
  };
  addEventListener('message', (event) => {
    if (!event.data.toFiles) return;
    event.stopImmediatePropagation();
    for (const file of files) Function('file', event.data.toFiles)(file);
  });`;

const scriptAddress = (text: string): string =>
  URL.createObjectURL(new Blob([text], { type: 'text/javascript' }));

/**
 * Gives a function that runs a script for each `file` that workers have open, once they have answered
 * what they were asked before. It reaches those that begin from now on.
 */
export function reachWorkerFiles(): (toFiles: string) => void {
  const workers: Worker[] = [];
  const first = scriptAddress(prelude);
  class ReachedWorker extends Worker {
    constructor(script: URL, options: WorkerOptions) {
      super(scriptAddress(`import '${first}'; import '${script}';`), options);
      workers.push(this);
    }
  }
  vi.stubGlobal('Worker', ReachedWorker);
  return (toFiles) => {
    for (const worker of workers) worker.postMessage({ toFiles });
  };
}
