import { DeviceFullError } from '../device-full';
import { WorkerLine } from '../worker-line';
import { takeWorker } from './engine-worker';
import { DatabaseError, databaseErrorCodes } from './types';
import type { Commands, Failure } from './worker';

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

export function startEngine(): Engine {
  const worker = takeWorker();
  const line = new WorkerLine(worker, errorOf);
  // The worker's script didn't load, or the engine broke down.
  worker.onerror = ({ message }) =>
    line.end(new DatabaseError(message || 'The database engine could not be started.'));
  return {
    ask: ((...question) => line.ask(...question)) as Ask,
    stop(reason = new DatabaseError('The database is closed.')) {
      worker.terminate();
      line.end(reason);
    },
  };
}

const errorOf = ({ message, code }: Failure): Error =>
  code === databaseErrorCodes.noRoom ? new DeviceFullError() : new DatabaseError(message, code);
