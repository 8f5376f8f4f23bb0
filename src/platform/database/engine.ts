import { DeviceFullError } from '../device-full';
import { workEnded } from '../files/keyed-lock';
import { rememberWriters } from '../files/last-writer';
import { WorkerLine } from '../worker-line';
import { takeWorker } from './engine-worker';
import { DatabaseError, databaseErrorCodes, notLoaded } from './types';
import type { Commands, Failure } from './worker';

/** What waits for the database under a lock has no end any more. */
const PATIENCE = 3000;

type Ask = <Name extends keyof Commands>(
  command: Name,
  ...parameters: Parameters<Commands[Name]>
) => Promise<Awaited<ReturnType<Commands[Name]>>>;

/** The page's end of the line to the worker in which the database engine runs. */
export interface Engine {
  ask: Ask;
  /** Whoever asks from now on hears the reason. */
  stop(reason?: Error): void;
}

export function startEngine(holdsFiles: boolean): Engine {
  const worker = takeWorker();
  const line = new WorkerLine(worker, errorOf);
  // The worker's script didn't load, or the engine broke down.
  worker.onerror = ({ message }) => line.end(message ? new DatabaseError(message) : notLoaded());
  const leave = ({ persisted }: PageTransitionEvent): void => {
    if (persisted && holdsFiles) letGo(worker);
  };
  addEventListener('pagehide', leave);
  return {
    ask: ((...question) => line.ask(...question)) as Ask,
    stop(reason = new DatabaseError('The database is closed.')) {
      removeEventListener('pagehide', leave);
      worker.terminate();
      line.end(reason);
    },
  };
}

/**
 * For "back" browsers keep a page that people have left, with all that it holds. The next page needs the
 * files, and whoever comes back a new start.
 */
function letGo(worker: Worker): void {
  // Asked to close them, it might be stopped first, with the page. Then browsers give the page up.
  worker.terminate();
  rememberWriters();
  addEventListener('pageshow', startAnew, { once: true });
}

/** The page was stopped in the middle of keeping what people had typed before they left. */
async function startAnew(): Promise<void> {
  const patience = new Promise((resolve) => setTimeout(resolve, PATIENCE));
  await Promise.race([workEnded(), patience]);
  location.reload();
}

const errorOf = ({ message, code }: Failure): Error =>
  code === databaseErrorCodes.noRoom ? new DeviceFullError() : new DatabaseError(message, code);
